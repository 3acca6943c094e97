// All crates go aboard, as heavy on the left as on the right.

import type { Hint, MakerRules } from '../../rules/game';
import { act, place } from '../../rules/hints';
import { among, check, finish } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { some } from '../../rules/whole';
import { CRATE_WEIGHTS, isCargoReady } from './round';

function loadCrate({ cells, selected }: MakerState, side: number): void {
  if (selected < cells.length) cells[selected] = side;
}

/** The first half of the crates to the left, the others to the right. */
const loadHalves: Hint = state => {
  const { cells } = state;
  if (isCargoReady(cells)) return act(state);
  const side = (crate: number) => (crate < CRATE_WEIGHTS.length / 2 ? 0 : 1);
  const crate = cells.findIndex((at, crate) => at !== side(crate));
  return place(side(crate), crate);
};

export const rules: MakerRules = {
  cells: [-1, -1, -1, -1, -1, -1],
  phases: [
    {
      place: among(2, loadCrate),
      undo: among(CRATE_WEIGHTS.length, ({ cells }, crate) => {
        cells[crate] = -1;
      }),
      act: check(({ cells }) => isCargoReady(cells), finish),
      next: loadHalves,
    },
  ],
  whole: { phase: 0, step: 0, cells: cells => some(6, 2)(cells, 0) && isCargoReady(cells) },
};
