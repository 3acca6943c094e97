// How things that move set off and come to rest.

export const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

export const clamp01 = (x: number) => clamp(x, 0, 1);

/** Goes from 0 to 1 without a jerk at either end. */
export function ease(x: number): number {
  const c = clamp01(x);
  return c * c * (3 - 2 * c);
}

/** Eases from 0 to 1 while the value goes from `from` to `to`. */
export const easeBetween = (from: number, to: number, value: number): number =>
  ease((value - from) / (to - from));
