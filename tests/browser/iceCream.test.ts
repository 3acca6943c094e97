import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, playByHelp, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface IceCreamState {
  recipe: { flavors: string[]; stirred: number; vessel: string; transferred: boolean };
  round: number;
  ordersServed: number;
  owner: { flavor: string } | null;
  hint: string | null;
  dessertPosition: number[];
}

const state = () => app.state<IceCreamState>();
const expectState = (expected: object) => expect.poll(state).toMatchObject(expected);
const control = (name: string) => app.control(`icecream-${name}`);
const tap = async (...names: string[]) => {
  for (const name of names) await app.hand.tap(await control(name));
};
const carry = async (from: string, to: string) =>
  app.hand.drag([await control(from), await control(to)], { steps: 2, lift: false });

it.each([
  [360, 740, false],
  [568, 320, true],
  [600, 450, false],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  app = await openToPlay('icecream', { width, height });
  await playByHelp(app, 'icecream', { clumsy });
  expect(await app.state()).toMatchObject({ ordersServed: 3, completed: true });
});

it('is won by taps and drags, past a wrong order, a second finger, a turned tablet and a call', async () => {
  // With calm motion the friends stand there at once.
  app = await openToPlay('icecream', { width: 640, height: 400, calm: true });
  await tap('flavor-berry', 'flavor-mint', 'customer');
  await expectState({ ordersServed: 0, hint: 'wash' });
  await tap('undo');

  await carry('flavor-vanilla', 'bowl');
  await app.hand.tap(await control('flavor-mint'), 1);
  await expectState({ owner: { flavor: 'vanilla' }, recipe: { flavors: ['berry'] } });
  await app.hand.up();
  await turnTablet(app, 400, 640);
  await expectState({ recipe: { flavors: ['berry', 'vanilla'] } });

  await tap('bowl', 'bowl', 'bowl', 'vessel-cup', 'topping-sprinkles');
  const { recipe, dessertPosition } = await state();
  expect(recipe).toMatchObject({ vessel: 'cup', transferred: true });
  await carry('cone', 'customer');
  expect((await state()).dessertPosition).not.toEqual(dessertPosition);
  await app.hand.cancel();
  await expectState({ ordersServed: 0, owner: null, dessertPosition });
  await tap('customer');

  await app.waitForState<IceCreamState>(({ round }) => round === 1);
  await tap(
    'flavor-blueberry',
    'flavor-mint',
    'bowl',
    'bowl',
    'bowl',
    'vessel-cone',
    'topping-cherry',
    'serve',
  );
  await app.waitForState<IceCreamState>(({ round }) => round === 2);
  await tap('flavor-mint', 'flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl');
  await carry('bowl', 'vessel-cup');
  await app.hand.up();
  await tap('topping-cherry');
  await carry('cone', 'customer');
  await app.hand.up();
  await app.waitForState<IceCreamState>(({ round }) => round === 3);
  expect(await app.sticker('icecream')).toBe(true);
});
