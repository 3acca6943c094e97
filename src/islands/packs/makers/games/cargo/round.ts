// What the crates weigh, and when the boat may sail.

export const CRATE_WEIGHTS = [1, 2, 3, 1, 2, 3] as const;
export const cargoSideWeight = (cells: readonly number[], side: number): number =>
  CRATE_WEIGHTS.reduce<number>((sum, weight, crate) => sum + (cells[crate] === side ? weight : 0), 0);
/** All crates are aboard, and both sides weigh the same. */
export const isCargoReady = (cells: readonly number[]): boolean =>
  !cells.includes(-1) && cargoSideWeight(cells, 0) === cargoSideWeight(cells, 1);
