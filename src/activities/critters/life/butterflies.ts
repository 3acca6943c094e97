// Butterflies that roam a corner of the picture.

import { type Group, MeshStandardMaterial, type Vector3, type Vector3Like } from 'three';
import { SIDES } from '../../../world/kit/shapes';
import type { ActivityStage } from '../../ActivityStage';
import { alive } from '../../kits/solids';
import type { AmbientPiece } from '../ambience';
import { clearShadows, mergedShapePart, partsOf, pivot } from '../shapes';

const { sin, cos, abs } = Math;

const BODY = { color: 0x4a3f3c, glow: 2 };
const WING_GLOW = 0.5;

/** Butterflies glow a little: they are so small and far away that a shaded side would be a black blot. */
function sunlit(color: number, glow: number): MeshStandardMaterial {
  return new MeshStandardMaterial({ color, emissive: color, emissiveIntensity: glow, roughness: 0.85 });
}

export class ButterflyGroup implements AmbientPiece {
  private readonly flies: { root: Group; wings: Group[]; phase: number }[];

  constructor(
    stage: ActivityStage,
    private centre: Vector3Like,
    private extent: Vector3Like,
    colors: readonly number[],
    scale = 1,
  ) {
    const { dot } = partsOf(stage);
    this.flies = colors.map((color, k) => {
      const root = alive(pivot(stage.root));
      root.scale.setScalar(scale);
      dot(root, BODY.color, [0, 0, 0], [0.05, 0.05, 0.22]).material = sunlit(BODY.color, BODY.glow);
      const membrane = sunlit(color, WING_GLOW);
      const wings = SIDES.map(side => {
        const wing = pivot(root);
        const shape = mergedShapePart(stage, wing, 'ball', color, [
          { position: [0.2 * side, 0, 0.05], scale: [0.2, 0.02, 0.17] },
          { position: [0.15 * side, 0, -0.15], scale: [0.13, 0.02, 0.11] },
        ]);
        shape.material = membrane;
        return wing;
      });
      clearShadows(root);
      return { root, wings, phase: 2.3 * k + 0.7 };
    });
  }

  get count(): number {
    return this.flies.length;
  }

  at(u: number, out: Vector3): Vector3 {
    const { centre: c, extent: e } = this;
    return out.set(
      c.x + e.x * sin(1.1 * u),
      c.y + (e.y * (1 + sin(2.3 * u))) / 2,
      c.z + e.z * sin(0.8 * u + 1),
    );
  }

  update(time: number, _dt: number, reduced: boolean): void {
    for (const { root, wings, phase } of this.flies) {
      root.visible = !reduced;
      if (reduced) continue;
      const u = 0.35 * time + phase;
      this.at(u, root.position);
      root.rotation.y = Math.atan2(
        1.1 * this.extent.x * cos(1.1 * u),
        0.8 * this.extent.z * cos(0.8 * u + 1),
      );
      const open = 0.15 + 1.1 * abs(sin(13 * time + phase));
      wings[0].rotation.z = -open;
      wings[1].rotation.z = open;
    }
  }
}
