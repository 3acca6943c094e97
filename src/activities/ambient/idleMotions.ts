// Moves scenery by itself: plants sway, clouds drift, smoke rises. With reduced motion it rests.

import type { Object3D } from 'three';

export interface IdleMotion {
  /** Times are in seconds. */
  update(time: number, dt: number): void;
  /** Takes the pose for reduced motion. Without this the last pose stays. */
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

/** Turns each thing around one of its axes, by an angle in radians. */
export function swinging(
  things: readonly Object3D[],
  axis: 'x' | 'y' | 'z',
  angle: (time: number, index: number) => number,
): IdleMotion {
  const turn = (to: (index: number) => number) =>
    things.forEach((thing, index) => {
      thing.rotation[axis] = to(index);
    });
  return { update: time => turn(index => angle(time, index)), rest: () => turn(() => 0) };
}

export function hide(objects: readonly Object3D[]): void {
  for (const object of objects) object.visible = false;
}
