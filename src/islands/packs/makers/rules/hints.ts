// Hints that several games share.

import type { Hint, MakerHint } from './game';
import { SIGNAL_ORDER } from './rounds';
import type { MakerState } from './state';

export const act: Hint = () => ({ action: { type: 'act' } });
export const turn = (i = 0): MakerHint => ({ action: { type: 'turn', i } });
export const place = (i: number, pick?: number): MakerHint => ({
  ...(pick === undefined ? {} : { pick }),
  action: { type: 'place', i },
});

export const turnOrAct =
  (targets: (state: MakerState) => readonly number[]): Hint =>
  state => {
    const wrong = targets(state).findIndex((target, i) => target !== state.cells[i]);
    return wrong < 0 ? act(state) : turn(wrong);
  };

/** Fill the first empty place with the piece or colour of its own number; once all are full, act. */
export const fillOrAct =
  (slots: 'cells' | 'aux', choices = Number.POSITIVE_INFINITY): Hint =>
  state => {
    const empty = state[slots].indexOf(-1);
    return empty < 0 ? act(state) : place(empty, empty % choices);
  };

/** Bring the first free piece to the first empty place. */
export const nextUnique: Hint = ({ aux }) =>
  place(
    aux.indexOf(0),
    [0, 1, 2].find(piece => !aux.includes(piece + 1)),
  );

export const sendSignal: Hint = ({ step }) => place(SIGNAL_ORDER[step]);
