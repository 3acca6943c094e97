// What is finished is won: a child who goes home as soon as the last move is made has the sticker, or gets it as soon as the
// game opens again.

import { expect, it } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';

const SCREEN = { width: 844, height: 390 };
const MOST_MOVES = 60;
const PAUSE_MS = 300;
/** What was let go flies to its place, and a cannonball to its boat. */
const LANDING_MS = 1000;
const SHOW_MS = 10_000;

/** Makes so many moves, or as many as it takes to win, and tells how many these were. */
function play(game: OpenGame, most = MOST_MOVES): number {
  let moves = 0;
  let needed = 0;
  game.everyFrame = () => {
    if (game.won) needed ||= moves;
  };
  while (moves < most && !game.won) {
    game.run(PAUSE_MS);
    const move = awaitMove(game);
    moves++;
    perform(game, move);
  }
  return needed;
}

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  const first = await openGame(id, SCREEN);
  const moves = play(first);
  first.close();
  expect(moves).toBeGreaterThan(0);
  const kept = new Map<string, string>();
  const game = await openGame(id, { ...SCREEN, kept });
  play(game, moves);
  game.run(LANDING_MS);
  game.close();
  if (game.won) return;
  const again = await openGame(id, { ...SCREEN, kept });
  again.run(SHOW_MS);
  again.close();
  expect(again.won).toBe(true);
});
