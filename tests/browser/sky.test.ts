// The sky games past what the help never does. The weather kitchen stands for what they have in common.

import { expect, it } from 'vitest';
import { checkBudget, turnTablet } from './helpPlayer';
import { openSkyGame } from './skyFixture';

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
it('mixes the weather past wrong and early moves, undo, a call and a turned tablet', async () => {
  const { app, at, tap, carry, becomes } = await openSkyGame<WeatherPlay>(GAME);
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
  const calm = { width: 568, height: 320, settings: { reducedMotion: true } };
  const { app, tap, becomes } = await openSkyGame<WeatherPlay>(GAME, calm);
  await app.hand.frames(2);
  const { geometries } = (await app.state<WeatherPlay>()).memory;
  for (let round = 1; round <= 36; round++) {
    await tap('replay');
    await becomes({ round });
  }
  await app.hand.frames(2);
  await becomes({ memory: { geometries } });
});
