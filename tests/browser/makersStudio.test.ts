// What the help never does with tiles, notes and marbles: neighbours a finger's breadth apart, second thoughts, and a
// machine that is started too early.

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
  /** Behind the state while a marble rolls. */
  displayedStep: number;
}

const PATIENCE = { timeout: 10_000 };

const ready = () => app.waitForState<Workshop>(({ ready }) => ready);
const expectState = (wanted: Partial<Workshop>) =>
  expect.poll(() => app.state<Workshop>(), PATIENCE).toMatchObject(wanted);

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await ready();
    await app.hand.tap(await app.control(name));
  }
}

async function carry(from: string, to: string): Promise<void> {
  await ready();
  await app.hand.drag([await app.control(from), await app.control(to)], { steps: 2 });
}

it('lays every tile of a mosaic in the cell it is dropped on, changes it, and takes it back', async () => {
  app = await openToPlay('g-mosaic', { width: 844, height: 390 });
  const [tool, cell] = ['g-mosaic-tool-', 'g-mosaic-target-'];
  await carry(`${tool}5`, `${cell}4`);
  await expectState({ cells: [-1, -1, -1, -1, 5, -1, -1, -1, -1] });
  await tap(`${tool}1`, `${cell}3`, `${cell}7`, `${cell}4`);
  await expectState({ cells: [-1, -1, -1, 1, 1, -1, -1, 1, -1] });
  await tap('g-mosaic-act-1');
  await expectState({ cells: [-1, -1, -1, 1, 5, -1, -1, 1, -1], mistakes: 0 });

  await tap('g-mosaic-act-0');
  await expectState({ phase: 0, mistakes: 1 });
  expect(app.output).toEqual([]);
});

it('plays the whole tune of a full music box, with calm motion too', async () => {
  app = await openToPlay('g-musicbox', { width: 640, height: 400, calm: true });
  await tap('g-musicbox-tool-3', ...[0, 1, 2, 3, 4, 5, 6].map(peg => `g-musicbox-target-${peg}`));
  await tap('g-musicbox-act-0');
  await expectState({ cells: [3, 3, 3, 3, 3, 3, 3, -1], phase: 0, mistakes: 1 });
  await carry('g-musicbox-tool-0', 'g-musicbox-target-7');
  await expectState({ cells: [3, 3, 3, 3, 3, 3, 3, 0] });
  const start = Date.now();
  await tap('g-musicbox-act-0');
  await expectState({ phase: 1, playing: false });
  expect(Date.now() - start).toBeGreaterThan(2000);
  expect(app.output).toEqual([]);
});

it('rolls a marble home once its ramps lie right, also when the tablet is turned meanwhile', async () => {
  app = await openToPlay('g-marble', { width: 640, height: 400 });
  const ramp = (i: number) => `g-marble-target-${i}`;
  // Once too often, and a marble that is sent off too early: neither is a mistake.
  await tap(ramp(0), ramp(0), 'g-marble-act-0');
  await expectState({ cells: [2, 0, 0], step: 0, mistakes: 0 });
  await tap(ramp(0), ramp(0), ramp(1), ramp(1), ramp(2));
  await turnTablet(app, 400, 640);
  await expectState({ cells: [0, 0, 0], step: 1, displayedStep: 1, playing: false, mistakes: 0 });
  expect(app.output).toEqual([]);
});
