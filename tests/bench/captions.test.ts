// Captions keep clear of what the child needs. In places/ every game is watched for that from its start to the sticker.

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
