// What is finished is won: a child who goes home as soon as the last move is made has the sticker, or gets it when the
// game opens again. Half-way nothing is won, and a child who comes back plays on.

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

function move(game: OpenGame): void {
  game.run(PAUSE_MS);
  perform(game, awaitMove(game));
}

/** How many moves it takes to win; others may follow during the last show. */
function countMoves(game: OpenGame): number {
  let moves = 0;
  let needed = 0;
  game.everyFrame = () => {
    if (game.won) needed ||= moves;
  };
  while (!game.won && moves < MOST_MOVES) {
    game.run(PAUSE_MS);
    const next = awaitMove(game);
    moves++;
    perform(game, next);
  }
  game.close();
  return game.won ? needed || moves : 0;
}

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  const moves = countMoves(await openGame(id, SCREEN));
  expect(moves).toBeGreaterThan(0);

  const kept = new Map<string, string>();
  const game = await openGame(id, { ...SCREEN, kept });
  const scene = game.scene as unknown as { won: boolean };
  for (let made = 0; made < moves; made++) {
    if (made <= moves / 2) expect(scene.won).toBe(false);
    if (made === Math.floor(moves / 2)) game.comeBack();
    move(game);
  }
  game.run(LANDING_MS);
  game.close();
  expect(game.errors).toEqual([]);
  if (game.won) return;

  const again = await openGame(id, { ...SCREEN, kept });
  again.run(SHOW_MS);
  again.close();
  expect(again.won).toBe(true);
});
