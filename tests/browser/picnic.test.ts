import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface PicnicState {
  round: number;
  opened: boolean[];
  cut: boolean[];
  bowls: number[][];
  served: boolean[];
  eating: number | null;
  mistakes: number;
  done: boolean;
  selected: string;
  carrying: boolean;
}

const GAME = 'g-jungle-picnic';
let app: App;
const { open, state, expectState, control, tap, carry } = childsHand<PicnicState>();

it('is served past wrong moves, a second finger, a call and a turned tablet', async () => {
  app = await open(GAME, { width: 640, height: 400 });

  // Wrapped fruit cannot be cut. The chosen knife unwraps it first, then cuts; carried there, it cuts as well.
  await carry('divider', 'fruit-0');
  await expectState({ opened: [false, false, false], mistakes: 0 });
  await tap('divider', 'fruit-0', 'fruit-0', 'fruit-1', 'fruit-2');
  await expectState({ opened: [true, true, true], cut: [true, false, false] });
  await carry('divider', 'fruit-1');
  await carry('divider', 'fruit-2');
  await expectState({ cut: [true, true, true], selected: '' });

  // A fruit that the toucan does not want stays on its board.
  await carry('portion-2-0', 'bowl-0');
  await expectState({ bowls: [[], [], []], mistakes: 1 });
  await carry('portion-0-0', 'bowl-0', { lift: false });
  await app.hand.tap(await control('portion-1-0'), 1);
  await expect.poll(async () => (await state()).carrying).toBe(true);
  await app.hand.up();
  await tap('portion-1-0', 'bowl-0');
  await expectState({ bowls: [[0, 1], [], []], selected: '', mistakes: 1 });

  // Another toucan shakes its head. A call takes the bowl out of the hand.
  await carry('bowl-0', 'bird-2');
  await carry('bowl-0', 'bird-0', { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ eating: null, served: [false, false, false], mistakes: 1 });

  // A piece that was chosen before does not keep the bowl from its toucan.
  await tap('portion-2-0');
  await carry('bowl-0', 'bird-0');
  await turnTablet(app, 400, 640);
  await app.waitForState<PicnicState>(({ served }) => served[0]);
  await expectState({ bowls: [[], [], []], selected: '' });

  await playByHelp(app, GAME);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, done: false, opened: [false, false, false], mistakes: 0 });
});
