// The portal: an arch of shell stones over a glimmering pool, the island's own way under the sea.

import type { Object3D } from 'three';
import { mapSphere } from './mapMeshes';

export function shellArch(group: Object3D): void {
  for (let i = 0; i < 7; i++) {
    const angle = (i * Math.PI) / 6;
    const stone = mapSphere(
      group,
      i % 2 ? 0xf5d5df : 0xf2c0d1,
      0.62 * Math.cos(angle),
      0.35 + 0.4 * Math.sin(angle),
      0,
      0.18,
      0.58,
      0.2,
    );
    stone.rotation.z = -(i - 3) * 0.22;
  }
  mapSphere(group, 0xa0edee, 0, 0.32, 0.12, 0.29);
}
