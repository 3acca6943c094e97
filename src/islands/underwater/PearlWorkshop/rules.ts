// The rules of the pearl workshop: choose a pattern, open the clams, thread four pearls in the order of the pattern
// and give the necklace to the friend. A refused action returns the very state it was given.

import type { HabitatRules } from '../../habitat/rules';
import { mistaken, type RoundState } from '../../rounds/rules';

export interface PearlBead {
  /** Each colour lies in the clam of the same number. */
  color: number;
  /** 0 is round, 1 a diamond. */
  shape: number;
}

type PearlPhase = 'choose' | 'thread' | 'present' | 'swim' | 'done';

export interface PearlState extends RoundState {
  pattern: number | null;
  /** Whether each clam is open. */
  opened: readonly boolean[];
  beads: readonly PearlBead[];
  phase: PearlPhase;
  /** Seconds for which the necklace has been on its way to the friend. */
  elapsed: number;
}

export type PearlAction =
  | { type: 'pattern' | 'open'; index: number }
  | { type: 'thread'; bead: PearlBead }
  | { type: 'undo' | 'present' };

/** What the child can touch. */
export type PearlThing =
  | readonly [kind: 'pattern' | 'clam' | 'slot', index: number]
  | readonly [kind: 'pearl', color: number, shape: number]
  | readonly [kind: 'wearable' | 'friend' | 'undo' | 'again' | 'gallery'];

export const COLORS = [0, 1, 2] as const;
export const SHAPES = [0, 1] as const;
export const NECKLACE_LENGTH = 4;
/** From the bench to the friend's neck. */
export const GIFT_SECONDS = 1.3;

const [peach, lilac, green] = COLORS.map(color => SHAPES.map(shape => ({ color, shape })));
/** The beads of each pattern, in the order of threading. */
export const PEARL_PATTERNS: readonly (readonly PearlBead[])[] = [
  [peach[0], lilac[1], peach[0], lilac[1]],
  [green[1], peach[0], lilac[1], green[0]],
  [lilac[0], green[1], lilac[0], green[1]],
];

export function newPearlState(round = 0): PearlState {
  return {
    round,
    pattern: null,
    opened: COLORS.map(() => false),
    beads: [],
    phase: 'choose',
    mistakes: 0,
    elapsed: 0,
  };
}

export function applyPearlAction(state: PearlState, action: PearlAction): PearlState {
  const { phase, opened, beads } = state;
  switch (action.type) {
    case 'pattern':
      if (phase !== 'choose' || !PEARL_PATTERNS[action.index]) return state;
      return { ...state, pattern: action.index, phase: 'thread' };
    case 'open':
      if (phase !== 'thread' || opened[action.index] !== false) return state;
      return { ...state, opened: opened.map((open, index) => open || index === action.index) };
    case 'thread':
      return thread(state, action.bead);
    case 'undo':
      if ((phase !== 'thread' && phase !== 'present') || beads.length === 0) return state;
      return { ...state, beads: beads.slice(0, -1), phase: 'thread' };
    case 'present':
      return phase === 'present' ? { ...state, phase: 'swim', elapsed: 0 } : state;
  }
}

/** Another pearl than the pattern asks for is a mistake. */
function thread(state: PearlState, { color, shape }: PearlBead): PearlState {
  const wanted = nextBead(state);
  if (!wanted || !state.opened[color]) return state;
  if (wanted.color !== color || wanted.shape !== shape) return mistaken(state);
  const beads = [...state.beads, { color, shape }];
  return { ...state, beads, phase: beads.length === NECKLACE_LENGTH ? 'present' : 'thread' };
}

function nextBead({ phase, pattern, beads }: PearlState): PearlBead | undefined {
  return phase === 'thread' && pattern !== null ? PEARL_PATTERNS[pattern][beads.length] : undefined;
}

/** The friends take turns. Each hopes for the pattern of its own number, which the help shows. */
export const friendOf = ({ round }: PearlState) => round % 3;

export const pearlRules: HabitatRules<PearlState, PearlThing> = {
  begin: last => newPearlState(last && last.round + 1),

  /**
   * Pearls go onto the cord, and the necklace to the friend. Wherever the right pearl is put onto the cord, it slides to the
   * next free place. Another one is a mistake only there.
   */
  step(state, { bring, to: [thing, index] }) {
    if (bring?.[0] === 'pearl' && thing === 'slot') {
      const [, color, shape] = bring;
      const free = index - state.beads.length;
      const after = applyPearlAction(state, { type: 'thread', bead: { color, shape } });
      return free === 0 || (free > 0 && after.mistakes === state.mistakes) ? after : state;
    }
    if (bring?.[0] === 'wearable' && thing === 'friend') return applyPearlAction(state, { type: 'present' });
    if (bring) return state;
    if (thing === 'pattern') return applyPearlAction(state, { type: 'pattern', index });
    if (thing === 'clam') return applyPearlAction(state, { type: 'open', index });
    return thing === 'undo' ? applyPearlAction(state, { type: 'undo' }) : state;
  },

  /** Time only matters while the necklace is on its way to the friend. */
  advance(state, seconds) {
    if (state.phase !== 'swim') return state;
    const elapsed = state.elapsed + seconds;
    return { ...state, elapsed, phase: elapsed >= GIFT_SECONDS ? 'done' : 'swim' };
  },

  next(state) {
    const wanted = nextBead(state);
    if (wanted) {
      const { color, shape } = wanted;
      if (!state.opened[color]) return { to: ['clam', color] };
      return { bring: ['pearl', color, shape], to: ['slot', state.beads.length] };
    }
    if (state.phase === 'choose') return { to: ['pattern', friendOf(state)] };
    return state.phase === 'present' ? { bring: ['wearable'], to: ['friend'] } : undefined;
  },

  /** The pearl that comes first. */
  missing(state, { bring, to: [thing] }) {
    if (bring?.[0] === 'pearl' && thing === 'slot') return pearlRules.next(state);
  },

  steps: ({ pattern, opened, beads, phase }) => [pattern !== null, ...opened, beads.length, phase === 'swim'],
  won: ({ phase }) => phase === 'swim',
  finished: ({ phase }) => phase === 'done',
};
