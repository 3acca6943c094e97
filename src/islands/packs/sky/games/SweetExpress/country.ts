// The country that the sweet express goes through: three tracks over a lawn, hills of ice cream, and trees of
// lollipops.

import { CatmullRomCurve3, Vector3 } from 'three';
import { ball, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import { lampPost, rugBorder, type Site, skyCounter } from '../../stage/furniture';
import { gumdrop, JELLY, lollipop, macaroon, pearls } from '../../stage/sweets';
import { laneRoute } from './lanes';

const TRACK = { height: 0.25, half: 0.45, apart: 0.55 };
const CREAM = 0xfff6e6;
/** x, z, size and colour. */
const HILLS = [
  [-6.6, -10.6, 2.5, 0xffabc8],
  [-2.6, -11.6, 2.9, 0xc8aff5],
  [2.3, -11.4, 2.6, 0x97e0c4],
  [6.4, -10.8, 2.7, 0xffdb8c],
] as const;
const BUSHES = [
  [-2.1, -7.4, 0.6, JELLY.mint],
  [1.9, -7.6, 0.65, JELLY.lemon],
  [-6, -7.6, 0.7, JELLY.lilac],
  [6.1, -7.5, 0.6, JELLY.pink],
  [-4.6, -2.6, 0.55, JELLY.lemon],
  [4.7, -2.4, 0.6, JELLY.mint],
  [-1.5, -2.7, 0.35, JELLY.pink],
  [1.5, -2.9, 0.35, JELLY.lilac],
] as const;
/** x, z, height, and the index of the colour. */
const TREES = [
  [-5.9, -3.7, 2.6, 0],
  [5.9, -3.5, 2.8, 1],
  [-5.2, 0, 2, 3],
  [5.5, 0.4, 2.2, 2],
] as const;

export function countryRailway(site: Site): void {
  const { kit, root, wide } = site;
  kit.box(root, 0xa9e191, 0, 0.12, -3.3, 13.4, 0.15, 14.6, 0.05).castShadow = false;
  pearls(site, 0, -2, 13.4, 12, 0.2);
  for (const [x, z, size, colour] of HILLS) {
    gumdrop(site, x, z, size, colour, 0);
    ball(kit, root, CREAM, [x, 1.12 * size, z], 0.66 * size, 0.27 * size, 0.66 * size);
  }
  for (const [x, z, size, colour] of BUSHES) gumdrop(site, x, z, size, colour);
  for (const [x, z, height, colour] of TREES) lollipop(site, x, z, height, SKY_COLORS[colour], 0.8);
  for (const x of [-2.45, 1.55, 2.45]) skyCounter(site, x, -5.5, 1.8, 1, 0.25);
  for (const number of [0, 1, 2]) track(site, laneRoute(number).points);
  track(site, [new Vector3(0, 0, 5), new Vector3(0, 0, 2)]);
  for (const side of SIDES) {
    macaroon(site, 2.8 * side, -1, 0.85, 0.6, 0xf0c2d2);
  }
  lampPost(site, wide ? 4 : 3.2, 0.7, 3.5);
  skyCounter(site, 0, 6.2, 11, 1.9, 0.13);
  rugBorder(site, 6.2, 11.15, 2.05, 0.19, 0xff9cc0);
  for (const side of [-1, 0, 1])
    kit.cylinder(root, 0xfffaf0, side * (wide ? 4.5 : 2.7), 0.2, 6.15, 0.75, 0.75, 0.04);
}

/** Two rails on their sleepers. */
function track({ kit, root }: Site, points: readonly Vector3[]): void {
  for (const side of SIDES) {
    const rail = points.map(({ x, z }) => [x + TRACK.half * side, TRACK.height, z] as const);
    tubeAlong(kit, root, 0xa18fa4, rail, 0.07, 28);
  }
  const middle = new CatmullRomCurve3([...points]);
  const sleepers = Math.round(middle.getLength() / TRACK.apart);
  for (let k = 0; k < sleepers; k++) {
    const { x, z } = middle.getPointAt(k / (sleepers - 1));
    kit.box(root, 0xc4a489, x, 0.18, z, 1.3, 0.12, 0.25, 0.04);
  }
}
