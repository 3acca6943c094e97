import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll, openApp } from './harness';
import { playByHelp } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface IceCreamState {
  recipe: { flavors: string[]; stirred: number; transferred: boolean };
  ordersServed: number;
  owner: unknown;
  hint: string | null;
}

it.each([
  [390, 844, false],
  [844, 390, true],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  app = await openApp({ width, height, touch: true });
  await app.start();
  await app.open('icecream');
  await playByHelp(app, 'icecream', { clumsy });
  expect(await app.state()).toMatchObject({ ordersServed: 3, completed: true });
});

it('is played by taps; a wrong order is refused and shown, and a turned tablet keeps the bowl', async () => {
  app = await openApp({ width: 640, height: 400 });
  await app.start();
  await app.open('icecream');
  const tap = async (name: string) => app.hand.tap(await app.control(`icecream-${name}`));
  await tap('flavor-berry');
  await tap('flavor-mint');
  await tap('customer');
  expect(await app.state<IceCreamState>()).toMatchObject({ ordersServed: 0, hint: 'wash' });
  await tap('undo');
  await tap('flavor-vanilla');
  await app.page.setViewportSize({ width: 400, height: 640 });
  await app.page.waitForFunction(() => {
    const scene = __island.game()?.scene.getScenes(true)[0] as unknown as { W: number };
    return scene?.W === 400;
  });
  expect((await app.state<IceCreamState>()).recipe.flavors).toEqual(['berry', 'vanilla']);
  for (let stir = 0; stir < 3; stir++) await tap('bowl');
  await tap('vessel-cup');
  await app.waitForState<IceCreamState>(state => state.recipe.transferred);
  await tap('topping-sprinkles');
  await tap('customer');
  await app.waitForState<IceCreamState>(state => state.ordersServed === 1);
});
