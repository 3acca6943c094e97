// How things that move set off and come to rest.

export const clamp01 = (x: number) => Math.min(1, Math.max(0, x));

/** From 0 to 1 without a jerk at either end. */
export function ease(x: number): number {
  const c = clamp01(x);
  return c * c * (3 - 2 * c);
}

/** From 0 to 1 while the value goes from one to the other. */
export const easeBetween = (from: number, to: number, value: number): number =>
  ease((value - from) / (to - from));
