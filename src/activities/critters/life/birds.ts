// Far birds that fly past now and then, in a loose V.

import { type Group, type Object3D, Vector3, type Vector3Like } from 'three';
import { SIDES } from '../../../world/kit/shapes';
import type { ActivityStage } from '../../ActivityStage';
import { pickInRange } from '../../guests/Visits';
import { alive } from '../../kits/solids';
import type { AmbientPiece } from '../ambience';
import { clearShadows, mergedShapePart, partsOf, pivot } from '../shapes';
import { lerpPoint } from '../ways';

const { PI, sin, cos } = Math;

/** A far bird; its nose points along +x. */
export function buildFlockBird(
  stage: ActivityStage,
  parent: Object3D,
  color: number,
  wingColor: number,
): { root: Group; wings: Group[] } {
  const { ball, cone } = partsOf(stage);
  const root = pivot(parent);
  mergedShapePart(stage, root, 'ball', color, [
    { position: [0, 0, 0], scale: [0.44, 0.22, 0.2] },
    { position: [0.38, 0.18, 0], scale: [0.2, 0.19, 0.18] },
  ]);
  cone(root, 0xe8733f, [0.63, 0.16, 0], [0.08, 0.2, 0.08], [0, 0, -PI / 2]);
  ball(root, wingColor, [-0.5, 0.02, 0], [0.2, 0.05, 0.12]);
  const wings = SIDES.map(side => {
    const wing = pivot(root, 0.02, 0.08, 0.1 * side);
    ball(wing, wingColor, [-0.05, 0, 0.42 * side], [0.24, 0.04, 0.45]);
    return wing;
  });
  return { root, wings };
}

interface FlockOptions {
  count?: number;
  scale?: number;
  /** Seconds of a pass, between passes, and before the first. */
  duration?: number;
  gap?: [number, number];
  first?: number;
  color?: number;
  wing?: number;
}

export class BirdFlock implements AmbientPiece {
  private readonly group: Group;
  private readonly birds: { root: Group; wings: Group[]; offset: Vector3; phase: number }[];
  private readonly scale: number;
  private readonly duration: number;
  private readonly gap: [number, number];
  private wait: number;
  private t = -1;
  private forward = true;

  constructor(
    stage: ActivityStage,
    private from: Vector3Like,
    private to: Vector3Like,
    options: FlockOptions = {},
  ) {
    const {
      count = 3,
      scale = 1,
      duration = 14,
      gap = [14, 30],
      first = pickInRange([4, 10], Math.random),
    } = options;
    const { color = 0xfff3d8, wing = 0xffd27a } = options;
    this.scale = scale;
    this.duration = duration;
    this.gap = gap;
    this.wait = first;
    this.group = alive(pivot(stage.root));
    this.group.visible = false;
    this.birds = Array.from({ length: count }, (_, n) => {
      const bird = buildFlockBird(stage, this.group, color, wing);
      bird.root.scale.setScalar(scale * (1 - 0.08 * n));
      const height = n === 0 ? 0 : n % 2 ? 0.6 : -0.3;
      const offset = new Vector3(-1.9 * n, height, n % 2 ? 0.9 * n : -0.9 * n).multiplyScalar(scale);
      return { ...bird, offset, phase: 1.7 * n };
    });
    clearShadows(this.group);
  }

  get flying(): boolean {
    return this.t >= 0;
  }

  lane(t: number, forward = true): Vector3 {
    return lerpPoint(forward ? this.from : this.to, forward ? this.to : this.from, t, new Vector3());
  }

  update(time: number, dt: number, reduced: boolean): void {
    if (reduced) return this.rest();
    if (!this.flying) {
      this.wait -= dt;
      if (this.wait > 0) return;
      this.t = 0;
      this.forward = !this.forward;
      this.group.visible = true;
    }
    this.t += dt;
    const passed = this.t / this.duration;
    if (passed >= 1) {
      this.wait = pickInRange(this.gap, Math.random);
      return this.rest();
    }
    const [start, end] = this.forward ? [this.from, this.to] : [this.to, this.from];
    const heading = Math.atan2(-(end.z - start.z), end.x - start.x);
    for (const { root, wings, offset, phase } of this.birds) {
      const glide = sin(0.7 * time + phase) > 0.55 ? 0.25 : 1;
      const flap = 0.75 * sin(9 * time + phase) * glide;
      lerpPoint(start, end, passed, root.position);
      root.position.x += offset.x * cos(heading) + offset.z * sin(heading);
      root.position.y += offset.y + 0.15 * this.scale * sin(1.3 * time + phase);
      root.position.z += -offset.x * sin(heading) + offset.z * cos(heading);
      root.rotation.set(0, heading, 0.08 * sin(1.1 * time + phase));
      wings[0].rotation.x = flap;
      wings[1].rotation.x = -flap;
    }
  }

  private rest(): void {
    this.t = -1;
    this.group.visible = false;
  }
}
