// Things on the harbour's landing stage: a tub with fish, a pail, and in games without tools, a painted compass rose.

import type { Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { BENCH_Y } from '../layout';
import type { Spot } from '../map/grounds';
import { placeOf } from '../place';

const { cos, PI, sin } = Math;

/** Where the things lie. In games without tools, wide screens only show the far half of the stage. */
const PLACES = {
  whole: { tub: [-4.95, 3.9], pail: [-4.05, 4.35], rose: [0, 3.6], size: 1 },
  farHalf: { tub: [-4.35, 2.45], pail: [-3.4, 2.9], rose: [0, 2.72], size: 0.82 },
} as const satisfies Record<string, { tub: Spot; pail: Spot; rose: Spot; size: number }>;

export function landingStage(kit: MeshKit, world: Object3D, kind: MakerKind, portrait: boolean): void {
  const { withoutTools } = placeOf(kind);
  const { tub, pail, rose, size } = PLACES[withoutTools && !portrait ? 'farHalf' : 'whole'];
  fishTub(kit, world, tub);
  waterPail(kit, world, pail);
  if (withoutTools) compassRose(kit, world, rose, size);
}

/** Three small fish swim in a ring. */
function fishTub(kit: MeshKit, world: Object3D, [x, z]: Spot): void {
  const tub = stands(kit.group(world, x, BENCH_Y, z));
  tub.rotation.y = 0.25;
  kit.box(tub, 0xbfe6ea, 0, 0.14, 0, 1, 0.28, 0.7, 0.03);
  for (const side of SIDES) {
    kit.box(tub, 0xb97e4b, 0, 0.18, 0.34 * side, 1.04, 0.36, 0.06, 0.02);
    kit.box(tub, 0xb97e4b, 0.5 * side, 0.18, 0, 0.06, 0.36, 0.7, 0.02);
  }
  for (let k = 0; k < 3; k++) {
    const angle = (k * TAU) / 3;
    const fish = kit.group(tub, 0.27 * cos(angle), 0.27, -0.04 - 0.14 * sin(angle));
    fish.rotation.y = angle;
    const colour = [0x6fb6cf, 0xf0a05a, 0xe9887d][k];
    ball(kit, fish, colour, [0, 0, 0], 0.07, 0.05, 0.15);
    kit.cone(fish, colour, 0, 0, -0.17, 0.07, 0.11).rotation.x = PI / 2;
    for (const side of SIDES) ball(kit, fish, 0x39434a, [0.037 * side, 0.026, 0.09], 0.015);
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
