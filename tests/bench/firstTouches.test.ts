// In the core games, the first that a family meets, everything that a child touches must answer.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { ChildsHand } from './childsHand';
import { openEars } from './ears';
import { openGame } from './openGame';
import { Seen } from './seen';
import { namedThings } from './things';

/** These answer by their picture alone, without a sound: the paper, and the frames that put a picture on the easel. */
const SEEN_ALONE = /^drawing-(paper|sheet)/;
const SCREEN = { width: 390, height: 844 };

/** When the next game opens. Sounds remember when they last played, so each game opens later than the one before. */
let since = 0;

it.each<ActivityId>(['bubbles', 'memory', 'fireflies', 'drawing', 'icecream', 'garden', 'music', 'pirate'])(
  '%s: everything that is touched is heard',
  async id => {
    const heard = openEars();
    const silent: string[] = [];
    for (let index = 0, left = 1; left > 0; index++) {
      since += 60_000;
      const game = await openGame(id, { ...SCREEN, since });
      game.run(1500);
      const things = namedThings(game);
      const { name } = things[index];
      const points = new Seen(game).inside(name);
      const before = heard.length;
      if (points.length > 0) game.tap(points[Math.floor(points.length / 2)]);
      game.run(300);
      if (points.length > 0 && heard.length === before) silent.push(name);
      left = things.length - index - 1;
      game.close();
    }
    expect(silent.filter(name => !SEEN_ALONE.test(name))).toEqual([]);
  },
);

it('a press while the can pours does nothing, but what is pressed gives way', async () => {
  const child = await ChildsHand.open('garden');
  const { game } = child;
  const packet = namedThings(game).find(({ name }) => name === 'garden-seed-1')!.object;
  const height = () => game.scene.stage.asDrawn(() => packet.scale.y);
  const [at, still] = [child.at('seed-1'), height()];
  child.tap('seed-0', 'bed-0', 'can');
  game.tap(child.at('bed-0'));
  game.run(300);
  game.tap(at);
  game.run(60);
  expect(height()).not.toBe(still);
  expect(child.state).toMatchObject({ phase: 'pouring', selected: 0 });
  game.close();
});
