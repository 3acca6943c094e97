// A small bird that hops about on its perch. Now and then, or when something comes near, it flies to another perch.

import type { Vector3 } from 'three';
import { groundHeading } from '../../../../activities/ambient/motion';
import { ease } from '../../../../world/kit/easing';
import { pathLength } from '../../../../world/kit/paths';
import { type BirdRig, poseBirdRig } from './birds';
import { type FlightRoom, type Path, perchFlightPath, splinePoint } from './paths';

const { cos, max, min, PI, random, sin } = Math;

const HOP_SECONDS = 0.28;

export class PerchedBird {
  private t = 0;
  private at = 0;
  private flight?: { route: Path; seconds: number; began: number };
  private nextFlight = 14 + 16 * random();
  private hopAt = -9;
  private readonly hopFrom: Vector3;
  private readonly hopTo: Vector3;

  constructor(
    private readonly rig: BirdRig,
    private readonly perches: readonly Vector3[],
    private readonly room: () => FlightRoom,
    private facing = 0,
  ) {
    Object.assign(rig.root.userData, { bird: 'perched', perches });
    this.hopFrom = perches[0].clone();
    this.hopTo = perches[0].clone();
    this.settle();
  }

  get perch(): Vector3 {
    return this.perches[this.at];
  }

  startle(): void {
    if (!this.flight) this.flyAway();
  }

  update(dt: number, calm: boolean): void {
    this.t += dt;
    if (calm) {
      this.flight = undefined;
      this.settle();
    } else if (this.flight) this.fly(this.flight);
    else this.hopAbout(dt);
  }

  private settle(): void {
    this.rig.root.position.copy(this.perch);
    this.rig.root.rotation.set(0, this.facing, 0);
    poseBirdRig(this.rig, 0, 0);
  }

  private flyAway(): void {
    this.nextFlight = this.t + 18 + 20 * random();
    const others = this.perches.map((_, i) => i).filter(i => i !== this.at);
    const first = Math.floor(others.length * random());
    [...others.slice(first), ...others.slice(0, first)].some(perch => this.flyTo(perch));
  }

  /** Returns false if no free way leads to that perch. */
  private flyTo(perch: number): boolean {
    const route = perchFlightPath(this.rig.root.position, this.perches[perch], this.room());
    if (!route) return false;
    this.at = perch;
    this.flight = { route, seconds: max(1.2, pathLength(route) / 3.2), began: this.t };
    return true;
  }

  private fly({ route, seconds, began }: NonNullable<PerchedBird['flight']>): void {
    const { root } = this.rig;
    const part = min(1, (this.t - began) / seconds);
    splinePoint(route, ease(part), root.position);
    const ahead = splinePoint(route, ease(part) + 0.02);
    if (Math.hypot(ahead.x - root.position.x, ahead.z - root.position.z) > 0.001)
      root.rotation.y = groundHeading(root.position, ahead);
    poseBirdRig(this.rig, part < 0.9 ? 1 : 10 * (1 - part), 0.9 * sin(26 * this.t));
    if (part < 1) return;
    this.flight = undefined;
    this.facing = root.rotation.y;
    this.hopAt = -9;
  }

  private hopAbout(dt: number): void {
    const { t, perch, perches, hopFrom, hopTo } = this;
    const { root } = this.rig;
    if (perches.length > 1 && t > this.nextFlight) this.flyAway();
    if (t - this.hopAt > 2.2 + 0.8 * sin(1.7 * t)) {
      this.hopAt = t;
      hopFrom.copy(root.position);
      hopTo.set(perch.x + 0.14 * sin(3.1 * t), perch.y, perch.z + 0.1 * cos(2.3 * t));
      this.facing += 1.2 * sin(5.3 * t);
    }
    const hop = min(1, (t - this.hopAt) / HOP_SECONDS);
    root.position.lerpVectors(hopFrom, hopTo, hop).setY(perch.y + 0.08 * sin(PI * hop));
    root.rotation.y += (this.facing - root.rotation.y) * min(1, 10 * dt);
    const peck = max(0, sin(2.1 * t + 1)) ** 10;
    const stretch = max(0, sin(0.37 * t)) ** 40;
    poseBirdRig(this.rig, 0.35 * stretch, 0.3 * stretch * sin(30 * t), peck, 0.6 * sin(0.9 * t) * (1 - peck));
  }
}
