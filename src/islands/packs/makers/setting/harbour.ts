// The harbour: the canal in which its works stand or float, with the town and meadows on both sides.

import type { Object3D } from 'three';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { CANAL_Y } from '../layout';
import { placeOf } from '../place';
import { harbourCanal } from './harbourCanal';
import { harbourTown } from './harbourTown';
import { landingStage } from './landingStage';
import { hills } from './outdoors';

const { cos, sin } = Math;

const WATER = 0x438d9f;

/** Builds the harbour. The houses go into the group `town`. */
export function harbour(
  kit: MeshKit,
  world: Object3D,
  town: Object3D,
  kind: MakerKind,
  portrait: boolean,
): void {
  const { basinY } = placeOf(kind);
  const farWater = basinY ?? CANAL_Y;
  harbourCanal(kit, world, farWater);
  if (basinY) kit.box(world, WATER, 0, basinY - 0.05, -28, 5.5, 0.1, 47.6, 0.02);
  landingStage(kit, world, kind, portrait);
  hills(kit, world, [-28, 28]);
  for (const side of SIDES) {
    const meadow = kit.box(world, 0x8cb070, 34 * side, 0.155, -24, 57.4, 1.31, 90, 0.1);
    meadow.castShadow = false;
  }
  harbourTown(kit, world, town, farWater);
  for (const [x, z, size] of LILIES) lily(kit, world, x, z, size);
}

/** Water lilies in front of the landing stage, where tall screens show much water: x, z and size. */
const LILIES = [
  [-1.7, 6.5, 0.42],
  [-1, 7.1, 0.3],
  [-2.2, 7.6, 0.34],
] as const;

function lily(kit: MeshKit, world: Object3D, x: number, z: number, size: number): void {
  const leaf = kit.cylinder(world, size > 0.32 ? 0x6f9f78 : 0x7dab7e, x, -0.015, z, size, size, 0.03);
  leaf.rotation.y = 7 * x;
  if (size < 0.32) return;
  for (let k = 0; k < 5; k++) {
    const angle = (k * TAU) / 5;
    ball(kit, world, 0xf0c3cf, [x + 0.1 * cos(angle), 0.08, z + 0.1 * sin(angle)], 0.09, 0.07, 0.09);
  }
  ball(kit, world, 0xf3dc9a, [x, 0.13, z], 0.06);
}
