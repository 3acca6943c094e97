// Twinkling stars and, now and then, a shooting star.

import type { Mesh, Vector3Like } from 'three';
import type { ActivityStage } from '../../ActivityStage';
import { pickInRange } from '../../guests/Visits';
import type { AmbientPiece } from '../ambience';
import { flatMaterial, partsOf } from '../shapes';
import { lerpPoint } from '../ways';

const { PI, sin, max } = Math;

export class StarrySky implements AmbientPiece {
  private readonly stars: Mesh[];
  private readonly streak: Mesh;
  private shoot = -1;
  private wait = 9;

  constructor(
    stage: ActivityStage,
    points: readonly Vector3Like[],
    private size: number,
    private sky: { from: Vector3Like; to: Vector3Like },
  ) {
    const { dot } = partsOf(stage);
    const light = (color: number, opacity?: number) => {
      const star = dot(stage.root, color, [0, 0, 0], [size, size, size]);
      star.material = flatMaterial(stage, color, opacity);
      return star;
    };
    this.stars = points.map(point => {
      const star = light(0xfff4cf);
      star.position.copy(point);
      return star;
    });
    this.streak = light(0xfffbe8, 0.85);
    this.streak.visible = false;
  }

  update(time: number, dt: number, reduced: boolean): void {
    this.stars.forEach((star, h) => {
      const twinkle = reduced ? 1 : 0.75 + 0.6 * max(0, sin(time * (1.3 + 0.4 * (h % 4)) + 2.1 * h));
      star.scale.setScalar(this.size * twinkle);
    });
    if (reduced) this.shoot = -1;
    else this.advanceShootingStar(dt);
    this.streak.visible = this.shoot >= 0;
  }

  private advanceShootingStar(dt: number): void {
    if (this.shoot < 0) {
      this.wait -= dt;
      if (this.wait > 0) return;
      this.shoot = 0;
      this.wait = pickInRange([14, 30], Math.random);
    }
    this.shoot += dt;
    const part = this.shoot / 1.1;
    if (part >= 1) {
      this.shoot = -1;
      return;
    }
    const { from, to } = this.sky;
    lerpPoint(from, to, part, this.streak.position);
    this.streak.rotation.z = Math.atan2(to.y - from.y, to.x - from.x);
    this.streak.scale.set(10 * this.size * sin(PI * part), 0.9 * this.size, 0.9 * this.size);
  }
}
