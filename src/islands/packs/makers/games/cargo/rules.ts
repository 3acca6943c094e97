// All crates go on board, so that both sides of the boat weigh the same.

import type { Hint, MakerRules } from '../../rules/game';
import { act, place } from '../../rules/hints';
import { among, check, finish } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { some } from '../../rules/whole';
import { CRATE_WEIGHTS, cargoSideWeight, isCargoReady } from './round';

function loadCrate({ cells, selected }: MakerState, side: number): void {
  if (selected < cells.length) cells[selected] = side;
}

/** Every load that keeps the boat level, as the side of each crate. The first has crates 0 to 2 on the left. */
const LEVEL_LOADS = Array.from({ length: 2 ** CRATE_WEIGHTS.length }, (_, n) =>
  CRATE_WEIGHTS.map((_, crate) => (n >> (CRATE_WEIGHTS.length - 1 - crate)) & 1),
).filter(isCargoReady);

const lean = (cells: readonly number[]): number =>
  Math.abs(cargoSideWeight(cells, 0) - cargoSideWeight(cells, 1));

/** Leads to the level load that is fewest moves away, and first moves the crate that tilts the boat least. */
const level: Hint = state => {
  const { cells } = state;
  const missing = LEVEL_LOADS.map(load =>
    load.flatMap((side, crate) => (cells[crate] === side ? [] : { side, crate })),
  ).reduce((least, moves) => (moves.length < least.length ? moves : least));
  if (missing.length === 0) return act(state);
  const after = ({ side, crate }: (typeof missing)[number]) =>
    lean(cells.map((at, i) => (i === crate ? side : at)));
  const { side, crate } = missing.reduce((best, move) => (after(move) < after(best) ? move : best));
  return place(side, crate);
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
      next: level,
    },
  ],
  whole: { phase: 0, step: 0, cells: cells => some(6, 2)(cells, 0) && isCargoReady(cells) },
};
