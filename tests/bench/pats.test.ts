// Small children do not tap once, they pat. What follows a move at once, at the same place, is no mistake, begins one new
// round at most, and takes nothing back: so the game is won all the same.

import { expect, it, onTestFinished } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';

const PATS = { times: 4, ms: 120 };
const REST_MS = 2500;
/** A game without rounds ends there. */
const MOST_MOVES = 45;
/** Here every touch sounds and counts, or nobody knows who is behind a card. */
const ANY_TOUCH_COUNTS: ReadonlySet<ActivityId> = new Set(['music', 'g-underwater-orchestra', 'memory']);

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  const game = await openGame(id, { width: 1024, height: 768 });
  onTestFinished(() => game.close());
  const { tally } = game;
  for (let moves = 0; moves < MOST_MOVES && !(game.won && tally.rounds); moves++) {
    const { rounds } = tally;
    const move = awaitMove(game);
    perform(game, move);
    for (let pat = 0; pat < PATS.times; pat++) {
      game.run(PATS.ms);
      game.tap(move.end ?? move.start);
    }
    game.run(REST_MS);
    expect(tally.rounds).toBeLessThan(rounds + 2);
  }
  expect(game.won).toBe(true);
  if (!ANY_TOUCH_COUNTS.has(id)) expect(tally.wrong).toBe(0);
});
