/** The remainder, which is never below 0. */
export const modulo = (value: number, by: number): number => ((value % by) + by) % by;

/** The same turn the short way round: half a turn at most, to either side. */
export const shortWay = (turn: number): number => modulo(turn + Math.PI, 2 * Math.PI) - Math.PI;
