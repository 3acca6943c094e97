// What names each place on the reef: the banks that frame the picture, and the set piece behind the stage.

import { type Object3D, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ball, type Point } from '../../../world/kit/drawn';
import { SIDES, seededRandom } from '../../../world/kit/shapes';
import { coralSprig } from '../models/props';
import { reefGroup } from '../models/shapes';
import type { ReefKind } from '../viewpoints';
import { overgrownRock } from './garden';
import { concertGrotto } from './grotto';
import { plateCorals, reefRock, scallopShell, seaFan, tubeSponges } from './growths';
import { nurseryBerms } from './seabed';
import { shellShop } from './shellShop';
import { layeredReef } from './terraces';
import { tideFlat } from './tideFlat';

const MOUNDS: Readonly<Record<ReefKind, number>> = {
  orchestra: 0x555d83,
  pearls: 0x997f79,
  tides: 0x417f82,
  coral: 0x417f82,
};
const NEAR_REEF_Z = 3.6;
const LOST_EDGE = 5;

/** Stands just outside the edge of the picture, so that its inner part frames the view. Set the camera first. */
export function nearReef(stage: ActivityStage, kind: ReefKind, side: -1 | 1): void {
  const plane = new Plane(new Vector3(0, 0, 1), -NEAR_REEF_Z);
  const edge = stage.screenToPlane((0.5 + 0.475 * side) * stage.W, stage.H / 2, plane);
  const least = kind === 'tides' ? 6.6 : 4.7;
  const out = Math.max(least, Math.abs(edge?.x ?? LOST_EDGE) + 0.35);
  const reef = reefGroup(stage.root, side * out, -0.08, NEAR_REEF_Z);
  reef.name = `${kind}-near-reef`;
  const [middle, radii]: Point[] = [
    [0, 0.4, 0],
    [2.2, 0.6, 2.1],
  ];
  if (kind === 'tides' || kind === 'coral') {
    const growth = { moss: 0x6cc4a4, corals: 9, size: 0.5 };
    overgrownRock(stage, reef, MOUNDS[kind], middle, radii, growth, seededRandom(3 + side));
  } else reefRock(stage, reef, MOUNDS[kind], middle, radii);
  const left = side < 0;
  if (kind === 'orchestra') {
    tubeSponges(stage, reef);
    plateCorals(stage, reef, 0xce8eab, [-0.9 * side, 0.95, 0.9], -side);
  } else if (kind === 'pearls') {
    const shell = scallopShell(stage, reef, left ? 0xbb827d : 0xc5a07e, 1.4, 2.4);
    shell.position.set(-0.2 * side, 0.5, -0.3);
    shell.rotation.y = -0.45 * side;
    for (const pearl of [-1, 0, 1]) ball(stage, reef, 0xbca9b8, [0.42 * pearl - 0.3 * side, 1.02, 1], 0.18);
    plateCorals(stage, reef, left ? 0xff9a7a : 0xc08df0, [-0.75 * side, 0.82, 0.5], side);
    const sprig = coralSprig(stage, reef, left ? 2 : 0);
    sprig.position.set(-1.3 * side, 0.65, -0.6);
  } else {
    const [height, leftColour, rightColour, plates] =
      kind === 'coral' ? [3.4, 0xd26f8e, 0xb580bd, 0x6eb49a] : [2.8, 0xd09b6a, 0x83ab79, 0x689f91];
    seaFan(stage, reef, left ? leftColour : rightColour, height, side).position.set(0.2 * side, 0.8, -0.3);
    plateCorals(stage, reef, plates, [-0.7 * side, 0.92, 0.8], -side);
  }
}

export const SET_PIECES: Readonly<Record<ReefKind, (stage: ActivityStage, root: Object3D) => void>> = {
  orchestra: concertGrotto,
  pearls: shellShop,
  tides(stage, root) {
    layeredReef(stage, root, 'tides');
    tideFlat(stage, root);
  },
  coral(stage, root) {
    nurseryBerms(stage, root);
    layeredReef(stage, root, 'coral');
    for (const side of SIDES) {
      const reef = reefGroup(root, 4.7 * side, 0, -7.4);
      reef.name = 'branching-nursery-reef';
      reefRock(stage, reef, 0x396e78, [0, 0.55, 0], [2.3, 0.8, 2.5]);
      seaFan(stage, reef, side < 0 ? 0xcb7fa7 : 0x9e86bd, 5.8, side).position.set(0, 1.1, -0.4);
      plateCorals(stage, reef, 0x6eb196, [-0.6 * side, 1.4, 1], -side);
    }
  },
};
