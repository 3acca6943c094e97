// The rules of the tideways: logs are cleared, channel pieces laid and turned, and the turtles let go. A refused step
// returns the very state it was given.

import type { HabitatRules } from '../../habitat/rules';
import type { RoundState } from '../../rounds/rules';
import { type ChannelKind, type ChannelPiece, channelOpenings, opensTo, TIDE_PATHS, tidePlan } from './plan';
import { swimSeconds } from './routes';

/** What the child can touch; a socket is counted by its cell. */
export type TideThing =
  | readonly [kind: 'socket' | 'debris', number: number]
  | readonly [kind: 'supply', piece: ChannelKind]
  | readonly [kind: 'basket' | 'release' | 'undo' | 'again'];

export type TidePhase = 'build' | 'swim' | 'stopped' | 'arrived';

export interface TideState extends RoundState {
  /** Paths swum since the last celebration. */
  completedPuzzles: number;
  /** In the order in which they were laid. */
  pieces: readonly ChannelPiece[];
  /** The logs that still lie in the way. */
  debris: readonly number[];
  phase: TidePhase;
  /** Seconds since the turtles were let go. */
  elapsed: number;
  /** The piece of the plan before which the turtles stop; -1 if they get through. */
  stopAt: number;
}

/** The logs lie on the first and the third cell of the path. */
export function logCell({ round }: TideState, log: number): number {
  const path = TIDE_PATHS[round % TIDE_PATHS.length];
  return path[Math.min(2 * log, path.length - 1)];
}

const isUnderLog = (state: TideState, cell: number) => state.debris.some(log => logCell(state, log) === cell);

const pieceOn = ({ pieces }: TideState, cell: number) => pieces.find(piece => piece.cell === cell);

function fits(state: TideState, { cell, kind, rotation }: ChannelPiece): boolean {
  const piece = pieceOn(state, cell);
  return piece?.kind === kind && opensTo(piece, channelOpenings(kind, rotation));
}

export const LOGS = [0, 1] as const;

export function newTideState(round = 0, completedPuzzles = 0): TideState {
  return {
    round,
    completedPuzzles,
    pieces: [],
    debris: LOGS,
    phase: 'build',
    elapsed: 0,
    stopAt: -1,
    mistakes: 0,
  };
}

/** After three paths the counting starts over, and the next arrival is celebrated again. */
export function nextTide({ round, completedPuzzles }: TideState): TideState {
  return newTideState(round + 1, completedPuzzles >= TIDE_PATHS.length ? 0 : completedPuzzles);
}

/** The piece of the plan before which the turtles would stop, or -1. */
export function tideStopIndex(state: TideState): number {
  if (state.debris.length > 0) return 0;
  return tidePlan(state.round).findIndex(piece => !fits(state, piece));
}

/** How many pieces from the start fit together. Logs do not count. */
export function flowingCount(state: TideState): number {
  const plan = tidePlan(state.round);
  const gap = plan.findIndex(piece => !fits(state, piece));
  return gap < 0 ? plan.length : gap;
}

/** Whether the channel can be changed: not while the turtles swim, nor once they are home. */
const building = ({ phase }: TideState) => phase === 'build' || phase === 'stopped';

/** Logs can be cleared even while the turtles swim, who then start again. */
export function clearLog(state: TideState, log: number): TideState {
  if (!state.debris.includes(log)) return state;
  return { ...state, debris: state.debris.filter(left => left !== log), phase: 'build' };
}

export function placeChannelPiece(state: TideState, cell: number, kind: ChannelKind): TideState {
  const planned = tidePlan(state.round).some(piece => piece.cell === cell);
  if (!building(state) || !planned || pieceOn(state, cell)) return state;
  return { ...state, pieces: [...state.pieces, { cell, kind, rotation: 0 }], phase: 'build' };
}

/** Whether the path needs this kind of piece there. Every bare cell of the path takes any kind. */
export const isPlanned = (state: TideState, kind: ChannelKind, [place, cell]: TideThing) =>
  place === 'socket' &&
  !isUnderLog(state, cell) &&
  tidePlan(state.round).some(piece => piece.cell === cell && piece.kind === kind);

export function turnChannelPiece(state: TideState, cell: number): TideState {
  if (!building(state) || !pieceOn(state, cell)) return state;
  const turned = (piece: ChannelPiece) =>
    piece.cell === cell ? { ...piece, rotation: (piece.rotation + 1) % 4 } : piece;
  return { ...state, pieces: state.pieces.map(turned), phase: 'build' };
}

export function takeBackPiece(state: TideState): TideState {
  if (!building(state) || state.pieces.length === 0) return state;
  return { ...state, pieces: state.pieces.slice(0, -1), phase: 'build' };
}

export function releaseTide(state: TideState): TideState {
  if (!building(state)) return state;
  const stopAt = tideStopIndex(state);
  const mistakes = state.mistakes + Number(stopAt >= 0);
  return { ...state, phase: 'swim', elapsed: 0, stopAt, mistakes };
}

/** The turtles have come as far as they can. */
export function endSwim(state: TideState): TideState {
  if (state.phase !== 'swim') return state;
  if (state.stopAt >= 0) return { ...state, phase: 'stopped' };
  return { ...state, phase: 'arrived', completedPuzzles: state.completedPuzzles + 1 };
}

export const tideRules: HabitatRules<TideState, TideThing> = {
  begin: last => (last ? nextTide(last) : newTideState()),

  /** A piece that is brought to a log is laid under it. */
  step(state, { bring, to: [thing, number] }) {
    if (bring?.[0] === 'debris') return thing === 'basket' ? clearLog(state, bring[1]) : state;
    if (bring?.[0] === 'supply' && thing === 'socket') return placeChannelPiece(state, number, bring[1]);
    if (bring?.[0] === 'supply' && thing === 'debris')
      return placeChannelPiece(state, logCell(state, number), bring[1]);
    if (bring) return state;
    if (thing === 'socket') return turnChannelPiece(state, number);
    if (thing === 'release') return releaseTide(state);
    return thing === 'undo' ? takeBackPiece(state) : state;
  },

  advance(state, seconds) {
    if (state.phase !== 'swim') return state;
    const swum = { ...state, elapsed: state.elapsed + seconds };
    return swum.elapsed < swimSeconds(swum) ? swum : endSwim(swum);
  },

  next(state) {
    const { round, debris, phase, pieces, stopAt } = state;
    if (phase === 'swim' || phase === 'arrived') return;
    const plan = tidePlan(round);
    const bare = plan.filter(({ cell }) => !pieceOn(state, cell));
    if (debris.length > 0) return { bring: ['debris', debris[0]], to: ['basket'] };
    // A piece of the wrong kind never fits, however it is turned.
    if (pieces.some(({ cell, kind }) => plan.some(piece => piece.cell === cell && piece.kind !== kind))) {
      return { to: ['undo'] };
    }
    const blocked = phase === 'stopped' ? plan[stopAt] : undefined;
    if (blocked && !bare.includes(blocked)) return { to: ['socket', blocked.cell] };
    if (bare.length > 0) return { bring: ['supply', bare[0].kind], to: ['socket', bare[0].cell] };
    const misfit = tideStopIndex(state);
    return { to: misfit >= 0 ? ['socket', plan[misfit].cell] : ['release'] };
  },

  steps: ({ debris, pieces, completedPuzzles }) => [
    LOGS.length - debris.length,
    pieces.length,
    completedPuzzles,
  ],
  won: ({ phase, stopAt }) => phase === 'swim' && stopAt < 0,
  finished: ({ phase }) => phase === 'arrived',
};
