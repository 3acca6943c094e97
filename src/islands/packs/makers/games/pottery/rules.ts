// The pot is shaped, glazed and stamped as the child likes, and fired.

import type { MakerRules } from '../../rules/game';
import { act, fillOrAct, place } from '../../rules/hints';
import { afterFirstPhase, begin, fill, finish, notch, UNPAINTED } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { some } from '../../rules/whole';

/** Presses the chosen stamp into the pot. `step` keeps which one it was, since stored pots do so. */
function glaze(state: MakerState): void {
  state.step = state.selected % 3;
  state.phase = 3;
}

export const rules: MakerRules = {
  cells: [1, 1, 1],
  phases: [
    { turn: notch(4), act: begin(1, UNPAINTED), next: act },
    { place: fill('aux', 3, begin(2)), next: fillOrAct('aux') },
    { place: glaze, next: () => place(0, 0) },
    { act: finish, next: act },
  ],
  whole: { phase: 3, step: [0, 1, 2], cells: some(3, 4), aux: some(3, 3) },
  kept: true,
  earns: afterFirstPhase,
};
