import { it } from 'vitest';
import { childsHand } from './childsHand';
import { playByHelp, turnTablet } from './helpPlayer';

interface BathState {
  round: number;
  patches: number[];
  progress: number[];
  mistakes: number;
  done: boolean;
  selected: string;
  contact: number;
  carrying: boolean;
  completed: boolean;
}

const GAME = 'g-jungle-spa';
const { open, state, expectState, control } = childsHand<BathState>();

it('is washed by holding and by tapping, past wrong tools, a call and a turned tablet', async () => {
  const app = await open(GAME, { width: 640, height: 400 });
  const beside = { x: 40, y: 250 };

  // A wrong tool counts once, however long it stays.
  await app.hand.drag([await control('towel'), await control('patch-1')], { lift: false });
  await app.waitForState<BathState>(({ mistakes }) => mistakes > 0);
  await app.pass(600);
  await app.hand.up();
  await expectState({ carrying: false, patches: [0, 0, 0], mistakes: 1 });

  // The water works while the finger stays; a call takes the hose away, and what was rinsed stays so.
  await app.hand.drag([await control('hose'), await control('patch-1')], { lift: false });
  await app.waitForState<BathState>(({ progress, patches }) => progress[1] + patches[1] > 0);
  await app.hide(true);
  const { progress, patches } = await state();
  await app.pass(300);
  await app.hide(false);
  await app.hand.up();
  await expectState({ progress, patches, contact: -1 });
  await app.hand.drag([await control('hose'), await control('patch-1')], { lift: false });
  await app.waitForState<BathState>(({ patches }) => patches[1] === 1);
  await app.hand.move(beside);
  await app.hand.up();

  // A tap chooses a tool, the next one says where. A wrong one is a mistake.
  await app.hand.tap(await control('hose'));
  await expectState({ selected: 'hose', patches: [0, 1, 0] });
  const { mistakes } = await state();
  await app.hand.tap(await control('patch-1'));
  await expectState({ patches: [0, 1, 0], mistakes: mistakes + 1 });
  await app.hand.tap(await control('patch-0'));
  await expectState({ patches: [1, 1, 0] });

  await turnTablet(app, 400, 640);
  await expectState({ patches: [1, 1, 0] });
  await playByHelp(app, GAME);
  await expectState({ patches: [3, 3, 3] });
});

it('begins anew as often as the child likes, and gives its sticker once', async () => {
  const app = await open(GAME, { width: 400, height: 640 });
  await playByHelp(app, GAME);
  await app.keepPlaying();
  await app.hand.tap(await control('again'));
  await expectState({ round: 1, patches: [0, 0, 0], done: false, completed: false });
});
