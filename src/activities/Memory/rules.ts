// The palace around one game of pairs: what opens, closes or swims now, and until when. A refused step returns the very
// state it was given. Times are in ms of play time.

import { clamp01 } from '../../world/kit/easing';
import { type DeckRound, dealDeck, flipCard, hideCards, newDeckRound } from '../playGameRules';

export const PALACE_TIMINGS = { open: 240, peek: 1000, close: 260, swim: 1000 } as const;
const CALM_TIMINGS = { open: 1, close: 1, swim: 180 } as const;
/** How long two different friends stay in view, in ms, by the number of pairs. Fewer pairs mean a younger child. */
const LONG_PEEKS: Readonly<Record<number, number>> = { 1: 1600, 2: 1600, 3: 1600, 4: 1300 };
/** How many phases a late frame catches up on at most. */
const MOST_CHANGES = 5;

/**
 * In this order: the game waits for a tap; a lid opens; a found pair swims home; two different friends are in view;
 * their lids close; every pair is home.
 */
export type PalacePhase = 'ready' | 'opening' | 'swimming' | 'mismatch' | 'closing' | 'complete';

export interface PalaceState {
  round: DeckRound;
  phase: PalacePhase;
  /** When the present timed phase began and when it is due to end; 0 at first. */
  started: number;
  until: number;
  /** The found pair, until it is home. */
  moving: number[];
  /** The shell that was opened last, or -1. */
  opening: number;
  pairs: number;
  /** How many rounds came before this one. */
  dive: number;
  /** Calm motion, as it was set when the round was dealt. */
  reduced: boolean;
}

const RESTING = { moving: [], opening: -1 };

export function newPalace(
  pairs = 3,
  dive = 0,
  reduced = false,
  random: () => number = Math.random,
  previous: readonly number[] = [],
): PalaceState {
  const deck = dealDeck(pairs, random);
  if (deck.join() === previous.join()) {
    const other = deck.findIndex(kind => kind !== deck[0]);
    if (other > 0) [deck[0], deck[other]] = [deck[other], deck[0]];
  }
  const round = newDeckRound(deck);
  return { round, phase: 'ready', started: 0, until: 0, ...RESTING, pairs: deck.length / 2, dive, reduced };
}

const timings = ({ reduced }: PalaceState) => (reduced ? CALM_TIMINGS : PALACE_TIMINGS);
const peekTime = (pairs: number) => LONG_PEEKS[pairs] ?? PALACE_TIMINGS.peek;
const isComplete = ({ deck, matched }: DeckRound) => matched.length === deck.length;

export function openShell(state: PalaceState, index: number, now: number): PalaceState {
  if (state.phase !== 'ready') return state;
  const round = flipCard(state.round, index);
  if (round === state.round) return state;
  const found = round.matched.length > state.round.matched.length;
  return {
    ...state,
    round,
    phase: 'opening',
    started: now,
    until: now + timings(state).open,
    moving: found ? round.matched.slice(-2) : [],
    opening: index,
  };
}

/** The state after all changes that are due by now. Each phase starts when the one before was due to end. */
export function advancePalace(state: PalaceState, now: number): PalaceState {
  let next = state;
  for (let changes = 0; changes < MOST_CHANGES; changes++) {
    if (next.phase === 'ready' || next.phase === 'complete' || now < next.until) break;
    next = nextPhase(next);
  }
  return next;
}

function nextPhase(state: PalaceState): PalaceState {
  const { phase, round, moving, until, pairs } = state;
  const timed = (next: PalacePhase, ms: number) => ({
    ...state,
    phase: next,
    started: until,
    until: until + ms,
  });
  if (phase === 'opening' && moving.length > 0) return timed('swimming', timings(state).swim);
  if (phase === 'opening' && round.faceUp.length === 2) return timed('mismatch', peekTime(pairs));
  if (phase === 'mismatch') return timed('closing', timings(state).close);
  return atRest(state);
}

function atRest(state: PalaceState): PalaceState {
  const round = hideCards(state.round);
  return { ...state, ...RESTING, round, phase: isComplete(round) ? 'complete' : 'ready' };
}

/** Ends the present phase at once when the game is interrupted: a found pair is home, different friends are hidden. */
export function settlePalace(state: PalaceState): PalaceState {
  return state.phase === 'ready' || state.phase === 'complete' ? state : atRest(state);
}

export function phaseFraction({ started, until }: PalaceState, now: number): number {
  return clamp01((now - started) / Math.max(1, until - started));
}

/** How far a shell's lid is open, from 0 to 1, at a fraction of the present phase. */
export function shellOpenness(
  { round, phase, opening }: PalaceState,
  index: number,
  fraction: number,
): number {
  if (phase === 'opening' && opening === index) return fraction;
  if (round.matched.includes(index)) return 1;
  if (!round.faceUp.includes(index)) return 0;
  return phase === 'closing' ? 1 - fraction : 1;
}

/** The shell to open next for a child that remembers all it has seen; none when every shell is open. */
export function helpShell(
  deck: readonly number[],
  open: readonly number[],
  matched: readonly number[],
  seen: ReadonlySet<number>,
): number | undefined {
  const closed = [...deck.keys()].filter(index => !open.includes(index) && !matched.includes(index));
  const known = closed.filter(index => seen.has(index));
  const twin = (index: number) => known.find(other => other !== index && deck[other] === deck[index]);
  const sure = open.length === 1 ? twin(open[0]) : undefined;
  const pair = open.length === 0 ? known.find(index => twin(index) !== undefined) : undefined;
  return sure ?? pair ?? closed.find(index => !seen.has(index)) ?? closed[0];
}

interface FlipCounters {
  action(name: string): void;
  progress(): void;
  retry(): void;
}

/** Counts a tap on a shell, unless it was refused. */
export function countFlip(before: PalaceState, after: PalaceState, counters: FlipCounters): void {
  if (after === before) return;
  counters.action('match');
  if (after.moving.length > 0) counters.progress();
  else if (after.round.faceUp.length === 2) counters.retry();
}
