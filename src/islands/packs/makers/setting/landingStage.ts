// Things on the harbour's landing stage: a crate of fish, a pail, and in games without tools, a painted compass rose.

import type { Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { BENCH_Y } from '../layout';
import type { Spot } from '../map/grounds';
import { placeOf } from '../place';

const { PI } = Math;

/** Where the things lie. In games without tools, wide screens only show the far half of the stage. */
const PLACES = {
  whole: { crate: [-4.95, 3.9], pail: [-4.05, 4.35], rose: [0, 3.6], size: 1 },
  farHalf: { crate: [-4.35, 2.45], pail: [-3.4, 2.9], rose: [0, 2.72], size: 0.82 },
} as const satisfies Record<string, { crate: Spot; pail: Spot; rose: Spot; size: number }>;

export function landingStage(kit: MeshKit, world: Object3D, kind: MakerKind, portrait: boolean): void {
  const { withoutTools } = placeOf(kind);
  const { crate, pail, rose, size } = PLACES[withoutTools && !portrait ? 'farHalf' : 'whole'];
  fishCrate(kit, world, crate);
  waterPail(kit, world, pail);
  if (withoutTools) compassRose(kit, world, rose, size);
}

function fishCrate(kit: MeshKit, world: Object3D, [x, z]: Spot): void {
  const crate = stands(kit.group(world, x, BENCH_Y, z));
  crate.rotation.y = 0.25;
  kit.box(crate, 0xcf9558, 0, 0.1, 0, 1, 0.2, 0.7, 0.03);
  for (const side of SIDES) {
    kit.box(crate, 0xb97e4b, 0, 0.2, 0.34 * side, 1.04, 0.28, 0.06, 0.02);
    kit.box(crate, 0xb97e4b, 0.5 * side, 0.2, 0, 0.06, 0.28, 0.7, 0.02);
  }
  for (let k = 0; k < 4; k++) {
    const fish = kit.group(crate, 0.22 * (k - 1.5), 0.3 + 0.03 * (k % 2), 0.02);
    fish.rotation.y = 0.2 * (k % 2) - 0.1;
    const colour = [0x6fb6cf, 0xf0a05a, 0x8fcabf, 0xe9887d][k];
    ball(kit, fish, colour, [0, 0, 0.02], 0.1, 0.07, 0.24);
    kit.cone(fish, colour, 0, 0, -0.25, 0.11, 0.16).rotation.x = PI / 2;
    ball(kit, fish, 0x39434a, [0.05, 0.055, 0.16], 0.02);
  }
}

function waterPail(kit: MeshKit, world: Object3D, [x, z]: Spot): void {
  const pail = stands(kit.group(world, x, BENCH_Y, z));
  kit.cylinder(pail, 0x4fa3c4, 0, 0.2, 0, 0.24, 0.18, 0.4);
  kit.cylinder(pail, 0xbfe6ea, 0, 0.4, 0, 0.21, 0.21, 0.02);
  kit.torus(pail, 0xfaf0d8, 0, 0.4, 0, 0.235, 0.025).rotation.x = PI / 2;
}

/** A compass rose in faded paint on the planks. */
function compassRose(kit: MeshKit, world: Object3D, [x, z]: Spot, size: number): void {
  const rose = kit.group(world, x, BENCH_Y + 0.004, z);
  rose.scale.set(size, 1, size);
  const disc = (colour: number, radius: number, layer: number) =>
    kit.cylinder(rose, colour, 0, 0.004 * layer, 0, radius, radius, 0.004);
  disc(0xb98a58, 1.12, 0);
  disc(0xe2bd88, 1.03, 1);
  for (let k = 0; k < 8; k++) {
    const point = kit.group(rose, 0, 0.008 + 0.004 * (k % 2 ? 0 : 1), 0);
    point.rotation.y = (k * PI) / 4;
    const length = k % 2 ? 0.6 : 0.95;
    const colour = k % 2 ? 0xcf9f66 : k ? 0x8c9c8c : 0xc9785c;
    const tip = kit.cone(point, colour, 0, 0, -length / 2, 0.17, length);
    tip.rotation.x = -PI / 2;
    tip.scale.z = 0.02;
  }
  disc(0xe2bd88, 0.13, 5);
  withoutShadows(rose);
}
