import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { playByHelp, turnTablet } from './helpPlayer';

interface NurseryState {
  round: number;
  plants: (number | null)[];
  shade: boolean[];
  moisture: number[];
  growth: number[];
  harvested: boolean[];
  mistakes: number;
  done: boolean;
  selected: string;
  savedCreation: boolean;
  completed: boolean;
  cue: string;
  carrying: boolean;
}

const GAME = 'g-jungle-nursery';
const { open, state, expectState, control, tap, carry } = childsHand<NurseryState>();

it('grows an orchid by drags and taps, past wrong moves, a second finger, a call and a turned tablet', async () => {
  const app = await open(GAME, { width: 844, height: 390 });
  await carry('butterfly', 'pot-0');
  await app.waitForState<NurseryState>(({ mistakes }) => mistakes === 1);

  await tap('plant-2');
  await app.waitForState<NurseryState>(({ selected }) => selected === 'plant-2');
  await tap('pot-0');
  await app.waitForState<NurseryState>(({ plants }) => plants[0] === 2);
  await tap('shade-0');
  await app.waitForState<NurseryState>(({ shade }) => shade[0]);

  // The can works while it is held, whatever the other hand does; a call takes it away, and the soil stays wet.
  await carry('mist', 'pot-0', { lift: false });
  await app.hand.tap(await control('basket'), 1);
  await app.waitForState<NurseryState>(({ moisture }) => moisture[0] > 0.1);
  await app.hide(true);
  const { moisture } = await state();
  expect(moisture[0]).toBeGreaterThan(0.1);
  await app.pass(300);
  await app.hide(false);
  await app.hand.up();
  await expectState({ moisture, selected: '', carrying: false });

  await turnTablet(app, 390, 844);
  await expectState({ plants: [2, null, null], moisture, mistakes: 1 });
  // A bud stays on its stem.
  await carry('bloom-0', 'basket');
  await app.waitForState<NurseryState>(({ mistakes }) => mistakes === 2);
  await tap('mist');
  await tap('pot-0');
  await tap('butterfly');
  await tap('bloom-0');
  await app.waitForState<NurseryState>(({ growth }) => growth[0] === 1);
  await carry('bloom-0', 'basket');
  await app.waitForState<NurseryState>(({ harvested }) => harvested[0]);
});

it('keeps the finished garden until the child grows a new one', async () => {
  const app = await open(GAME, { width: 640, height: 400 });
  await playByHelp(app, GAME);
  await app.keepPlaying();
  const { plants } = await state();
  await app.reload();
  await app.open(GAME);
  await app.waitForState<NurseryState>(({ cue }) => cue === 'again');
  await expectState({ round: 0, plants, done: true, savedCreation: true, completed: true });
  await tap('again');
  await app.waitForState<NurseryState>(({ round }) => round === 1);
  await app.back();
  await app.open(GAME);
  await expectState({ round: 0, done: false, plants: [null, null, null] });
});
