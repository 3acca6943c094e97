// The landing place of the post: three houses at the back, the balloon on its planks, the pump beside it, and the
// parcels on a rug in front.

import { settings } from '../../../../../core/settings';
import type { Point } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import type { SkyPlace, Spot } from '../../skyPlace';
import {
  CORAL,
  lampPost,
  lampRail,
  placeModel,
  rugBorder,
  type Site,
  skyCounter,
  standModel,
} from '../../stage/furniture';
import { type Screen, USUAL_VIEWS } from '../../views';
import { farBalloons } from './farBalloons';

export const place: SkyPlace = {
  setting: 'city',
  views: USUAL_VIEWS,
  furnish: landingPlace,
  life: farBalloons,
};

const houseX = (i: number, wide: boolean) => (i - 1) * (wide ? 4.5 : 2.7);
const PARCEL_SIZE = 1.15;
const GAUGE = -3.4;
export const NEIGHBOUR_SIZE = 1.45;

export const houseSpot = (i: number, { wide }: Screen): Spot => ({
  stands: [houseX(i, wide), 0.1, -7],
  size: 1.8,
});

/** In front of the door, beside the parcel. */
export const neighbourSpot = (i: number, { wide }: Screen): Spot => ({
  stands: [houseX(i, wide) - 0.9, 0.2, -3.8],
  size: NEIGHBOUR_SIZE,
});

/** The sign with the parcel on it hangs over the roof. */
export const signSpot = (i: number, { wide }: Screen): Spot => ({
  stands: [houseX(i, wide), 3.1, -7],
  size: 0.9,
});

/** A plate behind the sign: against a house of its own colour the sign alone would not show. */
export const plateSpot = (i: number, { wide }: Screen): Spot => ({
  at: [houseX(i, wide), 3.45, -7.5],
  size: 0.85,
});

export const parcelSpot = (i: number, { wide }: Screen): Spot => ({
  stands: [houseX(i, wide) - (wide ? 0.3 : 0.18), 0.15, 4.8],
  size: PARCEL_SIZE,
});

/** The rings that count the pumps. Over the pump its handle hides none, and the narrowest phone shows them all. */
export const gaugeSpot = (i: number): Spot => ({ stands: [GAUGE + 0.64 * (i - 1), 2.55, 2.8], size: 0.48 });

export const SPOTS = {
  balloon: { stands: [0, 0.36, 0.5], size: 1.815 },
  pump: { stands: [-3.6, 0.1, 3], size: 1.2 },
} as const satisfies Record<string, Spot>;

/** How high the basket is, in the balloon's own units. */
const BASKET = -0.54;
/** Where a parcel rides, and its scale there, which keeps it as large as it was on the ground. */
export const IN_THE_BASKET = [[0, BASKET, 0], PARCEL_SIZE / SPOTS.balloon.size] as const;

/** Where the balloon stops over a house, and where the parcel comes down beside it. */
export function delivery(house: number, { wide, compact }: Screen) {
  const x = houseX(house, wide);
  // A phone held sideways shows less of the sky over the houses.
  const height = compact ? 4.3 : 5;
  const above = [x, height, -6] as const;
  const basket: Spot = { at: [x, height + BASKET * SPOTS.balloon.size, -6], size: PARCEL_SIZE };
  const ground: Point = [x + 1.1, 0.15 + 0.34 * PARCEL_SIZE, -5.8];
  return { above, basket, ground };
}

function landingPlace(site: Site): void {
  const { stage, kit, root } = site;
  // The post office stands far enough aside to hide none of the three houses.
  standModel(site, 'house', -7.6, -3.4, 2, 0.3, 0xcc9c86);
  kit.box(root, 0xb7a08b, -7.6, 0.15, -3.4, 3.2, 0.3, 3, 0.15);
  // The board behind the rings that count the pumps.
  kit.cylinder(root, 0x8aaebd, GAUGE, 1.3, 2.55, 0.07, 0.09, 2.6);
  kit.box(root, 0xfff2d5, GAUGE, 2.85, 2.55, 2.1, 0.85, 0.1, 0.2);
  // A lantern stands on its post, on the side where no balloon lands.
  lampPost(site, 6.2, 4.5, -5);
  site.lamps.push({ x: 6.2, y: 4.7, z: -5, radius: 0.36 });
  kit.cone(root, CORAL, 6.2, 5.1, -5, 0.48, 0.4);
  lampRail(site, 0, -10, 11);
  for (let k = 0; k < 9; k++) {
    const [column, row] = [(k % 3) - 1, Math.floor(k / 3)];
    kit.box(root, 0xcfb89a, 1.7 * column, 0.17, -3.3 - 1.15 * row, 1.6, 0.05, 1, 0.04);
  }
  kit.box(root, 0x967f78, 0, 0.2, 0.5, 4, 0.18, 4, 0.05);
  for (let k = 0; k < 7; k++) kit.box(root, 0xcaa88a, -1.8 + 0.6 * k, 0.3, 0.5, 0.5, 0.08, 3.8, 0.03);
  for (const side of SIDES) {
    lampPost(site, 2.3 * side, 2.2, 0.5);
    kit.torus(root, 0xd7b079, 2.3 * side, 2, 0.5, 0.22, 0.07);
  }
  lampPost(site, 3.7, 2.2, 1);
  skyCounter(site, 0, 5.1, 11, 2, 0.1);
  rugBorder(site, 5.1, 11.15, 2.15, 0.16, CORAL);
  const bow = placeModel(site, 'bow', 3.7, 1.82, 1.12, 1.1, 0xb08ede);
  site.moving.push(bow);
  stage.animate(time => {
    if (!settings.reducedMotion) bow.rotation.y = 0.2 * Math.sin(2 * time);
  });
}
