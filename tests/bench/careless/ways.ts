// The ways in which a hand is careless, and what comes of them.

import type { ActivityId } from '../../../src/core/activityIds';
import type { Size } from '../standIns/page';

/**
 * off: ten pixels beside the middles. seen: pressed anywhere on what is seen of the thing. shown: let go where the game
 * itself then shows the thing. goal: let go anywhere on what is seen of the goal. push:
 * pushed away instead of tapped. thumb: while the thumb that holds the tablet
 * rests on a button. heel: with the heel of the hand coming down behind the finger. pat: the finger comes down again and
 * again where the move has ended.
 */
export const WAYS = ['off', 'seen', 'shown', 'goal', 'push', 'thumb', 'heel', 'pat'] as const;
export type Way = (typeof WAYS)[number];

export interface Outcome {
  tried: number;
  counted: number;
  mistakes: number;
}

export interface Answering {
  /** Of what is seen of the thing, from 0 to 1. */
  part: number;
  /** What a press elsewhere on it means. */
  others: string[];
}

export interface Measured extends Size {
  id: ActivityId;
  ways: Record<Way, Outcome>;
  /** Right moves that did not count. */
  refused: string[];
  /** How each thing answers where it is seen, in its worst moment. */
  answering: Record<string, Answering>;
  /** Things that can be used, but lie outside the picture or under a button. */
  outOfReach: string[];
  /** Touches on what can do nothing now that would set off something else. */
  strays: string[];
  /** Touches ten pixels beside the middles of a right move that mean something else. */
  missed: string[];
  /** Errors, and where the game did not go on. */
  faults: string[];
}
