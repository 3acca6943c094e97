import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { checkBudget, playByHelp, turnTablet } from './helpPlayer';

interface OrchardPlay {
  round: number;
  phase: number;
  step: number;
  slots: number[];
  values: number[];
  done: boolean;
  listens: boolean;
  holding: boolean;
  flying: boolean;
  chosen: string | null;
}

let app: App;
const { open, expectState, control, tap } = childsHand<OrchardPlay>();
const free = () => app.waitForState<OrchardPlay>(({ listens, flying }) => listens && !flying);

/** Circles round a wheel's middle, two full turns and a little more. */
async function turn(wheel: string, turns = 2.2): Promise<void> {
  const { x, y } = await control(wheel);
  const around = Array.from({ length: Math.ceil(8 * turns) + 1 }, (_, part) => ({
    x: x + 26 * Math.cos((part * Math.PI) / 4),
    y: y + 26 * Math.sin((part * Math.PI) / 4),
  }));
  await app.hand.drag(around, { steps: 1 });
}

it('waters past the wrong gate, a second finger, a call and a turned tablet', async () => {
  const key = 'g-orchard-streams';
  app = await open(key, { width: 640, height: 480 });
  // Nothing is open: the pump runs, and nobody is watered.
  await turn('pump');
  await expectState({ values: [0, 0, 0, 0, 0, 0, 0, 0], step: 0 });
  await tap('gate-0');
  await turn('pump');
  await expectState({ slots: [1, -1, -1], step: 0 });
  // The right one shuts the other, by a turn as well as by a tap.
  await turn('gate-2', 0.5);
  await expectState({ slots: [0, -1, 1] });

  // Another finger neither helps nor hinders, and a call takes the pump out of the child's hand.
  const pump = await control('pump');
  await app.hand.down(pump);
  await app.hand.tap(await control('gate-1'), 1);
  await expectState({ holding: true, slots: [0, -1, 1] });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ holding: false, step: 0 });

  await turnTablet(app, 360, 640);
  await turn('pump');
  await expectState({ step: 1, slots: [0, -1, 1], values: [0, 0, 1, 0, 0, 0, 0, 0] });
  await free();
  await playByHelp(app, key);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, step: 0, done: false });
  expect(app.output).toEqual([]);
});

it('presses cider past half-done work, a second finger, a call and a turned tablet', async () => {
  const key = 'g-orchard-cider';
  app = await open(key, { width: 640, height: 480 });
  const apple = await control('apple-1');
  const scrub = (at: { x: number; y: number }, strokes: number) =>
    app.hand.drag(
      Array.from({ length: strokes + 1 }, (_, stroke) => ({ x: at.x + (stroke % 2 ? 20 : -20), y: at.y })),
      { steps: 2 },
    );
  await scrub(apple, 2);
  await app.waitForState<OrchardPlay>(({ values }) => values[1] > 0.3 && values[1] < 0.8);
  await scrub(apple, 4);
  await expectState({ values: [0, 1, 0, 0, 0, 0, 0, 0] });
  await playByHelp(app, key, { until: ({ phase }: OrchardPlay) => phase === 1 });

  // A drop beside the press brings the apple home, and so does a call.
  const hopper = await control('hopper');
  const first = await control('apple-0');
  await app.hand.drag([first, { x: first.x, y: first.y + 60 }]);
  await free();
  await app.hand.drag([first, hopper], { lift: false });
  await expectState({ holding: true });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ holding: false, flying: false, slots: [-1, -1, -1] });

  await turnTablet(app, 360, 640);
  await tap('apple-2');
  await expectState({ chosen: 'apple-2' });
  await tap('hopper');
  await expectState({ slots: [-1, -1, 0] });
  await playByHelp(app, key, { until: ({ phase, listens }: OrchardPlay) => phase === 3 && listens });

  // The bottle keeps what it got, and another finger closes no tap.
  await app.hand.down(await control('tap'));
  await app.hand.tap({ x: 60, y: 560 }, 1);
  await app.page.waitForTimeout(600);
  await app.hand.up();
  await app.waitForState<OrchardPlay>(({ values }) => values[4] > 0.2);
  await checkBudget(app, key);
  await playByHelp(app, key);
  await expectState({ values: [1, 1, 1, 1, 0.9, 0.9, 0, 0], done: true });
  expect(app.output).toEqual([]);
});
