// A jellyfish that drifts up and down.

import { type Group, type Mesh, MeshStandardMaterial, type Vector3Like } from 'three';
import type { ActivityStage } from '../../ActivityStage';
import { alive } from '../../kits/solids';
import type { AmbientPiece } from '../ambience';
import { partsOf, pivot } from '../shapes';

const { PI, sin, cos, max } = Math;

export class Jellyfish implements AmbientPiece {
  private readonly root: Group;
  private readonly bell: Mesh;
  private readonly tentacles: Mesh[];

  constructor(
    stage: ActivityStage,
    private at: Vector3Like,
    private rise: number,
    scale = 1,
    color = 0xe8c2e6,
  ) {
    this.root = alive(pivot(stage.root, at.x, at.y, at.z));
    this.root.scale.setScalar(scale);
    const { dot, hair } = partsOf(stage);
    this.bell = dot(this.root, color, [0, 0, 0], [0.6, 0.42, 0.6]);
    this.bell.material = new MeshStandardMaterial({
      color,
      transparent: true,
      opacity: 0.72,
      roughness: 0.35,
      emissive: color,
      emissiveIntensity: 0.15,
    });
    this.tentacles = Array.from({ length: 5 }, (_, k) => {
      const angle = (2 * PI * k) / 5;
      return hair(this.root, 0xf4dcf2, [0.3 * cos(angle), -0.55, 0.3 * sin(angle)], [0.025, 0.8, 0.025]);
    });
  }

  update(time: number, _dt: number, reduced: boolean): void {
    if (reduced) return;
    const pulse = max(0, sin(1.6 * time));
    this.bell.scale.set(0.6 - 0.1 * pulse, 0.42 + 0.08 * pulse, 0.6 - 0.1 * pulse);
    this.root.position.y = this.at.y + this.rise * (0.5 + 0.5 * sin(0.12 * time));
    this.root.position.x = this.at.x + 0.6 * sin(0.09 * time);
    this.tentacles.forEach((tentacle, k) => {
      tentacle.rotation.z = 0.18 * sin(1.6 * time + k);
    });
  }
}
