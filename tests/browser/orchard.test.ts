import { isDeepStrictEqual } from 'node:util';
import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface OrchardPlay {
  round: number;
  phase: number;
  step: number;
  slots: number[];
  values: number[];
  mistakes: number;
  pollen: number;
  done: boolean;
  listens: boolean;
  holding: boolean;
  flying: boolean;
  playing: boolean;
  chosen: string | null;
  memory: { geometries: number };
}

let app: App;
const { open, state, expectState, control, tap, carry } = childsHand<OrchardPlay>();
const landed = () => app.waitForState<OrchardPlay>(({ flying }) => !flying);

/** Circles on the fruit until it is loose. */
async function twist(fruit: string): Promise<void> {
  const { x, y } = await control(fruit);
  const around = [0, 1, 2, 3, 4, 5].map(part => ({ x: x + 20 * Math.cos(part), y: y + 20 * Math.sin(part) }));
  await app.hand.drag([{ x, y }, ...around], { steps: 2 });
}

it('harvests past wrong moves, a second finger, a turned tablet and a call', async () => {
  const key = 'g-orchard-harvest';
  app = await open(key, { width: 640, height: 480 });
  await app.hand.drag([await control('fruit-5'), { x: 220, y: 400 }], { steps: 3 });
  await twist('fruit-4');
  await expectState({ values: [0, 0, 0, 0, 0, 0, 0, 0], mistakes: 0 });

  await twist('fruit-2');
  await expectState({ values: [0, 0, 1, 0, 0, 0, 0, 0] });
  await carry('fruit-2', 'basket-1');
  await expectState({ mistakes: 1, step: 0 });
  await landed();
  const { geometries } = (await state()).memory;
  const fruit = await control('fruit-2');
  for (let drop = 0; drop < 30; drop++) {
    await app.hand.drag([fruit, { x: fruit.x, y: 30 }], { steps: 1 });
  }
  await landed();
  await expectState({ mistakes: 1, step: 0 });
  // A visitor may have come meanwhile.
  expect((await state()).memory.geometries).toBeLessThan(geometries + 15);

  // Another finger changes nothing for the one that carries.
  const basket = await control('basket-0');
  await app.hand.drag([fruit, basket], { lift: false });
  await app.hand.tap(await control('fruit-0'), 1);
  await expectState({ holding: true });
  await app.hand.up();
  await landed();
  await expectState({ slots: [-1, -1, 0, -1, -1, -1], step: 1 });

  // A call takes the fruit back.
  await twist('fruit-0');
  await app.hand.drag([await control('fruit-0'), basket], { lift: false });
  await expectState({ holding: true });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ holding: false, flying: false, step: 1 });

  await turnTablet(app, 360, 640);
  await expectState({ step: 1, mistakes: 1, chosen: null });
  // A tap chooses, another places.
  await tap('fruit-0');
  await expectState({ chosen: 'fruit-0' });
  await tap('basket-0');
  await landed();
  await expectState({ slots: [0, -1, 0, -1, -1, -1], step: 2 });

  // The round is still there next time, and its sticker comes after the last result.
  await app.back();
  await app.open(key);
  await expectState({ step: 2, mistakes: 1 });
  await playByHelp(app, key);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, step: 0, mistakes: 0, done: false });
  expect(app.output).toEqual([]);
});

/** Rubs to and fro on a control. */
async function rub(thing: string, times: number): Promise<void> {
  const { x, y } = await control(thing);
  const strokes = Array.from({ length: times }, (_, i) => ({ x: x + (i % 2 ? 25 : -25), y }));
  await app.hand.drag([{ x, y }, ...strokes], { steps: 3 });
}

it('grows a sapling past the wrong seed, a second finger, a call and a turned tablet', async () => {
  const key = 'g-orchard-nursery';
  const phase = (now: number) =>
    expect.poll(async () => (await state()).phase, { timeout: 20_000 }).toBe(now);
  app = await open(key, { width: 640, height: 480 });
  await rub('soil', 2);
  await app.waitForState<OrchardPlay>(({ values }) => values[0] > 0 && values[0] < 1);
  await rub('soil', 5);
  await phase(1);

  await carry('seed-2', 'hole');
  await app.waitForState<OrchardPlay>(({ mistakes, flying }) => mistakes === 1 && !flying);
  await app.hand.drag([await control('seed-0'), await control('hole')], { lift: false });
  await app.hand.tap(await control('seed-1'), 1);
  await app.waitForState<OrchardPlay>(({ holding }) => holding);
  await app.hide(true);
  await app.hide(false);
  await app.waitForState<OrchardPlay>(({ holding, listens }) => !holding && listens);
  await app.hand.up();
  await expectState({ phase: 1, mistakes: 1, slots: [-1, -1, -1] });

  await turnTablet(app, 360, 640);
  await app.waitForState<OrchardPlay>(({ listens }) => listens);
  await tap('seed-0');
  await app.waitForState<OrchardPlay>(({ chosen }) => chosen === 'seed-0');
  await tap('hole');
  await phase(2);
  await rub('soil-pile', 6);
  await phase(3);

  // Half a can is not lost when the finger lifts.
  await app.hand.down(await control('watering-can'));
  await app.page.waitForTimeout(900);
  await app.hand.up();
  await app.waitForState<OrchardPlay>(({ values }) => values[2] > 0);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
  expect(app.output).toEqual([]);
});

it('drives to market past the wrong fruit and a wrong turn, and is turned on the way', async () => {
  const key = 'g-orchard-market';
  const ready = () => app.waitForState<OrchardPlay>(state => state.listens && !state.flying);
  app = await open(key, { width: 640, height: 480 });
  await carry('fruit-1', 'load-0');
  await app.waitForState<OrchardPlay>(({ mistakes, flying }) => mistakes === 1 && !flying);
  const loadAndUnload = async () => {
    await carry('fruit-1', 'load-1');
    await app.waitForState<OrchardPlay>(({ slots }) => slots[1] === 1);
    await tap('loaded-1');
    await app.waitForState<OrchardPlay>(({ slots, listens }) => slots[1] === -1 && listens);
    await app.hand.frames(2);
    return (await state()).memory;
  };
  // A cloud or a bird that comes into the picture adds to it once, a leak each time.
  let memory = await loadAndUnload();
  const unchanged = async () => {
    const before = memory;
    memory = await loadAndUnload();
    return isDeepStrictEqual(memory, before);
  };
  await expect.poll(unchanged, { timeout: 60_000 }).toBe(true);

  // A resting finger blocks nobody, and two taps do as well.
  const { x, y } = await control('load-1');
  await app.hand.down({ x, y: y + 140 }, 1);
  for (const [fruit, place] of [
    [0, 0],
    [1, 1],
    [0, 2],
  ]) {
    await tap(`fruit-${fruit}`);
    await tap(`load-${place}`);
    await expect.poll(async () => (await state()).slots[place], { timeout: 20_000 }).toBe(fruit);
    await ready();
  }
  await app.hand.up(1);

  await tap('steer-1');
  await app.waitForState<OrchardPlay>(({ mistakes, step }) => mistakes === 2 && step === 0);
  await ready();
  await tap('steer-0');
  await turnTablet(app, 360, 640);
  await ready();
  await tap('steer-1');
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
  app = await open(key, { width: 480, height: 640, calm: true });
  await app.hand.drag([await control('bee'), { x: 240, y: 120 }], { steps: 3 });
  await expectState({ pollen: -1, mistakes: 0 });
  await landed();
  await carry('bee', 'flower-0');
  await landed();
  await carry('bee', 'flower-1');
  await expectState({ pollen: 0, mistakes: 1 });
  await landed();
  await carry('bee', 'flower-2');
  await landed();
  await expectState({ slots: [1, -1, 1, -1], pollen: -1 });
  await app.waitForState<OrchardPlay>(({ listens }) => listens);
  await playByHelp(app, key);
  expect(await app.sticker(key)).toBe(true);
});
