import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { turnTablet } from './helpPlayer';

interface ConcertState {
  mode: string;
  round: number;
  lesson: number;
  step: number;
  mistakes: number;
  ensemble: number;
  tune: number[];
  cue: string;
  audio: { pending: number };
}

const ID = 'g-underwater-orchestra';
let app: App;
const { open, state, expectState } = childsHand<ConcertState>();
const tap = async (name: string) => app.hand.tap(await app.control(`${ID}-${name}`));
const listen = async () => {
  await tap('listen');
  await app.waitForState<ConcertState>(({ mode }) => mode === 'repeat');
};
const play = async (notes: readonly number[]) => {
  for (const note of notes) await tap(`instrument-${note}`);
};

it('teaches its tunes past a call, a wrong note and a turned tablet, and forgets the old tune on "again"', async () => {
  app = await open(ID, { width: 844, height: 390 });
  // The first tune begins by itself.
  await app.waitForState<ConcertState>(({ mode }) => mode === 'listen');
  await app.hide(true);
  await expectState({ mode: 'ready', cue: 'listen', audio: { pending: 0 } });
  await app.hide(false);

  await listen();
  await play([3, 0]);
  await expectState({ step: 1, mistakes: 1, cue: 'instrument-1' });
  await turnTablet(app, 390, 844);
  await expectState({ mode: 'repeat', step: 1, cue: 'instrument-1' });
  await play([1, 0]);
  await app.waitForState<ConcertState>(({ mode }) => mode === 'ready');
  await expectState({ lesson: 1, ensemble: 1, cue: 'listen' });
  await tap('player-0');

  for (const learnt of [2, 3]) {
    await listen();
    await play((await state()).tune);
    await app.waitForState<ConcertState>(({ mode }) => mode === 'ready' || mode === 'free');
    await expectState({ ensemble: learnt });
  }
  await expectState({ mode: 'free', cue: 'again' });
  await expect.poll(() => app.sticker(ID)).toBe(true);
  await app.keepPlaying();
  await tap('listen');
  await expect.poll(async () => (await state()).audio.pending).toBeGreaterThan(0);
  await tap('again');
  await expectState({ round: 1, mode: 'ready', ensemble: 0, audio: { pending: 0 } });
});
