// Three parts are fitted, three are painted, and the boat is launched.

import type { MakerRules } from '../../rules/game';
import { act, fillOrAct } from '../../rules/hints';
import { begin, fill, finish, match, UNPAINTED } from '../../rules/moves';
import { exactly, some } from '../../rules/whole';

export const rules: MakerRules = {
  cells: [-1, -1, -1],
  phases: [
    { place: match('cells', begin(1, UNPAINTED)), next: fillOrAct('cells') },
    { place: fill('aux', 3, begin(2)), next: fillOrAct('aux') },
    { act: finish, next: act },
  ],
  whole: { phase: 2, step: 0, cells: exactly(0, 1, 2), aux: some(3, 3) },
  kept: true,
};
