// Tests that carried fruit leaves nothing in the graphics memory, which only a browser can tell.

import { isDeepStrictEqual } from 'node:util';
import { expect, it } from 'vitest';
import { childsHand } from './childsHand';

interface OrchardPlay {
  slots: number[];
  values: number[];
  listens: boolean;
  flying: boolean;
  memory: { geometries: number };
}

const { open, state, control, tap, carry } = childsHand<OrchardPlay>();

it('a fruit that is dropped again and again keeps no memory', async () => {
  const app = await open('g-orchard-harvest', { width: 640, height: 480 });
  const landed = () => app.waitForState<OrchardPlay>(({ flying }) => !flying);
  const { x, y } = await control('fruit-2');
  // Circles loosen the fruit.
  const around = [0, 1, 2, 3, 4, 5].map(part => ({ x: x + 20 * Math.cos(part), y: y + 20 * Math.sin(part) }));
  await app.hand.drag([{ x, y }, ...around], { steps: 2 });
  await app.waitForState<OrchardPlay>(({ values }) => values[2] === 1);
  await carry('fruit-2', 'basket-1');
  await landed();
  const { geometries } = (await state()).memory;
  const fruit = await control('fruit-2');
  for (let drop = 0; drop < 30; drop++) {
    await app.hand.drag([fruit, { x: fruit.x, y: 30 }], { steps: 1 });
  }
  await landed();
  // A few more are allowed, since a visitor may have come.
  expect((await state()).memory.geometries).toBeLessThan(geometries + 15);
  expect(app.output).toEqual([]);
});

it('a cart that is loaded and unloaded keeps no memory', async () => {
  const app = await open('g-orchard-market', { width: 640, height: 480 });
  const loadAndUnload = async () => {
    await carry('fruit-1', 'load-1');
    await app.waitForState<OrchardPlay>(({ slots }) => slots[1] === 1);
    await tap('loaded-1');
    await app.waitForState<OrchardPlay>(({ slots, listens }) => slots[1] === -1 && listens);
    await app.hand.frames(2);
    return (await state()).memory;
  };
  // A cloud or a bird that comes into the picture adds to the memory once, but a leak does so each time.
  let memory = await loadAndUnload();
  const unchanged = async () => {
    const before = memory;
    memory = await loadAndUnload();
    return isDeepStrictEqual(memory, before);
  };
  await expect.poll(unchanged, { timeout: 60_000 }).toBe(true);
  expect(app.output).toEqual([]);
});
