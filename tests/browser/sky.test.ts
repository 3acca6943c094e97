// The sky games past what the help never does. The weather kitchen stands for what they have in common.

import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { checkBudget, openToPlay, turnTablet } from './helpPlayer';

interface WeatherPlay {
  round: number;
  earned: number;
  mistakes: number;
  selected: string;
  busy: boolean;
  suspended: boolean;
  dragging: { id: string; moved: boolean } | null;
  ingredients: number[];
  mixed: boolean;
  delivered: boolean;
  weatherApplied: boolean;
  memory: { geometries: number };
}

const GAME = 'g-cloud-weather';
let app: App;
afterEach(() => app.close());
afterAll(closeAll);

const at = (piece: string) => app.control(`${GAME}-${piece}`);
const tap = async (piece: string) => app.hand.tap(await at(piece));
const carry = async (piece: string, to: string) =>
  app.hand.drag([await at(piece), await at(to)], { steps: 4 });
const becomes = (state: Partial<WeatherPlay>) =>
  expect.poll(() => app.state<WeatherPlay>(), { timeout: 10_000 }).toMatchObject(state);

it('mixes the weather past wrong and early moves, undo, a call and a turned tablet', async () => {
  app = await openToPlay(GAME, { width: 640, height: 480 });
  await tap('bowl');
  await tap('roof');
  await tap('mix');
  await becomes({ mistakes: 0, ingredients: [], delivered: false, dragging: null });
  await carry('ingredient-2', 'bowl');
  await becomes({ mistakes: 1, ingredients: [] });

  // A tap chooses, another brings it.
  await tap('ingredient-0');
  await becomes({ selected: 'ingredient-0' });
  await tap('bowl');
  await becomes({ ingredients: [0], mistakes: 1 });
  await carry('ingredient-0', 'bowl');
  await becomes({ ingredients: [0], mistakes: 2 });
  await carry('ingredient-1', 'roof');
  await becomes({ ingredients: [0], mistakes: 2 });

  // A call takes the rain out of the hand.
  await app.hand.drag([await at('ingredient-1'), await at('bowl')], { steps: 4, lift: false });
  await becomes({ dragging: { id: 'ingredient-1', moved: true } as WeatherPlay['dragging'] });
  await app.hide(true);
  await app.hand.up();
  await app.hide(false);
  await becomes({ suspended: false, dragging: null, ingredients: [0] });

  await carry('ingredient-1', 'bowl');
  await becomes({ ingredients: [0, 1] });
  await tap('undo');
  await becomes({ ingredients: [0] });
  await turnTablet(app, 360, 640);
  await becomes({ ingredients: [0], mistakes: 2 });
  await carry('ingredient-1', 'bowl');
  await tap('mix');
  await becomes({ mixed: true });
  await checkBudget(app, GAME);

  await tap('weather');
  await tap('roof');
  await becomes({ weatherApplied: true, earned: 1, busy: false });
  // A finished round cannot be taken back.
  expect((await app.controls()).map(({ name }) => name)).not.toContain(`${GAME}-undo`);
  await tap('replay');
  await becomes({ round: 1, earned: 1, ingredients: [], weatherApplied: false });
});

it('keeps nothing of the pieces that it has put away', async () => {
  // With calm motion no bird flies into the picture, and into the count, meanwhile.
  app = await openToPlay(GAME, { width: 568, height: 320, settings: { reducedMotion: true } });
  await app.hand.frames(2);
  const { geometries } = (await app.state<WeatherPlay>()).memory;
  for (let round = 1; round <= 36; round++) {
    await tap('replay');
    await becomes({ round });
  }
  await app.hand.frames(2);
  await becomes({ memory: { geometries } });
});
