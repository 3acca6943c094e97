// Four rows are woven in the colours of the pattern; the blanket gets three tassels and is hung up.

import type { MakerRules } from '../../rules/game';
import { act, nextUnique, place } from '../../rules/hints';
import { among, begin, count, finish, fitUnique, mistake, UNUSED } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { eachOnce, ofRound } from '../../rules/whole';
import { loomRowColors } from './round';

function weave(state: MakerState): void {
  const { selected, cells, round, step } = state;
  if (selected !== loomRowColors(round)[step]) return mistake(state);
  cells[step] = selected;
  count(cells.length, begin(1, UNUSED))(state, 0);
}

export const rules: MakerRules = {
  cells: [-1, -1, -1, -1],
  phases: [
    // The yarn may be brought to either side of the loom.
    {
      place: among(2, weave),
      next: ({ round, step }) => place(step % 2, loomRowColors(round)[step]),
    },
    { place: fitUnique(begin(2)), next: nextUnique },
    { act: finish, next: act },
  ],
  whole: { phase: 2, step: 4, cells: ofRound(loomRowColors), aux: eachOnce },
  kept: true,
};
