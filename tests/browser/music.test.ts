import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { turnTablet } from './helpPlayer';

interface MusicState {
  mode: string;
  position: number;
  round: number;
  mistakes: number;
  held: number[];
  recording: boolean;
  recorded: { note: number; voice: number }[];
  playing: boolean;
  lastNote: number;
  playedCount: number;
  voice: number;
}

let app: App;
const { open, state, expectState, says } = childsHand<MusicState>();
const key = (note: number) => app.control(`piano-key-${note}`);
const tap = async (...names: string[]) => {
  for (const name of names) await app.hand.tap(await app.control(name));
};
const childsTurn = () => app.waitForState<MusicState>(({ mode }) => mode === 'repeat');
const call = async () => {
  await app.hide(true);
  await app.hide(false);
};

it('teaches three tunes past wrong notes, a resting finger, a turned tablet and a call', async () => {
  app = await open('music', { width: 640, height: 400, calm: true });
  await says('Touch the piano. Open the book to play with the fairies.');
  await tap('music-lesson');
  // While the fairies play, the child's keys are silent. None of them plays the fourth key.
  await tap('piano-key-3', 'music-lesson');
  await app.waitForState<MusicState>(({ held }) => held.length === 1);
  expect((await state()).lastNote).not.toBe(3);
  await call();
  await expectState({ mode: 'free', held: [] });

  // After the tablet was turned, the tune starts again.
  await tap('music-lesson');
  await turnTablet(app, 400, 640);
  await expectState({ mode: 'listen' });
  await childsTurn();
  await tap('piano-key-5', 'piano-key-1', 'music-fairy-4');
  await expectState({ mistakes: 3, position: 0 });
  await says('That was a different note. Try the glowing key.');
  await app.hand.down(await key(0));
  await app.hand.tap(await app.control('music-fairy-2'), 1);
  await call();
  await turnTablet(app, 640, 400);
  await expectState({ mode: 'repeat', position: 2, held: [] });
  await app.hand.up();
  await tap('piano-key-9');
  await expectState({ mode: 'won', round: 1, held: [] });

  await tap('music-lesson');
  await childsTurn();
  // The keyboard's letters play, too, but not in a shortcut.
  await app.page.keyboard.press('Control+s');
  await expectState({ position: 0, mistakes: 3 });
  for (const letter of 'sgda') await app.page.keyboard.press(letter);
  await expectState({ round: 2 });
  await tap('music-lesson');
  await childsTurn();
  await tap(...[4, 2, 3, 1].map(fairy => `music-fairy-${fairy}`));
  expect(await app.sticker('music')).toBe(false);
  await tap('music-fairy-0');
  await expect.poll(() => app.sticker('music')).toBe(true);
  await app.keepPlaying();
  await says('Three lovely tunes! The tree is singing.');
});

it('records what all fingers play, keeps it where nothing can be saved, and plays it back', async () => {
  app = await open('music', { width: 640, height: 400, calm: true });
  await tap('music-play-recording');
  await says('Touch the red button to record a little tune.');
  await app.fillStorage();
  await tap('music-record');
  await app.hand.down(await key(0), 0);
  await app.hand.drag([await key(4), await key(5), await key(7)], { finger: 1, lift: false });
  await expectState({ held: [0, 7] });
  // A held key stays down until every finger has left it.
  await app.hand.drag([await key(0)], { finger: 2, lift: false });
  await app.hand.up(0);
  await expectState({ held: [0, 7] });
  await app.hand.up(2);
  await app.hand.up(1);
  await tap('music-voice', 'music-fairy-4');
  const notes = [0, 4, 5, 7, 0, 9];
  await expectState({ recorded: notes.map(note => ({ note })) });
  await says('Recording… play any keys. 6/64');

  await turnTablet(app, 400, 640);
  await expectState({ recording: false, voice: 1 });
  await tap('music-play-recording');
  await app.waitForState<MusicState>(({ held }) => held.length > 0);
  await call();
  await expectState({ playing: false, held: [] });
  await says('Your tune is ready. Touch the little play arrow.');

  const before = (await state()).playedCount;
  await tap('music-play-recording');
  await app.waitForState<MusicState>(({ playing }) => !playing);
  const after = await state();
  expect(after.playedCount - before).toBe(notes.length);
  expect(after.recorded.map(({ note }) => note)).toEqual(notes);
});
