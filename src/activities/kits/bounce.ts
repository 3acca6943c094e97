// The squash with which a thing answers a touch.

import { type Object3D, Vector3 } from 'three';

const SECONDS = 0.35;
const DEPTH = 0.12;

/** How much a thing is squashed so many seconds after it was touched. */
export function bounce(since: number): number {
  const part = since / SECONDS;
  if (part < 0 || part >= 1) return 0;
  return DEPTH * Math.sin(2 * Math.PI * part) * (1 - part);
}

/** Squashes what was touched. Give it things whose scale nobody else sets meanwhile. */
export class Bounces {
  /** When each was touched last, in seconds, and its own scale. */
  private readonly touched = new Map<Object3D, { since: number; scale: Vector3 }>();
  private readonly squashed = new Vector3();

  start(thing: Object3D, time: number): void {
    const scale = this.touched.get(thing)?.scale ?? thing.scale.clone();
    this.touched.set(thing, { since: time, scale });
  }

  update(time: number, calm: boolean): void {
    for (const [thing, { since, scale }] of this.touched) {
      const squash = calm ? 0 : bounce(time - since);
      thing.scale.copy(scale).multiply(this.squashed.set(1 + squash, 1 - squash, 1 + squash));
      if (time - since > SECONDS) this.touched.delete(thing);
    }
  }
}
