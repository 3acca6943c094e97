// A tool that comes, does its work and goes home by itself, such as a watering can. Only the model moves, and nobody has
// to wait: the child can take it on its way.

import { Vector3 } from 'three';
import { travelProgress } from '../../../activities/kits/ActionClock';
import { settings } from '../../../core/settings';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import type { SkyNode } from './Pieces';

/** How much of the time it stays there: the larger, the longer. */
const STAY = 1.8;

export class ToolTrip {
  /** Where it works, and since when it is away. */
  private trip?: { target: Vector3; start: number };

  /** How long it takes, and how far the tool leans over its work. */
  constructor(
    private readonly ms: number,
    private readonly lean = 0,
  ) {}

  go(target: Point, now: number): void {
    if (!settings.reducedMotion) this.trip = { target: new Vector3(...target), start: now };
  }

  /** The child takes it where it is seen: for this moment the whole piece is there. */
  take({ object, body }: SkyNode): void {
    if (!this.trip) return;
    this.trip = undefined;
    body.getWorldPosition(object.position);
    object.parent!.worldToLocal(object.position);
    body.position.set(0, 0, 0);
    body.rotation.z = 0;
  }

  /** Once a frame, also for a piece that was built anew meanwhile. */
  pose({ object, body, home }: SkyNode, now: number): void {
    object.position.copy(home);
    if (!this.trip) return;
    const { target, start } = this.trip;
    const part = travelProgress(start, now, this.ms);
    const away = part === 1 ? 0 : ease(STAY * Math.sin(Math.PI * part));
    object.updateWorldMatrix(true, false);
    body.position.copy(object.worldToLocal(target.clone())).multiplyScalar(away);
    body.rotation.z = this.lean * away;
    if (part === 1) this.trip = undefined;
  }
}
