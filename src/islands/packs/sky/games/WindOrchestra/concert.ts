// What stands in the open-air theatre: curtains, a sign over each pipe, and bells in their frames.

import { ball, type Point, taperedRod } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { lampPost, type Site, skyArch } from '../../stage/furniture';
import { garland, posy } from '../../stage/greenery';
import { onlookers } from '../../stage/onlookers';
import { lawn } from '../../stage/square';

/** The x of each pipe, with its sign, valve and bell. */
export const COLUMNS = [-3.2, 0, 3.2];
const CURTAIN = [0xe56f88, 0xf293a2];
const FLOOR = [0xf2c08d, 0xeab07c, 0xf6cc9c];
/** How far a sign leans back towards the camera, which looks from above. */
export const SIGN_TILT = -0.5;
const SIGN = { aside: -0.5, y: 5.75, z: -3.35, radius: 1 };

/** The middle of the picture that shows how a pipe must be turned. */
export const signAt = (i: number): Point => [COLUMNS[i] + SIGN.aside, SIGN.y, SIGN.z];

export function concertStage(site: Site): void {
  const { kit, far, root } = site;
  skyArch(site, 0xb7b5cf, 0xc49cf2, -6);
  far.box(root, 0xc49cf2, 0, 0.36, 0.06, 10.5, 0.4, 0.04);
  kit.box(root, 0xa1a6bd, 0, 0.35, -2.25, 11, 0.7, 4.6, 0.2);
  kit.box(root, 0xc9c3d6, 0, 0.13, 0.35, 11.6, 0.26, 1, 0.1);
  for (let k = 0; k < 12; k++)
    far.box(root, FLOOR[(2 * k) % 3], 0.9 * (k - 5.5), 0.71, -2.2, 0.88, 0.04, 4.3).castShadow = false;
  // A carpet leads up to the stage.
  kit.box(root, 0xfff1dc, 0, 0.19, 4.5, 2.5, 0.04, 8, 0.02).castShadow = false;
  kit.box(root, 0xf08f93, 0, 0.2, 4.5, 2.1, 0.05, 8, 0.02).castShadow = false;
  footlights(site);
  garland(site, [-5.7, 6.55, -5.45], [5.7, 6.55, -5.45], 0.27);
  for (const side of SIDES) {
    lawn(site, side);
    for (const [k, z] of [-3.6, 1.6].entries()) posy(site, [6.4 * side, 0.4, z], 0.55, k);
    kit.cylinder(root, 0xf6c46a, 6.4 * side, 0.28, 1.6, 0.5, 0.38, 0.4);
  }
  onlookers(site);
  curtains(site);
  for (const i of COLUMNS.keys()) sign(site, i);
  for (const x of COLUMNS) bellFrame(site, x);
  kit.cylinder(root, 0xd9cfb8, 0, 0.4, 7.5, 1.15, 1.25, 0.55);
  kit.cylinder(root, 0xf6ead4, 0, 0.69, 7.5, 1.18, 1.18, 0.06);
}

/** A row of warm bulbs between little bunches of flowers. */
function footlights(site: Site): void {
  for (let k = 0; k < 12; k++) {
    const x = 0.98 * (k - 5.5);
    if (k % 3 === 1) posy(site, [x, 0.3, 0.72], 0.24, k);
    else site.lamps.push({ x, y: 0.34, z: 0.72, radius: 0.13 });
  }
}

function curtains({ stage, kit, root }: Site): void {
  for (const side of SIDES)
    for (let k = 0; k < 5; k++) {
      const x = (5.15 - 0.34 * k) * side;
      const foot = x + 0.06 * k * side;
      taperedRod(stage, root, CURTAIN[k % 2], [foot, 0.7, -5.9], [x, 5.6, -5.9], 0.26, 0.2);
    }
  for (let k = 0; k < 11; k++) {
    const swag = ball(kit, root, CURTAIN[k % 2], [k - 5, 5.55, -5.45], 0.56, 0.62, 0.16, { far: true });
    swag.castShadow = false;
  }
}

function sign(site: Site, i: number): void {
  const { kit, root } = site;
  const [x, y, z] = signAt(i);
  lampPost(site, x, y - 0.4, z - 0.45);
  const board = kit.group(root, x, y, z);
  board.rotation.x = SIGN_TILT;
  for (const [colour, radius, depth] of [
    [0xffefcf, SIGN.radius + 0.1, -0.42],
    [0x536a96, SIGN.radius, -0.36],
  ])
    kit.cylinder(board, colour, 0, 0, depth, radius, radius, 0.1).rotation.x = Math.PI / 2;
}

function bellFrame({ stage, kit, root, colours }: Site, x: number): void {
  kit.box(root, 0xd9cfb8, x, 0.25, 4.8, 2, 0.5, 1.8, 0.15);
  for (const side of SIDES)
    taperedRod(stage, root, colours.wood, [x + 0.9 * side, 0.4, 4.8], [x + 0.8 * side, 2.15, 4.8], 0.08);
  kit.box(root, 0xf4e8cd, x, 2.18, 4.8, 2, 0.15, 0.2, 0.06);
}
