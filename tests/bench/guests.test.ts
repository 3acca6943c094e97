// Whoever an orchard game invites has a place in its view, on every screen: free of what the child touches, and seen.

import { expect, it } from 'vitest';
import type { AmbientDirector } from '../../src/activities/ambient/director';
import { ORCHARD_KINDS } from '../../src/islands/packs/growing/rules';
import { sceneKey } from '../../src/islands/packs/growing/work/orchardWork';
import { openGame } from './openGame';
import { SHAPES } from './shapes';

const LOOKS = 6;
const LOOK_MS = 3000;

it.each(ORCHARD_KINDS)('%s', async kind => {
  for (const size of SHAPES) {
    const game = await openGame(sceneKey(kind), size);
    const { visitors: director } = game.scene as unknown as { visitors: AmbientDirector };
    const guests = new Set<string>();
    // The hens walk about, and may hide a place for a while.
    for (let look = 0; look < LOOKS; look++) {
      game.run(LOOK_MS);
      for (const { kind } of director.visitors)
        if (director.diagnose(kind).some(({ usable }) => usable)) guests.add(kind);
    }
    game.close();
    const screen = `${size.width}x${size.height}`;
    expect(guests.size, `somebody comes on ${screen}`).toBeGreaterThan(0);
    const rabbit = director.visitors.some(({ kind }) => kind === 'rabbit');
    expect(guests.has('rabbit'), `the rabbit comes on ${screen}`).toBe(rabbit);
  }
});
