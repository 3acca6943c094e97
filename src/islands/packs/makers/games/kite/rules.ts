// The kite gets two sticks, three colours and three ribbons, is launched, and flies through three rings.

import type { MakerRules } from '../../rules/game';
import { act, fillOrAct, nextUnique, place, sendSignal } from '../../rules/hints';
import { answer, attach, begin, fill, fitUnique, UNUSED } from '../../rules/moves';
import { SIGNAL_ORDER } from '../../rules/rounds';
import { eachOnce, some } from '../../rules/whole';
import { KITE } from './round';

export const rules: MakerRules = {
  cells: [-1, -1, -1],
  phases: [
    { place: attach(2, begin(KITE.paint)), next: ({ aux }) => place(aux[0] ? 1 : 0, aux[0] ? 1 : 0) },
    { place: fill('cells', 3, begin(KITE.tie, UNUSED)), next: fillOrAct('cells') },
    { place: fitUnique(begin(KITE.launch)), next: nextUnique },
    { act: begin(KITE.steer), next: act },
    { place: answer(SIGNAL_ORDER), next: sendSignal },
  ],
  whole: { phase: KITE.steer, step: 3, cells: some(3, 3), aux: eachOnce },
  kept: true,
  earns: (before, after) =>
    (before.phase === KITE.launch && after.phase === KITE.steer) || after.step > before.step,
};
