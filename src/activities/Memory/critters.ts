// Which animals visit this game, and where, and the small life around. They keep to parts of the scenery: if you move
// one there, move its place here, too.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { FishSchool } from '../critters/life/fish';
import { Jellyfish } from '../critters/life/jellyfish';
import { aspectOf, at, crossings, WAYS } from '../critters/makeSpots';

export function memoryCritterSpots(stage: ActivityStage): CritterSpot[] {
  // Dolphins come from beside the picture and leave there, also on the widest screens.
  const reach = Math.max(16, 10.5 * aspectOf(stage));
  const lanes = WAYS.map((d): [Vector3Like, Vector3Like] => [
    at(-reach * d, 3.2, -3.6),
    at(reach * d, 3.6, -3.6),
  ]);
  return crossings('swim', lanes, { scale: 1.05, swim: (13 * reach) / 16 });
}

export function memoryAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(
    new FishSchool(stage, at(0, 7.6, -6.4), { x: 6.5, z: 0.9 }, 6, [0xf6c36e, 0xf29a8f, 0x9fd0e2], 0.8, 0.05),
  );
  set.add(new Jellyfish(stage, at(-12, 4, -15), 4, 1.2));
  set.add(new Jellyfish(stage, at(13, 5, -19), 3, 1));
  return set;
}
