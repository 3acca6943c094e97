import { afterEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import type { PirateAim } from '../../src/activities/pirateImmersiveScene/aim';
import type { Fleet } from '../../src/activities/pirateImmersiveScene/fleet';
import type { Flock } from '../../src/activities/pirateImmersiveScene/gulls';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { ChildsHand } from './childsHand';
import { awaitMove } from './helpPlayer';
import type { Point } from './openGame';

interface PirateState {
  phase: string;
  ammo: { remaining: number };
  hitCount: number;
  cueVisible: boolean;
  gulls: { reacting: boolean; inSight: boolean }[];
  targets: { bow: number[]; stern: number[]; pose: { heading: number } }[];
}

interface PirateScene {
  stage: ActivityStage;
  fleet: Fleet;
  flock: Flock;
  shot: PirateAim;
}

let child: ChildsHand;
afterEach(() => child.game.close());

const state = () => child.state as PirateState;
const until = (holds: () => boolean) => {
  for (let looks = 600; looks > 0 && !holds(); looks--) child.game.run(50);
  expect(holds()).toBe(true);
};
const rest = () => until(() => !['flying', 'collecting'].includes(state().phase));

/** A point on the sea away from every boat and gull. */
function openWater(): Point {
  const { width, height } = child.game.size;
  const targets = gatherHelpTargets(child.game.scene).filter(({ name }) => name !== 'pirate-cannon');
  const distance = (spot: Point) =>
    Math.min(...targets.map(({ x, y }) => Math.hypot(x - spot.x, y - spot.y)));
  const spots = [0.18, 0.3, 0.42].flatMap(part =>
    Array.from({ length: 12 }, (_, index) => ({ x: (width * (index + 0.5)) / 12, y: height * part })),
  );
  return spots.reduce((best, spot) => (distance(spot) > distance(best) ? spot : best));
}

function fireAtWater(): void {
  child.hold('cannon', openWater());
  child.game.lift(1);
  rest();
}

function fireAtBoat(): void {
  child.game.tap(awaitMove(child.game).start);
}

it('a child who taps the cannon or its balls is shown at once what to tap', async () => {
  child = await ChildsHand.open('pirate');
  const { game } = child;
  until(() => state().cueVisible);
  until(() => !state().cueVisible);
  for (let pats = 0; pats < 3; pats++) {
    game.tap(child.at('cannon'));
    game.run(200);
    expect(child.state).toMatchObject({ cueVisible: true, ammo: { remaining: 14 } });
  }

  fireAtBoat();
  rest();
  game.run(3000);
  expect(child.state).toMatchObject({ cueVisible: false, ammo: { remaining: 13 } });
  until(() => {
    game.tap(child.at('balls'));
    return state().cueVisible;
  });
  child.hold('balls', openWater());
  expect(child.state).toMatchObject({ phase: 'aiming', aim: { lock: null } });
  game.lift(1);
  expect(child.state).toMatchObject({ phase: 'flying' });
});

it('five treasures come aboard past wrong moves, a second finger, a turned tablet and a call', async () => {
  child = await ChildsHand.open('pirate');
  const { game } = child;
  expect(child.says).toBe('Drag from the cannon, or tap a target.');
  game.tap(openWater());
  const gun = child.at('cannon');
  game.drag([gun, { x: gun.x + 7, y: gun.y }], 1);
  expect(child.state).toMatchObject({ phase: 'ready', ammo: { remaining: 14 } });

  child.hold('cannon', openWater());
  game.tap({ x: 40, y: 380 }, 2);
  expect(child.state).toMatchObject({ phase: 'aiming', aim: { lock: null }, ammo: { remaining: 14 } });
  game.call(1000);
  game.lift(1);
  expect(child.state).toMatchObject({ phase: 'ready', aim: null, ammo: { remaining: 14 } });
  fireAtWater();
  expect(child.state).toMatchObject({ ammo: { remaining: 13 }, hitCount: 0 });
  expect(game.scene.game.canvas.ariaLabel).toBe(
    'Splish! Try a little closer to a target. Cannonballs left: 13',
  );

  // A ball in the air still hits its boat after a turn of the tablet, and after a call.
  fireAtBoat();
  expect(child.says).toBe('Aim the trail, then let go.');
  game.turn(400, 640);
  rest();
  expect(child.state).toMatchObject({ hitCount: 1, treasure: { settled: 1 } });
  fireAtBoat();
  game.call(1500);
  rest();
  expect(child.state).toMatchObject({ hitCount: 2, treasure: { settled: 2 } });

  child.playOn();
  expect(child.state).toMatchObject({ phase: 'won' });
  game.tap(awaitMove(game).start);
  game.run(500);
  expect(child.state).toMatchObject({
    voyage: 1,
    phase: 'ready',
    ammo: { remaining: 14 },
    hitCount: 0,
    treasure: { settled: 0 },
  });
});

it('a tap a little beside a boat fires, also where a boat that was hit or the cannon lies there', async () => {
  child = await ChildsHand.open('pirate', { width: 390, height: 844 });
  const { game } = child;
  for (let tap = 0; tap < 40; tap++) {
    const { from, start } = awaitMove(game);
    const { remaining } = state().ammo;
    game.tap({ x: start.x + 13 * Math.cos(tap), y: start.y + 13 * Math.sin(tap) });
    game.run(100);
    if (from !== 'pirate-replay') expect(state().ammo.remaining).toBe(remaining - 1);
    game.run(2500);
  }
});

it('a gull is frightened, and a voyage without a ball left ends in another', async () => {
  child = await ChildsHand.open('pirate', { width: 400, height: 640 });
  const { game } = child;
  until(() => state().gulls.some(({ inSight }) => inSight));
  game.tap(gatherHelpTargets(game.scene).find(({ name }) => name.startsWith('pirate-seagull'))!);
  until(() => state().gulls.some(({ reacting }) => reacting));
  while (state().ammo.remaining > 1) fireAtWater();
  child.hold('cannon', openWater());
  game.lift(1);
  // A hand that pats where the button will appear does not press it before the child has seen it.
  for (let pats = 0; pats < 20; pats++) {
    game.tap({ x: 200, y: 564 });
    game.run(150);
  }
  game.run(500);
  expect(child.state).toMatchObject({ phase: 'round-over', voyage: 0 });
  expect(child.says).toBe('Your voyage is complete. Sail again.');
  // Pressed with two fingers.
  const again = awaitMove(game).start;
  game.press(1, again);
  game.press(2, again);
  game.lift(1);
  game.lift(2);
  game.run(500);
  expect(child.state).toMatchObject({ voyage: 1, gulls: Array(3).fill({ reacting: false }) });
  expect(game.hasSticker).toBe(false);
});

it('a child who taps the sea and then drums on "sail again" sails on', async () => {
  child = await ChildsHand.open('pirate');
  const { game } = child;
  child.playOn();
  const again = awaitMove(game).start;
  game.tap(openWater());
  for (let taps = 0; taps < 3; taps++) {
    game.run(200);
    game.tap(again);
  }
  expect(child.state).toMatchObject({ voyage: 1 });
});

it('boats that were aimed at still sail with the bow first, in the next voyage, too', async () => {
  child = await ChildsHand.open('pirate');
  for (let voyage = 0; voyage < 2; voyage++) {
    child.playOn();
    for (const { bow, stern, pose } of state().targets)
      expect(Math.sign(bow[0] - stern[0])).toBe(pose.heading);
    child.game.tap(awaitMove(child.game).start);
    child.game.run(500);
  }
});

it.each([
  [320, 1024],
  [1280, 800],
])('boats and gulls come and go beside the picture, on %d × %d', async (width, height) => {
  child = await ChildsHand.open('pirate', { width, height });
  const { stage, fleet, flock } = child.game.scene as unknown as PirateScene;
  const things = [...fleet.boats.map(({ art }) => art.root), ...flock.gulls.map(({ root }) => root)];
  const look = () => things.map(thing => ({ shown: thing.visible, x: stage.project(thing).x }));
  let before = look();
  const changes: number[] = [];
  child.game.everyFrame = () => {
    const now = look();
    for (const [i, { shown, x }] of now.entries())
      if (shown !== before[i].shown) changes.push(shown ? x : before[i].x);
    before = now;
  };
  child.game.run(60_000);
  expect(changes.length).toBeGreaterThan(20);
  expect(changes.filter(x => x > 0 && x < width)).toEqual([]);
});

it('a boat that is hit after the window has changed sails on from there', async () => {
  child = await ChildsHand.open('pirate', { width: 768, height: 1024 });
  fireAtBoat();
  child.game.run(200);
  child.game.turn(1180, 820);
  const { stage, fleet, shot } = child.game.scene as unknown as PirateScene;
  const { root } = fleet.boats[shot.lock!.index].art;
  const xs: number[] = [];
  child.game.everyFrame = () => xs.push(stage.project(root).x);
  rest();
  expect(child.state).toMatchObject({ hitCount: 1 });
  expect(Math.max(...xs.slice(1).map((x, i) => Math.abs(x - xs[i])))).toBeLessThan(5);
});
