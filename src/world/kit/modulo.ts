/** The remainder, which is never below 0. */
export const modulo = (value: number, by: number): number => ((value % by) + by) % by;
