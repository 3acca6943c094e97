// The ways in which a hand is careless, and what comes of them.

import type { ActivityId } from '../../src/core/activityIds';
import type { Size } from './standIns/page';

/**
 * off: ten pixels beside the middles. seen: pressed anywhere on what is seen of the thing. shown: let go where the game
 * itself then shows the thing. goal: let go anywhere on what is seen of the goal.
 */
export const WAYS = ['off', 'seen', 'shown', 'goal'] as const;
export type Way = (typeof WAYS)[number];

export interface Outcome {
  tried: number;
  counted: number;
  mistakes: number;
}

export interface Measured extends Size {
  id: ActivityId;
  ways: Record<Way, Outcome>;
  /** Right moves that did not count. */
  refused: string[];
  /** On how much of what is seen of it each thing answers, from 0 to 1, where that is not all. */
  deaf: Record<string, number>;
  /** Things that can be used, but lie outside the picture or under a button. */
  outOfReach: string[];
  /** Errors, and where the game did not go on. */
  faults: string[];
}
