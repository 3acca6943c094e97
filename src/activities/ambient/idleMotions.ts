// What scenery does by itself: plants sway, clouds drift, smoke rises. With calm motion it rests.

import type { Object3D } from 'three';

export interface IdleMotion {
  /** Times are in seconds. */
  update(time: number, dt: number): void;
  /** The pose that calm motion asks for; without it the last one stays. */
  rest?(): void;
}

export class IdleMotions {
  private resting = false;

  constructor(private readonly motions: readonly IdleMotion[]) {}

  update(time: number, dt: number, calm: boolean): void {
    if (!calm) for (const motion of this.motions) motion.update(time, dt);
    else if (!this.resting) for (const motion of this.motions) motion.rest?.();
    this.resting = calm;
  }
}

export function hide(objects: readonly Object3D[]): void {
  for (const object of objects) object.visible = false;
}
