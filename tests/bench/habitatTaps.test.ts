// The games of the reef and the jungle must be playable by taps alone: one tap chooses a thing, the next one its place.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { tidePlan } from '../../src/islands/underwater/TurtleTideways/plan';
import { awaitMove } from './helpPlayer';
import { tryOut } from './tryingChild';

it.each<ActivityId>([
  'g-underwater-coral',
  'g-underwater-orchestra',
  'g-underwater-pearls',
  'g-underwater-tides',
  'g-jungle-spa',
  'g-jungle-bridges',
  'g-jungle-nursery',
  'g-jungle-choir',
  'g-jungle-ferry',
  'g-jungle-picnic',
])('%s is won by taps alone, each where the help shows it', async id => {
  const { game, becomes } = await tryOut(id);
  for (let taps = 0; !game.hasSticker && taps < 60; taps++) {
    const { to, start } = awaitMove(game);
    game.tap(start);
    game.run(1200);
    if (to) becomes({ cue: to.slice(`${id}-`.length) });
  }
  expect(game.hasSticker).toBe(true);
  becomes({ mistakes: 0 });
});

it('the ring leads a chosen thing to its own place, and never into a mistake', async () => {
  const tides = await tryOut('g-underwater-tides');
  tides.tap('debris-1', 'basket', 'debris-0', 'basket');
  for (const kind of new Set(tidePlan(0).map(piece => piece.kind))) {
    tides.tap(`supply-${kind}`);
    const cells = tidePlan(0).filter(piece => piece.kind === kind);
    tides.becomes({ cue: expect.toBeOneOf(cells.map(({ cell }) => `socket-${cell}`)) });
  }
  tides.game.close();

  const ferry = await tryOut('g-jungle-ferry');
  ferry.tap('friend-1');
  ferry.becomes({ cue: 'seat-0' });
  ferry.tap('friend-1', 'friend-3');
  ferry.becomes({ selected: 3, cue: 'friend-0' });
  ferry.game.close();

  const pearls = await tryOut('g-underwater-pearls');
  pearls.tap('pattern-0', 'clam-0', 'pearl-0-1');
  pearls.becomes({ selected: 'pearl-0-1', cue: 'pearl-0-0' });
});
