// Specks of light that float in a room.

import { type Mesh, Vector3, type Vector3Like } from 'three';
import type { ActivityStage } from '../../ActivityStage';
import type { AmbientPiece } from '../ambience';
import { flatMaterial, partsOf } from '../shapes';

const { sin, cos } = Math;

export class FloatingMotes implements AmbientPiece {
  private readonly motes: Mesh[];
  private readonly bases: Vector3[];

  constructor(
    stage: ActivityStage,
    centre: Vector3Like,
    private extent: Vector3Like,
    count: number,
    color: number,
    size: number,
    opacity = 0.8,
  ) {
    const spread = (u: number, step: number, start = 0) => 2 * ((step * u + start) % 1) - 1;
    this.bases = Array.from({ length: count }, (_, u) =>
      new Vector3(
        spread(u, 0.618) * extent.x,
        spread(u, 0.383, 0.2) * extent.y,
        spread(u, 0.271, 0.5) * extent.z,
      ).add(centre),
    );
    const { dot } = partsOf(stage);
    this.motes = this.bases.map((base, u) => {
      const radius = size * (0.7 + 0.25 * (u % 3));
      const mote = dot(stage.root, color, base.toArray(), [radius, radius, radius]);
      mote.material = flatMaterial(stage, color, opacity);
      return mote;
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    if (reduced) return;
    const { x, y, z } = this.extent;
    this.motes.forEach((mote, i) => {
      mote.position.copy(this.bases[i]);
      mote.position.x += 0.25 * x * sin(0.23 * time + 1.7 * i);
      mote.position.y += 0.3 * y * sin(0.17 * time + i);
      mote.position.z += 0.2 * z * cos(0.19 * time + 2.1 * i);
    });
  }
}
