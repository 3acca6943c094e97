// The great tree behind the piano: it smiles, somebody lives in it, and lanterns hang from its crown.

import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, plank, taperedRod, tubeAlong, turned } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';
import { VINE_POINTS, VINE_Z, vinePoint } from './critters';

const { cos, sin, PI } = Math;
const BARK = { plain: 0xa97a55, light: 0xb98a62, dark: 0x8f6546 };
const FACE = { dark: 0x46322b, white: 0xffffff, cheek: 0xe89a86 };
const HOUSE = { frame: 0xe8cfa0, light: 0xffe3a0, door: 0x7fa78c, board: 0x6f977d, knob: 0xf3c65f };
const LEAVES = [0x7cbb66, 0x8cc973, 0x9dd582, 0x6fae5e];
const VINE = { stem: 0x5f8f4b, leaf: 0x83bd66 };
const LANTERNS = {
  colours: [0xffe7a7, 0xf5b9ca, 0xc7e0cc],
  heights: [8.6, 9.7, 8.9, 10.4, 8.5, 11.1, 9.1, 10.2, 8.7, 9.8, 8.5],
};
/** The trunk's outline from the foot up: radius and height. */
const TRUNK = [
  [3.5, -0.1],
  [2.75, 0.35],
  [2.3, 1.1],
  [2.02, 2.4],
  [1.9, 4.2],
  [1.95, 6],
  [2.2, 7.4],
  [2.5, 8.4],
] as const;
/** Each crown's middle and radius. */
const CROWNS = [
  [-6.2, 10.1, 0.2, 2.5],
  [6.2, 10.2, 0, 2.5],
  [-3.4, 11.1, 0.9, 2.8],
  [3.4, 11.2, 0.8, 2.8],
  [0, 10.6, 1.1, 2.9],
  [-2.1, 13.4, -0.6, 2.6],
  [2.3, 13.3, -0.6, 2.6],
] as const;

/** The trunk's radius at a height. */
function trunkRadius(height: number): number {
  const above = TRUNK.findIndex(([, y]) => y >= height);
  const [[r0, y0], [r1, y1]] = [TRUNK[above - 1], TRUNK[above]];
  return r0 + ((r1 - r0) * (height - y0)) / (y1 - y0);
}

export function makeTree(stage: ActivityStage, tree: Object3D): void {
  trunk(stage, tree);
  face(stage, tree);
  home(stage, tree);
  for (const [index, place] of CROWNS.entries()) crown(stage, tree, place, index);
  garland(stage, tree);
}

function trunk(stage: ActivityStage, tree: Object3D): void {
  turned(stage, tree, BARK.plain, TRUNK, 28);
  // Grooves in the bark leave the face free.
  for (let groove = 0; groove < 12; groove++) {
    const angle = -0.35 + (groove * (PI + 0.7)) / 11;
    if (Math.abs(angle - PI / 2) < 0.72) continue;
    const line = [0.5, 2, 4, 6, 7.9].map((y): Point => {
      const reach = trunkRadius(y) - 0.02;
      const turn = angle + 0.05 * sin(y + groove);
      return [reach * cos(turn), y, reach * sin(turn)];
    });
    tubeAlong(stage, tree, groove % 2 ? BARK.light : BARK.dark, line, 0.07, 10, 5);
  }
  for (let root = 0; root < 7; root++) {
    const angle = (root * TAU) / 7 + 0.25;
    const reach = (r: number, y: number): Point => [r * cos(angle), y, r * sin(angle)];
    tubeAlong(stage, tree, BARK.plain, [reach(1.9, 1), reach(3, 0.32), reach(4.3, -0.12)], 0.36, 8, 7);
  }
  for (const [x, y, z] of [
    [-5.4, 9.6, 0.3],
    [5.4, 9.7, 0.1],
    [-2.4, 10.6, 0.9],
    [2.5, 10.6, 0.8],
  ]) {
    taperedRod(stage, tree, BARK.plain, [Math.sign(x) * 1.2, 7.3, 0], [x, y, z], 0.75, 0.4);
  }
}

function face(stage: ActivityStage, tree: Object3D): void {
  const front = (y: number, x: number) => Math.sqrt(trunkRadius(y) ** 2 - x * x);
  for (const side of SIDES) {
    const x = 0.68 * side;
    const z = front(5.1, x);
    ball(stage, tree, FACE.dark, [x, 5.1, z], 0.2, 0.29, 0.1);
    ball(stage, tree, FACE.white, [x - 0.05, 5.22, z + 0.08], 0.07, 0.08, 0.04);
    ball(stage, tree, FACE.cheek, [1.08 * side, 4.62, front(4.62, 1.08)], 0.25, 0.17, 0.1).rotation.y =
      0.55 * side;
  }
  const smile = [-0.48, -0.25, 0, 0.25, 0.48].map(
    (x): Point => [x, 4.38 + 0.9 * x * x, front(4.4, x) + 0.01],
  );
  tubeAlong(stage, tree, FACE.dark, smile, 0.055, 12, 6);
}

function home(stage: ActivityStage, tree: Object3D): void {
  for (const side of SIDES) {
    const x = 0.85 * side;
    const window = addGroup(tree, x, 3.05, Math.sqrt(trunkRadius(3.05) ** 2 - x * x));
    window.rotation.y = 0.4 * side;
    plank(stage, window, HOUSE.frame, [0, 0, 0], [0.86, 0.86, 0.1]);
    plank(stage, window, HOUSE.light, [0, 0, 0.04], [0.7, 0.7, 0.06]).castShadow = false;
    taperedRod(stage, window, HOUSE.frame, [0, -0.38, 0.08], [0, 0.38, 0.08], 0.03);
    taperedRod(stage, window, HOUSE.frame, [-0.38, 0, 0.08], [0.38, 0, 0.08], 0.03);
  }
  const door = addGroup(tree, 0, 0, 2.62);
  door.rotation.x = -0.16;
  plank(stage, door, HOUSE.frame, [0, 0.95, -0.12], [1.5, 2, 0.3], 0.14);
  for (const [index, x] of [-0.38, 0, 0.38].entries()) {
    plank(stage, door, index === 1 ? HOUSE.board : HOUSE.door, [x, 0.9, 0.02], [0.37, 1.75, 0.16], 0.05);
  }
  ball(stage, door, HOUSE.knob, [0.4, 0.85, 0.14], 0.08);
  for (let step = 0; step < 4; step++) {
    plank(stage, tree, HOUSE.frame, [0, 0.24 - 0.07 * step, 2.95 + 0.28 * step], [1.9, 0.12, 0.4], 0.05);
  }
}

function crown(
  stage: ActivityStage,
  tree: Object3D,
  [x, y, z, radius]: (typeof CROWNS)[number],
  index: number,
): void {
  ball(stage, tree, LEAVES[index % 4], [x, y, z], radius, radius * 0.82, radius * 0.9);
  for (let puff = 0; puff < 5; puff++) {
    const angle = (TAU * puff) / 5 + 0.7 * index;
    const at: Point = [
      x + radius * 0.78 * cos(angle),
      y + radius * 0.5 * sin(angle),
      z + radius * (0.42 + 0.12 * sin(3 * puff)),
    ];
    ball(stage, tree, LEAVES[(index + puff + 1) % 4], at, radius * 0.46, radius * 0.4, radius * 0.42);
  }
  for (let leaf = 0; leaf < 3; leaf++) {
    const angle = 1.2 * leaf + index;
    const at: Point = [x + radius * 0.5 * cos(angle), y + radius * 0.45 * sin(angle), z + radius * 0.86];
    const mesh = ball(stage, tree, LEAVES[2], at, 0.3, 0.16, 0.06, { far: true });
    mesh.rotation.z = angle;
  }
}

/** The vine on which owls sit. */
function garland(stage: ActivityStage, tree: Object3D): void {
  const vine = addGroup(tree, 0, 0, 1.6);
  tubeAlong(stage, vine, VINE.stem, VINE_POINTS, 0.06, 64, 6);
  for (let leaf = 0; leaf < 12; leaf++) {
    const x = -7.7 + 1.4 * leaf;
    const { y, z } = vinePoint(x);
    const blade = ball(stage, vine, VINE.leaf, [x, y - 0.2, z - VINE_Z + 0.05], 0.13, 0.26, 0.05, {
      far: true,
    });
    blade.rotation.z = 0.35 * (leaf % 2 ? 1 : -1);
  }
}

/** Returns the hooks on which the lanterns swing. */
export function hangLanterns(stage: ActivityStage, tree: Object3D): Group[] {
  const shine = paintedGlow(stage, 0x4a3c28);
  return LANTERNS.heights.map((height, index) => {
    const along = index / (LANTERNS.heights.length - 1) - 0.5;
    const string = 0.75 + 0.25 * sin(index);
    const hook = addGroup(tree, 13.6 * along, height + string, 4.1 - 7 * along * along);
    taperedRod(stage, hook, BARK.dark, [0, 0.5, 0], [0, -string, 0], 0.018);
    const colour = LANTERNS.colours[index % 3];
    ball(stage, hook, colour, [0, -string - 0.3, 0], 0.3, 0.34, 0.3);
    for (const end of SIDES) {
      ball(stage, hook, HOUSE.knob, [0, -string - 0.3 + 0.32 * end, 0], 0.14, 0.05, 0.14);
    }
    mergeStaticMeshes(stage, hook, [], shine);
    return withoutShadows(hook);
  });
}
