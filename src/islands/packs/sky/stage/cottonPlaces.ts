// What stands on the decks of the cotton-candy island's games.

import { CatmullRomCurve3, Vector3 } from 'three';
import type { ActivityId } from '../../../../core/activityIds';
import { ball, rodBetween, tubeAlong, turned } from '../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS } from '../kit';
import { laneRoute } from '../laneRoute';
import { fairground } from './fairground';
import { type Furnish, lampPost, type Site, skyArch, skyCounter, standModel } from './furniture';
import { candyCane, gumdrop, lollipop, macaroon, meadow, scallops } from './sweets';

const JELLY = { pink: 0xeaa0b8, mint: 0xa5d3b4, lilac: 0xc3b0e0, lemon: 0xf3d596 };
/** x, z, size and colour. */
type Jellies = readonly (readonly [number, number, number, number])[];
const SPINNER_JELLIES: Jellies = [
  [4.9, -2.9, 0.75, JELLY.mint],
  [5.9, -2.2, 0.5, JELLY.lemon],
  [-6.2, -3.6, 0.7, JELLY.lemon],
  [-6.4, -0.6, 0.55, JELLY.mint],
];
const GARDEN_JELLIES: Jellies = [
  [-5.1, -4.6, 0.9, JELLY.mint],
  [-3.3, -4.9, 0.75, JELLY.lilac],
  [-1.6, -4.7, 0.85, JELLY.pink],
  [0.2, -5, 0.7, JELLY.lemon],
  [1.8, -4.7, 0.9, JELLY.mint],
  [3.5, -4.9, 0.75, JELLY.pink],
  [5.1, -4.6, 0.85, JELLY.lilac],
  [5, 0.8, 0.6, JELLY.mint],
  [5.7, 1.7, 0.42, JELLY.lemon],
  [-5.6, 2.5, 0.5, JELLY.lemon],
];
const BUILDERS_JELLIES: Jellies = [
  [-4, -5.6, 0.7, JELLY.mint],
  [-5.9, -0.9, 0.6, JELLY.lilac],
  [5.7, -5.6, 0.7, JELLY.lemon],
  [0.2, -8.6, 0.8, JELLY.mint],
  [-1.4, -8.9, 0.6, JELLY.pink],
];
const SALON_JELLIES: Jellies = [
  [5.6, -2.6, 0.7, JELLY.pink],
  [-5.8, -1.8, 0.65, JELLY.lemon],
  [-5, -0.9, 0.45, JELLY.mint],
  [4.6, -4.4, 0.6, JELLY.lemon],
  [3.8, -4.9, 0.45, JELLY.mint],
];
/** Of shampoo: x, z, height and colour. */
const BOTTLES = [
  [3.85, 1.55, 0.6, 0x8fcbd0],
  [4.3, 1.3, 0.9, 0xf3a9c0],
  [4.5, 1.75, 0.45, 0xf6d58b],
] as const;
const TOWELS = [0x8fdbe6, 0xffb5cb, 0xffe08a, 0xcdb4f5, 0x9fe0bd];
/** x, height, z and radius, from the middle of the tub. */
const FOAM = [
  [-0.7, 1.35, 0.1, 0.42],
  [-0.2, 1.45, -0.3, 0.5],
  [0.35, 1.4, 0.2, 0.45],
  [0.8, 1.32, -0.1, 0.36],
  [-0.3, 1.35, 0.45, 0.34],
  [0.1, 1.85, -0.05, 0.3],
] as const;
/** Radius and height. */
const TUB = [
  [0.3, 0.12],
  [0.75, 0.2],
  [0.95, 0.6],
  [1.07, 1.2],
  [0.95, 1.2],
  [0.8, 0.7],
] as const;
/** The way from the guest to the picture of the wish: x, y and radius. */
const THOUGHT = [
  [-3.6, 3.85, 0.18],
  [-3.2, 4.4, 0.27],
] as const;
const TRACK = { height: 0.25, half: 0.45, sleepers: 16 };

export const COTTON_PLACES: Partial<Record<ActivityId, Furnish>> = {
  'g-cotton-spinner': site => {
    const { kit, root, wide } = site;
    skyArch(site, 0xd1a2bb, -8);
    for (let k = 0; k < 7; k++)
      kit.box(root, k % 2 ? 0xf1e2c7 : 0xd8a0bc, (k - 3) * 1.7, 6, -8, 1.65, 0.4, 4, 0.1);
    lollipop(site, 4.5, -5.6, 3.4, SKY_COLORS[3], 0.95);
    lollipop(site, 5.7, -4.4, 2.3, SKY_COLORS[1], 0.75);
    lollipop(site, -5.8, -5.2, 2.9, SKY_COLORS[0], 0.9);
    for (const [x, z, size, colour] of SPINNER_JELLIES) gumdrop(site, x, z, size, colour);
    skyCounter(site, -0.6, 0, 6, 3.6);
    scallops(site, -0.6, 1.42, 1.86, 5.9, 0xe59bb7);
    skyCounter(site, 0, 4.95, 11.5, 2.9);
    scallops(site, 0, 1.42, 6.46, 11.4, 0xe59bb7);
    // A paper under every sort of sugar.
    for (let k = 0; k < 5; k++)
      kit.box(root, 0xfffaf0, (k - 2) * (wide ? 2.1 : 1.6), 1.63, 4.75, 1.35, 0.05, 2.3, 0.02);
    skyCounter(site, 3.4, 3, 1.5, 1.7);
    kit.cylinder(root, 0xf3a9c0, 3.5, 1.86, 3, 0.62, 0.42, 0.48);
    skyCounter(site, -3.7, 2, 1.4, 1.5);
    kit.cylinder(root, 0xa9d3d6, -3.7, 1.83, 2, 0.32, 0.27, 0.45);
    // Whoever waits for a treat sits here, and thinks of it.
    macaroon(site, -4.1, -2.6, 1.1, 1.6, 0xb9a0d3);
    for (const [x, y, r] of THOUGHT) ball(kit, root, 0xfffaf0, [x, y, -3.2], r);
    for (const x of [-2.7, 1.5]) candyCane(site, x, -3.5, 4.4, 0xe2809f);
    kit.box(root, 0xc69ab5, -0.6, 4.4, -3.3, 5, 0.18, 0.9, 0.08);
    // Leaning back, so that it is in the light.
    kit.box(root, 0xfff0c4, -0.6, 5.2, -3.7, 4.5, 1.7, 0.14, 0.06).rotation.x = -0.35;
    lampPost(site, 3.2, 2, 0.5);
    rodBetween(kit, root, 0xe8c890, [3.2, 1.75, 0.5], [1.2, 1.75, 0.4], 0.07);
  },

  'g-cotton-vines': site => {
    const { kit, root, wide } = site;
    for (const side of SIDES) candyCane(site, 4.7 * side, -2.7, 5.6, 0xe2809f, -side);
    for (const y of [1, 2.5, 4, 5.5]) kit.box(root, 0xf0dcc4, 0, y, -2.75, 9.3, 0.12, 0.12, 0.04);
    for (const x of [-3.1, 0, 3.1]) kit.box(root, 0xf6e6d0, x, 3, -2.8, 0.14, 5.9, 0.12, 0.04);
    for (const [x, z, size, colour] of GARDEN_JELLIES) gumdrop(site, x, z, size, colour);
    for (const side of SIDES) lollipop(site, 6.2 * side, -5.6, 3.2, SKY_COLORS[side < 0 ? 3 : 1], 0.95);
    macaroon(site, 0, 1, 1.75, 0.6, 0x9fd0b8);
    macaroon(site, -3.8, 1.2, 0.95, 0.75, 0xe2a3b8);
    meadow(site, 0, -3.6, 11.6, 4);
    meadow(site, 0, 5.4, wide ? 13.4 : 10.6, 2);
    // A paper cup for each seed.
    for (const part of [0.12, 0.32, 0.52]) {
      const x = (part - 0.5) * (wide ? 15 : 9);
      kit.cylinder(root, 0xf3a9c0, x, 0.38, 5.76, 0.5, 0.38, 0.36);
      kit.cylinder(root, 0xfff3dc, x, 0.56, 5.76, 0.43, 0.43, 0.04);
    }
  },

  'g-cotton-build': site => {
    const { kit, root } = site;
    kit.cylinder(root, 0xd79bb1, -0.7, 0.4, 0, 2.5, 2.7, 0.8);
    kit.cylinder(root, 0xfff1dc, -0.7, 0.85, 0, 2.6, 2.6, 0.12);
    // Icing that runs down the side of the cake.
    for (let k = 0; k < 22; k++) {
      const angle = (k * TAU) / 22;
      const long = [0.3, 0.18, 0.24][k % 3];
      const at = [-0.7 + 2.52 * Math.sin(angle), 0.78, 2.52 * Math.cos(angle)] as const;
      ball(kit, root, 0xfff1dc, at, 0.3, long, 0.16, { far: true }).rotation.y = angle;
    }
    skyCounter(site, 2.9, -3.3, 3.2, 3.2, 1);
    skyCounter(site, 3.5, 0, 2, 1.8, 1);
    skyCounter(site, 3.5, 3, 2, 1.8, 1);
    // The glass that the piping bag stands in.
    kit.cylinder(root, 0xa9d3d6, 3.5, 1.3, 0, 0.42, 0.36, 0.5);
    // The baking tray.
    kit.box(root, 0x8fbfc4, 0, 0.14, 4.85, 9.4, 0.2, 2.5, 0.08);
    kit.box(root, 0xc4e0dc, 0, 0.16, 4.85, 9, 0.2, 2.1, 0.08);
    // Where the friend waits to be asked in.
    kit.cylinder(root, 0xa5d3b4, -4, 0.17, 1, 1.25, 1.25, 0.1);
    standModel(site, 'house', -5.2, -9, 2.7, 0.135, SKY_COLORS[0]);
    standModel(site, 'house', 5.2, -9, 2.7, 0.135, SKY_COLORS[3]);
    lollipop(site, -4.9, -4.8, 3.1, SKY_COLORS[1], 0.9);
    lollipop(site, -6.1, -3.6, 2.2, SKY_COLORS[0], 0.7);
    for (const [x, z, size, colour] of BUILDERS_JELLIES) gumdrop(site, x, z, size, colour);
    for (const side of SIDES) candyCane(site, 5 * side, -10, 6.15, 0xe2809f);
    kit.box(root, 0xe6cfaa, 0, 6.1, -10, 10, 0.06, 0.06, 0.02);
    const banner = kit.group(root, 0, 5.8, -10);
    banner.name = 'sky-banner';
    for (let k = 0; k < 7; k++)
      kit.cone(banner, SKY_COLORS[k % 6], (k - 3) * 1.3, 0, 0, 0.4, 0.6).rotation.x = Math.PI;
  },

  'g-cotton-groom': site => {
    const { kit, root, wide } = site;
    macaroon(site, 0, 0, 3.3, 0.6, 0xa9d3bf);
    ball(kit, root, 0xfff1dc, [0, 0.56, 0], 2.9, 0.14, 2.9);
    skyCounter(site, 0, 5.4, 11, 2.2, 0.8);
    scallops(site, 0, 0.68, 6.54, 10.9, 0xe59bb7);
    // A mat for each tool, and a stand for each bow.
    for (const side of [-1, 0, 1]) {
      kit.cylinder(root, 0xfffaf0, side * (wide ? 3.63 : 2.7), 0.88, 5.88, 0.62, 0.62, 0.04);
      const x = side * (wide ? 3.52 : 2.62);
      kit.cylinder(root, 0xc3b0e0, x, 1.08, 4.6, 0.3, 0.42, 0.45);
      kit.cylinder(root, 0xfff1dc, x, 1.33, 4.6, 0.62, 0.56, 0.12);
    }
    skyArch(site, 0xd1b4cd, -8);
    towels(site);
    bathtub(site, -4.2, -3.9);
    // The cloud on which the star of the cuddle comes.
    kit.cloud(kit.group(root, 3.5, 3.6, -1.1), 0xfffaf0);
    macaroon(site, 4.2, 1.5, 0.75, 0.75, 0xc3b0e0);
    for (const [x, z, height, colour] of BOTTLES) {
      kit.cylinder(root, colour, x, 0.75 + height / 2, z, 0.17, 0.2, height);
      ball(kit, root, 0xfff1dc, [x, 0.8 + height, z], 0.13);
    }
    lollipop(site, -5.9, -6, 3.2, SKY_COLORS[1], 0.95);
    lollipop(site, 5.9, -6, 3.2, SKY_COLORS[3], 0.95);
    for (const [x, z, size, colour] of SALON_JELLIES) gumdrop(site, x, z, size, colour);
  },

  'g-cotton-carousel': fairground,

  'g-cotton-train': site => {
    const { kit, root, wide } = site;
    for (const x of [-2.45, 1.55, 2.45]) skyCounter(site, x, -5.5, 1.8, 1, 0.25);
    for (const lane of [0, 1, 2]) track(site, laneRoute(lane).points);
    track(site, [new Vector3(0, 0, 4.5), new Vector3(0, 0, 2)]);
    skyCounter(site, 0, 6.2, 11, 2, 0.15);
    for (const side of SIDES) {
      lampPost(site, 2.8 * side, 0.6, -1);
      lampPost(site, 6 * side, 4.9, -10);
    }
    lampPost(site, wide ? 4 : 3.2, 0.7, 3.5);
    kit.box(root, 0xcba2ba, 0, 4.9, -10, 13, 0.5, 2, 0.15);
  },
};

/** Two rails on their sleepers. */
function track({ kit, root }: Site, points: readonly Vector3[]): void {
  for (const side of SIDES) {
    const rail = points.map(({ x, z }) => [x + TRACK.half * side, TRACK.height, z] as const);
    tubeAlong(kit, root, 0xa18fa4, rail, 0.07, 28);
  }
  const middle = new CatmullRomCurve3([...points]);
  for (let k = 0; k < TRACK.sleepers; k++) {
    const { x, z } = middle.getPoint(k / (TRACK.sleepers - 1));
    kit.box(root, 0xc4a489, x, 0.18, z, 1.3, 0.12, 0.25, 0.04);
  }
}

/** Hung to dry between the posts of the arch. */
function towels({ kit, root }: Site): void {
  kit.box(root, 0xe6cfaa, 0, 5.2, -7.8, 10.6, 0.07, 0.07, 0.02);
  const line = kit.group(root, 0, 5.2, -7.8);
  line.name = 'sky-banner';
  for (const [k, colour] of TOWELS.entries()) {
    const x = 2.1 * (k - 2);
    const towel = kit.group(line, x);
    // Blown forward, so that it is in the light.
    towel.rotation.x = -0.4;
    kit.box(towel, colour, 0, -0.6, 0, 1.3, 1.3, 0.08, 0.04);
    kit.box(towel, 0xfff6e6, 0, -1.02, 0.03, 1.3, 0.16, 0.06, 0.02);
  }
}

/** On round feet, full of foam, with a duck. */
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
