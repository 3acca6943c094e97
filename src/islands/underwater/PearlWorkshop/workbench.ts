// The furniture of the pearl workshop: the bench, the cards from which a pattern is chosen, and the racks that show it
// while the child threads.

import { CircleGeometry, type Group } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround, mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, plank, ring, turned } from '../../../world/kit/drawn';
import { allNamed } from '../../../world/kit/objectsNamed';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { reefGroup, reefTube } from '../models/shapes';
import type { PearlBead } from './rules';

const { PI, cos, sin } = Math;

type MakeBead = (parent: Group, bead: PearlBead) => Group;

const WOOD = [0xb98458, 0xb07b50, 0xc08c5f, 0xb58055, 0xac774d];
const DARK_WOOD = 0x8a5c3e;
const VELVET = 0x35607a;
const CREAM = 0xf6e6c3;
const GOLD = 0xe8b45c;
const TOP = { y: 2.1, z: 0.4, width: 5.6, thickness: 0.35, depth: 4.8 };
/** The lower board before the top. */
const SHELF = { y: 1.7, z: 3.1, width: 5.2, thickness: 0.15, depth: 0.86 };
/** x and z of the dents in the velvet, one under each slot of the cord. */
const DENTS = [
  [-0.83, 2.12],
  [-0.3, 2.32],
  [0.3, 2.32],
  [0.83, 2.12],
] as const;
const LEG: readonly (readonly [number, number])[] = [
  [0.3, 0],
  [0.32, 0.12],
  [0.2, 0.24],
  [0.17, 0.7],
  [0.22, 1.1],
  [0.17, 1.5],
  [0.26, 1.8],
  [0.26, 1.95],
];

export function makeBench(stage: ActivityStage): void {
  const bench = reefGroup(stage.root);
  const depth = TOP.depth / WOOD.length;
  WOOD.forEach((colour, index) => {
    const z = TOP.z + (index - 2) * depth;
    plank(stage, bench, colour, [0, TOP.y, z], [TOP.width, TOP.thickness, depth - 0.02], 0.07);
  });
  for (const x of [-2.4, 2.4]) {
    for (const z of [-1.6, 2.4]) turned(stage, bench, DARK_WOOD, LEG, 14).position.set(x, -0.06, z);
  }
  plank(stage, bench, WOOD[2], [0, SHELF.y, SHELF.z], [SHELF.width, SHELF.thickness, SHELF.depth], 0.06);
  fringe(stage, bench);
  plank(stage, bench, CREAM, [0, 2.28, 2], [3.5, 0.05, 1.36], 0.02);
  plank(stage, bench, VELVET, [0, 2.295, 2], [3.34, 0.05, 1.2], 0.02);
  for (const [x, z] of DENTS) {
    ring(stage, bench, 0x6f9cb3, [x, 2.32, z], 0.24, 0.02);
  }
  for (const side of SIDES) {
    const peg = reefGroup(bench, 1.2 * side, 2.275, 1.7);
    peg.name = 'threading-peg';
    stage.cylinder(peg, DARK_WOOD, 0, 0.14, 0, 0.07, 0.1, 0.28);
    ball(stage, peg, GOLD, [0, 0.32, 0], 0.13);
  }
  mergeAround(stage, bench, allNamed(bench));
}

/** Cloth scallops that hang down the shelf's front edge. */
function fringe(stage: ActivityStage, bench: Group): void {
  const count = 11;
  const scallop = new CircleGeometry(0.23, 12, PI, PI);
  const top = SHELF.y + SHELF.thickness / 2;
  const front = SHELF.z + SHELF.depth / 2 + 0.01;
  for (let i = 0; i < count; i++) {
    const x = (i - (count - 1) / 2) * 0.46;
    stage.mesh(bench, i % 2 ? CREAM : 0xe88f86, scallop, x, top, front).scale.y = 1.3;
  }
}

/** A picture of the necklace, lying on the bench. */
export function makeCard(
  stage: ActivityStage,
  pattern: readonly PearlBead[],
  index: number,
  makeBead: MakeBead,
): Group {
  const place = reefGroup(stage.root, (index - 1) * 1.8, 2.45, 0.3);
  const card = reefGroup(place);
  stage.cylinder(card, CREAM, 0, -0.13, 0, 0.8, 0.74, 0.1);
  stage.cylinder(card, VELVET, 0, -0.1, 0, 0.68, 0.68, 0.08);
  ring(stage, card, CREAM, [0, 0, 0], 0.4, 0.03);
  pattern.forEach((bead, place) => {
    const angle = (place * PI) / 2;
    const model = makeBead(card, bead);
    model.position.set(0.4 * cos(angle), 0, 0.4 * sin(angle));
    model.scale.setScalar(0.65);
  });
  mergeStaticMeshes(stage, card);
  return place;
}

export function makeRack(stage: ActivityStage, pattern: readonly PearlBead[], makeBead: MakeBead): Group {
  const rack = reefGroup(stage.root, 0, 2.37, -1.8);
  rack.name = 'sample-rack';
  plank(stage, rack, DARK_WOOD, [0, -0.04, 0], [3.1, 0.12, 0.4], 0.04);
  for (const side of SIDES) {
    stage.cylinder(rack, DARK_WOOD, 1.4 * side, 0.25, 0, 0.06, 0.08, 0.55);
    ball(stage, rack, GOLD, [1.4 * side, 0.56, 0], 0.11);
  }
  reefTube(
    stage,
    rack,
    CREAM,
    [-1.4, -0.7, 0, 0.7, 1.4].map(x => [x, 0.4 + 0.03 * x * x, 0]),
    0.03,
  );
  pattern.forEach((bead, place) => {
    const model = withoutShadows(makeBead(rack, bead));
    model.name = `sample-bead-${place}`;
    model.position.set((place - 1.5) * 0.65, 0.42, 0);
    model.scale.setScalar(0.7);
  });
  return mergeAround(stage, rack, allNamed(rack));
}
