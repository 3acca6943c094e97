// The meadow that the kites are flown from: hills with a windmill, a mushroom house and grazing sheep.

import { ConeGeometry, type Object3D } from 'three';
import { flower } from '../../../../../activities/kits/flowers';
import { settings } from '../../../../../core/settings';
import { ball, rodBetween } from '../../../../../world/kit/drawn';
import { seededRandom } from '../../../../../world/kit/random';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { flowerPatch, lampPost, placeModel, type Site, skyCounter, standModel } from '../../stage/furniture';
import { LEAVES, roundTree } from '../../stage/greenery';
import { scallops } from '../../stage/sweets';

const HILL = 0x8fce74;
const TURF = [0x9dd67f, 0x92cd75];
/** x, z and width. */
const HILLS = [
  [-5.8, -8, 4],
  [4.6, -10, 5],
  [-8, -1, 2.5],
  [8, -2, 2.8],
] as const;
const PATCHES = [
  [-5, -6, 0xf2b6c4],
  [-6, -2, 0xf6d58b],
  [-5, 2, 0xd5b7e0],
  [5, -5, 0xf6d58b],
  [6, -1, 0xf2b6c4],
  [5, 3, 0xf7ead0],
  [-2, -10, 0xd5b7e0],
  [3, -11, 0xf2b6c4],
] as const;
/** x, z, height and leaves. */
const TREES = [
  [-8.4, -10.5, 2.3, LEAVES.green],
  [-3.6, -11.6, 1.9, LEAVES.blossom],
  [7.6, -8.2, 2.5, LEAVES.green],
  [1.4, -12.4, 1.8, LEAVES.lime],
  [8.2, 1.4, 2.1, LEAVES.blossom],
  [-8.3, 2.8, 2, LEAVES.lime],
] as const;
const BUNCHES = [
  [-2.9, -4.6],
  [1.9, -4.8],
  [-4.4, -0.3],
  [4.5, 0.6],
  [0.7, 1.5],
  [5.8, 2.6],
  // In front of the counter, for tall screens.
  [-2.6, 7.9],
  [0.1, 8.6],
  [2.5, 7.7],
] as const;
const SHEEP = [
  [-3.2, -7.2, 0.5],
  [3.1, -7.4, -2.4],
  [6.9, -3.6, 2.8],
] as const;
const BUNTING = [0xe9a3bc, 0x9fcbd9, 0xf1cd87, 0xbfaadd, 0xa6cfae];

export function kiteMeadow(site: Site): void {
  const { kit, root } = site;
  grass(site);
  for (const [x, z, r] of HILLS) ball(kit, root, HILL, [x, 0.15, z], r, 1.2, 3.8);
  for (const [x, z, petals] of PATCHES) withoutShadows(flowerPatch(site, x, z, petals));
  for (let k = 0; k < 10; k++)
    kit.sphere(root, 0xe6dcc0, 1.5 * Math.sin(0.45 * k), 0.18, -10 + 1.15 * k, 0.55, 0.06, 0.35);
  for (const [x, z, height, leaves] of TREES) roundTree(site, x, z, height, leaves, ground(x, z) - 0.1);
  flowers(site);
  for (const [x, z, turn] of SHEEP) sheep(site, x, z, turn);
  windmill(site, -5.6, -8.4);
  standModel(site, 'house', 4.9, -9.4, 2, 1.1, 0xd99a8c);
  for (const side of SIDES) {
    lampPost(site, 6.5 * side, 2.6, -8);
    placeModel(site, 'bow', 6.5 * side, 2.8, -8, 0.65, 0xedbc8c);
  }
  workbench(site);
}

/** The counter that the spool and the bows lie on. A tall screen also shows the lawn in front of it. */
function workbench(site: Site): void {
  const { kit, root, wide } = site;
  skyCounter(site, 0, 5.5, 10.5, 1.8, 0.7);
  for (const z of [-0.32, 0.32]) kit.box(root, 0xd3b99a, 0, 0.755, 5.5 + z, 10.5, 0.02, 0.025, 0.01);
  scallops(site, 0, 0.75, 6.49, 10.4, 0x6fc3d3);
  const mat = kit.cylinder(root, 0xe9b8b4, wide ? -4.8 : -2.88, 0.77, 5.3, 0.72, 0.78, 0.06);
  mat.castShadow = false;
  // The reel stands between two blocks.
  for (const side of SIDES) kit.box(root, 0xb98a70, 0.62 * side, 0.84, 5.5, 0.32, 0.18, 0.62, 0.06);
}

/** How high the ground is at a place, hills included. */
function ground(x: number, z: number): number {
  const tops = HILLS.map(([hillX, hillZ, r]) => {
    const inside = 1 - ((x - hillX) / r) ** 2 - ((z - hillZ) / 3.8) ** 2;
    return inside > 0 ? 0.15 + 1.2 * Math.sqrt(inside) : 0.13;
  });
  return Math.max(...tops);
}

/** A lawn that is mown in stripes, with tufts of longer grass. */
function grass({ far, root, stage }: Site): void {
  const draw = seededRandom(11);
  for (let k = 0; k < 14; k++)
    far.box(root, TURF[k % 2], 0, 0.14, -13 + 2 * k, 18.8, 0.05, 2.02).castShadow = false;
  for (let k = 0; k < 54; k++) {
    const [x, z] = [(draw() - 0.5) * 17, -13 + 25 * draw()];
    if (Math.abs(x) < 1.6 && z < 2) continue;
    for (const side of [-1, 0, 1]) {
      const blade = new ConeGeometry(0.05, 0.3 + 0.1 * draw(), 4, 1, true);
      const grown = stage.mesh(
        root,
        side ? 0x88b377 : 0x9cc487,
        blade,
        x + 0.08 * side,
        ground(x, z) + 0.13,
        z,
      );
      grown.rotation.z = -0.35 * side;
      grown.castShadow = false;
    }
  }
}

/** Bunches of flowers at the foot of the hills and along the path. */
function flowers({ stage, kit, root }: Site): void {
  const draw = seededRandom(4);
  for (const [k, [x, z]] of BUNCHES.entries())
    for (let n = 0; n < 4; n++) {
      const [flowerX, flowerZ] = [x + 0.55 * Math.sin(1.6 * n + k), z + 0.5 * Math.cos(1.6 * n + k)];
      const plant = kit.group(root, flowerX, ground(flowerX, flowerZ), flowerZ);
      flower(stage, plant, (k % 3) as 0 | 1 | 2, 0.35 + 0.2 * draw(), 0.85, { far: true });
      withoutShadows(plant);
    }
}

function sheep({ kit, root }: Site, x: number, z: number, turn: number): void {
  const animal = kit.group(root, x, ground(x, z), z);
  animal.rotation.y = turn;
  for (const [dx, dz] of [
    [-0.2, -0.12],
    [-0.2, 0.12],
    [0.2, -0.12],
    [0.2, 0.12],
  ])
    kit.cylinder(animal, 0x8a6a5c, dx, 0.12, dz, 0.04, 0.04, 0.3);
  for (const dx of [-0.22, 0.02, 0.24]) ball(kit, animal, 0xfff8ea, [dx, 0.42, 0], 0.27, 0.25, 0.26);
  ball(kit, animal, 0xe3bfa5, [0.52, 0.42, 0], 0.14, 0.15, 0.13);
  ball(kit, animal, 0xfff8ea, [0.46, 0.54, 0], 0.13, 0.09, 0.13);
}

function windmill({ kit, root, stage, moving }: Site, x: number, z: number): void {
  const base = ground(x, z) - 0.1;
  kit.cylinder(root, 0xf6ead4, x, base + 1.3, z, 0.5, 0.82, 2.6);
  kit.cone(root, 0xdd8f86, x, base + 3, z, 0.72, 0.9);
  kit.box(root, 0xa4765f, x, base + 0.5, z + 0.72, 0.42, 0.8, 0.12, 0.05);
  kit.box(root, 0x9ccbd8, x, base + 1.7, z + 0.58, 0.3, 0.34, 0.1, 0.05);
  const sails = kit.group(root, x, base + 2.55, z + 0.72);
  moving.push(sails);
  for (let k = 0; k < 4; k++) {
    const arm: Object3D = kit.group(sails);
    arm.rotation.z = (k * Math.PI) / 2;
    rodBetween(kit, arm, 0xb08a6a, [0, 0, 0], [0, 1.55, 0], 0.04);
    kit.box(arm, BUNTING[k], 0, 0.95, 0, 0.44, 1.05, 0.04, 0.02);
  }
  ball(kit, sails, 0xb08a6a, [0, 0, 0.05], 0.13);
  stage.animate(time => {
    if (!settings.reducedMotion) sails.rotation.z = -0.5 * time;
  });
}
