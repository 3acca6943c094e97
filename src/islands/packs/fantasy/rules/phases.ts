// The building blocks of the dragon games' rules. A round is a row of phases, and each phase tells which moves it wants and
// which of them the help shows next. Moves name the props themselves, such as "stone-1" and "socket-0".

import { type Move, mistaken, type RoundRules } from '../../../rounds/rules';
import type { DragonState } from './state';

export type PhaseRules = Pick<RoundRules<DragonState>, 'step' | 'next'>;

export interface DragonPhase {
  /** The state after a move, or nothing if the move does not help. */
  step(state: DragonState, move: Move): DragonState | undefined;
  next(state: DragonState): Move;
}

/** The numbers of a game's pieces, vents, gates or buoys: it has three of each. */
const NUMBERS = [0, 1, 2] as const;

/** Plays the phases one after another. `last` is the phase that a finished round shows. */
export function inPhases(phases: readonly DragonPhase[], last = phases.length - 1): PhaseRules {
  return {
    step(state, move) {
      if (state.done) return state;
      const helped = phases[state.phase].step(state, move);
      if (!helped) return mistaken(state);
      const after = { ...helped, before: state };
      return after.phase < phases.length ? after : { ...after, phase: last, done: true };
    },
    next: state => (state.done ? undefined : phases[state.phase].next(state)),
  };
}

export const nextPhase = (state: DragonState): DragonState => ({
  ...state,
  phase: state.phase + 1,
  steps: 0,
});

export const isSame = (a: Move, b: Move): boolean => a.bring === b.bring && a.to === b.to;

/** One certain move, perhaps several times. A function gives the move where it changes with the round or the steps. */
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

/** Three moves in any order. The list keeps the numbers of those that are made. */
export function inAnyOrder(list: 'used' | 'turned', wanted: (number: number) => Move): DragonPhase {
  const open = (state: DragonState) => NUMBERS.filter(number => !state[list].includes(number));
  return {
    next: state => wanted(open(state)[0]),
    step(state, move) {
      const number = open(state).find(number => isSame(move, wanted(number)));
      if (number === undefined) return;
      const after = { ...state, [list]: [...state[list], number] };
      return after[list].length < NUMBERS.length ? after : nextPhase(after);
    },
  };
}

/** The thing passes three marks, one after another. */
export function along(thing: string, mark: string): DragonPhase {
  const next = ({ route }: DragonState): Move => ({ bring: thing, to: `${mark}-${route}` });
  return {
    next,
    step(state, move) {
      if (!isSame(move, next(state))) return;
      const after = { ...state, route: state.route + 1 };
      return after.route < NUMBERS.length ? after : nextPhase(after);
    },
  };
}

// Pieces and their sockets

/** The number of the piece that each of the three sockets wants, which is also the mark on both. */
export const socketMarks = (round: number): (0 | 1 | 2)[] =>
  NUMBERS.map(socket => ((round + socket) % 3) as 0 | 1 | 2);

/** Three pieces go into the sockets with their marks. */
export function place(piece: string): DragonPhase {
  const open = ({ round, slots }: DragonState) =>
    socketMarks(round).flatMap((number, socket) => (slots[socket] === undefined ? [{ number, socket }] : []));
  const wanted = ({ number, socket }: { number: number; socket: number }): Move => ({
    bring: `${piece}-${number}`,
    to: `socket-${socket}`,
  });
  return {
    next: state => wanted(open(state)[0]),
    step(state, move) {
      const right = open(state).find(one => isSame(move, wanted(one)));
      if (!right) return;
      const slots = [...state.slots];
      slots[right.socket] = right.number;
      const after = { ...state, slots, used: [...state.used, right.number] };
      return after.used.length < NUMBERS.length ? after : nextPhase(after);
    },
  };
}
