// The open kitchen where weather is made: the bowl on its table under the two pictures, the weathers on the counter in
// front, and a little house with its garden beside.

import type { Point } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import type { SkyPlace, Spot } from '../../skyPlace';
import { CORAL, flowerPatch, lampPost, lampRail, type Site, skyCounter } from '../../stage/furniture';
import { garland } from '../../stage/greenery';
import { scallops } from '../../stage/sweets';
import { type Screen, USUAL_VIEWS } from '../../views';

export const place: SkyPlace = { setting: 'city', views: USUAL_VIEWS, furnish: kitchen };

const counterX = (weather: number, wide: boolean) => (weather - 1) * (wide ? 4.5 : 2.7);

/** Large enough to be told apart on a phone. The drops' model is smaller than sun and wind, so it is scaled up. */
export const ingredientSpot = (weather: number, { wide, compact }: Screen): Spot => ({
  stands: [counterX(weather, wide), 1.65, 4.96],
  size: (compact ? 1.35 : 0.95) * (weather === 1 ? 1.25 : 1),
});

/**
 * Where the second piece of a weather stands: to the right of the first, or to its left at the screen's right edge. On tall
 * screens the second drops stand closer to the first, since the second wind comes near.
 */
export const twinBeside = (weather: number, { wide }: Screen) => {
  const right = weather === 1 && !wide ? 0.7 : 0.98;
  return [[weather === 2 ? -right : right, 0.42]] as const;
};

/** The sizes at which sun, rain and wind fill the board equally. */
const PICTURES = [0.9, 1.4, 1.1];
export const pictureSpot = (i: number, weather: number): Spot => ({
  at: [-2.3 + 2.2 * i, 5.08, -3],
  size: PICTURES[weather],
});

/** The weathers in the bowl, high enough to look out of it. */
export const pouredSpot = (i: number): Spot => ({ stands: [-1.8 + 1.2 * i, 2.75, 0.1], size: 0.65 });

export const SPOTS = {
  bowl: { stands: [-1.2, 1.55, 0], size: 2.15 },
  wheel: { stands: [3, 2, 1], size: 1 },
  weather: { stands: [-1.2, 3.1, 0], size: 1.2 },
  house: { stands: [3.4, 0.1, -7], size: 2.4 },
  garden: { stands: [3.4, 0.1, -4.3], size: 1 },
} as const satisfies Record<string, Spot>;

export const OVER_THE_HOUSE: Point = [3.4, 5, -5.5];

function kitchen(site: Site): void {
  const { kit, root, wide } = site;
  pergola(site);
  lampRail(site, 3.3, -10, 6);
  skyCounter(site, -1.2, 0, 5.8, 3.5);
  skyCounter(site, 0, 5.1, 11, 2.8);
  scallops(site, -1.2, 1.6, 1.84, 5.7, CORAL);
  scallops(site, 0, 1.6, 6.59, 10.9, CORAL);
  for (const [weather, colour] of [0xffbfcd, 0xa6dcf2, 0xb5e6c8].entries())
    kit.cylinder(root, colour, counterX(weather, wide), 1.62, 4.95, 1.05, 1.08, 0.05).castShadow = false;
  // A blue cloth and a golden mat, since the bowl is as pale as the table.
  kit.box(root, 0x4fa9c4, -1.2, 1.6, 0, 5.5, 0.05, 3.2, 0.02).castShadow = false;
  kit.cylinder(root, 0xffd98a, -1.2, 1.64, 0, 1.62, 1.66, 0.05).castShadow = false;
  lampPost(site, 3, 2, 1);
  for (const x of [-3.3, 0.9]) lampPost(site, x, 4.2, -3.2);
  kit.box(root, 0x9bb8cb, -1.2, 4.1, -3.3, 4.8, 0.16, 0.5, 0.08);
  kit.box(root, CORAL, -1.2, 4.95, -3.54, 4.54, 1.74, 0.12, 0.3);
  // The board behind the two pictures.
  kit.box(root, 0xfff2d5, -1.2, 4.95, -3.5, 4.3, 1.5, 0.12, 0.3);
  for (let k = 0; k < 5; k++)
    kit.box(root, 0xf4b9aa, 2.4 + 0.8 * (k % 2), 0.18, -3.1 + 1.1 * k, 0.65, 0.06, 0.85, 0.1);
}

/** A raised bed of flowers under a little roof. */
function pergola(site: Site): void {
  const { kit, root } = site;
  kit.box(root, 0xc4cdb5, -4.7, 0.3, -6.6, 4, 0.6, 5, 0.2);
  for (const z of [-8.8, -4.7]) {
    for (const x of [-6.4, -3]) lampPost(site, x, 3.5, z);
    kit.box(root, 0xd9dcc6, -4.7, 3.4, z, 3.6, 0.16, 0.18, 0.05);
  }
  for (const side of SIDES)
    kit.box(root, 0xc1d8da, -4.7 + 0.87 * side, 3.72, -6.75, 1.87, 0.12, 4.3, 0.04).rotation.z = -0.3 * side;
  kit.box(root, 0xe1e3cf, -4.7, 4.01, -6.75, 0.13, 0.13, 4.4, 0.04);
  for (const side of SIDES)
    garland(site, [-4.7 + 1.75 * side, 3.5, -4.6], [-4.7 + 1.75 * side, 3.5, -8.8], 0.24);
  garland(site, [-6.3, 3.5, -4.55], [-3.1, 3.5, -4.55], 0.24);
  for (const z of [-8, -6]) {
    flowerPatch(site, -5.6, z, 0xe8b6aa, 0.6);
    flowerPatch(site, -3.9, z, 0xd5b7e0, 0.6);
  }
}
