// The salon where fluffy friends are cared for: a bathtub full of foam, towels on the line, and the counter with the
// tools.

import { ball, turned } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import { type Site, skyArch, skyCounter, standModel } from '../../stage/furniture';
import { gumdrop, icing, JELLY, lollipop, macaroon, scallops } from '../../stage/sweets';

const JELLIES = [
  [5.6, -2.6, 0.7, JELLY.pink],
  [-5.8, -1.8, 0.65, JELLY.lemon],
  [-5, -0.9, 0.45, JELLY.mint],
  [4.6, -4.4, 0.6, JELLY.lemon],
  [3.8, -4.9, 0.45, JELLY.mint],
];
/** Bottles of shampoo: x, z, height and colour. */
const BOTTLES = [
  [3.85, 1.55, 0.6, 0x8fcbd0],
  [4.3, 1.3, 0.9, 0x9fe0bd],
  [4.5, 1.75, 0.45, 0xf6d58b],
] as const;
const TOWELS = [0x8fdbe6, 0xffb5cb, 0xffe08a, 0xcdb4f5, 0x9fe0bd];
/** Balls of foam, seen from the middle of the tub: x, height, z and radius. */
const FOAM = [
  [-0.7, 1.35, 0.1, 0.42],
  [-0.2, 1.45, -0.3, 0.5],
  [0.35, 1.4, 0.2, 0.45],
  [0.8, 1.32, -0.1, 0.36],
  [-0.3, 1.35, 0.45, 0.34],
  [0.1, 1.85, -0.05, 0.3],
] as const;
/** The tub's outline: radius and height. */
const TUB = [
  [0.3, 0.12],
  [0.75, 0.2],
  [0.95, 0.6],
  [1.07, 1.2],
  [0.95, 1.2],
  [0.8, 0.7],
] as const;

/** Three tools lie side by side, and three bows behind them. */
export const toolX = (i: number, wide: boolean): number => (i - 1) * (wide ? 3.63 : 2.706);
export const bowX = (i: number, wide: boolean): number => (i - 1) * (wide ? 3.52 : 2.624);

export function salon(site: Site): void {
  const { kit, root, wide } = site;
  macaroon(site, 0, 0, 3.3, 0.6, 0xa9d3bf);
  ball(kit, root, 0xfff1dc, [0, 0.56, 0], 2.9, 0.14, 2.9);
  skyCounter(site, 0, 5.4, 11, 2.2, 0.8);
  scallops(site, 0, 0.85, 6.59, 10.9, 0xff9cc0);
  // A mat for each tool, and a stand for each bow.
  for (let i = 0; i < 3; i++) {
    kit.cylinder(root, 0xfffaf0, toolX(i, wide), 0.88, 5.88, 0.62, 0.62, 0.04);
    const x = bowX(i, wide);
    kit.cylinder(root, 0xc2a6f0, x, 1.08, 4.6, 0.3, 0.42, 0.45);
    kit.cylinder(root, 0xfff1dc, x, 1.33, 4.6, 0.62, 0.56, 0.12);
  }
  skyArch(site, 0xd1b4cd, 0xffa9cb, -8);
  icing(site, 6.5, -7.3, 12);
  towels(site);
  bathtub(site, -4.2, -3.9);
  // The cloud on which the star of the cuddle comes.
  kit.cloud(kit.group(root, 3.5, 3.6, -1.1), 0xfffaf0);
  macaroon(site, 4.2, 1.5, 0.75, 0.75, 0xc2a6f0);
  for (const [x, z, height, colour] of BOTTLES) {
    kit.cylinder(root, colour, x, 0.75 + height / 2, z, 0.17, 0.2, height);
    kit.box(root, 0xfff1dc, x, 0.83 + height, z, 0.3, 0.16, 0.3, 0.04);
  }
  for (const side of SIDES) {
    // Pedestals in front of the arch's posts, which would hide the brushes on them.
    kit.box(root, 0xf0dfc3, 5.5 * side, 1.2, -6.7, 1.3, 2.4, 1.2, 0.2);
    standModel(site, 'brush', 5.5 * side, -6.7, 1.7, 2.4, 0xbd9cc9);
    lollipop(site, 7 * side, -4.9, 3.2, SKY_COLORS[side < 0 ? 1 : 3], 0.95);
  }
  for (const [x, z, size, colour] of JELLIES) gumdrop(site, x, z, size, colour);
}

/** Towels that dry on a line between the posts of the arch. */
function towels({ kit, root }: Site): void {
  kit.box(root, 0xe6cfaa, 0, 5.2, -7.8, 10.6, 0.07, 0.07, 0.02);
  const line = kit.group(root, 0, 5.2, -7.8);
  line.name = 'sky-banner';
  for (const [k, colour] of TOWELS.entries()) {
    const x = 2.1 * (k - 2);
    const towel = kit.group(line, x);
    // The wind blows the towel forward, into the light.
    towel.rotation.x = -0.4;
    kit.box(towel, colour, 0, -0.6, 0, 1.3, 1.3, 0.08, 0.04);
    kit.box(towel, 0xfff6e6, 0, -1.02, 0.03, 1.3, 0.16, 0.06, 0.02);
  }
}

/** A bathtub on round feet, full of foam, with a duck in it. */
function bathtub({ kit, root }: Site, x: number, z: number): void {
  const tub = kit.group(root, x, 0.15, z);
  const wall = turned(kit, tub, 0x8fcbd0, TUB);
  wall.scale.set(1.25, 1, 0.85);
  kit.torus(tub, 0xfff1dc, 0, 1.2, 0, 1.07, 0.09).rotation.x = Math.PI / 2;
  tub.children[1].scale.set(1.25, 0.85, 1);
  for (const side of SIDES)
    for (const front of SIDES) ball(kit, tub, 0xf6d58b, [0.7 * side, 0.12, 0.45 * front], 0.17);
  for (const [fx, fy, fz, r] of FOAM) ball(kit, tub, 0xfffdf8, [fx, fy, fz], r);
  ball(kit, tub, 0xf8cf55, [0.75, 1.75, 0.25], 0.27, 0.2, 0.22);
  ball(kit, tub, 0xf8cf55, [0.88, 2, 0.3], 0.17);
  ball(kit, tub, 0xe8894f, [1.02, 1.97, 0.38], 0.09, 0.05, 0.09);
}
