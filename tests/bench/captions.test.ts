// A caption must not cover what the child needs. The tests in `places/` watch for that, too, but only along the right
// moves.

import { expect, it } from 'vitest';
import { hiddenByCaption } from './captions';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';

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
