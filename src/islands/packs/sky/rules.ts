// The small questions that the sky games ask before a move counts. Kinds are numbers from 0; nothing here is changed
// in place.

type Kinds = readonly number[];

const count = (list: Kinds, kind: number) => list.filter(entry => entry === kind).length;

// What several games ask

/** How many of a kind are left to take. */
export const remainingSupply = (total: number, used: Kinds, kind: number): number =>
  Math.max(0, total - count(used, kind));

export const wantsMore = (have: Kinds, want: Kinds, kind: number): boolean =>
  count(have, kind) < count(want, kind);

export const sameSequence = (a: Kinds, b: Kinds): boolean =>
  a.length === b.length && a.every((entry, i) => entry === b[i]);

/** The order does not matter, repeats do. */
export const sameMultiset = (a: Kinds, b: Kinds): boolean => sameSequence([...a].sort(), [...b].sort());

/** Whether the one piece of this kind stands in its place already. */
export const alreadyPlaced = (wanted: Kinds, filled: readonly boolean[], kind: number): boolean =>
  wanted.some((entry, i) => entry === kind && filled[i]);

// The sweet express

/** The station that the track leads to. */
export const trainRoute = ([first, second]: Kinds): number => (first === 0 ? 0 : second === 0 ? 1 : 2);

/** The switch that leads nearer to the destination, or null when the track leads there. */
export function switchToTurn(switches: Kinds, destination: number): number | null {
  if (trainRoute(switches) === destination) return null;
  return destination === 0 || switches[0] === 0 ? 0 : 1;
}

export const cargoReady = (cargo: Kinds, destination: number): boolean =>
  sameSequence(cargo, [destination, destination]);
