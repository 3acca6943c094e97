// The three shelters on the seabed, by the kind that lives there: a coral arch, an open scallop, a leafy arch.

import { DoubleSide, type Group, type Mesh, MeshStandardMaterial, type Vector3Like } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, tubeAlong, turned } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeAround } from '../kits/mergeScenery';
import { CLEARER, clearColours, type Halo, halo } from './glow';
import { scallopEdge, scallopHalf, scallopRibs } from './scallop';
import { makeSign } from './signs';

const { cos, PI, sin } = Math;
const SIGN_HEIGHT = [2, 2.8, 2] as const;

export interface ShelterArt {
  root: Group;
  sign: Group;
  glow: Halo;
}

export function makeShelter(stage: ActivityStage, { x, y, z }: Vector3Like, kind: number): ShelterArt {
  const root = stage.worldGroup(x, y, z);
  root.name = `bubble-shelter-${kind}`;
  turned(stage, root, 0x849f8d, [
    [1.42, -0.3],
    [1.36, -0.02],
    [1.2, 0.1],
    [0, 0.12],
  ]).scale.z = 0.86;
  turned(stage, root, 0xdecda7, [
    [1.16, 0.06],
    [1.08, 0.16],
    [0.9, 0.2],
    [0, 0.2],
  ]).scale.z = 0.84;
  [coralArch, openScallop, leafyArch][kind](stage, root);
  const sign = makeSign(stage, root, SIGN_HEIGHT[kind], kind);
  mergeAround(stage, root, [sign], clearColours(stage));

  const glow = halo(stage, root, 0xffedaf, 1.18);
  glow.position.set(0, 0.75, 0.6);
  glow.scale.y = 0.83;
  glow.visible = false;
  return { root, sign, glow };
}

function coralArch(stage: ActivityStage, root: Group): void {
  const arch = stage.torus(root, 0xd58b69, 0, 0.82, -0.2, 0.92, 0.27);
  arch.scale.set(1.1, 0.9, 1.6);
  for (const side of SIDES) {
    ball(stage, root, 0xe7ac7b, [0.97 * side, 0.36, 0.1], 0.36, 0.42, 0.38);
    ball(stage, root, 0xe7ac7b, [1.2 * side, 0.24, 0.36], 0.19, 0.2, 0.19);
  }
  for (const bead of [-2, -1, 0, 1, 2]) {
    const angle = PI / 2 - 0.42 * bead;
    ball(stage, root, 0xf4c68f, [1.16 * cos(angle), 0.82 + 0.98 * sin(angle), 0.09], 0.13);
  }
}

function openScallop(stage: ActivityStage, root: Group): void {
  for (const upper of [true, false]) {
    const half = stage.mesh(root, 0xffffff, scallopHalf(upper));
    half.name = `reef-scallop-${upper ? 'upper' : 'lower'}`;
    const pearly = new MeshStandardMaterial({
      color: upper ? 0xe8aac4 : 0xf4cbd0,
      roughness: 0.6,
      side: DoubleSide,
    });
    pearly.color.multiplyScalar(CLEARER);
    pearly.fog = false;
    half.material = pearly;
    tubeAlong(stage, root, 0xf7d5d6, scallopEdge(upper), 0.055, 112, 6);
    for (const rib of scallopRibs(upper, 13)) {
      tubeAlong(stage, root, upper ? 0xf5ccd5 : 0xeab7c6, rib, 0.021, 10, 5);
    }
  }
  ball(stage, root, 0xd896b6, [0, 0.25, -0.69], 0.2);
}

function leafyArch(stage: ActivityStage, root: Group): void {
  for (const side of SIDES) {
    ball(stage, root, 0x74a996, [0.98 * side, 0.3, 0], 0.4, 0.44, 0.42);
    ball(stage, root, 0x74a996, [1.14 * side, 0.2, 0.34], 0.24, 0.22, 0.24);
  }
  const arch: Point[] = [
    [-0.96, 0.3, 0],
    [-0.8, 1.3, 0],
    [0, 1.8, 0],
    [0.8, 1.3, 0],
    [0.96, 0.3, 0],
  ];
  tubeAlong(stage, root, 0x598d73, arch, 0.16, 24, 9);
  [-0.88, -0.5, 0, 0.5, 0.88].forEach((x, index) => {
    const tuft = addGroup(root, x, 1.84 - 0.78 * x * x, 0.06);
    for (const leaf of [-1, 0, 1]) {
      const colour = (index + leaf) % 2 === 0 ? 0x98c88d : 0x69ad82;
      const blade: Mesh = ball(
        stage,
        tuft,
        colour,
        [0.16 * leaf, 0.04 - 0.05 * leaf * leaf, 0.08],
        0.12,
        0.24,
        0.07,
      );
      blade.rotation.set(0.3, 0, -0.75 * leaf - 0.5 * x);
    }
  });
}
