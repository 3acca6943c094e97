// Every game that the registry names is won outside the browser, by nothing but the help.

import { describe, expect, it } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';

const MOST_MOVES = 60;

describe('a child who follows the help', () => {
  it.each([...SCENE_LOADERS.keys()])('wins %s', async id => {
    const game = await openGame(id, { width: 390, height: 844 });
    try {
      for (let move = 0; move < MOST_MOVES && !game.won; move++) {
        perform(game, awaitMove(game));
        game.run(300);
      }
    } finally {
      game.close();
    }
    expect(game.errors).toEqual([]);
    expect(game.won).toBe(true);
  });
});
