// How the rounds of a game differ, and the order of signals that two games share. What only one game needs is in the
// `round` file of its folder.

export const shifted = (list: readonly number[], by: number, choices: number): number[] =>
  list.map(entry => (entry + by) % choices);

/** The colours of the lighthouse's signals, and of the kite's rings. */
export const SIGNAL_ORDER = [0, 2, 1] as const;
