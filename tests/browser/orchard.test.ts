import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, playByHelp, turnTablet } from './helpPlayer';

interface OrchardPlay {
  round: number;
  step: number;
  slots: number[];
  values: number[];
  mistakes: number;
  pollen: number;
  done: boolean;
  ready: boolean;
  holding: boolean;
  flying: boolean;
  playing: boolean;
  chosen: string | null;
  memory: { geometries: number };
}

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

const state = () => app.state<OrchardPlay>();
const at = (id: string) => app.control(id);
const landed = () => app.waitForState<OrchardPlay>(({ flying }) => !flying);

async function carry(from: string, to: string): Promise<void> {
  await app.hand.drag([await at(from), await at(to)], { steps: 4 });
}

/** Circles on the fruit until it is loose. */
async function twist(fruit: string): Promise<void> {
  const { x, y } = await at(fruit);
  const around = [0, 1, 2, 3, 4, 5].map(part => ({ x: x + 20 * Math.cos(part), y: y + 20 * Math.sin(part) }));
  await app.hand.drag([{ x, y }, ...around], { steps: 2 });
}

it('harvests past wrong moves, a second finger, a turned tablet and a call', async () => {
  const key = 'g-orchard-harvest';
  app = await openToPlay(key, { width: 640, height: 480 });
  await carry(`${key}-fruit-2`, `${key}-basket-0`);
  await twist(`${key}-fruit-4`);
  expect(await state()).toMatchObject({ values: [0, 0, 0, 0, 0, 0, 0, 0], mistakes: 0 });

  await twist(`${key}-fruit-2`);
  expect((await state()).values[2]).toBe(1);
  await carry(`${key}-fruit-2`, `${key}-basket-1`);
  expect(await state()).toMatchObject({ mistakes: 1, step: 0, flying: true });
  await landed();
  const { geometries } = (await state()).memory;
  const fruit = await at(`${key}-fruit-2`);
  for (let drop = 0; drop < 30; drop++) {
    await app.hand.drag([fruit, { x: fruit.x, y: 30 }], { steps: 1 });
  }
  await landed();
  expect(await state()).toMatchObject({ mistakes: 1, step: 0, memory: { geometries } });

  // Another finger changes nothing for the one that carries.
  const basket = await at(`${key}-basket-0`);
  await app.hand.drag([fruit, basket], { lift: false });
  await app.hand.tap(await at(`${key}-fruit-0`), 1);
  expect(await state()).toMatchObject({ holding: true });
  await app.hand.up();
  await landed();
  expect(await state()).toMatchObject({ slots: [-1, -1, 0, -1, -1, -1], step: 1 });

  // A tap chooses, another places. A call on the way takes the fruit back.
  await twist(`${key}-fruit-0`);
  await app.hand.tap(await at(`${key}-fruit-0`));
  expect(await state()).toMatchObject({ chosen: 'fruit-0' });
  await app.hand.tap(basket);
  await app.hide(true);
  await app.hide(false);
  expect(await state()).toMatchObject({ flying: false, step: 1 });

  await turnTablet(app, 360, 640);
  expect(await state()).toMatchObject({ step: 1, mistakes: 1, chosen: null });
  await app.hand.tap(await at(`${key}-fruit-0`));
  await app.hand.tap(await at(`${key}-basket-0`));
  await landed();
  expect(await state()).toMatchObject({ slots: [0, -1, 0, -1, -1, -1], step: 2 });

  // The round is still there next time, and its sticker comes after the last result.
  await app.back();
  await app.open(key);
  expect(await state()).toMatchObject({ step: 2, mistakes: 1 });
  await playByHelp(app, key);
  await app.keepPlaying();
  await app.hand.tap(await at(`${key}-again`));
  expect(await state()).toMatchObject({ round: 1, step: 0, mistakes: 0, done: false });
  expect(app.output).toEqual([]);
});

it('pollinates past the other colour and the flower that the bee comes from', async () => {
  const key = 'g-orchard-pollinate';
  app = await openToPlay(key, { width: 480, height: 640, calm: true });
  await carry(`${key}-bee`, `${key}-flower-5`);
  expect(await state()).toMatchObject({ pollen: -1, mistakes: 0 });
  await landed();
  await carry(`${key}-bee`, `${key}-flower-0`);
  await landed();
  await carry(`${key}-bee`, `${key}-flower-1`);
  expect(await state()).toMatchObject({ pollen: 0, mistakes: 1 });
  await landed();
  await carry(`${key}-bee`, `${key}-flower-2`);
  await landed();
  expect(await state()).toMatchObject({ slots: [1, -1, 1, -1], pollen: -1 });
  await app.waitForState<OrchardPlay>(({ ready }) => ready);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
});
