import { afterAll, afterEach, expect, it } from 'vitest';
import type { MakerState } from '../../src/islands/packs/makers/rules';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface Workshop extends MakerState {
  ready: boolean;
  playing: boolean;
  placing: boolean;
  held: string | null;
  memory: { geometries: number };
  visitor: { state: string; x: number; y: number } | null;
}

const state = () => app.state<Workshop>();
const control = (name: string) => app.control(`g-boat-${name}`);
const tap = async (...names: string[]) => {
  for (const name of names) {
    await app.waitForState<Workshop>(({ ready }) => ready);
    await app.hand.tap(await control(name));
  }
};
const carry = async (from: string, to: string, options = {}) => {
  await app.waitForState<Workshop>(({ ready }) => ready);
  await app.hand.drag([await control(from), await control(to)], { steps: 2, ...options });
};

it('lets a boat be built by drags and taps, past wrong parts, a second finger, a turned tablet and a call', async () => {
  app = await openToPlay('g-boat', { width: 640, height: 400 });
  await carry('tool-1', 'target-2');
  expect(await state()).toMatchObject({ mistakes: 1, cells: [-1, -1, -1] });

  await carry('tool-0', 'target-0', { lift: false });
  await app.hand.tap(await control('tool-2'), 1);
  expect(await state()).toMatchObject({ held: 'g-boat-tool-0', selected: 0 });
  await turnTablet(app, 400, 640);
  expect(await state()).toMatchObject({ held: null, cells: [-1, -1, -1] });
  await app.hand.up();

  await carry('tool-0', 'target-0', { lift: false });
  await app.hand.cancel();
  expect(await state()).toMatchObject({ held: null, cells: [-1, -1, -1] });
  await carry('tool-0', 'target-0');
  await app.waitForState<Workshop>(({ cells }) => cells[0] === 0);

  // Two taps do what a drag does.
  await tap('tool-1', 'target-1');
  await app.waitForState<Workshop>(({ cells }) => cells[1] === 1);
  await tap('tool-2', 'target-2');
  await app.waitForState<Workshop>(({ phase }) => phase === 1);
  await tap('tool-2', 'target-0', 'target-1');
  await carry('tool-0', 'target-2');
  expect(await state()).toMatchObject({ phase: 2, aux: [2, 2, 0], mistakes: 1 });

  // Home during the last show: the boat is made all the same.
  await tap('act-0');
  expect(await state()).toMatchObject({ done: true, playing: true });
  await app.leave();
  expect(await app.sticker('g-boat')).toBe(true);
  await app.open('g-boat');
  expect(await state()).toMatchObject({ done: true, playing: false, aux: [2, 2, 0], round: 0 });
  await tap('act-0');
  expect(await state()).toMatchObject({ done: false, round: 1, cells: [-1, -1, -1] });
  expect(app.output).toEqual([]);
});

it('keeps no memory of pieces that were dropped beside their places', async () => {
  app = await openToPlay('g-boat', { width: 480, height: 320, calm: true });
  const tray = await control('tool-1');
  const beside = { x: tray.x + 90, y: tray.y + 40 };
  const drop = async () => {
    await app.waitForState<Workshop>(({ ready }) => ready);
    await app.hand.drag([tray, beside], { steps: 1 });
    await app.hand.frames(2);
  };
  await drop();
  await app.drawOnce();
  const { geometries } = (await state()).memory;
  for (let i = 0; i < 30; i++) await drop();
  await app.drawOnce();
  expect(await state()).toMatchObject({ cells: [-1, -1, -1], mistakes: 0, memory: { geometries } });
});

it('is visited by an animal that answers a tap, which changes nothing in the game', async () => {
  app = await openToPlay('g-boat', { width: 844, height: 390 });
  await app.waitForState<Workshop>(({ visitor }) => visitor?.state === 'idle', 90_000);
  const { visitor, ...before } = await state();
  await app.hand.tap(visitor!);
  await app.waitForState<Workshop>(({ visitor }) => visitor?.state !== 'idle');
  expect(await state()).toMatchObject({
    selected: before.selected,
    cells: before.cells,
    mistakes: 0,
    held: null,
  });
});
