import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface FerryState {
  round: number;
  seats: (number | null)[];
  route: number | null;
  phase: string;
  distance: number;
  mistakes: number;
  selected: number;
  cue: string;
}

const GAME = 'g-jungle-ferry';
let app: App;
const { open, expectState, control, tap, carry } = childsHand<FerryState>();
/** Pushes the tiller aside, far off its place. */
const steer = async (pixels: number) => {
  const { x, y } = await control('tiller');
  await app.hand.drag(
    [
      { x, y },
      { x: x + pixels, y },
    ],
    { steps: 3 },
  );
};

it('brings three friends down the river past a sleeper, a call, the log and a turned tablet', async () => {
  app = await open(GAME, { width: 844, height: 390 });

  await carry('friend-3', 'seat-0');
  await expectState({ seats: [null, null, null], mistakes: 1, selected: -1 });

  // A call takes a friend out of the hand; a second finger does not.
  await carry('friend-0', 'seat-0', { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ seats: [null, null, null], selected: -1 });
  await carry('friend-0', 'seat-0', { lift: false });
  await app.hand.tap(await control('route-0'), 1);
  await app.hand.up();
  await expectState({ seats: [0, null, null], route: null });

  // By taps: a friend, then its seat; a tap on a taken seat sends its guest back.
  await tap('friend-1');
  await expectState({ selected: 1, cue: 'seat-1' });
  await tap('seat-2');
  await expectState({ seats: [0, null, 1], selected: -1 });
  await tap('seat-0');
  await expectState({ seats: [null, null, 1], cue: 'friend-0' });
  await carry('friend-0', 'seat-1');
  await carry('friend-2', 'seat-0');
  await expectState({ seats: [2, 0, 1], cue: 'route-1' });

  // The tiller may leave the finger's way: the slide alone counts. A tap changes the branch.
  await steer(160);
  await expectState({ route: 1, cue: 'launch' });
  await tap('tiller');
  await expectState({ route: 0 });
  await tap('launch');
  await turnTablet(app, 390, 844);
  await expectState({ phase: 'wait', distance: 0.42, mistakes: 2, cue: 'route-1' });
  await steer(-90);
  await expectState({ phase: 'wait', route: 0 });
  await tap('route-1');
  await app.waitForState<FerryState>(({ phase }) => phase === 'done');
  await expect.poll(() => app.sticker(GAME), { timeout: 20_000 }).toBe(true);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, phase: 'board', seats: [null, null, null], route: null, mistakes: 0 });
  const done = ({ phase }: FerryState) => phase === 'done';
  await playByHelp(app, GAME, { until: done as (state: never) => boolean });
});
