// Plays every game in windows that are narrower than any screen, or almost square: there the edges of the picture must not
// cut off what the next move needs.

import { expect, it, onTestFinished } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { ChildsHand } from './childsHand';

const GAMES = [...SCENE_LOADERS.keys()];

it.each([
  ...GAMES.map(id => ({ id, where: 'beside another app', width: 320, height: 1024 })),
  ...GAMES.map(id => ({ id, where: 'on a folded phone', width: 344, height: 882 })),
  ...GAMES.map(id => ({ id, where: 'on an unfolded phone', width: 690, height: 745 })),
])('$id is won $where', async ({ id, width, height }) => {
  const child = await ChildsHand.open(id, { width, height });
  onTestFinished(() => child.game.close());
  child.playOn();
  expect(child.game.hasSticker).toBe(true);
});
