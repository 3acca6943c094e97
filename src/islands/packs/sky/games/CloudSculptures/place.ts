// Where clouds are made: a pedestal for each puff, a rug that the puffs lie on, and a tall one behind for the example.

import type { Point } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import type { SkyPlace, Spot } from '../../skyPlace';
import { CORAL, placeModel, rugBorder, type Site, skyCounter } from '../../stage/furniture';
import { posy } from '../../stage/greenery';
import { type Screen, USUAL_VIEWS } from '../../views';

export const place: SkyPlace = { setting: 'city', views: USUAL_VIEWS, furnish: sculptureGarden };

const PEDESTALS = [-3.2, 0, 3.2];
export const puffSize = (size: number) => 0.676 + 0.312 * size;
/** How much larger an empty ring is than its puff. */
const AROUND = 1.75;

export const puffSpot = (size: number, { wide }: Screen): Spot => ({
  stands: [(size - 1) * (wide ? 4.5 : 2.7), 0.15, 4.32],
  size: puffSize(size),
});

export const slotSpot = (i: number, size: number, full: boolean): Spot => ({
  stands: [PEDESTALS[i], 0.8, 0],
  size: puffSize(size) * (full ? 1 : AROUND),
});

export const SPOTS = {
  example: { stands: [0, 3.3, -5], size: 1.3 },
  sculpture: { stands: [0, 0.8, 0], size: 2.5 },
  bow: { stands: [2.7, 0.21, 5.1], size: 1.7 },
} as const satisfies Record<string, Spot>;

/** Where the puffs join: the middle of the sculpture. */
export const JOINED: Point = [0, 1.9, 0];

/** A phone held sideways shows little of the sky over the town, but much of it beside. */
export const inTheSky = ({ compact }: Screen): Point => (compact ? [7.9, 3.4, -5] : [0, 5.8, -3.5]);
/** The bow's place and scale, in the sculpture's own space. */
export const TIED_BOW = [[0.36, 0.36, 0.45], 0.55] as const;

const BANDS = [0xf49ab0, 0xf8cf74, 0x86cfd6];

function sculptureGarden(site: Site): void {
  const { kit, root } = site;
  columns(site);
  for (const [k, x] of PEDESTALS.entries()) {
    kit.cylinder(root, BANDS[k], x, 0.46, 0, 1.43, 1.48, 0.36);
    kit.cylinder(root, 0xa0baca, x, 0.4, 0, 1.35, 1.5, 0.8);
    kit.cylinder(root, 0xf1eddc, x, 0.85, 0, 1.4, 1.4, 0.15);
  }
  kit.cylinder(root, 0xb1bdd9, 0, 1.4, -5, 1.2, 1.5, 2.8);
  kit.cylinder(root, 0xffe8c5, 0, 2.9, -5, 1.5, 1.5, 0.2);
  for (const [k, y] of [0.6, 1.4, 2.2].entries()) {
    const radius = 1.53 - 0.107 * y;
    kit.cylinder(root, BANDS[k], 0, y, -5, radius - 0.02, radius + 0.02, 0.4);
  }
  skyCounter(site, 0, 5.1, 10.5, 2, 0.15);
  rugBorder(site, 5.1, 10.65, 2.15, 0.21, 0x6fc3d3);
  for (const side of SIDES) {
    kit.cylinder(root, 0xaeb7ca, 5.8 * side, 0.8, -5.5, 0.85, 1, 1.6);
    kit.cylinder(root, CORAL, 5.8 * side, 0.8, -5.5, 0.91, 0.98, 0.7);
    placeModel(site, 'cloud', 5.8 * side, 2, -5.5, 1.1, 0xc4ecd6).rotation.z = 0.35 * side;
  }
  for (let k = 0; k < 8; k++)
    kit.box(root, 0xf4b9aa, ((k % 4) - 1.5) * 2, 0.15, -8 - 2 * Math.floor(k / 4), 1.6, 0.04, 1.6, 0.08);
}

/** Columns with flowers on top, in a half circle behind the example. */
function columns(site: Site): void {
  const { kit, root } = site;
  for (let k = 0; k < 11; k++) {
    const angle = (k / 10 - 0.5) * 0.85 * Math.PI;
    const [x, z] = [7 * Math.sin(angle), -5.8 - 3 * Math.cos(angle)];
    kit.cylinder(root, 0xc6c3d4, x, 0.6, z, 0.5, 0.55, 1.2);
    kit.sphere(root, 0xf1e6ce, x, 1.25, z, 0.53, 0.12, 0.53);
    posy(site, [x, 1.32, z], 0.42, k);
    kit.cylinder(root, BANDS[k % 3], x, 0.95, z, 0.54, 0.55, 0.16);
  }
}
