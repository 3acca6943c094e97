// Which animals visit this game, and where, and the small life around. They keep to parts of the scenery: if you move
// one there, move its place here, too.

import type { Vector3Like } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { Jellyfish } from '../critters/life/jellyfish';
import { aspectOf, at, crossings, WAYS } from '../critters/makeSpots';

export function bubblesCritterSpots(
  stage: ActivityStage,
  layout: { friends: readonly Vector3Like[] },
): CritterSpot[] {
  const top = Math.max(...layout.friends.map(friend => friend.y));
  // Dolphins come from beside the picture and leave there, also on the widest screens.
  const near = Math.max(18, 9.2 * aspectOf(stage));
  const far = Math.max(20, 12.6 * aspectOf(stage));
  return WAYS.flatMap(d => [
    ...crossings('swim', [[at(-near * d, top + 2.2, -6), at(near * d, top + 2.6, -7)]], {
      scale: 1.1,
      swim: (14 * near) / 18,
    }),
    ...[7.2, 5.2, 3.6].flatMap(y =>
      crossings('swim', [[at(-far * d, y, -12.5), at(far * d, y + 0.4, -13.5)]], {
        scale: 1.2,
        swim: (15 * far) / 20,
      }),
    ),
  ]);
}

export function bubblesAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new Jellyfish(stage, at(-9, 6, -14), 3.5, 1.1, 0xe9c8ef));
  set.add(new Jellyfish(stage, at(10, 8, -18), 3, 0.9, 0xc8e2f2));
  return set;
}
