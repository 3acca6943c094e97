// Whoever a game invites has a place in its view, on every screen: free of what the child touches, and seen.

import { expect, it } from 'vitest';
import type { AmbientDirector } from '../../src/activities/ambient/director';
import type { VisitorController } from '../../src/activities/visitors/controller';
import type { ActivityId } from '../../src/core/activityIds';
import { ORCHARD_KINDS } from '../../src/islands/packs/growing/kinds';
import { sceneKey } from '../../src/islands/packs/growing/orchardWork';
import { SKY_GAMES } from '../../src/islands/packs/sky';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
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

/** Where the river fills the picture. */
const TOO_NARROW = ['sloth: g-jungle-ferry 844x390'];
const TRIES = 5;

it.each([...SCENE_LOADERS.keys()].filter(id => /^g-(jungle|underwater|dragon)-/.test(id)))('%s', async id => {
  const missed: string[] = [];
  for (const size of SHAPES) {
    const game = await openGame(id, size);
    game.run(LOOK_MS);
    const { visitors } = game.scene as unknown as { visitors: VisitorController };
    const comes = (kind: string) =>
      Array.from({ length: TRIES }).some(() => visitors.choose(kind as 'crab') !== undefined);
    for (const kind of visitors['options'].kinds)
      if (!comes(kind)) missed.push(`${kind}: ${id} ${size.width}x${size.height}`);
    game.close();
  }
  expect(missed).toEqual(TOO_NARROW.filter(place => place.includes(id)));
});
