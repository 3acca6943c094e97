// On a phone held sideways captions lie right where the signs and the far things are: none hides what is next.

import { expect, it } from 'vitest';
import { mustBeSeen } from '../../src/activities/mustBeSeen';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';

const MOVES = 24;
/** Longer than the caption takes to notice, and so much may be hidden of a thing's corner, in layout pixels. */
const SOON_MS = 300;
const CORNER = 4;

function hiddenByCaption({ scene }: OpenGame): string[] {
  const caption = document.getElementById('game')?.querySelector<HTMLElement>('.action-caption');
  if (!caption?.classList.contains('show')) return [];
  const { offsetLeft, offsetTop, offsetWidth: width, offsetHeight: height } = caption;
  const moved = caption.style as unknown as Record<string, string>;
  const x = offsetLeft + Number.parseFloat(moved['--aside']);
  const y = offsetTop + height / 2 + Number.parseFloat(moved['--lower']);
  const text = caption.lastElementChild?.textContent;
  return mustBeSeen(scene)
    .filter(
      one =>
        (width + one.width) / 2 - Math.abs(one.x - x) > CORNER &&
        (height + one.height) / 2 - Math.abs(one.y - y) > CORNER,
    )
    .map(one => `"${text}" lies on what is at ${Math.round(one.x)}, ${Math.round(one.y)}`);
}

it.each([...SCENE_LOADERS.keys()])('no caption of %s hides what is next', async id => {
  const game = await openGame(id, { width: 844, height: 390 });
  const found: string[] = [];
  try {
    for (let i = 0; i < MOVES && game.wins === 0; i++) {
      perform(game, awaitMove(game));
      game.run(SOON_MS);
      const before = hiddenByCaption(game);
      game.run(SOON_MS);
      if (before.length > 0) found.push(...hiddenByCaption(game));
    }
  } finally {
    game.close();
  }
  expect(found).toEqual([]);
});

it('who washes the bowl still sees what the friend has ordered', async () => {
  const game = await openGame('icecream', { width: 844, height: 390 });
  perform(game, awaitMove(game));
  game.run(2500);
  game.tap(game.scene.helpTargets()!.find(({ name }) => name === 'icecream-wash')!);
  game.run(SOON_MS);
  const signs = game.scene.signs.length;
  const hidden = hiddenByCaption(game);
  game.close();
  expect({ signs, hidden }).toEqual({ signs: 2, hidden: [] });
});
