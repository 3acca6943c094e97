// Random numbers that can be repeated.

/** Draws a number from 0 up to, but not including, 1. */
export type Random = () => number;

/** Makes a generator that draws the same numbers on every device, for scenery that must look the same everywhere. */
export function seededRandom(seed: number): Random {
  let state = seed >>> 0;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}
