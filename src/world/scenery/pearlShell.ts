// The portal: a great shell that holds a pearl, the island's own way under the sea.

import type { Object3D } from 'three';
import { mapSphere } from './mapMeshes';

export function pearlShell(group: Object3D): void {
  mapSphere(group, 0xf2c0d1, 0, 0.62, -0.04, 0.92, 0.72, 0.1);
  for (let i = 0; i < 7; i++) {
    const angle = (i * Math.PI) / 6;
    const rib = mapSphere(
      group,
      i % 2 ? 0xfff0d8 : 0xf8c3d0,
      0.62 * Math.cos(angle),
      0.35 + 0.4 * Math.sin(angle),
      0,
      0.24,
      0.58,
      0.16,
    );
    rib.rotation.z = 0.35 * (i - 3);
  }
  mapSphere(group, 0xffffff, 0, 0.28, 0.34, 0.22).receiveShadow = false;
}
