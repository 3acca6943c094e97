// Moves that several games share.

import type { MakerRules, Step } from './game';
import type { MakerState } from './state';

type Slots = 'cells' | 'aux';

export const mistake = (state: MakerState): void => {
  state.mistakes++;
};

export const finish = (state: MakerState): void => {
  state.done = true;
};

export const begin =
  (phase: number, aux?: readonly number[]): Step =>
  state => {
    state.phase = phase;
    if (aux) state.aux = [...aux];
  };

export const UNPAINTED = [-1, -1, -1];
export const UNUSED = [0, 0, 0];

/** Applies the step only to the first `count` places. */
export const among =
  (count: number, step: Step): Step =>
  (state, i) => {
    if (i < count) step(state, i);
  };

export const check =
  (isRight: (state: MakerState) => boolean, then: Step): Step =>
  (state, i) => {
    if (isRight(state)) then(state, i);
    else mistake(state);
  };

/** A place takes only the piece of its own number. */
export const match =
  (slots: Slots, whenFull: Step): Step =>
  (state, i) => {
    const places = state[slots];
    if (i >= places.length) return;
    if (state.selected !== i) return mistake(state);
    places[i] = i;
    if (!places.includes(-1)) whenFull(state, i);
  };

/** Like `match`, but the state only keeps whether a part is there: 1 or 0. */
export const attach =
  (count: number, whenFull: Step): Step =>
  (state, i) => {
    const { selected, aux } = state;
    if (i >= count) return;
    if (selected !== i) return mistake(state);
    while (aux.length < i) aux.push(0);
    aux[i] = 1;
    if (aux.length === count && !aux.includes(0)) whenFull(state, i);
  };

/** A place takes any piece or colour. */
export const fill =
  (slots: Slots, choices: number, whenFull?: Step): Step =>
  (state, i) => {
    const places = state[slots];
    if (i >= places.length) return;
    places[i] = state.selected % choices;
    if (!places.includes(-1)) whenFull?.(state, i);
  };

const UNIQUE_PIECES = 3;

/** A place takes any of three pieces that is not on the work yet. A piece that is replaced is free again. */
export const fitUnique = (whenFull: Step): Step =>
  among(UNIQUE_PIECES, (state, i) => {
    const { selected, aux } = state;
    const piece = selected + 1;
    if (piece > UNIQUE_PIECES || aux.includes(piece)) return mistake(state);
    aux[i] = piece;
    if (!aux.includes(0)) whenFull(state, i);
  });

export const notch =
  (notches: number, then?: Step): Step =>
  (state, i) => {
    const { cells } = state;
    if (i >= cells.length) return;
    cells[i] = (cells[i] + 1) % notches;
    then?.(state, i);
  };

export const count =
  (steps: number, then: Step): Step =>
  (state, i) => {
    state.step++;
    if (state.step === steps) then(state, i);
  };

export const answer =
  (order: readonly number[]): Step =>
  (state, i) => {
    if (i === order[state.step]) count(order.length, finish)(state, i);
    else mistake(state);
  };

export const isFull = ({ cells }: MakerState): boolean => !cells.includes(-1);

/** Tries a full work out (the mosaic's grout, the music box's tune). The second time, the work is done. */
export const tryOut = check(isFull, state => {
  if (state.phase === 0) state.phase = 1;
  else finish(state);
});

/** The last choice of a round: the frame of a print, or the wing of a puzzle. */
export const chooseLast: Step = (state, i) => {
  state.selected = i % 3;
  finish(state);
};

/** The end of the first phase earns a show: what was made is tried out. */
export const afterFirstPhase: MakerRules['earns'] = (before, after) =>
  before.phase === 0 && after.phase === 1;
