// Small fish: a school that circles under water, and one that leaps out of the sea.

import { type Group, type Mesh, type Object3D, Vector3, type Vector3Like } from 'three';
import type { Point } from '../../../world/kit/drawn';
import { SIDES } from '../../../world/kit/shapes';
import type { ActivityStage } from '../../ActivityStage';
import { pickInRange } from '../../guests/Visits';
import { alive } from '../../kits/solids';
import type { AmbientPiece } from '../ambience';
import { mergedShapePart, partsOf, pivot, shapePart } from '../shapes';

const { PI, sin, cos, min, random } = Math;

/** A small fish; its nose points along +x. */
export function buildFish(
  stage: ActivityStage,
  parent: Object3D,
  body: number,
  tailColor: number,
): { root: Group; tail: Group } {
  const { dot } = partsOf(stage);
  const root = alive(pivot(parent));
  dot(root, body, [0, 0, 0], [0.42, 0.2, 0.13]);
  const eyes = (color: number, [x, y, z]: Point, scale: Point) => {
    const placements = SIDES.map(side => ({ position: [x, y, z * side] as Point, scale }));
    mergedShapePart(stage, root, 'ball', color, placements, false);
  };
  eyes(0xfff5e4, [0.24, 0.03, 0.09], [0.05, 0.05, 0.03]);
  eyes(0x283038, [0.26, 0.035, 0.11], [0.025, 0.025, 0.02]);
  const tail = pivot(root, -0.38, 0, 0);
  dot(tail, tailColor, [-0.12, 0, 0], [0.16, 0.15, 0.03]);
  return { root, tail };
}

export class FishSchool implements AmbientPiece {
  private readonly fish: { root: Group; tail: Group; offset: Vector3; phase: number }[];

  constructor(
    stage: ActivityStage,
    private centre: Vector3Like,
    private radius: { x: number; z: number },
    count: number,
    colors: readonly number[],
    scale = 1,
    private speed = 0.12,
  ) {
    this.fish = Array.from({ length: count }, (_, h) => {
      const fish = buildFish(stage, stage.root, colors[h % colors.length], colors[(h + 1) % colors.length]);
      fish.root.scale.setScalar(scale * (0.8 + 0.12 * (h % 3)));
      const offset = new Vector3(
        ((h % 3) - 1) * 0.6,
        (h % 2 ? 0.4 : -0.3) + 0.15 * (h % 4),
        (((7 * h) % 5) - 2) * 0.35,
      ).multiplyScalar(scale);
      return { ...fish, offset, phase: 0.9 * h };
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { centre, radius } = this;
    const turns = time * this.speed * (reduced ? 0.25 : 1);
    for (const { root, tail, offset, phase } of this.fish) {
      const angle = 2 * PI * turns - 0.06 * phase;
      root.position.set(
        centre.x + radius.x * cos(angle) + offset.x,
        centre.y + offset.y + 0.1 * sin(0.8 * time + phase),
        centre.z + radius.z * sin(angle) + offset.z,
      );
      root.rotation.y = Math.atan2(-radius.z * cos(angle), -radius.x * sin(angle));
      tail.rotation.y = reduced ? 0 : 0.45 * sin(8 * time + phase);
    }
  }
}

export class LeapingFish implements AmbientPiece {
  private readonly root: Group;
  private readonly tail: Group;
  private readonly ring: Mesh;
  private readonly at = new Vector3();
  private t = -1;
  private wait = pickInRange([5, 11], random);
  private heading = 0;

  constructor(
    stage: ActivityStage,
    /** Two opposite corners of the water where it leaps. */
    private area: { min: Vector3Like; max: Vector3Like },
    private scale = 1,
    color = 0xb7c9cf,
  ) {
    const fish = buildFish(stage, stage.root, color, 0x9fb6bf);
    this.root = fish.root;
    this.tail = fish.tail;
    this.root.scale.setScalar(scale);
    this.ring = shapePart(stage, stage.root, 'ring', 0xe6f6f2, 0, 0, 0, 1, 1, 1, false);
    this.ring.rotation.x = PI / 2;
    this.root.visible = this.ring.visible = false;
  }

  update(time: number, dt: number, reduced: boolean): void {
    if (reduced) {
      this.root.visible = this.ring.visible = false;
      return;
    }
    if (this.t < 0) {
      this.wait -= dt;
      if (this.wait > 0) return;
      const { min: low, max: high } = this.area;
      this.t = 0;
      this.at.set(pickInRange([low.x, high.x], random), low.y, pickInRange([low.z, high.z], random));
      this.heading = random() < 0.5 ? 0 : PI;
    }
    this.t += dt;
    const { at, scale, heading } = this;
    const way = cos(heading);
    const leap = this.t / 0.9;
    this.root.visible = leap < 1;
    this.root.position.set(
      at.x + way * (leap - 0.5) * 2.2 * scale,
      at.y + 1.1 * scale * sin(PI * leap),
      at.z,
    );
    this.root.rotation.set(0, heading, 0.9 * cos(PI * leap));
    this.tail.rotation.y = 0.4 * sin(20 * time);
    const spread = min(1, this.t / 1.6);
    this.ring.visible = spread < 1;
    this.ring.position.set(at.x + 1.1 * scale * way, at.y + 0.02, at.z);
    this.ring.scale.setScalar(scale * (0.3 + 1.2 * spread) * (1 - 0.4 * spread));
    if (this.t <= 1.6) return;
    this.t = -1;
    this.wait = pickInRange([6, 16], random);
  }
}
