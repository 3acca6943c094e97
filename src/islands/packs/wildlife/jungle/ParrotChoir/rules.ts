// The rules of the choir: three tunes to listen to and to answer, then four perches for a choir of the child's own.
// A refused step returns the very state it was given; only a wrong answer is a mistake.

import type { HabitatRules } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

export const PARROTS = [0, 1, 2, 3] as const;

/** The tunes of round 0; each round lets the next parrot begin. */
const TUNES = [
  [0, 1, 0],
  [1, 2, 0, 2],
  [2, 3, 1, 0, 3],
] as const;
export const LAST_LESSON = TUNES.length - 1;

/** In seconds: from one note to the next, the pause after the tune, and the whole performance. */
const LISTENING = { note: 0.56, rest: 0.3 };
const PERFORMANCE = { note: 0.52, seconds: 2.4 };

/**
 * ready: waits until the child asks for the tune; listen: the parrots sing it; answer: the child repeats it;
 * arrange: the child seats a choir; perform: the choir sings; free: play goes on after that.
 */
type ChoirPhase = 'ready' | 'listen' | 'answer' | 'arrange' | 'perform' | 'free';

export interface ChoirState extends RoundState {
  lesson: number;
  phase: ChoirPhase;
  /** The note to answer next. */
  step: number;
  /** Seconds since the song began. */
  elapsed: number;
  /** The parrot on each perch. */
  perches: readonly (number | null)[];
}

/** What the child can touch. */
export type ChoirThing =
  readonly [kind: 'bird' | 'perch', number: number] | readonly [kind: 'listen' | 'perform' | 'again'];

export function newChoirState(round = 0): ChoirState {
  const perches = PARROTS.map(() => null);
  return { round, lesson: 0, phase: 'ready', step: 0, elapsed: 0, mistakes: 0, perches };
}

export function choirTune({ round, lesson }: ChoirState): number[] {
  return TUNES[lesson].map(parrot => (parrot + round) % PARROTS.length);
}

export const isArranging = ({ phase }: ChoirState) => phase === 'arrange' || phase === 'free';
/** Whether the child has heard its choir, or hears it now. */
export const isSettled = ({ phase }: ChoirState) => phase === 'perform' || phase === 'free';
/** Whether the tunes are learnt, so that there are perches to sit on. */
export const isSeating = (state: ChoirState) => isArranging(state) || isSettled(state);
export const isSinging = ({ phase }: ChoirState) => phase === 'listen' || phase === 'perform';

export function startListening(state: ChoirState): ChoirState {
  const { phase } = state;
  if (phase !== 'ready' && phase !== 'answer') return state;
  return { ...state, phase: 'listen', step: 0, elapsed: 0 };
}

export function answerChoir(state: ChoirState, parrot: number): ChoirState {
  const { phase, lesson, step } = state;
  if (phase !== 'answer') return state;
  const tune = choirTune(state);
  if (tune[step] !== parrot) return mistaken(state);
  if (step + 1 < tune.length) return { ...state, step: step + 1 };
  if (lesson < LAST_LESSON) return { ...state, lesson: lesson + 1, phase: 'ready', step: 0 };
  return { ...state, phase: 'arrange', step: 0 };
}

/** If the perch is taken, two seated parrots change places. A parrot from the tree sends the other one home. */
export function seatParrot(state: ChoirState, parrot: number, perch: number): ChoirState {
  const { perches } = state;
  const known = PARROTS.some(known => known === parrot) && perches[perch] !== undefined;
  if (!isArranging(state) || !known || perches[perch] === parrot) return state;
  const seated = perches.map((other, at) => {
    if (at === perch) return parrot;
    return other === parrot ? perches[perch] : other;
  });
  return { ...state, perches: seated };
}

export function startPerformance(state: ChoirState): ChoirState {
  if (!isArranging(state) || state.perches.includes(null)) return state;
  return { ...state, phase: 'perform', elapsed: 0 };
}

/** Ends the songs when their time is up. */
export function advanceChoir(state: ChoirState, seconds: number): ChoirState {
  if (!isSinging(state) || seconds <= 0) return state;
  const elapsed = state.elapsed + seconds;
  if (state.phase === 'perform')
    return { ...state, elapsed, phase: elapsed >= PERFORMANCE.seconds ? 'free' : 'perform' };
  const length = choirTune(state).length * LISTENING.note + LISTENING.rest;
  return { ...state, elapsed, phase: elapsed >= length ? 'answer' : 'listen' };
}

export function interruptChoir(state: ChoirState): ChoirState {
  if (!isSinging(state)) return state;
  return { ...state, phase: state.phase === 'listen' ? 'ready' : 'arrange', elapsed: 0 };
}

/** The note of the running song that sounds now, and the parrot that sings it. */
export function singingNow(state: ChoirState): { note: number; parrot: number } | null {
  if (!isSinging(state)) return null;
  const listening = state.phase === 'listen';
  const song = listening ? choirTune(state) : state.perches;
  const beat = Math.floor(state.elapsed / (listening ? LISTENING : PERFORMANCE).note);
  const note = Math.min(beat, song.length - 1);
  return { note, parrot: song[note] ?? 0 };
}

export const choirRules: HabitatRules<ChoirState, ChoirThing> = {
  begin: last => newChoirState(last && last.round + 1),

  step(state, { bring, to: [thing, number] }) {
    if (bring) return bring[0] === 'bird' && thing === 'perch' ? seatParrot(state, bring[1], number) : state;
    if (thing === 'bird') return answerChoir(state, number);
    if (thing === 'listen') return startListening(state);
    return thing === 'perform' ? startPerformance(state) : state;
  },

  advance: advanceChoir,

  next(state) {
    const { phase, step, perches } = state;
    const empty = perches.indexOf(null);
    if (phase === 'perform') return;
    if (phase === 'ready') return { to: ['listen'] };
    if (phase === 'listen') return { to: ['bird', singingNow(state)!.parrot] };
    if (phase === 'answer') return { to: ['bird', choirTune(state)[step]] };
    if (phase === 'free' || empty < 0) return { to: ['perform'] };
    return { bring: ['bird', PARROTS.find(parrot => !perches.includes(parrot))!], to: ['perch', empty] };
  },

  steps: ({ lesson, step, perches }) => [lesson, step, ...perches.map(parrot => parrot !== null)],
  finished: ({ phase }) => phase === 'free',
};
