// Which animals visit this game, and where, and the small life around. They sit on parts of the scenery: if you move
// one there, move its place here, too.

import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { BirdFlock } from '../critters/life/birds';
import { ButterflyGroup } from '../critters/life/butterflies';
import { SmokePuffs } from '../critters/life/smoke';
import { aspectOf, at, bothWays, ladybird, moved, pondStone } from '../critters/makeSpots';
import { borderFlower, flowerBorders, type GardenLayout } from './layout';

type Garden = Pick<GardenLayout, 'landscape' | 'spread' | 'pond'>;

export function gardenCritterSpots(stage: ActivityStage, { landscape, spread, pond }: Garden): CritterSpot[] {
  const s = spread;
  const frogs = landscape ? [pondStone(pond, 3, -0.3, 0.75), pondStone(pond, 4, 0.1, 0.75)] : [];
  // The hedgehog's way begins and ends beside the picture, also in square windows.
  const end = landscape ? 6.8 * s : Math.max(6.8, 9 * aspectOf(stage) + 0.7);
  const path = [at(end, 0, -3.95), at(0.1, 0, -3.95), at(0.1, 0, -0.12), at(-end, 0, -0.12)];
  const [first, middle, last] = [end - 0.1, 3.83, end + 0.1];
  const walks = [0.35, 0.65].flatMap(part => {
    const pause = (first + middle * part) / (first + middle + last);
    return bothWays({ kind: 'hedgehog', path, pause, scale: 0.45, walk: 19 });
  });
  const flowers = flowerBorders(s).flatMap((border, index) =>
    Array.from({ length: border.flowers }, (_, flower) => {
      const { x, z, stem, scale } = borderFlower(border, flower);
      const perch = at(x, 0.01 + (stem + 0.17) * scale, z);
      const side = index % 2 ? 1 : -1;
      return ladybird(perch, moved(perch, 2.6 * side, 2.6, 1.5), moved(perch, -3 * side, 3.2, 2.5), 0.8, 0.4);
    }),
  );
  return [...frogs, ...walks, ...flowers];
}

export function gardenAmbience(stage: ActivityStage, { spread: s }: Pick<Garden, 'spread'>): AmbientSet {
  const set = new AmbientSet();
  set.add(new SmokePuffs(stage, at(2.7 * s + 1.08, 4.45, -12.8), 2.2, 0.2));
  set.add(
    new ButterflyGroup(stage, at(-1.9 * s, 1.15, 1.8), at(1.1 * s, 0.5, 0.55), [0xf6c66a, 0xa9cdf2], 0.9),
  );
  set.add(new ButterflyGroup(stage, at(2.25 * s, 1.2, -7.7), at(1.2 * s, 0.45, 0.5), [0xf2a2bd], 0.9));
  set.add(new BirdFlock(stage, at(-34, 7.6, -22), at(34, 7.9, -22), { scale: 0.55, duration: 16, first: 6 }));
  return set;
}
