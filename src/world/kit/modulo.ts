/** The remainder, which is never below 0. */
export const modulo = (value: number, by: number): number => ((value % by) + by) % by;

/** The angle from one heading to another, the short way round. */
export const turnBetween = (from: number, to: number): number =>
  modulo(to - from + Math.PI, 2 * Math.PI) - Math.PI;
