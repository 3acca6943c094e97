// Three games of the cotton-candy island, played by a child who tries things: wrong and early moves, taps in place of
// carrying, undo, a call and a turned tablet, to the first star.

import { it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openSkyGame } from './skyFixture';

it('spins a treat of the right two sugars only, and only when it has a bow', async () => {
  const { app, tap, carry, becomes } = await openSkyGame('g-cotton-spinner');
  await tap('crank');
  await carry('sugar-2', 'spinner');
  await becomes({ colors: [], turns: 0, mistakes: 1 });
  await tap('sugar-0');
  await becomes({ selected: 'sugar-0' });
  await tap('spinner');
  await becomes({ colors: [0], mistakes: 1 });
  await carry('sugar-0', 'spinner');
  await carry('sugar-1', 'spinner');
  await becomes({ colors: [0, 1], mistakes: 2 });

  for (const turns of [1, 2, 3]) {
    await tap('crank');
    await becomes({ turns });
  }
  await turnTablet(app, 360, 640);
  await carry('stick', 'fluff');
  await tap('crank');
  await becomes({ turns: 4, wrapped: false });
  await carry('stick', 'fluff');
  await becomes({ wrapped: true });
  await tap('treat');
  await carry('bow', 'treat');
  await becomes({ decorated: true, served: false, mistakes: 2 });
  await tap('treat');
  await becomes({ served: true, earned: 1 });
});

it('leads a vine through its hoops in order, waters it and picks its flowers', async () => {
  const { app, at, tap, carry, becomes } = await openSkyGame('g-cotton-vines');
  await tap('hoop-0');
  await carry('seed-2', 'pot');
  await becomes({ planted: true, seed: 2, hoops: 0, mistakes: 0 });
  await carry('water', 'pot');
  await carry('seed-0', 'pot');
  await tap('hoop-1');
  await becomes({ seed: 2, hoops: 0, water: 0, mistakes: 1 });
  await tap('hoop-0');
  await becomes({ hoops: 1 });

  // A call takes the tip out of the hand.
  await app.hand.drag([await at('tip'), await at('hoop-2')], { steps: 4, lift: false });
  await becomes({ dragging: { id: 'tip', moved: true } });
  await app.hide(true);
  await app.hand.up();
  await app.hide(false);
  await becomes({ suspended: false, dragging: null, hoops: 1 });
  await tap('undo');
  await becomes({ planted: true, seed: 2, hoops: 0 });

  for (const [i, hoop] of [0, 2, 1].entries()) {
    await carry('tip', `hoop-${hoop}`);
    await becomes({ hoops: i + 1 });
  }
  for (const water of [1, 2]) {
    await carry('water', 'pot');
    await becomes({ water });
  }
  await tap('fruit-1');
  await becomes({ selected: 'fruit-1' });
  await tap('basket');
  await becomes({ picked: [false, true, false] });
  for (const flower of [2, 0]) await carry(`fruit-${flower}`, 'basket');
  await becomes({ picked: [true, true, true], earned: 1, mistakes: 1 });
});

it('builds a house of any three biscuits, changes one, and has a friend in', async () => {
  const { app, tap, carry, becomes } = await openSkyGame('g-cotton-build');
  await tap('site');
  await carry('roof', 'site');
  await carry('sweet', 'site');
  await becomes({ stack: { layers: [], roof: false }, decorations: 0, mistakes: 0 });
  for (const layers of [[2], [2, 2], [2, 2, 0]]) {
    await carry(`biscuit-${layers.at(-1)}`, 'site');
    await becomes({ stack: { layers } });
  }
  await carry('biscuit-1', 'site');
  await becomes({ stack: { layers: [2, 2, 0] }, mistakes: 1 });
  await tap('undo');
  await becomes({ stack: { layers: [2, 2], cream: true } });
  await tap('biscuit-1');
  await becomes({ selected: 'biscuit-1' });
  await tap('layer-1');
  await becomes({ stack: { layers: [2, 2, 1] } });

  await turnTablet(app, 360, 640);
  await carry('roof', 'layer-2');
  await becomes({ stack: { layers: [2, 2, 1], roof: true } });
  for (const decorations of [1, 2, 3]) {
    await carry('sweet', 'roof-done');
    await becomes({ decorations });
  }
  await tap('friend');
  await becomes({ invited: true, earned: 1 });
});
