// What the help never does in Toybox Town's workshops: pieces for another place, towers too high, a crank turned by
// hand, rings out of their order, and a tablet turned while the kite is in the air.

import { afterAll, afterEach, expect, it } from 'vitest';
import type { MakerState } from '../../src/islands/packs/makers/rules';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
let game: string;
afterEach(() => app.close());
afterAll(closeAll);

interface Workshop extends MakerState {
  ready: boolean;
  playing: boolean;
}

const PATIENCE = { timeout: 10_000 };
const RADIUS = 24;

async function open(kind: string, width: number, height: number): Promise<void> {
  game = `g-${kind}`;
  app = await openToPlay(game, { width, height });
}

const ready = () => app.waitForState<Workshop>(({ ready }) => ready);
const control = (name: string) => app.control(`${game}-${name}`);
const expectState = (wanted: Partial<Workshop>) =>
  expect.poll(() => app.state<Workshop>(), PATIENCE).toMatchObject(wanted);

async function tap(name: string): Promise<void> {
  await ready();
  await app.hand.tap(await control(name));
}

async function carry(from: string, to: string): Promise<void> {
  await ready();
  await app.hand.drag([await control(from), await control(to)], { steps: 2 });
}

it('fits the right stick, keeps colours that were chosen, and flies the rings in their order on a turned tablet', async () => {
  await open('kite', 640, 400);
  await carry('tool-1', 'target-0');
  await expectState({ mistakes: 1, phase: 0, aux: [] });
  await carry('tool-0', 'target-0');
  await expectState({ aux: [1] });
  await carry('tool-1', 'target-1');
  await expectState({ phase: 1 });

  await carry('tool-2', 'target-0');
  await expectState({ cells: [2, -1, -1] });
  // The paint that was used last is still in hand.
  await tap('target-1');
  await expectState({ cells: [2, 2, -1] });
  await carry('tool-1', 'target-2');
  await expectState({ phase: 2, cells: [2, 2, 1] });
  for (const [ribbon, slot] of [2, 0, 1].entries()) await carry(`tool-${slot}`, `target-${ribbon}`);
  await expectState({ phase: 3, aux: [3, 1, 2] });

  await tap('act-0');
  await expectState({ phase: 4, playing: true });
  await turnTablet(app, 400, 640);
  await tap('target-1');
  await expectState({ step: 0, mistakes: 2 });
  await tap('target-0');
  await expectState({ step: 1, mistakes: 2 });
  expect(app.output).toEqual([]);
});

it('builds towers of any colours, and none higher than its outline', async () => {
  await open('blocks', 400, 640);
  await carry('tool-2', 'target-0');
  await tap('act-0');
  await expectState({ phase: 0, mistakes: 1, cells: [1, 0, 0] });
  await carry('tool-0', 'target-0');
  await carry('tool-1', 'target-0');
  await expectState({ cells: [2, 0, 0], mistakes: 2, blockColors: [[2, 0], [], []] });
  for (const tower of [1, 1, 1, 2, 2]) await tap(`target-${tower}`);
  await expectState({ cells: [2, 3, 2], mistakes: 2 });
  await tap('act-0');
  await expectState({ phase: 1 });
  expect(app.output).toEqual([]);
});

it('turns the chosen piece with the crank, and lets it slip into its own outline alone', async () => {
  await open('puzzle', 844, 390);
  await tap('tool-1');
  await ready();
  const { x, y } = await control('act-0');
  const way = Array.from({ length: 13 }, (_, i) => {
    const angle = (3.6 * i) / 12 - Math.PI / 2;
    return { x: x + RADIUS * Math.cos(angle), y: y + RADIUS * Math.sin(angle) };
  });
  await app.hand.drag(way, { steps: 1 });
  await expectState({ selected: 1, aux: [0, 1, 0, 0, 0] });
  await carry('tool-1', 'target-2');
  await expectState({ mistakes: 1, cells: [-1, -1, -1, -1, -1] });
  await carry('tool-4', 'target-4');
  await expectState({ mistakes: 1, cells: [-1, -1, -1, -1, 4], aux: [0, 1, 0, 0, 0] });
  expect(app.output).toEqual([]);
});
