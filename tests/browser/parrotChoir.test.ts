import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { turnTablet } from './helpPlayer';

interface ChoirState {
  round: number;
  lesson: number;
  phase: string;
  step: number;
  mistakes: number;
  perches: (number | null)[];
  tune: number[];
  selected: number;
  savedCreation: boolean;
  cue: string;
}

const GAME = 'g-jungle-choir';
let app: App;
const { open, state, expectState, tap, carry } = childsHand<ChoirState>();
const listen = async () => {
  await tap('listen');
  await app.waitForState<ChoirState>(({ phase }) => phase === 'answer');
};
const sing = async (parrots: readonly number[]) => {
  for (const parrot of parrots) await tap(`bird-${parrot}`);
};

it('teaches its tunes past a call, a wrong note and a turned tablet, and keeps the choir of the child', async () => {
  app = await open(GAME, { width: 844, height: 390 });
  await tap('bird-3');
  await tap('listen');
  await app.hide(true);
  await app.waitForState<ChoirState>(({ phase }) => phase !== 'listen');
  await app.hide(false);

  await listen();
  await sing([0, 3]);
  await app.waitForState<ChoirState>(({ mistakes }) => mistakes === 1);
  await turnTablet(app, 390, 844);
  await expectState({ phase: 'answer', step: 1, cue: 'bird-1' });
  await sing([1, 0]);
  for (const lesson of [1, 2]) {
    await app.waitForState<ChoirState>(({ phase }) => phase === 'ready');
    await expectState({ lesson });
    await listen();
    await sing((await state()).tune);
  }
  await app.waitForState<ChoirState>(({ phase }) => phase === 'arrange');

  // By a drag, and by a tap on the parrot and one on its perch; two that sit change places.
  await carry('bird-2', 'perch-0');
  await app.waitForState<ChoirState>(({ perches }) => perches[0] === 2);
  for (const [perch, parrot] of [0, 1, 3].entries()) {
    await tap(`bird-${parrot}`);
    await tap(`perch-${perch + 1}`);
  }
  await app.waitForState<ChoirState>(({ perches }) => String(perches) === '2,0,1,3');
  await carry('bird-3', 'perch-0');
  await app.waitForState<ChoirState>(({ perches }) => String(perches) === '3,0,1,2');

  await tap('perform');
  await app.waitForState<ChoirState>(({ phase }) => phase === 'free');
  await expect.poll(() => app.sticker(GAME)).toBe(true);
  await app.keepPlaying();
  await app.reload();
  await app.open(GAME);
  await expectState({ phase: 'free', perches: [3, 0, 1, 2], savedCreation: true });
  await tap('again');
  await app.waitForState<ChoirState>(({ round }) => round === 1);
  await expectState({ phase: 'ready', lesson: 0, tune: [1, 2, 1], cue: 'listen' });
});
