import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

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
const state = () => app.state<ConcertState>();
const expectState = (expected: object) => expect.poll(state).toMatchObject(expected);
const tap = async (name: string) => app.hand.tap(await app.control(`${ID}-${name}`));
const listen = async () => {
  await tap('listen');
  await app.waitForState<ConcertState>(({ mode }) => mode === 'repeat');
};
const play = async (notes: readonly number[]) => {
  for (const note of notes) await tap(`instrument-${note}`);
};

it('teaches its tunes past a call, a wrong note and a turned tablet, and forgets the old tune on "again"', async () => {
  app = await openToPlay(ID, { width: 844, height: 390 });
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
    expect((await state()).ensemble).toBe(learnt);
  }
  await expectState({ mode: 'free', cue: 'again' });
  expect(await app.sticker(ID)).toBe(true);
  await app.keepPlaying();
  await tap('listen');
  expect((await state()).audio.pending).toBeGreaterThan(0);
  await tap('again');
  await expectState({ round: 1, mode: 'ready', ensemble: 0, audio: { pending: 0 } });
});
