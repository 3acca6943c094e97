// What the help never does on the boards of Toybox Town: track that is turned too far, steps off the board and into the
// flower bed, and loads for another carriage.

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
  held: string | null;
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

async function carry(from: string, to: string, options = {}): Promise<void> {
  await ready();
  await app.hand.drag([await app.control(from), await app.control(to)], { steps: 2, ...options });
}

it('lets track be turned past its place, and the train take only its own crates', async () => {
  app = await openToPlay('g-train', { width: 640, height: 400 });
  const [first, straight, second, , , third] = [0, 1, 2, 3, 4, 5].map(i => `g-train-target-${i}`);
  await tap(straight, 'g-train-act-0');
  await expectState({ phase: 0, mistakes: 0, cells: [2, 2, 1, 0, 1, 0] });
  await tap(first, first, second);
  await turnTablet(app, 400, 640);
  await tap(first, first, first, third);
  await expectState({ phase: 0, cells: [3, 2, 2, 0, 1, 1] });
  await tap(straight);
  await expectState({ phase: 1 });

  await carry('g-train-tool-0', 'g-train-target-1');
  await expectState({ aux: [-1, -1, -1], mistakes: 1 });
  await carry('g-train-tool-0', 'g-train-target-0', { lift: false });
  await app.hand.cancel();
  await expectState({ held: null, aux: [-1, -1, -1], mistakes: 1 });
  await tap('g-train-tool-0', 'g-train-target-0');
  await expectState({ aux: [0, -1, -1] });
  await tap('g-train-creation');
  await expectState({ playing: true, phase: 1 });
  expect(app.output).toEqual([]);
});

it('keeps the robot on its tiles, and lets a step be taken back', async () => {
  app = await openToPlay('g-robot', { width: 640, height: 400 });
  const [up, right, down] = [0, 1, 2].map(i => `g-robot-target-${i}`);
  await tap(down);
  await expectState({ cells: [], mistakes: 1 });
  await tap(right, up);
  await expectState({ cells: [1], mistakes: 2 });
  await tap('g-robot-creation', 'g-robot-act-0', 'g-robot-act-1');
  await expectState({ cells: [], mistakes: 2, phase: 0 });
  await tap(up, up);
  await turnTablet(app, 400, 640);
  await tap(right, right);
  await expectState({ cells: [0, 0, 1, 1], phase: 1, playing: true });

  await carry('g-robot-tool-1', 'g-robot-target-0');
  await expectState({ aux: [0, 0, 0], mistakes: 3 });
  await carry('g-robot-tool-0', 'g-robot-target-0');
  await expectState({ aux: [1, 0, 0], mistakes: 3 });
  expect(app.output).toEqual([]);
});
