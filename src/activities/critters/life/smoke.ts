// Smoke from a chimney.

import type { Mesh, Vector3Like } from 'three';
import type { ActivityStage } from '../../ActivityStage';
import type { AmbientPiece } from '../ambience';
import { partsOf } from '../shapes';

export class SmokePuffs implements AmbientPiece {
  private readonly puffs: Mesh[];

  constructor(
    stage: ActivityStage,
    private at: Vector3Like,
    private height: number,
    private size: number,
    count = 5,
    color = 0xf2efe8,
  ) {
    const { dot } = partsOf(stage);
    this.puffs = Array.from({ length: count }, () =>
      dot(stage.root, color, [at.x, at.y, at.z], [size, size, size]),
    );
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { at, size } = this;
    this.puffs.forEach((puff, i) => {
      puff.visible = !reduced;
      if (reduced) return;
      const h = (0.16 * time + i / this.puffs.length) % 1;
      puff.position.set(
        at.x + 0.25 * size * Math.sin(3 * h + i) + 1.2 * size * h,
        at.y + h * this.height,
        at.z,
      );
      puff.scale.setScalar(size * (0.45 + 1.1 * h) * Math.min(1, 3.5 * (1 - h)));
    });
  }
}
