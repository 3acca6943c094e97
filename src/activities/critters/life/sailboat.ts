// A sailboat that crosses the horizon.

import { Group, type Vector3Like } from 'three';
import type { ActivityStage } from '../../ActivityStage';
import { alive } from '../../kits/solids';
import type { AmbientPiece } from '../ambience';
import { partsOf } from '../shapes';
import { lerpPoint } from '../ways';

export class Sailboat implements AmbientPiece {
  private readonly root = new Group();

  constructor(
    stage: ActivityStage,
    private from: Vector3Like,
    private to: Vector3Like,
    scale: number,
    /** Seconds of a crossing. */
    private period = 90,
    sail = 0xfff4e0,
    hull = 0xc77d62,
  ) {
    const { root } = this;
    stage.root.add(alive(root));
    root.scale.setScalar(scale);
    const { dot, hair, thorn } = partsOf(stage);
    dot(root, hull, [0, 0.15, 0], [1, 0.28, 0.32]);
    hair(root, 0x8a6a50, [0, 1, 0], [0.04, 1.6, 0.04]);
    thorn(root, sail, [0.2, 1.05, 0], [0.55, 1.5, 0.06], [0, 0, -0.08]);
    thorn(root, 0xf1b2a2, [-0.3, 0.95, 0], [0.3, 1.1, 0.05]);
  }

  update(time: number, _dt: number, reduced: boolean): void {
    const { root } = this;
    lerpPoint(this.from, this.to, reduced ? 0.35 : (time / this.period) % 1, root.position);
    if (!reduced) root.position.y += 0.03 * Math.sin(1.1 * time);
    root.rotation.z = reduced ? 0 : 0.04 * Math.sin(0.9 * time);
  }
}
