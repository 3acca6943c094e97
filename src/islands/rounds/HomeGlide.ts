// What a child lets go over nothing glides home. Only its body does: the thing itself stands there already, and can be
// pressed at once.

import type { Object3D, Vector3 } from 'three';
import type { ActivityStage, ScreenPoint } from '../../activities/ActivityStage';
import type { CarryGrip } from '../../activities/kits/carry';
import { pointUnderFinger } from '../../activities/kits/underFinger';
import { clamp01, ease } from '../../world/kit/easing';

const HOME_MS = 260;

export class HomeGlide {
  private trip?: { body: Object3D; from: Vector3; start: number };

  constructor(private readonly stage: ActivityStage) {}

  /** From where the eye saw it last. The body hangs in the thing, without a place of its own. Times are in ms. */
  start(thing: Object3D, body: Object3D, finger: ScreenPoint, grip: CarryGrip, now: number): void {
    const { offset, depth } = grip;
    const seen = pointUnderFinger(this.stage, finger.x + offset.x, finger.y + offset.y, depth);
    this.trip = { body, from: thing.worldToLocal(seen), start: now };
    this.update(now);
  }

  update(now: number): void {
    if (!this.trip) return;
    const { body, from, start } = this.trip;
    const part = clamp01((now - start) / HOME_MS);
    body.position.copy(from).multiplyScalar(1 - ease(part));
    if (part === 1) this.trip = undefined;
  }

  arrive(): void {
    this.trip?.body.position.set(0, 0, 0);
    this.trip = undefined;
  }
}
