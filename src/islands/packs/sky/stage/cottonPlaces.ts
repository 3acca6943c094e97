// What stands on the decks of the cotton-candy island's games.

import { ball } from '../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS } from '../kit';
import { countryRailway } from './countryRailway';
import { fairground } from './fairground';
import { type Furnish, skyCounter, standModel } from './furniture';
import { salon } from './salon';
import { candyCane, gumdrop, JELLY, lollipop, macaroon, meadow } from './sweets';

/** x, z, size and colour. */
type Jellies = readonly (readonly [number, number, number, number])[];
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
export const COTTON_PLACES = {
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
    kit.cylinder(root, 0x93dcb0, -4, 0.17, 1, 1.25, 1.25, 0.1);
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

  'g-cotton-groom': salon,
  'g-cotton-carousel': fairground,
  'g-cotton-train': countryRailway,
} satisfies Record<string, Furnish>;
