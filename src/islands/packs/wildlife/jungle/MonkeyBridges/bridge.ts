// The rope bridge: posts, ropes and old boards, with gaps as long as the round asks for.

import { BoxGeometry, Color, InstancedMesh, Matrix4, type Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import { plankLength } from './planks';
import { GAPS } from './rules';

const { abs, sin } = Math;

export const GAP_SPACING = 2.6;
export const gapZ = (gap: number) => GAP_SPACING * (1 - gap);
/** The height of the deck, in the middle of its wood. */
export const DECK_Y = 0.17;
const BOARDS = { count: 47, first: 4.14, step: 0.18, size: [1.65, 0.12, 0.165] } as const;
/** How far a board must stay from a gap, or it is left out. */
const CLEARANCE = 0.07;
const POST = { x: 0.94, z: 4 };
const ROPE = 0xe2c48c;
const WOOD = 0x8a6240;
const BEAM = 0x5f4128;
const OLD_WOOD = 0xb08a62;

const ropeHeight = (z: number) => 1.1 + 0.55 * (z / POST.z) ** 2;

export class RopeBridge {
  private readonly deck: InstancedMesh;
  private readonly supports: readonly (readonly Object3D[])[];

  constructor(root: Object3D, kit: JungleKit) {
    const { count, size } = BOARDS;
    ropes(root, kit);
    this.deck = new InstancedMesh(new BoxGeometry(...size), kit.c.material(OLD_WOOD), count);
    for (let k = 0; k < count; k++) this.deck.setColorAt(k, new Color().setScalar(0.93 + 0.07 * sin(5 * k)));
    this.deck.receiveShadow = true;
    root.add(this.deck);
    this.supports = GAPS.map(gap =>
      SIDES.map(side => {
        const beam = kit.plank(root, BEAM, [0, 0.04, 0], [1.85, 0.15, 0.13]);
        beam.name = `plank-end-support-${gap}-${side}`;
        return withoutShadows(beam);
      }),
    );
  }

  /** Opens gaps of these sizes. */
  open(sizes: readonly number[]): void {
    const { count, first, step } = BOARDS;
    const halves = sizes.map(size => plankLength(size) / 2);
    const boards = Array.from({ length: count }, (_, k) => first - step * k).filter(z =>
      halves.every((half, gap) => abs(z - gapZ(gap)) >= half + CLEARANCE),
    );
    boards.forEach((z, k) => {
      this.deck.setMatrixAt(k, new Matrix4().makeTranslation(0, DECK_Y, z));
    });
    this.deck.count = boards.length;
    this.deck.instanceMatrix.needsUpdate = true;
    this.supports.forEach((beams, gap) => {
      beams.forEach((beam, end) => {
        beam.position.z = gapZ(gap) + SIDES[end] * (halves[gap] - 0.015);
      });
    });
  }
}

function ropes(root: Object3D, kit: JungleKit): void {
  const bridge = kit.c.group(root);
  for (const side of SIDES) {
    const { x, z: end } = POST;
    for (const z of [-end, end]) {
      kit.limb(bridge, WOOD, [x * side, 0, z], [x * side, 1.8, z], 0.1);
      kit.plank(bridge, 0xd98a4f, [x * side, 1.84, z], [0.32, 0.1, 0.32]);
      for (const y of [1.56, 1.67]) kit.limb(bridge, ROPE, [x * side, y, z], [x * side, y + 0.07, z], 0.13);
    }
    const rail = [end, 0, -end].map((z): Point => [x * side, ropeHeight(z), z]);
    kit.branch(bridge, rail, 0.045, ROPE);
    kit.limb(bridge, ROPE, [0.81 * side, 0.04, 4.2], [0.81 * side, 0.04, -4.2], 0.045);
    for (let z = end; z >= -end; z--)
      kit.stalk(bridge, ROPE, [0, ropeHeight(z) - 0.15, 0]).position.set(0.9 * side, 0.15, z);
  }
  kit.merge(bridge);
}
