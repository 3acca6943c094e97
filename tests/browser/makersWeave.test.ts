// What the help never does at the loom, the dye tub and the press: the wrong yarn, muddled dyes, half a turn too little.

import { afterAll, afterEach, expect, it } from 'vitest';
import type { MakerState } from '../../src/islands/packs/makers/rules';
import { type App, type AppOptions, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
let kind: string;
afterEach(() => app.close());
afterAll(closeAll);

interface Workshop extends MakerState {
  ready: boolean;
  held: string | null;
}

const PATIENCE = { timeout: 10_000 };
const RADIUS = 24;

async function open(name: string, options: AppOptions): Promise<void> {
  kind = name;
  app = await openToPlay(`g-${name}`, options);
}

const control = (name: string) => app.control(`g-${kind}-${name}`);
const ready = () => app.waitForState<Workshop>(({ ready }) => ready);
const expectState = (wanted: Partial<Workshop>) =>
  expect.poll(() => app.state<Workshop>(), PATIENCE).toMatchObject(wanted);

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await ready();
    await app.hand.tap(await control(name));
  }
}

async function carry(from: string, to: string, options = {}): Promise<void> {
  await ready();
  await app.hand.drag([await control(from), await control(to)], { steps: 2, ...options });
}

async function push(name: string): Promise<void> {
  await ready();
  const { x, y } = await control(name);
  await app.hand.drag(
    [
      { x, y },
      { x, y: y - 60 },
    ],
    { steps: 2 },
  );
}

/** A finger that goes round a wheel from its top, clockwise by so many radians. */
async function wind(name: string, angle: number): Promise<void> {
  await ready();
  const { x, y } = await control(name);
  const way = Array.from({ length: 9 }, (_, i) => {
    const at = (angle * i) / 8 - Math.PI / 2;
    return { x: x + RADIUS * Math.cos(at), y: y + RADIUS * Math.sin(at) };
  });
  await app.hand.drag(way, { steps: 1 });
}

it('weaves from either side, past the wrong yarn, a turned tablet and a tassel on a tassel', async () => {
  await open('loom', { width: 640, height: 400 });
  await carry('tool-1', 'target-0');
  await expectState({ mistakes: 1, step: 0, cells: [-1, -1, -1, -1] });
  await carry('tool-0', 'target-1', { lift: false });
  await turnTablet(app, 400, 640);
  await expectState({ held: null, step: 0 });
  await app.hand.up();
  await carry('tool-0', 'target-1');
  await expectState({ step: 1 });
  await tap('tool-1', 'target-1');
  await expectState({ step: 2 });
  await carry('tool-2', 'target-2');
  await expectState({ step: 3 });
  await carry('tool-1', 'target-0');
  await expectState({ phase: 1, cells: [0, 1, 2, 1], mistakes: 1 });
  await carry('tool-2', 'target-1');
  await expectState({ aux: [0, 3, 0] });
  await carry('tool-0', 'target-1');
  await expectState({ phase: 1, aux: [0, 1, 0], mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('mixes dyes until they are right, and begins the next cloth when one hangs', async () => {
  await open('dye', { width: 400, height: 640, calm: true });
  await tap('target-2', 'target-0', 'target-1');
  await expectState({ aux: [2, 0] });
  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1, aux: [2, 0] });
  await tap('act-1');
  await expectState({ aux: [] });
  await push('target-1');
  await tap('target-0');
  await expectState({ aux: [1, 0] });
  const lever = await control('act-0');
  await app.hand.drag([lever, { x: lever.x, y: lever.y + 40 }], { steps: 2 });
  await expectState({ phase: 1 });
  await wind('act-0', 0.8);
  await expectState({ phase: 1 });
  await wind('act-0', 3.3);
  await expectState({ phase: 2 });
  await tap('act-0');
  await expectState({ phase: 0, step: 1, cells: [0], aux: [], mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('prints whatever stamps were set, and keeps the frame that was chosen', async () => {
  await open('print', { width: 844, height: 390, calm: true });
  await carry('tool-2', 'target-1');
  await expectState({ cells: [-1, 2, -1] });
  await carry('tool-0', 'target-1');
  await expectState({ cells: [-1, 0, -1] });
  await tap('target-0', 'target-2');
  await expectState({ phase: 1, cells: [0, 0, 0] });
  await tap('target-0', 'target-1');
  await expectState({ step: 2 });
  await push('target-2');
  await expectState({ phase: 2 });
  await wind('act-0', -3.3);
  await expectState({ phase: 3 });
  await tap('target-2');
  await expectState({ done: true, selected: 2, mistakes: 0 });
  await expect.poll(() => app.sticker('g-print'), PATIENCE).toBe(true);
  expect(app.output).toEqual([]);
});
