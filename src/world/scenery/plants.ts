// The map's trees, flowers and corals.

import { type Group, type Object3D, Vector3 } from 'three';
import { shaded } from '../kit/colours';
import { type Point, spanRod } from '../kit/drawn';
import { TAU } from '../kit/shapes';
import { MAP_PALETTE, mapCylinder, mapGroup, mapSphere } from './mapMeshes';

const GRASS_TOP = 1.02;
const FLOWER_HEIGHT = 1.35;

const BRANCHES: readonly { end: Point; crown: number }[] = [
  { end: [-0.5, 1.65, 0.2], crown: 0.55 },
  { end: [0.48, 1.8, -0.24], crown: 0.59 },
  { end: [0.12, 1.55, 0.48], crown: 0.53 },
  { end: [-0.2, 1.72, -0.42], crown: 0.57 },
];

export function tree(
  group: Object3D,
  x: number,
  z: number,
  scale = 1,
  colour: number = MAP_PALETTE.teal,
): Group {
  const root = mapGroup(group, x, 1, z);
  const shade = shaded(colour, 0.82);
  mapCylinder(root, MAP_PALETTE.wood, 0, 0.8 * scale, 0, 0.14 * scale, 0.23 * scale, 1.7 * scale);
  const fork = new Vector3(0, 1.05, 0).multiplyScalar(scale);
  for (const { end, crown } of BRANCHES) {
    const tip = new Vector3(...end).multiplyScalar(scale);
    spanRod(mapCylinder(root, MAP_PALETTE.wood, 0, 0, 0, 0.075 * scale, 0.1 * scale, 1), fork, tip);
    const size = crown * scale;
    mapSphere(root, tip.z < 0 ? shade : colour, tip.x, tip.y, tip.z, size, 0.96 * size, size);
  }
  mapSphere(root, colour, 0, 2.15 * scale, 0, 0.73 * scale, 0.84 * scale, 0.72 * scale);
  return root;
}

/** The stem reaches down to `ground`, since some flowers stand where the island lies lower than its grass. */
export function flower(
  group: Object3D,
  x: number,
  z: number,
  colour: number,
  size = 0.2,
  ground = GRASS_TOP,
): void {
  const foot = Math.min(ground, GRASS_TOP) - 0.02;
  mapCylinder(group, 0x6caa70, x, (foot + 1.3) / 2, z, 0.025, 0.025, 1.3 - foot);
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * TAU;
    const petal = 0.56 * size;
    mapSphere(
      group,
      colour,
      x + 0.7 * size * Math.sin(angle),
      FLOWER_HEIGHT,
      z + 0.7 * size * Math.cos(angle),
      petal,
      0.07,
      petal,
    );
  }
  mapSphere(group, 0xffd977, x, 1.39, z, 0.45 * size, 0.08, 0.45 * size);
}

interface CoralStem {
  x: number;
  y: number;
  height: number;
}

/** A clump of stems that lean apart. */
export function coral(
  group: Object3D,
  colour: number,
  stems: readonly CoralStem[],
  radiusTop: number,
  radiusBottom: number,
  lean: number,
): void {
  stems.forEach(({ x, y, height }, j) => {
    const stem = mapCylinder(group, colour, x, y, 0, radiusTop, radiusBottom, height);
    stem.rotation.z = (1 - j) * lean;
    mapSphere(stem, colour, 0, height / 2, 0, radiusTop);
  });
}
