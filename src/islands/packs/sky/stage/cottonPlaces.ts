// What stands on the decks of the cotton-candy island's games.

import { CatmullRomCurve3, Vector3 } from 'three';
import type { ActivityId } from '../../../../core/activityIds';
import { tubeAlong } from '../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS } from '../kit';
import { laneRoute } from '../laneRoute';
import { type Furnish, lampPost, type Site, skyArch, skyCounter, standModel } from './furniture';

const TRACK = { height: 0.25, half: 0.45, sleepers: 16 };

export const COTTON_PLACES: Partial<Record<ActivityId, Furnish>> = {
  'g-cotton-spinner': site => {
    const { kit, root } = site;
    skyArch(site, 0xd1a2bb, -8);
    for (let k = 0; k < 7; k++)
      kit.box(root, k % 2 ? 0xf1e2c7 : 0xd8a0bc, (k - 3) * 1.7, 6, -8, 1.65, 0.4, 4, 0.1);
    skyCounter(site, -0.6, 0, 6, 3.6);
    skyCounter(site, 0, 5.1, 11.5, 2.4);
    skyCounter(site, 3.4, 3, 1.5, 1.7);
    skyCounter(site, -3.7, 2, 1.4, 1.5);
    for (const x of [-2.7, 1.6]) lampPost(site, x, 4.5, -3.4);
    kit.box(root, 0xc69ab5, -0.55, 4.4, -3.5, 5, 0.18, 0.55, 0.08);
    lampPost(site, 3.2, 2, 0.5);
  },

  'g-cotton-vines': site => {
    const { kit, root } = site;
    for (const side of SIDES) lampPost(site, 4.7 * side, 6, -2.6);
    for (const y of [1, 2.5, 4, 5.5]) kit.box(root, 0xbaa28a, 0, y, -2.7, 9.5, 0.12, 0.16, 0.04);
    for (const x of [-3.1, 0, 3.1]) kit.box(root, 0xc3ab91, x, 3, -2.8, 0.12, 5.9, 0.15, 0.04);
    kit.box(root, 0xc3a28d, 0, 0.3, 1, 3.4, 0.6, 2.5, 0.25);
    for (const side of SIDES) standModel(site, 'vine', 6 * side, -7, 2.6, 0.135, 0xe5a3bd);
  },

  'g-cotton-build': site => {
    const { kit, root } = site;
    kit.cylinder(root, 0xcda58b, -0.7, 0.4, 0, 2.5, 2.7, 0.8);
    kit.cylinder(root, 0xffe5b5, -0.7, 0.85, 0, 2.5, 2.5, 0.1);
    skyCounter(site, 2.9, -3.3, 3.2, 3.2, 1);
    skyCounter(site, 3.5, 0, 2, 1.8, 1);
    skyCounter(site, 3.5, 3, 2, 1.8, 1);
    skyCounter(site, 0, 5.1, 11, 2, 0.15);
    standModel(site, 'house', -5.2, -9, 2.7, 0.135, SKY_COLORS[0]);
    standModel(site, 'house', 5.2, -9, 2.7, 0.135, SKY_COLORS[3]);
    for (const side of SIDES) lampPost(site, 5 * side, 6.15, -10);
    kit.box(root, 0xe6cfaa, 0, 6.1, -10, 10, 0.06, 0.06, 0.02);
    const banner = kit.group(root, 0, 5.8, -10);
    banner.name = 'sky-banner';
    for (let k = 0; k < 7; k++)
      kit.cone(banner, SKY_COLORS[k % 6], (k - 3) * 1.3, 0, 0, 0.4, 0.6).rotation.x = Math.PI;
  },

  'g-cotton-groom': site => {
    const { kit, root } = site;
    kit.cylinder(root, 0xe2b7c5, 0, 0.3, 0, 3.3, 3.5, 0.6);
    kit.cylinder(root, 0xf7e0c8, 0, 0.65, 0, 3.25, 3.25, 0.12);
    skyCounter(site, 0, 5.4, 11, 2.2, 0.8);
    skyArch(site, 0xd1b4cd, -8);
    for (const side of SIDES) {
      kit.box(root, 0xf0dfc3, 5.5 * side, 1.2, -8, 1.3, 2.4, 1.2, 0.2);
      standModel(site, 'brush', 5.5 * side, -8, 1.7, 2.4, 0xbd9cc9);
    }
  },

  'g-cotton-carousel': site => {
    const { kit, root, wide } = site;
    kit.cylinder(root, 0xd2a8bd, 0, 0.2, -1.5, 3.4, 3.6, 0.4);
    for (let k = 0; k < 18; k++) {
      const angle = (k * TAU) / 18;
      kit.sphere(root, 0xffe1a1, 3.3 * Math.sin(angle), 0.5, -1.5 + 3.3 * Math.cos(angle), 0.12);
    }
    for (const side of SIDES) {
      lampPost(site, 3.5 * side, 4.8, -5.6);
      kit.cylinder(root, 0xc8a6be, 4.1 * side, 0.5, 1.5, 0.8, 0.9, 1);
      const [x, z] = wide ? [5.2, 6.3] : [1.3, 8.5];
      kit.cylinder(root, 0xf0dbbc, x * side, 0.15, z, 0.9, 0.98, 0.2);
    }
    kit.box(root, 0xe1bfc8, 0, 4.7, -5.6, 7.5, 0.2, 0.65, 0.1);
    skyCounter(site, 0, 4.7, 11, 6, 0.15);
  },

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
