// The sandy garden of the coral nursery, between low dunes and a reef.

import type { Mesh } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { easeBetween } from '../../../world/kit/easing';
import { SIDES } from '../../../world/kit/shapes';
import { reefGroup } from '../models/shapes';
import { plateCorals, reefRock, seaFan } from '../reef/growths';
import { CALM_CORALS, type ReefPlace } from '../reef/place';
import { FLAT, type HeightField, seabedPatch } from '../reef/seabed';
import { layeredReef, overgrownBank } from '../reef/terraces';

const { abs, cos, sin } = Math;

export const place: ReefPlace = {
  name: 'coral',
  views: { wide: [0, 5.8, 12], tall: [0, 8.9, 19], target: [0, 0.8, -1.5] },
  near: [0.74, -0.85],
  water: 0x1d6975,
  sand: 0x729b90,
  corals: CALM_CORALS,
  vents: [
    [-2.6, -6],
    [2.8, -5.2],
  ],
  swimmers: 2.2,
  crabs: 0.9,
  banks: {
    least: 5.4,
    build: overgrownBank({ height: 3.4, fans: [0xd26f8e, 0xb580bd], plates: 0x6eb49a }),
  },
  build(stage) {
    nurseryBerms(stage);
    layeredReef(stage, 'coral', { front: 0x537f7e, fans: [0xf2a23c, 0xaf7497], ledges: 0x9c91b1 });
    for (const side of SIDES) {
      const reef = reefGroup(stage.root, 4.7 * side, 0, -7.4);
      reef.name = 'branching-nursery-reef';
      reefRock(stage, reef, 0x396e78, [0, 0.55, 0], [2.3, 0.8, 2.5]);
      seaFan(stage, reef, side < 0 ? 0xcb7fa7 : 0x9e86bd, 5.8, side).position.set(0, 1.1, -0.4);
      plateCorals(stage, reef, 0x6eb196, [-0.6 * side, 1.4, 1], -side);
    }
  },
};

/** Low dunes along both sides and the back of the coral beds. */
function nurseryBerms(stage: ActivityStage): Mesh {
  const height: HeightField = (x, z) => {
    const rise = 0.65 * easeBetween(3.6, 6.4, abs(x)) + 0.55 * easeBetween(5, 9, -z);
    const inside =
      (1 - easeBetween(2.5, 5, z)) * (1 - easeBetween(8.5, 11, abs(x))) * (1 - easeBetween(12, 14, -z));
    return FLAT + rise * inside * (1 + 0.24 * sin(0.8 * x + 0.45 * z) + 0.14 * cos(1.1 * z));
  };
  const shape = { height, width: 22, depth: 20, centreZ: -4, floorColour: 0x729b90 };
  return seabedPatch(stage, stage.root, 'nursery-sand-berms', shape);
}
