// Whoever a game invites has a place in its view, on every screen: free of what the child touches, and seen.

import { expect, it } from 'vitest';
import type { AmbientDirector } from '../../src/activities/ambient/director';
import type { ActivityId } from '../../src/core/activityIds';
import { ORCHARD_KINDS } from '../../src/islands/packs/growing/rules';
import { sceneKey } from '../../src/islands/packs/growing/work/orchardWork';
import { SKY_GAMES } from '../../src/islands/packs/sky';
import { openGame } from './openGame';
import { SHAPES } from './shapes';
import type { Size } from './standIns/page';

const LOOKS = 6;
const LOOK_MS = 3000;

/** Who could come, and who is invited. */
async function guestsOf(id: ActivityId, size: Size) {
  const game = await openGame(id, size);
  const { visitors: director } = game.scene as unknown as { visitors: AmbientDirector };
  const guests = new Set<string>();
  // The hens walk about, and may hide a place for a while.
  for (let look = 0; look < LOOKS; look++) {
    game.run(LOOK_MS);
    for (const { kind } of director.visitors)
      if (director.diagnose(kind).some(({ usable }) => usable)) guests.add(kind);
  }
  game.close();
  return { guests, invited: director.visitors.map(({ kind }) => kind) };
}

it.each(ORCHARD_KINDS)('%s', async kind => {
  for (const size of SHAPES) {
    const { guests, invited } = await guestsOf(sceneKey(kind), size);
    const screen = `${size.width}x${size.height}`;
    expect(guests.size, `somebody comes on ${screen}`).toBeGreaterThan(0);
    expect(guests.has('rabbit'), `the rabbit comes on ${screen}`).toBe(invited.includes('rabbit'));
  }
});

/** Where the play fills the whole sky, or the flowers are out of sight. */
const STAYS_AWAY = new Set([
  'plane: g-cloud-kites 844x390',
  'plane: g-cotton-vines 844x390',
  'hummingbird: g-cotton-train 390x844',
]);

it.each(SKY_GAMES)('%s', async id => {
  for (const size of SHAPES) {
    const { guests, invited } = await guestsOf(id, size);
    const screen = `${id} ${size.width}x${size.height}`;
    for (const kind of invited)
      expect(guests.has(kind), `${kind}: ${screen}`).toBe(!STAYS_AWAY.has(`${kind}: ${screen}`));
  }
});
