// What the makers' islands share besides their stations: trees, paths, lawns and benches.

import { CatmullRomCurve3, type Group, type Object3D, Vector3 } from 'three';
import { type Point, ribbonAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { Outline } from '../../../../world/kit/outlines';
import { STUDIO_WOOD } from './stationProps';

export type Spot = readonly [x: number, z: number];

/** Where the six stations stand, the back row first. All three islands have the same places. */
export const MAKER_STATION_SPOTS: readonly Spot[] = [
  [-2.75, -2.5],
  [0.15, -3.5],
  [3, -2.25],
  [-3.1, 1.4],
  [0, 3.35],
  [3, 1.5],
];
export const STATION = { label: 3.9, ring: 1.3 };

interface TreeLook {
  bark: number;
  trunk: readonly [top: number, bottom: number, height: number];
  branches: readonly Point[];
  branchDrop: number;
  branchLength: number;
  crown: { rise: number; radius: number; top: number; side: number };
}

function roundTree(kit: MeshKit, tree: Group, look: TreeLook): void {
  const [top, bottom, height] = look.trunk;
  kit.cylinder(tree, look.bark, 0, height / 2, 0, top, bottom, height);
  const highest = Math.max(...look.branches.map(([, y]) => y));
  for (const [x, y, z] of look.branches) {
    const rod = kit.cylinder(
      tree,
      look.bark,
      x / 2,
      y - look.branchDrop,
      z / 2,
      0.065,
      0.1,
      look.branchLength,
    );
    rod.rotation.z = -x;
    const { rise, radius, top: topColour, side } = look.crown;
    kit.sphere(tree, y === highest ? topColour : side, x, y + rise, z, radius, 0.65, 0.6);
  }
}

export function harbourTree(kit: MeshKit, parent: Object3D, x: number, z: number, scale = 1): void {
  const tree = kit.group(parent, x, 0.78, z);
  tree.name = 'harbour-tree';
  tree.scale.setScalar(scale);
  roundTree(kit, tree, {
    bark: 0x927451,
    trunk: [0.12, 0.22, 1.6],
    branches: [
      [-0.48, 1.18, 0.1],
      [0.47, 1.5, -0.1],
      [0, 1.9, 0],
    ],
    branchDrop: 0.28,
    branchLength: 0.8,
    crown: { rise: 0.25, radius: 0.65, top: 0x9dbb79, side: 0x6c9c73 },
  });
}

export function toyYardTree(kit: MeshKit, parent: Object3D, x: number, z: number, scale = 1): Group {
  const tree = kit.group(parent, x, -0.05, z);
  tree.name = 'toy-yard-tree';
  tree.scale.setScalar(scale);
  roundTree(kit, tree, {
    bark: 0x977857,
    trunk: [0.14, 0.24, 2.1],
    branches: [
      [-0.55, 1.35, 0.1],
      [0.5, 1.75, 0.03],
      [0, 2.2, -0.2],
    ],
    branchDrop: 0.25,
    branchLength: 0.85,
    crown: { rise: 0.3, radius: 0.7, top: 0xa7c58e, side: 0x7ba278 },
  });
  return tree;
}

/** Lays a ribbon on the ground along a smooth curve, and returns the curve. */
export function flatPath(
  kit: MeshKit,
  parent: Object3D,
  points: readonly Spot[],
  colour: number,
  width: number,
  height = 0.59,
  shore?: Outline,
): CatmullRomCurve3 {
  const curve = new CatmullRomCurve3(points.map(([x, z]) => new Vector3(x, 0, z)));
  ribbonAlong(kit, parent, colour, curve, width, height + 0.02, shore);
  return curve;
}

/** A flat oval on the ground with a soft edge. */
export function patch(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  [x, z]: Spot,
  [width, depth]: readonly [number, number],
  height: number,
  thickness: number,
): void {
  const lawn = kit.cylinder(parent, colour, x, height, z, 0.9, 1, thickness);
  lawn.scale.set(width, 1, depth);
  lawn.castShadow = false;
}

export function mapBench(kit: MeshKit, parent: Object3D, x: number, z: number): Group {
  const bench = kit.group(parent, x, 0.6, z);
  kit.box(bench, STUDIO_WOOD, 0, 0.34, 0, 0.85, 0.12, 0.35, 0.04);
  for (const side of [-0.3, 0.3]) kit.box(bench, STUDIO_WOOD, side, 0.15, 0, 0.07, 0.3, 0.28, 0.02);
  return bench;
}
