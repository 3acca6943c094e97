// A cutting board with a fruit that is wrapped in two leaves.

import type { Group, Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const AT = { top: 1.39, z: 0.1, apart: 1.85, pieces: 0.85 };
const LEAF = { size: 0.47, wrapped: 1.25, open: 0.04, seconds: 0.4 };

/** Where a fruit lies or, for `piece` 0 or 1, one of its two pieces. */
export const onBoard = (fruit: number, piece = 0.5): Point => [
  (fruit - 1) * AT.apart + (piece - 0.5) * AT.pieces,
  AT.top,
  AT.z,
];

export class FruitBoard {
  readonly fruit: Group;
  private readonly leaves: readonly Group[];

  constructor(root: Object3D, kit: JungleKit, fruit: number) {
    const { c } = kit;
    const [x, top, z] = onBoard(fruit);
    const board = c.group(root, x, top - 0.05, z);
    kit.plank(board, 0xf0d3a0, [0, 0, 0], [1.35, 0.1, 0.95], 0.05);
    kit.plank(board, 0xe2bd85, [0, 0.045, 0], [1.17, 0.02, 0.77], 0.01);
    kit.merge(board);
    this.leaves = SIDES.map(side => {
      const hinge = c.group(root, x + 0.2 * side, top + 0.02, z);
      const leaf = kit.leaf(hinge, 0.65 * LEAF.size * side, 0, 0, side < 0 ? 0x63a84f : 0x7dbb5c, LEAF.size);
      leaf.rotation.y = (side * Math.PI) / 2;
      leaf.scale.x = 1.9;
      return withoutShadows(kit.merge(hinge));
    });
    this.fruit = c.group(root, x, top, z);
    this.fruit.add(kit.fruit(fruit));
  }

  /** `opened` tells for how many seconds the leaves have been open; closed ones have none. */
  draw(opened: number | undefined, cut: boolean): void {
    this.fruit.visible = !cut;
    const closed = opened === undefined ? 1 : 1 - ease(opened / LEAF.seconds);
    this.leaves.forEach((leaf, index) => {
      leaf.rotation.z = SIDES[index] * (LEAF.open + (LEAF.wrapped - LEAF.open) * closed);
    });
  }
}
