// A caption must not cover what the child needs. The tests in `places/` watch for that, too, but only along the right
// moves.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { gatherHelpTargets, nextMove } from '../../src/shell/helpMoves';
import { isClearerBelow } from '../../src/shell/nextMoveCue';
import { hiddenByCaption } from './captions';
import { awaitMove, perform, playWhile } from './helpPlayer';
import { openGame } from './openGame';

const WORD_WIDTH = 80;

it('who washes the bowl still sees what the friend has ordered', async () => {
  const game = await openGame('icecream', { width: 844, height: 390 });
  perform(game, awaitMove(game));
  game.run(2500);
  game.tap(game.scene.helpTargets()!.find(({ name }) => name === 'icecream-wash')!);
  game.run(300);
  const signs = game.scene.signs.length;
  const hidden = hiddenByCaption(game);
  game.close();
  expect({ signs, hidden }).toEqual({ signs: 2, hidden: [] });
});

it.each<[ActivityId, number, string, boolean]>([
  ['g-dragon-forge', 3, 'below the bellows, not on the face of the dragon behind them', true],
  ['g-jungle-picnic', 0, "below the fruit, not on the toucan's order", true],
  ['g-jungle-picnic', 6, 'above the fruit, not on the bowl where it goes', false],
  ['g-dragon-forge', 0, 'above the gem, where nothing is hidden', false],
])('the arrow of %s stands, after %i moves, %s', async (id, moves, _, below) => {
  const game = await openGame(id, { width: 390, height: 844 });
  playWhile(game, made => made < moves);
  awaitMove(game);
  const { scene } = game;
  const isBelow = isClearerBelow(nextMove(scene, gatherHelpTargets(scene))!, WORD_WIDTH, scene.mustBeSeen());
  game.close();
  expect(isBelow).toBe(below);
});
