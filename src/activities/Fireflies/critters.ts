// Which animals visit this game, and where, and the small life around. They sit on parts of the scenery: if you move
// one there, move its place here, too.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { StarrySky } from '../critters/life/stars';
import { aspectOf, at, bothWays, moved, type Pond, pondStone } from '../critters/makeSpots';
import type { OwlSpot } from '../critters/owl';

export function firefliesCritterSpots(
  stage: ActivityStage,
  layout: { pond: Pond; perches: readonly Vector3Like[] },
): CritterSpot[] {
  const frogs =
    aspectOf(stage) < 0.72 ? [pondStone(layout.pond, 2, 0.3, 0.7), pondStone(layout.pond, 3, -0.3, 0.7)] : [];
  const owls = layout.perches.map((perch): OwlSpot => {
    // An owl comes from beside the picture or from behind the leaves, and goes back there.
    const unseen = moved(perch, 9 * Math.sign(perch.x), 0.8, 5);
    const scale = perch.z < -10 ? 1.5 : 0.9;
    return { kind: 'owl', perch, from: unseen, away: unseen, scale, lift: 0.5 };
  });
  // From behind one of the near trees to behind the other.
  const path = [at(-9.55, 0, -0.1), at(-6, 0, -7.73), at(7.2, 0, -7.73), at(10.5, 0, -2.1)];
  const walks = [0.51, 0.57].flatMap(pause =>
    bothWays({ kind: 'hedgehog', path, pause, scale: 0.8, walk: 28 }),
  );
  return [...frogs, ...owls, ...walks];
}

export function firefliesAmbience(stage: ActivityStage): AmbientSet {
  const stars = Array.from({ length: 10 }, (_, o) =>
    at(((13.3 * o) % 60) - 30, 20 + ((5.7 * o) % 14), -62 - 5 * (o % 3)),
  );
  const set = new AmbientSet();
  set.add(new StarrySky(stage, stars, 0.12, { from: at(-28, 32, -70), to: at(-6, 26, -70) }));
  return set;
}
