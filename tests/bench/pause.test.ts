// A call in the middle of a show: it goes on where it was.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';

const CALL_MS = 60_000;
const LONGEST_SHOW_MS = 3000;

it.each<ActivityId>(['g-boat', 'g-musicbox', 'g-marble', 'g-orchard-market'])('%s', async id => {
  const game = await openGame(id, { width: 844, height: 390 });
  const playing = () => (game.scene.getState() as { playing: boolean }).playing;
  while (!playing()) {
    perform(game, awaitMove(game));
    game.run(300);
  }
  game.call(CALL_MS);
  game.run(300);
  expect([playing(), game.won]).toEqual([true, false]);
  game.run(LONGEST_SHOW_MS);
  expect(playing()).toBe(false);
  game.close();
});
