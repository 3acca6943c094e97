// The slips of a careless hand, and the record of what comes of them in a game.

import type { ActivityId } from '../../../src/core/activityIds';
import type { Size } from '../standIns/page';

/**
 * The kinds of slips, each in a move that is right otherwise:
 * - off: presses and lets go ten pixels beside the middles
 * - seen: presses anywhere on the visible part of the thing
 * - shown: lets go where the game itself shows the thing after the move
 * - goal: lets go anywhere on the visible part of the goal
 * - push: pushes a thing that wants a tap
 * - thumb: the thumb that holds the tablet rests on a button
 * - heel: the heel of the hand comes down behind the finger
 * - pat: the finger taps again and again where the move has ended
 * - two: a second finger beside the first does the same
 * - slide: the heel stays on the glass after the move, and slides along to the next thing
 * - hold: the other hand holds the next thing meanwhile, and then brings it to its goal
 */
export const SLIPS = [
  'off',
  'seen',
  'shown',
  'goal',
  'push',
  'thumb',
  'heel',
  'pat',
  'two',
  'slide',
  'hold',
] as const;
export type Slip = (typeof SLIPS)[number];

/** These take two moves. */
export const LASTING: ReadonlySet<Slip> = new Set(['slide', 'hold']);

/** How many moves were made with a slip, how many of them counted, and how many the game called wrong. */
export interface Outcome {
  tried: number;
  counted: number;
  mistakes: number;
}

/** How a thing answers presses on its visible surface. */
export interface Answering {
  /** The part of the surface where a press means the thing, from 0 to 1. */
  part: number;
  /** What presses on the rest of the surface mean. */
  others: string[];
}

export interface Measured extends Size {
  id: ActivityId;
  slips: Record<Slip, Outcome>;
  /** Right moves that did not count. */
  refused: string[];
  /** How each thing answers in its worst moment, by name. */
  answering: Record<string, Answering>;
  /** Usable things that no finger can press, because they lie outside the picture or under a button. */
  outOfReach: string[];
  /** Touches on an idle thing that would set off another one. */
  strays: string[];
  /** Touches ten pixels beside the middles of a right move that mean something else. */
  missed: string[];
  /** Errors, and moments from which the game did not go on. */
  faults: string[];
}
