import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, playByHelp, turnTablet } from './helpPlayer';

interface OrchardPlay {
  round: number;
  phase: number;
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
const becomes = (expected: object) => expect.poll(state, { timeout: 15_000 }).toMatchObject(expected);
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
  await becomes({ values: [0, 0, 0, 0, 0, 0, 0, 0], mistakes: 0 });

  await twist(`${key}-fruit-2`);
  await becomes({ values: [0, 0, 1, 0, 0, 0, 0, 0] });
  await carry(`${key}-fruit-2`, `${key}-basket-1`);
  await becomes({ mistakes: 1, step: 0 });
  await landed();
  const { geometries } = (await state()).memory;
  const fruit = await at(`${key}-fruit-2`);
  for (let drop = 0; drop < 30; drop++) {
    await app.hand.drag([fruit, { x: fruit.x, y: 30 }], { steps: 1 });
  }
  await landed();
  await becomes({ mistakes: 1, step: 0 });
  // A visitor may have come meanwhile.
  expect((await state()).memory.geometries).toBeLessThan(geometries + 15);

  // Another finger changes nothing for the one that carries.
  const basket = await at(`${key}-basket-0`);
  await app.hand.drag([fruit, basket], { lift: false });
  await app.hand.tap(await at(`${key}-fruit-0`), 1);
  await becomes({ holding: true });
  await app.hand.up();
  await landed();
  await becomes({ slots: [-1, -1, 0, -1, -1, -1], step: 1 });

  // A call takes the fruit back.
  await twist(`${key}-fruit-0`);
  await app.hand.drag([await at(`${key}-fruit-0`), basket], { lift: false });
  await becomes({ holding: true });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await becomes({ holding: false, flying: false, step: 1 });

  await turnTablet(app, 360, 640);
  await becomes({ step: 1, mistakes: 1, chosen: null });
  // A tap chooses, another places.
  await app.hand.tap(await at(`${key}-fruit-0`));
  await becomes({ chosen: 'fruit-0' });
  await app.hand.tap(await at(`${key}-basket-0`));
  await landed();
  await becomes({ slots: [0, -1, 0, -1, -1, -1], step: 2 });

  // The round is still there next time, and its sticker comes after the last result.
  await app.back();
  await app.open(key);
  await becomes({ step: 2, mistakes: 1 });
  await playByHelp(app, key);
  await app.keepPlaying();
  await app.hand.tap(await at(`${key}-again`));
  await becomes({ round: 1, step: 0, mistakes: 0, done: false });
  expect(app.output).toEqual([]);
});

/** Rubs to and fro on a control. */
async function rub(control: string, times: number): Promise<void> {
  const { x, y } = await at(control);
  const strokes = Array.from({ length: times }, (_, i) => ({ x: x + (i % 2 ? 25 : -25), y }));
  await app.hand.drag([{ x, y }, ...strokes], { steps: 3 });
}

it('grows a sapling past the wrong seed, a second finger, a call and a turned tablet', async () => {
  const key = 'g-orchard-nursery';
  const phase = (now: number) =>
    expect.poll(async () => (await state()).phase, { timeout: 20_000 }).toBe(now);
  app = await openToPlay(key, { width: 640, height: 480 });
  await rub(`${key}-soil`, 2);
  await app.waitForState<OrchardPlay>(({ values }) => values[0] > 0 && values[0] < 1);
  await rub(`${key}-soil`, 5);
  await phase(1);

  await carry(`${key}-seed-2`, `${key}-hole`);
  await app.waitForState<OrchardPlay>(({ mistakes, flying }) => mistakes === 1 && !flying);
  await app.hand.drag([await at(`${key}-seed-0`), await at(`${key}-hole`)], { lift: false });
  await app.hand.tap(await at(`${key}-seed-1`), 1);
  await app.waitForState<OrchardPlay>(({ holding }) => holding);
  await app.hide(true);
  await app.hide(false);
  await app.waitForState<OrchardPlay>(({ holding, ready }) => !holding && ready);
  await app.hand.up();
  expect(await state()).toMatchObject({ phase: 1, mistakes: 1, slots: [-1, -1, -1] });

  await turnTablet(app, 360, 640);
  await app.waitForState<OrchardPlay>(({ ready }) => ready);
  await app.hand.tap(await at(`${key}-seed-0`));
  await app.waitForState<OrchardPlay>(({ chosen }) => chosen === 'seed-0');
  await app.hand.tap(await at(`${key}-hole`));
  await phase(2);
  await rub(`${key}-soil-pile`, 6);
  await phase(3);

  // Half a can is not lost when the finger lifts.
  await app.hand.down(await at(`${key}-watering-can`));
  await app.page.waitForTimeout(900);
  await app.hand.up();
  await app.waitForState<OrchardPlay>(({ values }) => values[2] > 0);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
  expect(app.output).toEqual([]);
});

it('drives to market past the wrong fruit and a wrong turn, and is turned on the way', async () => {
  const key = 'g-orchard-market';
  const ready = () => app.waitForState<OrchardPlay>(state => state.ready && !state.flying);
  app = await openToPlay(key, { width: 640, height: 480 });
  await carry(`${key}-fruit-1`, `${key}-load-0`);
  await app.waitForState<OrchardPlay>(({ mistakes, flying }) => mistakes === 1 && !flying);
  const loadAndUnload = async () => {
    await carry(`${key}-fruit-1`, `${key}-load-1`);
    await app.waitForState<OrchardPlay>(({ slots }) => slots[1] === 1);
    await app.hand.tap(await at(`${key}-loaded-1`));
    await app.waitForState<OrchardPlay>(({ slots, ready }) => slots[1] === -1 && ready);
    await app.hand.frames(2);
    return (await state()).memory;
  };
  const memory = await loadAndUnload();
  expect(await loadAndUnload()).toEqual(memory);

  // A resting finger blocks nobody, and two taps do as well.
  const { x, y } = await at(`${key}-load-1`);
  await app.hand.down({ x, y: y + 140 }, 1);
  for (const [fruit, place] of [
    [0, 0],
    [1, 1],
    [0, 2],
  ]) {
    await app.hand.tap(await at(`${key}-fruit-${fruit}`));
    await app.hand.tap(await at(`${key}-load-${place}`));
    await expect.poll(async () => (await state()).slots[place], { timeout: 20_000 }).toBe(fruit);
    await ready();
  }
  await app.hand.up(1);

  await app.hand.tap(await at(`${key}-steer-1`));
  await app.waitForState<OrchardPlay>(({ mistakes, step }) => mistakes === 2 && step === 0);
  await ready();
  await app.hand.tap(await at(`${key}-steer-0`));
  await turnTablet(app, 360, 640);
  await ready();
  await app.hand.tap(await at(`${key}-steer-1`));
  await app.waitForState<OrchardPlay>(({ phase }) => phase === 2);
  await ready();
  await app.hide(true);
  await app.hide(false);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
  expect(app.output).toEqual([]);
});

it('pollinates past the other colour and the flower that the bee comes from', async () => {
  const key = 'g-orchard-pollinate';
  app = await openToPlay(key, { width: 480, height: 640, calm: true });
  await carry(`${key}-bee`, `${key}-flower-5`);
  await becomes({ pollen: -1, mistakes: 0 });
  await landed();
  await carry(`${key}-bee`, `${key}-flower-0`);
  await landed();
  await carry(`${key}-bee`, `${key}-flower-1`);
  await becomes({ pollen: 0, mistakes: 1 });
  await landed();
  await carry(`${key}-bee`, `${key}-flower-2`);
  await landed();
  await becomes({ slots: [1, -1, 1, -1], pollen: -1 });
  await app.waitForState<OrchardPlay>(({ ready }) => ready);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
});
