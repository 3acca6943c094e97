// A music box: its pegs carry the notes of the tune, to which a bird turns.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  makerBird,
  musicToken,
  PURPLE,
  stampFlower,
  type WorkBuilder,
} from '../../pieces';

const { PI } = Math;
const { cream, wood, brass, gold } = MAKER_PALETTE;

const LINING = 0xd9cdf0;
export const PEG_Z = 0.48;
/** The bird rests with its face a little aside, and looks at the child when it turns. */
const BIRD_TURN = -0.75;
/** On the map, which is seen from above, it shows its side. */
const BIRD_TURN_ON_MAP = -2;

/** The place of a peg. There are two rows of four; the lower one comes first. */
const pegPlace = (peg: number): [x: number, y: number] => [
  0.5 * ((peg % 4) - 1.5),
  0.1 + 0.5 * Math.floor(peg / 4),
];

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, PURPLE, 0, -0.5, 0, 2.5, 0.8, 1.6, 0.1);
  kit.box(root, cream, 0, -0.1, 0, 2.35, 0.06, 1.45, 0.03);
  const lid = kit.group(root, 0, 0.73, -0.66);
  lid.name = 'musicbox-lid';
  lid.rotation.x = -0.2;
  kit.box(lid, PURPLE, 0, 0, 0, 2.5, 1.5, 0.13, 0.06);
  kit.box(root, wood, 0, 0.35, 0.28, 2.2, 1.25, 0.1, 0.04);
  if (state) nearBy(kit, root, lid);
  const pegs = Array.from({ length: 8 }, (_, i) => {
    const peg = kit.group(root, ...pegPlace(i), PEG_Z);
    kit.cylinder(peg, brass, 0, 0, 0, 0.1, 0.1, 0.25).rotation.x = PI / 2;
    const note = state?.cells[i] ?? -1;
    if (note >= 0) {
      const token = musicToken(kit, peg, MAKER_COLORS[note]);
      token.position.z = 0.17;
      token.scale.setScalar(1.3);
    } else kit.sphere(peg, cream, 0, 0, 0.17, 0.15, 0.15, 0.08);
    return peg;
  });
  kit.cylinder(root, brass, 0, 1.2, -0.2, 0.04, 0.05, 0.75).name = 'musicbox-bird-shaft';
  kit.cylinder(root, brass, 0, 1.58, -0.2, 0.3, 0.24, 0.06);
  const perch = kit.group(root, 0, 1.85, -0.2);
  perch.rotation.y = state ? BIRD_TURN : BIRD_TURN_ON_MAP;
  const bird = makerBird(kit, perch).root;
  bird.scale.setScalar(1.1);
  kit.cylinder(root, brass, 1.29, -0.3, 0, 0.06, 0.06, 0.3).rotation.z = PI / 2;
  const crank = kit.group(root, 1.42, -0.3, 0);
  kit.box(crank, brass, 0, 0.05, 0, 0.06, 0.65, 0.1, 0.03);
  kit.sphere(crank, CORAL, 0.05, 0.34, 0, 0.11);
  return [...pegs, bird, crank];
};

/** Details that the map leaves out: feet, gold edges, the lining of the lid, and inlaid flowers. */
function nearBy(kit: MeshKit, root: Object3D, lid: Object3D): void {
  for (const x of SIDES)
    for (const z of SIDES) kit.sphere(root, gold, 1.08 * x, -0.92, 0.62 * z, 0.13, 0.1, 0.13);
  for (const y of [-0.19, -0.81]) kit.box(root, gold, 0, y, 0.8, 2.3, 0.04, 0.04, 0.015);
  for (let i = 0; i < 5; i++) {
    const flower = stampFlower(kit, root, MAKER_COLORS[[0, 2, 5, 2, 0][i]]);
    flower.position.set(0.46 * (i - 2), -0.5, 0.8);
    flower.scale.setScalar(i % 2 ? 0.3 : 0.42);
  }
  kit.box(lid, LINING, 0, 0, 0.07, 2.28, 1.28, 0.04, 0.02);
}
