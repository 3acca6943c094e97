// Three stamps are set, inked and pressed; the print gets a frame.

import type { MakerRules } from '../../rules/game';
import { act, fillOrAct, place, turn } from '../../rules/hints';
import { begin, chooseLast, count, fill } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { some } from '../../rules/whole';
import { PRINT } from './round';

function press(state: MakerState): void {
  state.step = 0;
  state.phase = PRINT.frame;
}

export const rules: MakerRules = {
  cells: [-1, -1, -1],
  phases: [
    { place: fill('cells', 3, begin(PRINT.ink)), next: fillOrAct('cells') },
    { turn: count(3, begin(PRINT.press)), next: ({ step }) => turn(step) },
    { act: press, next: act },
    { place: chooseLast, next: () => place(0) },
  ],
  whole: { phase: PRINT.frame, step: 0, cells: some(3, 3) },
  kept: true,
  earns: (before, after, { type }) =>
    (before.phase === PRINT.ink && type === 'turn') ||
    (before.phase === PRINT.press && after.phase === PRINT.frame),
};
