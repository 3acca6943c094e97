import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { turnTablet } from './helpPlayer';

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
const { open, state, expectState, tap, carry } = childsHand<PearlState>();

it('threads a necklace past wrong pearls, a call and a turned tablet, and keeps it in the gallery', async () => {
  const app = await open(ID, { width: 844, height: 390 });
  await tap('pattern-2', 'clam-1', 'clam-2');
  await expectState({ phase: 'thread', pattern: 2, cue: 'pearl-1-0' });

  await carry('pearl-1-0', 'clam-0');
  await expectState({ beads: [], mistakes: 0, selected: '' });
  await carry('pearl-2-1', 'slot-0');
  await expectState({ beads: [], mistakes: 1 });
  await tap('pearl-1-0');
  await expectState({ selected: 'pearl-1-0', cue: 'slot-0' });
  await tap('slot-0');
  await expectState({ beads: [{ color: 1, shape: 0 }] });

  await carry('pearl-2-1', 'slot-1', { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ selected: '', cue: 'pearl-2-1' });
  await carry('pearl-2-1', 'slot-1');
  await turnTablet(app, 390, 844);
  await carry('pearl-1-0', 'slot-2');
  await carry('pearl-2-1', 'slot-3');
  await expectState({ phase: 'present' });

  await tap('wearable', 'undo');
  await expectState({ phase: 'thread', selected: '', cue: 'pearl-2-1' });
  await carry('pearl-2-1', 'slot-3');
  await tap('wearable', 'friend');
  await app.waitForState<PearlState>(({ phase }) => phase === 'done');
  await expect.poll(() => app.sticker(ID)).toBe(true);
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
