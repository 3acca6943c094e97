// The bakery where the house is built on top of a cake, and the place of everything in it.

import { ball, type Point } from '../../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import type { SkyPlace, Spot } from '../../skyPlace';
import { type Site, skyCounter, standModel } from '../../stage/furniture';
import { candyCane, gumdrop, JELLY, lollipop } from '../../stage/sweets';
import { COTTON_VIEWS } from '../../views';
import type { HouseState } from './rules';

export const place: SkyPlace = {
  setting: 'cotton',
  views: COTTON_VIEWS,
  furnish: bakery,
  candyFlowers: [3.1, -11.4],
};

const HOUSE = -0.7;
const LAYER = 0.82;
/** Just in front of the walls. */
const FRONT = 0.78;

/** The roof lies where one more layer would. */
export const layerSpot = (i: number): Spot => ({ stands: [HOUSE, 1.4 + LAYER * i, 0], size: 2.1 });
/** The middle of the piece that is put on top of this many layers. */
export const onLayers = (layers: number): Point => [HOUSE, 2 + LAYER * layers, 0];
export const creamSpot = (i: number): Spot => ({ stands: [HOUSE, 2.03 + LAYER * i, 0], size: 2.1 });

/** The piles of biscuits stand on the baking tray. */
export const pileSpot = (size: number): Spot => ({ stands: [2.6 * (size - 1), 0.21, 4.8], size: 2.1 });

export const SPOTS = {
  site: { stands: [HOUSE, 0.8, 0], size: 2.2 },
  waitingRoof: { stands: [2.9, 1, -3.3], size: 2.1 },
  /** High enough to show over the piles of biscuits. */
  sweets: { stands: [3.5, 1.7, 3], size: 1.3 },
  piping: { stands: [3.5, 1, 0], size: 1.5 },
  door: { at: [HOUSE, 1.7, FRONT], size: 1 },
} as const satisfies Record<string, Spot>;

export const windowSpot = (side: number): Spot => ({ at: [HOUSE + 0.48 * side, 2.55, FRONT], size: 1 });

/** A sweet that decorates the front wall. */
export const wornSweetSpot = (i: number): Spot => ({ stands: [-1.6 + 0.9 * i, 2.8, 0.74], size: 0.6 });

/** The friend waits on the mat, and is at the front door once invited. */
export const friendSpot = ({ invited }: HouseState): Spot =>
  invited ? { at: [-1.6, 1.47, 1.4], size: 1.2 } : { stands: [-4, 0.1, 1], size: 1.2 };

/** Where the piping bag works when the house has this many layers. */
export const overTheHouse = (layers: number): Point => [HOUSE, 2.3 + LAYER * layers, 0.5];

/** x, z, size and colour. */
const JELLIES = [
  [-4, -5.6, 0.7, JELLY.mint],
  [-5.9, -0.9, 0.6, JELLY.lilac],
  [5.7, -5.6, 0.7, JELLY.lemon],
  [0.2, -8.6, 0.8, JELLY.mint],
  [-1.4, -8.9, 0.6, JELLY.pink],
] as const;

function bakery(site: Site): void {
  const { kit, root } = site;
  cake(site);
  skyCounter(site, 2.9, -3.3, 3.2, 3.2, 1);
  skyCounter(site, 3.5, 0, 2, 1.8, 1);
  skyCounter(site, 3.5, 3, 2, 1.8, 1);
  // The stand that the sweets lie on.
  kit.cylinder(root, 0xf3a9c0, 3.5, 1.35, 3, 0.16, 0.3, 0.6);
  kit.cylinder(root, 0xfff1dc, 3.5, 1.66, 3, 0.72, 0.6, 0.1);
  // The dish that the piping bag stands in.
  kit.cylinder(root, 0xa9d3d6, 3.5, 1.17, 0, 0.42, 0.36, 0.24);
  // The baking tray.
  kit.box(root, 0x8fbfc4, 0, 0.14, 4.85, 9.4, 0.2, 2.5, 0.08);
  kit.box(root, 0xc4e0dc, 0, 0.16, 4.85, 9, 0.2, 2.1, 0.08);
  // The mat where the friend waits to be asked in.
  kit.cylinder(root, 0x93dcb0, -4, 0.17, 1, 1.25, 1.25, 0.1);
  standModel(site, 'house', -5.2, -9, 2.7, 0.135, SKY_COLORS[0]);
  standModel(site, 'house', 5.2, -9, 2.7, 0.135, SKY_COLORS[3]);
  lollipop(site, -4.9, -4.8, 3.1, SKY_COLORS[1], 0.9);
  lollipop(site, -6.1, -3.6, 2.2, SKY_COLORS[0], 0.7);
  for (const [x, z, size, colour] of JELLIES) gumdrop(site, x, z, size, colour);
  for (const side of SIDES) candyCane(site, 5 * side, -10, 6.15, 0xe2809f);
  kit.box(root, 0xe6cfaa, 0, 6.1, -10, 10, 0.06, 0.06, 0.02);
  const banner = kit.group(root, 0, 5.8, -10);
  banner.name = 'sky-banner';
  for (let k = 0; k < 7; k++)
    kit.cone(banner, SKY_COLORS[k % 6], (k - 3) * 1.3, 0, 0, 0.4, 0.6).rotation.x = Math.PI;
}

/** The cake that the house stands on, with icing running down its side. */
function cake({ kit, root }: Site): void {
  kit.cylinder(root, 0xd79bb1, HOUSE, 0.4, 0, 2.5, 2.7, 0.8);
  kit.cylinder(root, 0xfff1dc, HOUSE, 0.85, 0, 2.6, 2.6, 0.12);
  // The plate has a colour that nothing baked has.
  kit.cylinder(root, 0x5fc2a6, HOUSE, 0.94, 0, 2.05, 1.9, 0.08);
  for (let k = 0; k < 22; k++) {
    const angle = (k * TAU) / 22;
    const long = [0.3, 0.18, 0.24][k % 3];
    const at = [HOUSE + 2.52 * Math.sin(angle), 0.78, 2.52 * Math.cos(angle)] as const;
    ball(kit, root, 0xfff1dc, at, 0.3, long, 0.16, { far: true }).rotation.y = angle;
  }
}
