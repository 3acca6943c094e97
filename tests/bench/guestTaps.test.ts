// In every family of games, a tap on a guest must reach it, but not a press on one of the game's own things.

import { afterEach, expect, it, vi } from 'vitest';
import { Visits } from '../../src/activities/guests/Visits';
import { awaitMove } from './helpPlayer';
import { openGame } from './openGame';

afterEach(() => vi.restoreAllMocks());

it.each([
  'garden',
  'g-underwater-pearls',
  'g-jungle-picnic',
  'g-orchard-harvest',
  'g-boat',
  'g-cloud-kites',
  'g-dragon-egg',
] as const)('%s', async id => {
  const update = vi.spyOn(Visits.prototype, 'update');
  const tap = vi.spyOn(Visits.prototype, 'tap');
  const game = await openGame(id, { width: 1280, height: 800 });
  game.run(1000);

  const { start } = awaitMove(game);
  game.press(1, start);
  expect(tap).not.toHaveBeenCalled();
  game.lift(1);
  game.run(1000);

  const [visits] = update.mock.contexts as Visits<unknown>[];
  for (let tries = 0; !visits.current && tries < 20; tries++) {
    visits.invite();
    game.run(500);
  }
  while (!tap.mock.results.some(({ value }) => value)) {
    expect(visits.current, 'a guest that waits for a tap').toBeDefined();
    game.run(500);
    const { disc } = visits;
    if (disc) game.press(1, disc);
    game.lift(1);
  }
  game.close();
});
