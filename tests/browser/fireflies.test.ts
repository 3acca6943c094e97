import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface GroveState {
  round: number;
  pattern: number[];
  lit: boolean[];
  selected: number;
  drag: { kind: number; moved: boolean } | null;
  singing: boolean;
  completed: boolean;
  mistakes: number;
  lastResult: string;
  world: { sources: number[][] };
}

let app: App;
const { open, state, expectState, says } = childsHand<GroveState>();
const source = (kind: number) => app.control(`fireflies-source-${kind}`);
const lantern = (index: number) => app.control(`fireflies-lantern-${index}`);
const lit = async () => (await state()).lit.flatMap((on, index) => (on ? [index] : []));

it.each([
  [true, 'calm', { width: 640, height: 400 }],
  [false, 'lively', { width: 400, height: 640 }],
])(
  'wins past wrong moves, a second finger, a turned tablet and a call (calm: %s)',
  async (calm, _, shape) => {
    app = await open('fireflies', { ...shape, calm });
    await says(/^Carry a firefly to the open flower/);
    await app.hand.tap(await lantern(3));
    await expectState({ selected: -1, mistakes: 0 });

    // A flower of another shape, one that has its friend, and none at all.
    await app.hand.drag([await source(2), await lantern(0)]);
    await expectState({ lastResult: 'kind', mistakes: 1, selected: 2 });
    await says(/^That flower has a different shape/);
    await app.hand.tap(await lantern(2));
    await app.hand.drag([await source(2), await lantern(2)]);
    await expectState({ lastResult: 'order', mistakes: 2 });
    await app.hand.drag([await source(1), { x: 30, y: shape.height / 2 }]);
    await expectState({ lastResult: 'outside', mistakes: 2, selected: 1 });
    await expect.poll(lit).toEqual([2]);

    // The rest of the hand neither drops the firefly nor takes another.
    await app.hand.drag([await source(1), await lantern(5)], { lift: false });
    await app.hand.tap({ x: 20, y: shape.height - 20 }, 1);
    await app.hand.tap(await source(0), 1);
    await expectState({ drag: { kind: 1, moved: true } });
    await app.hand.move(await lantern(3));
    await app.hand.up();
    await expect.poll(lit).toEqual([2, 3]);

    // A call takes the firefly out of the hand; it waits on its perch again.
    const home = (await state()).world.sources[0];
    await app.hand.drag([await source(0), await lantern(0)], { lift: false });
    await app.hide(true);
    await expectState({ drag: null, selected: -1 });
    await app.hide(false);
    await app.hand.up();
    await expect.poll(lit).toEqual([2, 3]);
    const fromHome = async () =>
      Math.hypot(...(await state()).world.sources[0].map((at, axis) => at - home[axis]));
    await expect.poll(fromHome).toBeLessThan(0.2);

    await turnTablet(app, shape.height, shape.width);
    await expect.poll(lit).toEqual([2, 3]);
    await playByHelp(app, 'fireflies');
    await expect.poll(lit).toEqual([0, 1, 2, 3, 4, 5]);
  },
);

it('sings when all are home, once more for the mushroom, and lights a new trail for the leaf', async () => {
  app = await open('fireflies', { width: 640, height: 400 });
  await playByHelp(app, 'fireflies');
  await expectState({ completed: true, singing: true });
  await app.keepPlaying();
  await app.waitForState<GroveState>(({ singing }) => !singing);
  await says(/^All six friends are home/);

  // A turned tablet neither wins again nor sings.
  await turnTablet(app, 400, 640);
  await expectState({ completed: true, singing: false });
  await app.hand.tap(await app.control('fireflies-listen'));
  await expectState({ singing: true });
  await app.hide(true);
  await app.hide(false);
  await expectState({ singing: false });

  await app.hand.tap(await app.control('fireflies-replay'));
  await app.waitForState<GroveState>(({ round }) => round === 1);
  await expectState({
    completed: false,
    pattern: [2, 0, 1, 2, 1, 0],
    lastResult: 'replay',
  });
  await expect.poll(lit).toEqual([]);
});
