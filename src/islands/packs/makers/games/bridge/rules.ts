// The posts are raised, three decks are laid on them, and the car crosses the bridge.

import type { MakerRules } from '../../rules/game';
import { act, nextUnique, turnOrAct } from '../../rules/hints';
import { begin, check, finish, fitUnique, notch, UNUSED } from '../../rules/moves';
import { sameCells } from '../../rules/state';
import { eachOnce, exactly } from '../../rules/whole';
import { BRIDGE_HEIGHTS } from './round';

export const rules: MakerRules = {
  cells: [0, 0, 0],
  phases: [
    {
      turn: notch(4),
      act: check(({ cells }) => sameCells(cells, BRIDGE_HEIGHTS), begin(1, UNUSED)),
      next: turnOrAct(() => BRIDGE_HEIGHTS),
    },
    { place: fitUnique(begin(2)), next: nextUnique },
    { act: finish, next: act },
  ],
  whole: { phase: 2, step: 0, cells: exactly(...BRIDGE_HEIGHTS), aux: eachOnce },
};
