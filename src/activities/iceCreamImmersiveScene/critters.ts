// Which animals visit this game, and where, and the small life around. They keep to parts of the scenery: if you move
// one there, move its place here, too.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { BirdFlock } from '../critters/life/birds';
import { ButterflyGroup } from '../critters/life/butterflies';
import { LeapingFish } from '../critters/life/fish';
import { Sailboat } from '../critters/life/sailboat';
import { aspectOf, at, bothWays, crossings } from '../critters/makeSpots';

export function iceCreamCritterSpots(stage: ActivityStage): CritterSpot[] {
  const rise = [
    [-9, 0.01],
    [-3.5, 0.01],
    [-3.3, 0.09],
    [3.3, 0.09],
    [3.5, 0.01],
    [9, 0.01],
  ];
  const path = rise.map(([x, y]) => at(x, y, -16.55));
  const walks = [0.1, 0.22, 0.78, 0.93].flatMap(pause =>
    bothWays({ kind: 'hedgehog', path, pause, scale: 1.1, walk: 19 }),
  );
  const lane = (x1: number, z1: number, x2: number, z2: number): [Vector3Like, Vector3Like] => [
    at(x1, -0.07, z1),
    at(x2, -0.07, z2),
  ];
  const lanes = [lane(-6.5, -40, 1.5, -39.5), lane(1.5, -41.5, -6.5, -41)];
  if (aspectOf(stage) > 1.2) lanes.push(lane(-4.5, -37.5, 8.5, -37), lane(8.5, -38, -4.5, -38.5));
  return [...walks, ...crossings('leap', lanes, { scale: 1.5, leaps: 2 })];
}

export function iceCreamAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new Sailboat(stage, at(-40, -0.07, -58), at(40, -0.07, -58), 1.6, 110));
  set.add(
    new BirdFlock(stage, at(-40, 9.5, -34), at(40, 10.5, -34), {
      count: 2,
      scale: 0.9,
      color: 0xf3f1e8,
      wing: 0xdfe3e2,
      duration: 15,
      first: 9,
    }),
  );
  set.add(new LeapingFish(stage, { min: at(-6, -0.07, -30), max: at(6, -0.07, -40) }, 0.9));
  set.add(new ButterflyGroup(stage, at(0, 1.6, -12), at(5.5, 0.6, 2), [0xf5bd58, 0xc7a7e8], 1.3));
  return set;
}
