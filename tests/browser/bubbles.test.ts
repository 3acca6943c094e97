import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { Point } from './hand';
import type { App } from './harness';
import { checkBudget, playByHelp, turnTablet } from './helpPlayer';

interface BubblesState {
  phase: string;
  outcome: string;
  wave: number;
  mistakes: number;
  homeCount: number;
  armed: boolean;
  selected: number | null;
  completed: boolean;
  friends: { kind: number; bubbled: boolean; home: boolean; world: number[] }[];
}

let app: App;
const { open, state, expectState } = childsHand<BubblesState>();
const says = (text: string) =>
  expect.poll(() => app.page.getAttribute('#game > canvas:last-of-type', 'aria-label')).toBe(text);
const ready = () => app.waitForState<BubblesState>(({ phase }) => phase === 'ready');
const tap = async (...names: string[]) => {
  for (const name of names) await app.hand.tap(await app.control(name));
};
const wrapped = async () => (await state()).friends.map(({ bubbled }) => bubbled);

it('brings six friends home past wrong moves, a resting finger, a turned tablet and a call', async () => {
  app = await open('bubbles', { width: 640, height: 400 });
  await says('Pick up the wand and brush a friend. Or tap the wand, then a friend.');
  await tap('bubble-0');
  await expectState({ outcome: 'needs-wand', mistakes: 0 });
  await says('Use the bubble wand first.');

  // By taps: the wand, a friend, its bubble, a wrong home, then the right one.
  await tap('bubble-wand', 'bubble-0');
  await expectState({ outcome: 'wrapped', armed: true });
  await tap('bubble-0', 'bubble-home-2');
  await expectState({ outcome: 'wrong-home', mistakes: 1, homeCount: 0 });
  await ready();
  await tap('bubble-0', 'bubble-home-0');
  await expectState({ outcome: 'rescued', homeCount: 1, selected: null });
  await ready();

  // One stroke of the wand blows a bubble around all others, while another finger rests.
  const others = await Promise.all([1, 2, 5, 4, 3].map(index => app.control(`bubble-${index}`)));
  await app.hand.down({ x: 330, y: 390 }, 1);
  await app.hand.drag([await app.control('bubble-wand'), ...others], { steps: 1 });
  await app.hand.up(1);
  await expect.poll(wrapped).toEqual([true, true, true, true, true, true]);
  await checkBudget(app, 'bubbles');

  // Dropped in open water it swims back.
  const bubble = await app.control('bubble-2');
  const water: Point = { x: bubble.x - 70, y: bubble.y - 20 };
  await app.hand.drag([bubble, water]);
  await expectState({ outcome: 'returned', mistakes: 2, phase: 'swimming-home' });
  await ready();

  // A call takes the bubble from the finger, and a friend on its way goes on after the call.
  await app.hand.drag([await app.control('bubble-2'), water], { lift: false });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ outcome: 'cancelled', armed: false, homeCount: 1, mistakes: 2 });
  await app.hand.drag([await app.control('bubble-2'), await app.control('bubble-home-2')]);
  await app.hide(true);
  await app.hide(false);
  await ready();
  const places = (await state()).friends.flatMap(({ world }) => world);
  expect(places.every(Number.isFinite)).toBe(true);

  await turnTablet(app, 400, 640);
  await expect.poll(wrapped).toEqual([true, true, true, true, true, true]);
  await expectState({ homeCount: 2, mistakes: 2 });
  for (const friend of [1, 3, 4]) {
    const { kind } = (await state()).friends[friend];
    await app.hand.drag([await app.control(`bubble-${friend}`), await app.control(`bubble-home-${kind}`)]);
  }
  await ready();
  expect(await app.sticker('bubbles')).toBe(false);
  await app.hand.drag([await app.control('bubble-5'), await app.control('bubble-home-2')]);
  await expectState({ homeCount: 6, completed: false });
  await app.waitForState<BubblesState>(({ completed }) => completed);
  await expect.poll(() => app.sticker('bubbles')).toBe(true);
  await app.keepPlaying();

  // A won reef stays won on a turned tablet; its shell brings new friends.
  await turnTablet(app, 640, 400);
  await says('All six friends are home. Tap the shell for a new reef.');
  await tap('bubbles-replay');
  await app.waitForState<BubblesState>(({ wave, completed }) => wave === 1 && !completed);
  await expectState({ homeCount: 0, mistakes: 0 });
  await playByHelp(app, 'bubbles', { until: ({ completed }: BubblesState) => completed });
});
