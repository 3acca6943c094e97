// What the child can touch on the deck, on the sea and over it.

import type { Thing } from '../hand/Hand';
import type { AimLock } from './aim';
import type { PirateDeckArt } from './diorama';
import type { Fleet } from './fleet';
import type { Flock } from './gulls';
import { boatName, gullName } from './rules';

/** What a thing stands for: a target, the gun, or nothing but something to touch. */
export type Means = AimLock | 'cannon' | 'nothing';

/** `ready` tells whether a ball can be fired now. */
export function pirateThings(
  { cannon, ammoRack, chest }: PirateDeckArt,
  { boats }: Fleet,
  { gulls }: Flock,
  ready: boolean,
): Thing<Means>[] {
  // The gun and its balls come last, since a boat may be meant that sails behind or beside them.
  const gun = { means: 'cannon', last: true, wrong: true, works: () => ready } as const;
  return [
    ...boats.map(({ art: { root }, inSight, down }, index) => ({
      name: boatName(index),
      object: root,
      means: { kind: 'boat', index } as const,
      works: () => ready && inSight && !down,
      // A finger on a boat that can't be hit now may mean the one beside it.
      wrong: !inSight || down,
    })),
    ...gulls.map(({ root, inSight }, index) => ({
      name: gullName(index),
      object: root,
      means: { kind: 'gull', index } as const,
      works: () => ready && inSight,
    })),
    { name: 'pirate-cannon', object: cannon.root, ...gun },
    { name: 'pirate-balls', object: ammoRack, ...gun },
    { name: 'pirate-chest', object: chest.root, means: 'nothing' },
  ];
}
