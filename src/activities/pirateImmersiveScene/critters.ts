// Which animals visit this game, and where, and the small life around. They keep to parts of the scenery: if you move
// one there, move its place here, too.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { LeapingFish } from '../critters/life/fish';
import { Sailboat } from '../critters/life/sailboat';
import { aspectOf, at, crossings, WAYS } from '../critters/makeSpots';
import { WATER_LEVEL } from '../pirateSailing';

export function pirateCritterSpots(stage: ActivityStage): CritterSpot[] {
  const reach = Math.min(30, 28 * aspectOf(stage));
  // Behind the boats, at which the child aims.
  const lanes = WAYS.map((d): [Vector3Like, Vector3Like] => [
    at(-reach * d, WATER_LEVEL, -42),
    at(reach * d, WATER_LEVEL, -43),
  ]);
  return crossings('leap', lanes, { scale: 2.6, leaps: 4 });
}

export function pirateAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(
    new LeapingFish(stage, { min: at(-14, WATER_LEVEL, -40), max: at(14, WATER_LEVEL, -52) }, 0.8, 0xc6d2d4),
  );
  set.add(
    new Sailboat(stage, at(-50, WATER_LEVEL, -100), at(50, WATER_LEVEL, -100), 2.2, 140, 0xfff2dc, 0x8f6a52),
  );
  return set;
}
