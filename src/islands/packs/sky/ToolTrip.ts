// A tool that comes, does its work and goes home by itself, such as a watering can. Only its model moves, and the
// child can take it on its way. With reduced motion it flies nowhere: it stands at its work, and then at home again.

import { Vector3 } from 'three';
import { travelProgress } from '../../../activities/kits/ActionClock';
import { settings } from '../../../core/settings';
import type { Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import type { SkyNode } from './Pieces';

/** The larger this is, the longer the tool stays at its work. */
const STAY = 1.8;

export class ToolTrip {
  /** Where it works, and since when it is away. */
  private trip?: { target: Vector3; start: number };

  /** `ms` is how long a trip takes, `lean` how far the tool leans over its work, in radians. */
  constructor(
    private readonly ms: number,
    private readonly lean = 0,
  ) {}

  go(target: Point, now: number): void {
    this.trip = { target: new Vector3(...target), start: now };
  }

  /** Call it when the child takes the tool. It moves the whole piece to where the model is seen. */
  take({ object, body }: SkyNode): void {
    if (!this.trip) return;
    this.trip = undefined;
    body.getWorldPosition(object.position);
    object.parent!.worldToLocal(object.position);
    body.position.set(0, 0, 0);
    body.rotation.z = 0;
  }

  /** Call it once a frame, with the tool's present piece. */
  pose({ object, body, home }: SkyNode, now: number): void {
    object.position.copy(home);
    if (!this.trip) return;
    const { target, start } = this.trip;
    const part = travelProgress(start, now, this.ms);
    const near = settings.reducedMotion ? 1 : ease(STAY * Math.sin(Math.PI * part));
    const away = part === 1 ? 0 : near;
    object.updateWorldMatrix(true, false);
    body.position.copy(object.worldToLocal(target.clone())).multiplyScalar(away);
    body.rotation.z = this.lean * away;
    if (part === 1) this.trip = undefined;
  }
}
