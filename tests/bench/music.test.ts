import { expect, it, onTestFinished } from 'vitest';
import type { Touchables } from '../../src/activities/hand/Touchables';
import { openGame } from './openGame';
import { Seen } from './seen';

it.each([
  [390, 844],
  [844, 390],
])('each key of the piano sounds wherever it is seen, on %d × %d', async (width, height) => {
  const game = await openGame('music', { width, height });
  onTestFinished(() => game.close());
  const { hand } = game.scene as unknown as { hand: Touchables<unknown> };
  const seen = new Seen(game);
  const keys = hand.things.map(({ name }) => name).filter(name => name.startsWith('piano-key'));
  const astray = keys.flatMap(key => seen.inside(key).filter(point => hand.at(point)?.name !== key));
  expect(keys).toHaveLength(13);
  expect(astray).toEqual([]);
});
