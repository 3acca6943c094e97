import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { Point } from './hand';
import type { App } from './harness';
import { playByHelp, turnTablet } from './helpPlayer';

interface PirateState {
  phase: string;
  voyage: number;
  ammo: number;
  hitCount: number;
  coins: number;
  aimed: boolean;
  gulls: { calm: boolean; inSight: boolean }[];
}

let app: App;
const { open, state, expectState, says } = childsHand<PirateState>();
const rest = () => app.waitForState<PirateState>(({ phase }) => phase !== 'flying' && phase !== 'collecting');
const cannon = () => app.control('pirate-cannon');

/** Somewhere over the sea, away from every boat and gull. */
async function openWater(): Promise<Point> {
  const { width, height } = app.page.viewportSize()!;
  const targets = (await app.controls()).filter(({ name }) => name !== 'pirate-cannon');
  const distance = (spot: Point) =>
    Math.min(...targets.map(({ x, y }) => Math.hypot(x - spot.x, y - spot.y)));
  const spots = [0.18, 0.3, 0.42].flatMap(part =>
    Array.from({ length: 12 }, (_, index) => ({ x: (width * (index + 0.5)) / 12, y: height * part })),
  );
  return spots.reduce((best, spot) => (distance(spot) > distance(best) ? spot : best));
}

/** The boats sail on while the child aims: at the last moment the finger leaves them once more. */
async function fireAtWater(): Promise<void> {
  await app.hand.drag([await cannon(), await openWater()], { steps: 2, lift: false });
  await app.hand.move(await openWater());
  await app.hand.up();
  await rest();
}

async function fireAtBoat(): Promise<void> {
  await app.page.waitForFunction(() => __island.game()?.scene.getScenes(true)[0].helpMove?.());
  const boat = await app.page.evaluate(() => __island.game()?.scene.getScenes(true)[0].helpMove?.()?.from);
  await app.hand.tap(await app.control(String(boat)));
}

/** On a slow machine a boat may have sailed on when the finger comes. */
async function hitBoat(whileFlying: () => Promise<unknown>): Promise<void> {
  const { hitCount } = await state();
  for (let tries = 3; tries > 0 && (await state()).hitCount === hitCount; tries--) {
    await fireAtBoat();
    await whileFlying();
    await rest();
  }
}

it.each([
  [true, 'calm'],
  [false, 'lively'],
])('wins past wrong moves, a second finger, a turned tablet and a call (calm: %s)', async calm => {
  app = await open('pirate', { width: 640, height: 400, calm });
  await says('Drag from the cannon, or tap a target.');
  await app.hand.tap(await openWater());
  const gun = await cannon();
  await app.hand.drag([gun, { x: gun.x + 7, y: gun.y }], { steps: 1 });
  await expectState({ phase: 'ready', ammo: 14 });

  await app.hand.drag([gun, await openWater()], { steps: 3, lift: false });
  await app.hand.tap({ x: 40, y: 380 }, 1);
  await expectState({ phase: 'aiming', aimed: true, ammo: 14 });
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ phase: 'ready', aimed: false, ammo: 14 });
  await fireAtWater();
  await expectState({ ammo: 13, hitCount: 0 });
  await says('Splish! Try a little closer to a target.');
  const label = await app.page.getAttribute('#game > canvas:last-of-type', 'aria-label');
  expect(label).toBe('Splish! Try a little closer to a target. Cannonballs left: 13');

  // A ball in the air still meets its boat after a turn, and after a while away.
  await hitBoat(() => turnTablet(app, 400, 640));
  await expectState({ hitCount: 1, coins: 1 });
  await hitBoat(async () => {
    await app.hide(true);
    await app.pass(1500);
    await app.hide(false);
  });
  await expectState({ hitCount: 2, coins: 2 });

  await playByHelp(app, 'pirate');
  await app.keepPlaying();
  await app.waitForState<PirateState>(({ phase }) => phase === 'won');
  await app.hand.tap(await replay());
  await app.waitForState<PirateState>(({ voyage }) => voyage === 1);
  await expectState({ phase: 'ready', ammo: 14, hitCount: 0, coins: 0 });
});

/** It comes when the reward has gone. */
async function replay(): Promise<Point> {
  await app.page.waitForFunction(() =>
    __island
      .game()
      ?.scene.getScenes(true)[0]
      .children.list.some(({ name }) => name === 'pirate-replay'),
  );
  const { width, height } = app.page.viewportSize()!;
  return { x: width / 2, y: height - 76 };
}

async function gullInSight(): Promise<Point> {
  await app.waitForState<PirateState>(({ gulls }) => gulls.some(({ inSight }) => inSight));
  return (await app.controls()).find(({ name }) => name.startsWith('pirate-seagull'))!;
}

it('frightens a gull, ends a voyage without a ball left, and sails again', async () => {
  app = await open('pirate', { width: 400, height: 640 });
  const startled = () => app.waitForState<PirateState>(({ gulls }) => gulls.some(({ calm }) => !calm), 4000);
  // On a slow machine a gull may have flown on when the finger comes.
  for (let tries = 4; tries > 0; tries--) {
    await app.hand.tap(await gullInSight());
    const hit = await startled().then(
      () => true,
      () => false,
    );
    await rest();
    if (hit) break;
    expect(tries).toBeGreaterThan(1);
  }
  while ((await state()).ammo > 0) await fireAtWater();
  await expectState({ phase: 'round-over', ammo: 0 });
  await says('Your voyage is complete. Sail again.');
  await app.hand.tap(await replay());
  await app.waitForState<PirateState>(({ voyage }) => voyage === 1);
  expect(await app.sticker('pirate')).toBe(false);
});
