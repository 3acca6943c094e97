// Props that several of the makers' stations have.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { MakerStation } from './stations';

export const STUDIO_WOOD = 0xb58a61;
export const STUDIO_CREAM = 0xf0dbb4;

export const jetty: MakerStation['furnish'] = (kit, root) => {
  for (const x of [-1.15, 1.15])
    for (const z of [-0.85, 0.85]) kit.cylinder(root, 0x85674a, x, 0.1, z, 0.09, 0.11, 0.34);
  kit.box(root, 0x9a7a58, 0, 0.14, 0, 2.6, 0.08, 2, 0.03);
  for (let i = 0; i < 8; i++) kit.box(root, 0xc9a477, -1.14 + 0.325 * i, 0.19, 0, 0.29, 0.06, 2, 0.02);
};

/** An open stall: two posts, a back panel and a canopy. */
export function studioFrame(kit: MeshKit, parent: Object3D, canopy: number): void {
  for (const side of SIDES) kit.box(parent, STUDIO_WOOD, 1.05 * side, 1.12, -0.95, 0.12, 2.24, 0.12, 0.04);
  kit.box(parent, STUDIO_CREAM, 0, 1, -1.12, 2.3, 1.85, 0.14, 0.05);
  kit.box(parent, canopy, 0, 2.25, -0.95, 2.55, 0.14, 1, 0.06).rotation.x = 0.16;
}
