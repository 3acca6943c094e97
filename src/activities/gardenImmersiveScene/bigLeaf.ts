import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { type Point, tubeAlong } from '../../world/kit/drawn';
import { TAU } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { leafShape } from '../kits/flowers';

const LENGTH = 2.5;
const VEIN = 0xc0e598;

/** Where the caterpillars rest on the leaf: the first two side by side, the third before the gap between them. */
export const LEAF_SEATS: readonly Point[] = [
  [-0.5, 0.35, -0.15],
  [0.47, 0.37, -0.15],
  [-0.02, 0.23, 0.36],
];

/** A broad leaf that lies on a tuft of smaller ones, its tip to the right. */
export function bigLeaf(stage: ActivityStage, parent: Object3D): void {
  for (let index = 0; index < 7; index++) {
    const holder = addGroup(parent, 0, -0.14, 0);
    holder.rotation.y = (index * TAU) / 7 + 0.2;
    const colour = index % 2 ? 0x5d9a4f : 0x68a656;
    leafShape(stage, holder, colour, 1.05, 0.36, { thickness: 0.05, bend: 0.14 }).rotation.x = 1.34;
  }
  const leaf = addGroup(parent, -LENGTH / 2 + 0.1, 0.2, 0);
  // Tilted, so that the child sees its upper face.
  leaf.rotation.set(0.24, 0.1, 0.02);
  const blade = leafShape(stage, leaf, 0x8fcf66, LENGTH, 0.78, { thickness: 0.13, bend: 0.02 });
  blade.rotation.set(-Math.PI / 2, 0, -Math.PI / 2);
  const rib: Point[] = [
    [0.05, 0.04, 0],
    [0.7, 0.13, 0],
    [1.5, 0.15, 0],
    [LENGTH - 0.05, 0.06, 0],
  ];
  tubeAlong(stage, leaf, VEIN, rib, 0.032, 12, 5);
  for (const side of [-1, 1]) {
    for (const from of [0.55, 1.05, 1.55]) {
      const reach = 0.52 - 0.12 * (from - 0.55);
      const vein: Point[] = [
        [from, 0.135, 0],
        [from + 0.2, 0.125, side * reach * 0.55],
        [from + 0.36, 0.07, side * reach],
      ];
      tubeAlong(stage, leaf, VEIN, vein, 0.02, 5, 4);
    }
  }
}
