import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface PearlState {
  phase: string;
  round: number;
  pattern: number | null;
  beads: { color: number; shape: number }[];
  mistakes: number;
  selected: string;
  cue: string;
  designs: { pattern: number; friend: number }[];
}

const ID = 'g-underwater-pearls';
const state = () => app.state<PearlState>();
const expectState = (expected: object) => expect.poll(state).toMatchObject(expected);
const control = (name: string) => app.control(`${ID}-${name}`);
const tap = async (...names: string[]) => {
  for (const name of names) await app.hand.tap(await control(name));
};
const carry = async (from: string, to: string, lift = true) =>
  app.hand.drag([await control(from), await control(to)], { steps: 3, lift });

it('threads a necklace past wrong pearls, a call and a turned tablet, and keeps it in the gallery', async () => {
  app = await openToPlay(ID, { width: 844, height: 390 });
  await tap('pattern-2', 'clam-1', 'clam-2');
  await expectState({ phase: 'thread', pattern: 2, cue: 'pearl-1-0' });

  await carry('pearl-1-0', 'clam-0');
  await expectState({ beads: [], mistakes: 0, selected: '' });
  await carry('pearl-2-1', 'slot-0');
  await expectState({ beads: [], mistakes: 1 });
  await tap('pearl-1-0');
  await expectState({ selected: 'pearl-1-0', cue: 'slot-0' });
  await tap('slot-0');
  expect((await state()).beads).toEqual([{ color: 1, shape: 0 }]);

  await carry('pearl-2-1', 'slot-1', false);
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ selected: '', cue: 'pearl-2-1' });
  await carry('pearl-2-1', 'slot-1');
  await turnTablet(app, 390, 844);
  await carry('pearl-1-0', 'slot-2');
  await carry('pearl-2-1', 'slot-3');
  expect((await state()).phase).toBe('present');

  await tap('wearable', 'undo');
  await expectState({ phase: 'thread', selected: '', cue: 'pearl-2-1' });
  await carry('pearl-2-1', 'slot-3');
  await tap('wearable', 'friend');
  await app.waitForState<PearlState>(({ phase }) => phase === 'done');
  expect(await app.sticker(ID)).toBe(true);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, phase: 'choose', beads: [], cue: 'pattern-1' });

  await app.reload();
  await app.open(ID);
  await tap('gallery');
  const [saved] = (await state()).designs;
  expect(saved).toMatchObject({ pattern: 2, friend: 0 });
  await expectState({ phase: 'done', pattern: 2, cue: 'again' });
});
