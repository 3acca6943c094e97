// The rules of the octopus orchestra: three tunes to repeat, each longer than the last, then free play. A refused
// step returns the very state it was given.

import type { HabitatRules } from '../../habitat/rules';
import { mistaken, type RoundState } from '../../rounds/rules';

/**
 * ready: the instruments sound and nothing is judged; listen: the octopus plays; repeat: the child's turn;
 * bow: the tune is learnt; free: play without end.
 */
export type OrchestraMode = 'ready' | 'listen' | 'repeat' | 'bow' | 'free';

/** What the child can touch. */
export type OrchestraThing =
  readonly [kind: 'instrument' | 'player', number: number] | readonly [kind: 'listen' | 'free' | 'again'];

export interface OrchestraState extends RoundState {
  /** Which of the tunes is being learnt. */
  lesson: number;
  /** How many notes of it have been repeated. */
  step: number;
  mode: OrchestraMode;
  /** Seconds in this mode. */
  elapsed: number;
  /** How many notes the child has played. */
  strikes: number;
  /** The tunes learnt in this round, and so the fish in the band. */
  ensemble: number;
}

export const INSTRUMENTS = [0, 1, 2, 3] as const;
export const PLAYERS = [0, 1, 2] as const;
export const BOW_SECONDS = 1.1;

const ORCHESTRA_TUNES = [
  [0, 1, 0],
  [2, 0, 3, 1],
  [0, 2, 1, 3, 0],
];
const LAST_LESSON = ORCHESTRA_TUNES.length - 1;

export function newOrchestraState(round = 0): OrchestraState {
  return { round, lesson: 0, step: 0, mode: 'ready', mistakes: 0, elapsed: 0, strikes: 0, ensemble: 0 };
}

/** The instruments in the order in which the tune wants them. */
export function orchestraTune({ round, lesson }: OrchestraState): number[] {
  return ORCHESTRA_TUNES[lesson % ORCHESTRA_TUNES.length].map(note => (note + round) % INSTRUMENTS.length);
}

/** Whether the octopus plays or bows: the child's instruments are silent then. */
export const octopusPlays = ({ mode }: OrchestraState) => mode === 'listen' || mode === 'bow';

export function orchestraStrike(state: OrchestraState, instrument: number): OrchestraState {
  if (!INSTRUMENTS.some(one => one === instrument) || octopusPlays(state)) return state;
  const struck = { ...state, strikes: state.strikes + 1 };
  if (state.mode !== 'repeat') return struck;
  const tune = orchestraTune(state);
  if (instrument !== tune[state.step]) return mistaken(struck);
  const step = state.step + 1;
  if (step < tune.length) return { ...struck, step };
  return { ...struck, step, mode: 'bow', elapsed: 0, ensemble: Math.min(PLAYERS.length, state.ensemble + 1) };
}

/** After the bow comes the next tune, and after the last one free play. */
export function afterBow(state: OrchestraState): OrchestraState {
  if (state.mode !== 'bow') return state;
  if (state.lesson === LAST_LESSON) return { ...state, mode: 'free' };
  return { ...state, lesson: state.lesson + 1, mode: 'ready', step: 0, elapsed: 0 };
}

export const orchestraRules: HabitatRules<OrchestraState, OrchestraThing> = {
  begin: last => newOrchestraState(last && last.round + 1),

  /** Nothing is carried here. */
  step(state, { bring, to: [thing, instrument] }) {
    if (bring || octopusPlays(state)) return state;
    if (thing === 'instrument') return orchestraStrike(state, instrument);
    if (thing === 'listen') return { ...state, mode: 'listen', step: 0, elapsed: 0 };
    return thing === 'free' ? { ...state, mode: 'free' } : state;
  },

  advance(state, seconds) {
    const later = { ...state, elapsed: state.elapsed + seconds };
    return later.elapsed < BOW_SECONDS ? later : afterBow(later);
  },

  /** While the octopus plays, the child's own notes still lie ahead. */
  next(state) {
    const { mode, step } = state;
    if (mode === 'bow' || orchestraRules.finished(state)) return;
    const learning = mode === 'listen' || mode === 'repeat';
    return { to: learning ? ['instrument', orchestraTune(state)[step]] : ['listen'] };
  },

  steps: ({ lesson, step, ensemble }) => [lesson, step, ensemble],
  won: ({ ensemble }) => ensemble === PLAYERS.length,
  finished: ({ mode, ensemble }) => mode === 'free' && ensemble === PLAYERS.length,
};
