// A small fairground of plain pavilions, for an island whose own map fails.

import { Vector3 } from 'three';
import { createMeshKit, type MeshKit } from '../world/kit/meshKit';
import { TAU } from '../world/kit/shapes';
import type { IslandMapContext } from '../world/types';
import type { ActivityEntry } from './types';

/** The stations stand on an oval that reaches so far to each side. */
const ROUND = { x: 3.4, z: 3.1 };
/** So many stations have room at their full size; more are made smaller. */
const ROOMY = 6;
const ROOF_COLOURS = [0xe8776a, 0xf2b84b, 0x6fb7a8, 0x6d9fd6, 0xb48ad0, 0xe88fb0];
const CREAM = 0xfff3d9;
const GROUND_HEIGHT = 0.55;
const LABEL_HEIGHT = 3.2;
const RING_RADIUS = 1.2;

export function standInMap(
  activities: readonly ActivityEntry[],
  ground: number,
): (context: IslandMapContext) => void {
  return ({ root, game }) => {
    const kit = createMeshKit({ batch: true });
    kit.base(root, ground);
    activities.forEach(({ id }, station) => {
      const angle = (TAU * station) / activities.length;
      const [x, z] = [ROUND.x * Math.sin(angle), -ROUND.z * Math.cos(angle)];
      const pavilion = kit.group(root, x, GROUND_HEIGHT, z);
      pavilion.scale.setScalar(Math.min(1, ROOMY / activities.length));
      buildPavilion(kit, pavilion, ROOF_COLOURS[station % ROOF_COLOURS.length]);
      game(id, pavilion, new Vector3(x, LABEL_HEIGHT, z), RING_RADIUS);
      for (let step = 1; step <= 3; step++)
        kit.cylinder(root, CREAM, (x * step) / 5, GROUND_HEIGHT + 0.02, (z * step) / 5, 0.2, 0.22, 0.08);
    });
  };
}

function buildPavilion(kit: MeshKit, pavilion: ReturnType<MeshKit['group']>, roof: number): void {
  kit.cylinder(pavilion, CREAM, 0, 0.1, 0, 1, 1.08, 0.2);
  for (let post = 0; post < 6; post++) {
    const angle = ((post + 0.5) * Math.PI) / 3;
    kit.cylinder(pavilion, CREAM, 0.72 * Math.cos(angle), 0.75, 0.72 * Math.sin(angle), 0.06, 0.07, 1.1);
  }
  kit.cylinder(pavilion, CREAM, 0, 1.3, 0, 0.96, 0.96, 0.1);
  kit.cone(pavilion, roof, 0, 1.78, 0, 1.08, 0.9);
  kit.sphere(pavilion, CREAM, 0, 2.28, 0, 0.13);
  kit.sphere(pavilion, roof, 0, 0.45, 0, 0.3);
}
