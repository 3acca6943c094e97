// Time for what comes round again.

import { ease } from '../../../../../world/kit/easing';

/** The seconds into the present turn, never below 0. */
export const wrap = (age: number, period: number, offset = 0) =>
  (((age + offset) % period) + period) % period;

/** From 0 to 1 while v goes from a to b. */
export const smooth = (a: number, b: number, v: number) => ease((v - a) / (b - a));
