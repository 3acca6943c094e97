import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { turnTablet } from './helpPlayer';

interface TideState {
  phase: string;
  debris: number[];
  pieces: { cell: number; kind: string; rotation: number }[];
  mistakes: number;
  stopAt: number;
  cue: string;
  round: number;
}

const ID = 'g-underwater-tides';
const { open, expectState, tap, carry } = childsHand<TideState>();

it('brings the turtles home past a call, a wrong piece, an early start and a turned tablet', async () => {
  const app = await open(ID, { width: 844, height: 390 });
  await carry('debris-0', 'basket', { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ debris: [0, 1], cue: 'debris-0' });
  await tap('debris-0');
  await expectState({ cue: 'basket' });
  await tap('basket');
  await carry('debris-1', 'basket');
  await expectState({ debris: [], mistakes: 0 });

  await carry('supply-bend', 'socket-7');
  await tap('release');
  await app.waitForState<TideState>(({ phase }) => phase === 'stopped');
  await expectState({ stopAt: 0, mistakes: 1, cue: 'undo' });
  await tap('undo', 'supply-straight');
  await expectState({ cue: 'socket-7' });
  await tap('socket-7', 'socket-7');
  await expectState({ pieces: [{ cell: 7, kind: 'straight', rotation: 1 }] });
  await tap('socket-7');
  await carry('supply-straight', 'socket-4');
  await carry('supply-straight', 'socket-1');

  await tap('release');
  await turnTablet(app, 390, 844);
  await app.waitForState<TideState>(({ phase }) => phase === 'arrived');
  await expect.poll(() => app.sticker(ID)).toBe(true);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, phase: 'build', debris: [0, 1], pieces: [] });
});
