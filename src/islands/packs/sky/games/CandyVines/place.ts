// The candy garden, and the place of everything in it.

import type { Point } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import type { SkyPlace, Spot } from '../../skyPlace';
import { type Site, standModel } from '../../stage/furniture';
import { candyCane, gumdrop, JELLY, lollipop, macaroon, meadow } from '../../stage/sweets';
import { COTTON_VIEWS, type Screen } from '../../views';

export const place: SkyPlace = {
  setting: 'cotton',
  views: COTTON_VIEWS,
  furnish: candyGarden,
  candyFlowers: [4.2, -2],
};

/** The lowest point of each hoop. */
export const HOOPS: readonly (readonly [x: number, y: number])[] = [
  [-3.1, 3],
  [0, 5],
  [3.1, 3],
];
const BEHIND = -2;

export const hoopSpot = (hoop: number): Spot => ({ stands: [...HOOPS[hoop], BEHIND], size: 1.3 });

/** In front of the leaves, so that none hides a part of the flower. */
export const flowerSpot = (hoop: number): Spot => ({ stands: [...HOOPS[hoop], BEHIND + 0.5], size: 1.6 });

export const leafSpot = (hoop: number): Spot => ({ ...tipSpot(hoop), size: 1.1 });

/** The vine's tip is at the hoop that it has passed last, or over the pot. */
export function tipSpot(hoop?: number): Spot {
  if (hoop === undefined) return { stands: [0, 2.4, 1], size: 1.5 };
  const [x, y] = HOOPS[hoop];
  return { stands: [x, y + 0.2, BEHIND], size: 1.5 };
}

const seedX = (seed: number, wide: boolean): number => (0.2 * seed - 0.38) * (wide ? 15 : 9);

/** Each seed waits in a paper cup. */
export const seedSpot = (seed: number, { wide }: Screen): Spot => ({
  stands: [seedX(seed, wide), 0.45, 5.76],
  size: 1.9,
});

export const canSpot = ({ wide }: Screen): Spot => ({ stands: [wide ? 4.95 : 2.97, 0.22, 5.44], size: 1.6 });

export const SPOTS = {
  pot: { stands: [0, 0.6, 1], size: 1.7 },
  /** The planted seed, hidden in the soil. */
  sown: { stands: [0, 0.8, 1], size: 1 },
  basket: { stands: [3.4, 0.2, 3.5], size: 1.8 },
  gardener: { at: [-3.8, 1.31, 1.2], size: 1.2 },
} as const satisfies Record<string, Spot>;

/** Where the watering can pours. */
export const OVER_THE_POT: Point = [1.5, 3.4, 1.2];

/** A picked flower's place and scale, in the basket's own space. */
export const inTheBasket = (flower: number): readonly [at: Point, size: number] => [
  [(flower - 1) * 0.27, 0.3, 0.03],
  0.5,
];

/** x, z, size and colour. */
const JELLIES = [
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
] as const;

function candyGarden(site: Site): void {
  const { kit, root, wide } = site;
  for (const side of SIDES) candyCane(site, 4.7 * side, -2.7, 5.6, 0xe2809f, -side);
  for (const y of [1, 2.5, 4, 5.5]) kit.box(root, 0xf0dcc4, 0, y, -2.75, 9.3, 0.12, 0.12, 0.04);
  for (const [x] of HOOPS) kit.box(root, 0xf6e6d0, x, 3, -2.8, 0.14, 5.9, 0.12, 0.04);
  for (const [x, z, size, colour] of JELLIES) gumdrop(site, x, z, size, colour);
  for (const side of SIDES) {
    standModel(site, 'vine', 6 * side, -7, 2.6, 0.135, 0xe5a3bd);
    lollipop(site, 7.1 * side, -4.9, 3.2, SKY_COLORS[side < 0 ? 3 : 1], 0.95);
  }
  macaroon(site, 0, 1, 1.75, 0.6, 0x9fd0b8);
  macaroon(site, -3.8, 1.2, 0.95, 0.75, 0xe2a3b8);
  meadow(site, 0, -3.6, 11.6, 4);
  meadow(site, 0, 5.4, wide ? 13.4 : 10.6, 2);
  for (const seed of [0, 1, 2]) {
    const x = seedX(seed, wide);
    kit.cylinder(root, 0xf3a9c0, x, 0.38, 5.76, 0.5, 0.38, 0.36);
    kit.cylinder(root, 0xfff3dc, x, 0.56, 5.76, 0.43, 0.43, 0.04);
  }
}
