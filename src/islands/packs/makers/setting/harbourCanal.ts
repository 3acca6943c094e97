// The harbour's canal with its cottages and boats, and the dock around the workbench. Other modules find many of these
// things by their names, to move them or to fly around them.

import type { Object3D } from 'three';
import { ball, type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { harbourTree } from '../map/grounds';
import { MAKER_COLORS, namedGroup } from '../pieces';
import { makerWorkpiece } from '../workpiece';
import { type HouseLook, townHouse } from './townHouse';

const { abs, PI, sin } = Math;
/** The quays with numbers below 0 lie in front of the landing stage, where tall and square windows show the banks. */
const FIRST_QUAY = -2;
const LAST_QUAY = 22;
const HOUSES = 7;

export function harbourCanal(kit: MeshKit, parent: Object3D, waterline = -0.03): void {
  kit.box(parent, 0x438d9f, 0, -0.08, -23, 34, 0.1, 80, 0.02);
  for (const side of SIDES) {
    kit.box(parent, 0x93ae7c, 8.7 * side, 0.15, -24, 11, 1.3, 76, 0.1);
    for (let d = FIRST_QUAY; d < LAST_QUAY; d++) quay(kit, parent, side, d);
    for (let d = 0; d < HOUSES; d++) {
      harbourCottage(kit, parent, side, d);
      if (d % 2 === 0) harbourTree(kit, parent, 8.1 * side, -5 - 5 * d, 0.85 + 0.025 * d);
    }
  }
  for (const side of SIDES) mooring(kit, parent, side, waterline);
  const island = namedGroup(kit, parent, 'harbour-lighthouse', -4.4, 1.6, -33);
  const { root, movers } = makerWorkpiece(kit, island, 'lighthouse');
  root.scale.setScalar(0.8);
  movers[0].name = 'harbour-beacon';
  for (let j = 0; j < 14; j++) {
    const at = [1.8 * sin(1.7 * j), waterline + 0.008, -5 - 2 * j] as const;
    const glint = kit.sphere(parent, 0x84c4c9, ...at, 0.28, 0.006, 0.035);
    withoutShadows(glint).name = 'harbour-glint';
  }
}

function quay(kit: MeshKit, parent: Object3D, side: number, d: number): void {
  const z = 5 - 2.6 * d;
  const stone = d % 2 ? 0x9b9b82 : 0xb9aa8b;
  // Under the landing stage the stones lie lower: they would show between its planks.
  const y = d === 0 || d === 1 ? 0.28 : 0.35;
  ball(kit, parent, stone, [side * (3.3 + 0.22 * sin(0.62 * d)), y, z], 0.45, 0.6, 1.4, {
    far: true,
  }).castShadow = false;
  kit.box(parent, 0xd4bd93, 4.4 * side, 0.77, z, 1.45, 0.08, 2.7, 0.03);
  if (d % 2 === 0) {
    const box = kit.group(parent, 5.3 * side, 0.76, z);
    ball(kit, box, 0x70955c, [0, 0.22, 0], 0.55, 0.3, 0.48, { far: true });
    for (let r = 0; r < 3; r++) {
      kit.sphere(box, MAKER_COLORS[abs(d + r) % MAKER_COLORS.length], 0.25 * (r - 1), 0.52, 0.12, 0.1);
    }
    withoutShadows(box);
  }
  // No reeds near the landing stage: they would stick through its planks.
  if (d % 3 === 1 && d > 1) {
    [0.8, 1, 1.2].forEach((length, r) => {
      const reed = kit.group(parent, side * (2.85 + 0.13 * r), 0, z + 0.2 * (r - 1));
      reed.rotation.z = 0.1 * side;
      kit.cylinder(reed, 0x719361, 0, length / 2, 0, 0.025, 0.035, length);
      ball(kit, reed, 0xa28758, [0, length, 0], 0.06, 0.16, 0.06, { far: true });
    });
  }
}

/** The cottages along the canal. Neighbours differ in their roofs, colours and awnings. */
const COTTAGES: readonly Omit<HouseLook, 'size'>[] = [
  { top: 'across', wall: 0xf3d9a4, roof: 0xd0604c, paint: 0x3f86a0, awning: 0xe0685c },
  { top: 'away', wall: 0x8fc4cc, roof: 0xe08a4a, paint: 0xd8604f },
  { top: 'across', wall: 0xeba28a, roof: 0x4f8f97, paint: 0x4f7f5f },
  { top: 'cone', wall: 0xf6ead0, roof: 0x4a97a6, paint: 0xd98a3d },
  { top: 'away', wall: 0xf0c566, roof: 0xc65f4e, paint: 0x4b88a8 },
  { top: 'across', wall: 0xbfa6d4, roof: 0x6a7fa8, paint: 0xe0a445, awning: 0x55a3a0 },
  { top: 'away', wall: 0xf4d3c4, roof: 0xb95a58, paint: 0x5c9a74 },
];

function harbourCottage(kit: MeshKit, parent: Object3D, side: number, d: number): void {
  const cottage = namedGroup(kit, parent, 'harbour-cottage', side * (5.9 + 1.1 * (d % 2)), 0.75, -7 - 5 * d);
  const height = d % 2 ? 1.7 : 1.35;
  const look = COTTAGES[(d + (side > 0 ? 3 : 0)) % COTTAGES.length];
  townHouse(kit, cottage, { ...look, size: [1.8, height, 1.5], far: d > 2 });
  kit.cylinder(cottage, 0xb0785f, 0.55, height + 0.45, -0.35, 0.13, 0.16, 0.8).name = 'harbour-chimney';
}

/** A small dock with a sailing boat beside it. */
function mooring(kit: MeshKit, parent: Object3D, side: number, waterline: number): void {
  const dock = namedGroup(kit, parent, 'harbour-side-dock', 2.55 * side, 0.3, side < 0 ? -12 : -18);
  kit.box(dock, 0xac8055, 0, 0.6, 0, 1.1, 0.16, 3, 0.04);
  for (const end of SIDES) {
    kit.cylinder(dock, 0x715d46, -0.4 * side, 0.3, 1.25 * end, 0.12, 0.15, 1.65);
    kit.cylinder(dock, 0xddbf86, -0.4 * side, 1.15, 1.25 * end, 0.14, 0.14, 0.06);
  }
  const berth = kit.group(parent, 1.8 * side, waterline + 0.03, side < 0 ? -13 : -20);
  const { root } = makerWorkpiece(kit, berth, 'boat');
  withoutShadows(root).name = 'harbour-moored-boat';
  root.userData.waterline = waterline;
  root.scale.setScalar(0.48);
  root.rotation.y = PI / 2;
}

const ropeLine = (kit: MeshKit, parent: Object3D, points: readonly Point[]) =>
  tubeAlong(kit, parent, 0xe6ce9f, points, 0.035, 24, 6);

/** Adds piles, rails and ropes to the workbench, which is the parent. */
export function harbourDockFrame(kit: MeshKit, parent: Object3D, span: number): void {
  for (const side of SIDES) {
    const x = 2.55 * side;
    for (const end of SIDES) {
      const z = 1.7 * end;
      kit.cylinder(parent, 0x795b40, x, 0.45, z, 0.16, 0.2, 2.1).name = 'harbour-dock-pile';
      kit.cylinder(parent, 0xe0bc78, x, 1.52, z, 0.18, 0.18, 0.06);
      for (const y of [1.12, 1.2]) kit.torus(parent, 0xe0c49a, x, y, z, 0.18, 0.035).rotation.x = PI / 2;
    }
    kit.box(parent, 0x886747, x, 0.25, 0, 0.12, 0.18, 3.45, 0.04);
    ropeLine(kit, parent, [
      [x, 1.22, -1.7],
      [x, 0.98, 0],
      [x, 1.22, 1.7],
    ]);
    const mooringRing = kit.torus(parent, 0x8fa3ab, 1.05 * side, 1.01, -1.62, 0.14, 0.035);
    withoutShadows(mooringRing).rotation.x = PI / 2;
  }
  for (const radius of [0.16, 0.215, 0.27])
    kit.torus(parent, 0xe4c79b, span - 0.85, 1.01, -0.7, radius, 0.022).rotation.x = PI / 2;
}
