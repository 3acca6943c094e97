// What the help never does in the harbour's workshops: wheels turned back, too far or not to the end, and a load that is
// lifted again.

import { afterAll, afterEach, expect, it } from 'vitest';
import type { MakerState } from '../../src/islands/packs/makers/rules';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface Workshop extends MakerState {
  ready: boolean;
  held: string | null;
}

const PATIENCE = { timeout: 10_000 };
const RADIUS = 24;

const ready = () => app.waitForState<Workshop>(({ ready }) => ready);
const expectState = (wanted: Partial<Workshop>) =>
  expect.poll(() => app.state<Workshop>(), PATIENCE).toMatchObject(wanted);

async function tap(name: string): Promise<void> {
  await ready();
  await app.hand.tap(await app.control(name));
}

/** A finger that goes round a wheel from its top, clockwise by so many radians. */
async function wind(name: string, angle: number, options = {}): Promise<void> {
  await ready();
  const { x, y } = await app.control(name);
  const way = Array.from({ length: 13 }, (_, i) => {
    const at = (angle * i) / 12 - Math.PI / 2;
    return { x: x + RADIUS * Math.cos(at), y: y + RADIUS * Math.sin(at) };
  });
  await app.hand.drag(way, { steps: 1, ...options });
}

it('sets mirrors by quarter turns either way, past a call, a second finger and a turned tablet', async () => {
  app = await openToPlay('g-lighthouse', { width: 640, height: 400 });
  const [first, second, third] = [0, 1, 2].map(i => `g-lighthouse-target-${i}`);
  await wind(third, -1.8);
  await expectState({ cells: [0, 0, 3] });
  // All the way round, as the help's hand goes: each catches where it is right, whichever comes first.
  await wind(second, 2 * Math.PI);
  await expectState({ cells: [0, 2, 3] });
  await wind(first, 2 * Math.PI);
  await expectState({ cells: [1, 2, 3] });
  await tap(second);
  await expectState({ cells: [1, 3, 3] });

  await wind(second, 1, { lift: false });
  await app.hand.tap(await app.control(third), 1);
  await expectState({ held: second, cells: [1, 3, 3] });
  await app.hand.cancel();
  await expectState({ held: null, cells: [1, 3, 3] });
  await wind(second, 1, { lift: false });
  await turnTablet(app, 400, 640);
  await expectState({ held: null, cells: [1, 3, 3] });
  await app.hand.up();

  await tap('g-lighthouse-act-0');
  await expectState({ phase: 0, mistakes: 1 });
  await wind(second, -1.8);
  await expectState({ cells: [1, 2, 3] });
  await tap('g-lighthouse-act-0');
  await expectState({ phase: 1 });
  await tap(second);
  await expectState({ step: 0, mistakes: 2 });
  expect(app.output).toEqual([]);
});

it('lets a crate be lifted off the boat, to the other side or back into its tray', async () => {
  app = await openToPlay('g-cargo', { width: 844, height: 390 });
  const carry = async (from: string, to: string) => {
    await ready();
    const way = [await app.control(`g-cargo-${from}`), await app.control(`g-cargo-${to}`)];
    await app.hand.drag(way, { steps: 2 });
  };
  await carry('tool-2', 'target-0');
  await expectState({ cells: [-1, -1, 0, -1, -1, -1] });
  await carry('lift-2', 'target-1');
  await expectState({ cells: [-1, -1, 1, -1, -1, -1] });
  await tap('g-cargo-act-0');
  await expectState({ done: false, mistakes: 1 });
  await carry('lift-2', 'return-2');
  await expectState({ cells: [-1, -1, -1, -1, -1, -1], mistakes: 1 });
  expect(app.output).toEqual([]);
});
