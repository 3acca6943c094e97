// What the visits of a game know of a small animal that comes by. How it looks and moves is its own.

import type { Vector3 } from 'three';

export type Phase = 'away' | 'arrive' | 'stay' | 'react' | 'leave';

/** In the world. */
export interface Ball {
  middle: Vector3;
  radius: number;
}

export interface Guest<Place> {
  readonly kind: string;
  /** Out of sight, and ready to come again. */
  readonly away: boolean;
  /** Round its body, where it is now: it is to be seen, and taps aim at it. */
  readonly ball: Ball;
  begin(place: Place, calm: boolean): void;
  /** Also while it is away: what it left behind may still fade. */
  step(dt: number, calm: boolean): void;
  /** Whether it answers. */
  tap(calm: boolean): boolean;
  /** It is asked to go, perhaps more than once. */
  leave(calm: boolean): void;
}
