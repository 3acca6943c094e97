// A guest is a small animal that visits a game now and then. `Visits` knows it only by this interface; how it looks and
// moves is its own business.

import type { Vector3 } from 'three';

export type Phase = 'away' | 'arrive' | 'stay' | 'react' | 'leave';

/** A ball around a guest's body, in world units. */
export interface Ball {
  middle: Vector3;
  radius: number;
}

export interface Guest<Place> {
  readonly kind: string;
  /** Out of sight, and ready to come again. */
  readonly away: boolean;
  /** Around its body, where it is now: this must be visible, and taps aim at it. */
  readonly ball: Ball;
  begin(place: Place, calm: boolean): void;
  /** Called also while it is away, since its trail may still be fading. */
  step(dt: number, calm: boolean): void;
  /** Returns whether it answers. */
  tap(calm: boolean): boolean;
  /** Asks it to leave. It may be asked more than once. */
  leave(calm: boolean): void;
}
