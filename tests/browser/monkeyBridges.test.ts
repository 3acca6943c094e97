import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface BridgeState {
  round: number;
  planks: (number | null)[];
  fastened: boolean[][];
  phase: string;
  distance: number;
  mistakes: number;
  selected: string;
  cue: string;
  completed: boolean;
  gapSizes: number[];
}

const GAME = 'g-jungle-bridges';
let app: App;
const { open, expectState, control, tap, carry } = childsHand<BridgeState>();

it('is built past planks that do not fit, a second finger, a call, an early monkey and a turned tablet', async () => {
  app = await open(GAME, { width: 844, height: 390 });

  // A plank that is too long comes home; a second finger does not disturb the one that carries.
  await carry('plank-2', 'gap-0');
  await expectState({ planks: [null, null, null], mistakes: 1, selected: '' });
  await carry('plank-0', 'gap-0', { lift: false });
  await app.hand.tap(await control('guide'), 1);
  await expectState({ phase: 'build' });
  await app.hand.up();
  await expectState({ planks: [0, null, null] });

  // A call takes the plank out of the hand.
  await carry('plank-1', 'gap-1', { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ planks: [0, null, null], mistakes: 1, selected: '' });

  // By taps: the plank, then its gap. One knock fastens both ends.
  await tap('plank-1');
  await expectState({ selected: 'plank-1', cue: 'gap-1' });
  await tap('gap-2');
  await expectState({ selected: '', mistakes: 2 });
  await tap('plank-1', 'gap-1', 'fasten-0-1');
  await expectState({
    planks: [0, 1, null],
    fastened: [
      [true, true],
      [false, false],
      [false, false],
    ],
  });

  // Called too early, the monkey waits before the gap, also on a tablet that is turned meanwhile.
  await tap('guide');
  await turnTablet(app, 390, 844);
  await app.waitForState<BridgeState>(({ phase }) => phase === 'wait');
  await expectState({ distance: 1.15, mistakes: 3, completed: false });
  await carry('mallet', 'fasten-1-0');
  await carry('plank-2', 'gap-2');
  await tap('mallet');
  await expectState({ cue: 'fasten-2-0' });
  await tap('fasten-2-0', 'guide');
  await app.waitForState<BridgeState>(({ phase }) => phase === 'done');
  await expect.poll(() => app.sticker(GAME), { timeout: 20_000 }).toBe(true);
  await expectState({ mistakes: 3 });
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, phase: 'build', distance: 0, gapSizes: [3, 1, 2] });
  await playByHelp(app, GAME, {
    until: (({ phase }: BridgeState) => phase === 'done') as (state: never) => boolean,
  });
});
