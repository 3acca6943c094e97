// What the rounds of the dragon games are made of: a row of phases, each with the moves that it wants. Which of them comes
// next is told by the same lines.

import { type Move, mistaken, type RoundRules } from '../../../rounds/rules';
import type { DragonState } from './state';

/** How a round begins, is taken back and ends is the same for all six. */
export type DragonRules = Pick<RoundRules<DragonState>, 'step' | 'next'>;

export interface DragonPhase {
  /** What a move makes of the state; nothing if it does not help. */
  step(state: DragonState, move: Move): DragonState | undefined;
  next(state: DragonState): Move;
}

/** So many pieces, vents, gates and buoys are in each game. */
const THREE = [0, 1, 2] as const;

/** After the last phase the round is done, and rests in it. */
export function inPhases(phases: readonly DragonPhase[], rest = phases.length - 1): DragonRules {
  return {
    step(state, move) {
      if (state.done) return state;
      const after = phases[state.phase].step(state, move);
      if (!after) return mistaken(state);
      return after.phase < phases.length ? after : { ...after, phase: rest, done: true };
    },
    next: state => (state.done ? undefined : phases[state.phase].next(state)),
  };
}

export const nextPhase = (state: DragonState): DragonState => ({
  ...state,
  phase: state.phase + 1,
  steps: 0,
});

export const isSame = (a: Move, b: Move): boolean =>
  a.bring === b.bring && a.number === b.number && a.to === b.to && a.at === b.at;

/** One certain move, perhaps several times. It may change with the round, and from one time to the next. */
export function wants(wanted: Move | ((state: DragonState) => Move), times = 1): DragonPhase {
  const next = typeof wanted === 'function' ? wanted : () => wanted;
  return {
    next,
    step(state, move) {
      if (!isSame(move, next(state))) return;
      const steps = state.steps + 1;
      return steps < times ? { ...state, steps } : nextPhase(state);
    },
  };
}

/** Three moves in any order; their numbers are kept in the list. */
export function inAnyOrder(list: 'used' | 'turned', wanted: (number: number) => Move): DragonPhase {
  const open = (state: DragonState) => THREE.filter(number => !state[list].includes(number));
  return {
    next: state => wanted(open(state)[0]),
    step(state, move) {
      const number = open(state).find(number => isSame(move, wanted(number)));
      if (number === undefined) return;
      const after = { ...state, [list]: [...state[list], number] };
      return after[list].length < THREE.length ? after : nextPhase(after);
    },
  };
}

/** Past three marks, one after the other. */
export function along(thing: string, mark: string): DragonPhase {
  const next = ({ route }: DragonState): Move => ({ bring: thing, to: mark, at: route });
  return {
    next,
    step(state, move) {
      if (!isSame(move, next(state))) return;
      const after = { ...state, route: state.route + 1 };
      return after.route < THREE.length ? after : nextPhase(after);
    },
  };
}

// Pieces and their sockets

/** The piece that each of the three sockets wants; its number is its sign, too. */
export const socketMarks = (round: number): (0 | 1 | 2)[] =>
  THREE.map(socket => ((round + socket) % 3) as 0 | 1 | 2);

/** Three pieces find the sockets with their signs. */
export function place(piece: string): DragonPhase {
  const wanted = ({ round, slots }: DragonState) =>
    socketMarks(round).flatMap((number, at): (Move & { number: number; at: number })[] =>
      slots[at] === undefined ? [{ bring: piece, number, to: 'socket', at }] : [],
    );
  return {
    next: state => wanted(state)[0],
    step(state, move) {
      const right = wanted(state).find(one => isSame(move, one));
      if (!right) return;
      const slots = [...state.slots];
      slots[right.at] = right.number;
      const after = { ...state, slots, used: [...state.used, right.number] };
      return after.used.length < THREE.length ? after : nextPhase(after);
    },
  };
}
