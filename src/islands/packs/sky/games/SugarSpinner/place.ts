// The stand of the sugar spinner, and the place of everything on its counters.

import { ball, type Point, rodBetween } from '../../../../../world/kit/drawn';
import { SKY_COLORS } from '../../kit';
import type { SkyPlace, Spot } from '../../skyPlace';
import { lampPost, type Site, skyArch, skyCounter } from '../../stage/furniture';
import { candyCane, gumdrop, JELLY, lollipop, macaroon, scallops } from '../../stage/sweets';
import { COTTON_VIEWS, type Screen } from '../../views';

export const place: SkyPlace = {
  setting: 'cotton',
  // The long table would hide half of the buttons where they stand in the other games.
  views: { ...COTTON_VIEWS, near: { ...COTTON_VIEWS.near, again: [7.1, 0.24, 0.5] } },
  furnish: sugarStand,
};

/** The five kinds of sugar lie in a row at the front. */
const sugarX = (sugar: number, wide: boolean): number => (sugar - 2) * (wide ? 2.1 : 1.6);

export const sugarSpot = (sugar: number, { wide }: Screen): Spot => ({
  stands: [sugarX(sugar, wide), 1.55, 5.12],
  size: wide ? 1.75 : 1.45,
});

/** The two sugars that the friend wishes show on the board behind the machine. */
export const wishSpot = (i: number): Spot => ({ stands: [-1.7 + 2.2 * i, 4.5, -3], size: 1.6 });

/** The floss grows with every turn, and is high enough to show over the bowl's rim from the first. */
export const flossSpot = (turns: number): Spot => ({
  stands: [-0.6, 3.05, 0],
  size: 1.45 * (0.25 + 0.18 * turns),
});

export const SPOTS = {
  spinner: { stands: [-0.6, 1.55, 0], size: 2.175 },
  crank: { stands: [3.2, 2, 0.5], size: 1.45 },
  stick: { stands: [-3.7, 1.55, 2], size: 1.5 },
  /** The stick inside the treat. */
  dippedStick: { stands: [-0.6, 2.5, 0], size: 1.2 },
  /** The bow lies on a stand, high enough to show over the sugars. */
  bow: { stands: [3.5, 2.1, 3], size: 1.6 },
  treat: { stands: [-0.6, 2.5, 0], size: 1.595 },
  waitingGuest: { at: [-4.1, 2.28, -2.6], size: 1.43 },
} as const satisfies Record<string, Spot>;

/** Where the guest and the treat are when it is shared. */
export const AT_THE_TABLE = { guest: [-1.6, 2.27, 5.1], treat: [1.6, 3.2, 5.1] } as const;

/** The place and the scale of a sugar in the bowl, and of the bow on the treat, in their own space. */
export const inTheBowl = (i: number): readonly [Point, number] => [[(i - 0.5) * 0.55, 0.14, 0.25], 0.5];
export const RIBBON = [[0, -0.52, 0.4], 0.7] as const;

/** x, z, size and colour. */
const JELLIES = [
  [4.9, -2.9, 0.75, JELLY.mint],
  [5.9, -2.2, 0.5, JELLY.lemon],
  [-6.2, -3.6, 0.7, JELLY.lemon],
  [-6.2, -1.9, 0.55, JELLY.mint],
] as const;
/** The bubbles that lead from the guest to the picture of its wish: x, y and radius. */
const THOUGHT = [
  [-3.6, 3.85, 0.18],
  [-3.2, 4.4, 0.27],
] as const;

function sugarStand(site: Site): void {
  const { kit, root, wide } = site;
  skyArch(site, 0xd1a2bb, 0xff9cc0, -8);
  for (let k = 0; k < 7; k++)
    kit.box(root, k % 2 ? 0xf1e2c7 : 0xd8a0bc, (k - 3) * 1.7, 6, -8, 1.65, 0.4, 4, 0.1);
  lollipop(site, 4.5, -5.6, 3.4, SKY_COLORS[3], 0.95);
  lollipop(site, 5.7, -4.4, 2.3, SKY_COLORS[1], 0.75);
  lollipop(site, -5.8, -5.2, 2.9, SKY_COLORS[0], 0.9);
  for (const [x, z, size, colour] of JELLIES) gumdrop(site, x, z, size, colour);
  skyCounter(site, -0.6, 0, 6, 3.6);
  scallops(site, -0.6, 1.6, 1.89, 5.9, 0xff9cc0);
  skyCounter(site, 0, 4.95, 11.5, 2.9);
  scallops(site, 0, 1.6, 6.49, 11.4, 0xff9cc0);
  // A paper under every sort of sugar.
  for (let k = 0; k < 5; k++) kit.box(root, 0xfffaf0, sugarX(k, wide), 1.63, 4.75, 1.35, 0.05, 2.3, 0.02);
  skyCounter(site, 3.4, 3, 1.5, 1.7);
  kit.cylinder(root, 0xf3a9c0, 3.5, 1.86, 3, 0.62, 0.42, 0.48);
  skyCounter(site, -3.7, 2, 1.4, 1.5);
  kit.cylinder(root, 0xf3a9c0, -3.7, 1.83, 2, 0.32, 0.27, 0.45);
  // The friend's seat, and the bubbles of its thought.
  macaroon(site, -4.1, -2.6, 1.1, 1.6, 0xb9a0d3);
  for (const [x, y, r] of THOUGHT) ball(kit, root, 0xfffaf0, [x, y, -3.2], r);
  for (const x of [-2.7, 1.5]) candyCane(site, x, -3.5, 4.4, 0xe2809f);
  kit.box(root, 0xc69ab5, -0.6, 4.4, -3.3, 5, 0.18, 0.9, 0.08);
  // The board leans back, into the light.
  kit.box(root, 0xfff0c4, -0.6, 5.2, -3.7, 4.5, 1.7, 0.14, 0.06).rotation.x = -0.35;
  lampPost(site, 3.2, 2, 0.5);
  rodBetween(kit, root, 0xe8c890, [3.2, 1.75, 0.5], [1.2, 1.75, 0.4], 0.07);
}
