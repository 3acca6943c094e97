import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { playByHelp, turnTablet } from './helpPlayer';

interface IceCreamState {
  recipe: { flavors: string[]; stirred: number; vessel: string; transferred: boolean };
  round: number;
  ordersServed: number;
  owner: { flavor: string } | null;
  hint: string | null;
  dessertPosition: number[];
}

const { open, state, expectState, control, tap, carry } = childsHand<IceCreamState>();

it.each([
  [360, 740, false],
  [568, 320, true],
  [600, 450, false],
])('is won by a child who only follows the help, on %d × %d (clumsy: %s)', async (width, height, clumsy) => {
  const app = await open('icecream', { width, height });
  await playByHelp(app, 'icecream', { clumsy });
  await expectState({ ordersServed: 3, completed: true });
});

it('is won by taps and drags, past a wrong order, a second finger, a turned tablet and a call', async () => {
  // With calm motion the friends stand there at once.
  const app = await open('icecream', { width: 640, height: 400, calm: true });
  await tap('flavor-berry', 'flavor-mint', 'customer');
  await expectState({ ordersServed: 0, hint: 'wash' });
  await tap('undo');

  await carry('flavor-vanilla', 'bowl', { lift: false });
  await app.hand.tap(await control('flavor-mint'), 1);
  await expectState({ owner: { flavor: 'vanilla' }, recipe: { flavors: ['berry'] } });
  await app.hand.up();
  await turnTablet(app, 400, 640);
  await expectState({ recipe: { flavors: ['berry', 'vanilla'] } });

  await tap('bowl', 'bowl', 'bowl', 'vessel-cup', 'topping-sprinkles');
  await expectState({ recipe: { vessel: 'cup', transferred: true } });
  const { dessertPosition } = await state();
  await carry('cone', 'customer', { lift: false });
  await expect.poll(async () => (await state()).dessertPosition).not.toEqual(dessertPosition);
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
  await carry('bowl', 'vessel-cup', { lift: false });
  await app.hand.up();
  await tap('topping-cherry');
  await carry('cone', 'customer', { lift: false });
  await app.hand.up();
  await app.waitForState<IceCreamState>(({ round }) => round === 3);
  await expect.poll(() => app.sticker('icecream')).toBe(true);
});
