import { expect, it, onTestFinished } from 'vitest';
import type { Hand } from '../../src/activities/hand/Hand';
import { outlineOf } from '../../src/activities/hand/outline';
import type { ScreenPoint } from '../../src/core/screenPoint';
import { ChildsHand } from './childsHand';
import { awaitMove } from './helpPlayer';

const open = async (kind: string) => {
  const child = await ChildsHand.open(`g-orchard-${kind}`);
  onTestFinished(() => child.game.close());
  return child;
};

/** Where a thing is drawn, even if the child can't use it yet. */
const seenAt = ({ game }: ChildsHand, name: string) =>
  game.scene.touchables!.seen().find(place => place.name === `${game.id}-${name}`)!;

it('a fruit that is pulled to its basket comes off and lands there; one that is not ripe holds fast', async () => {
  const child = await open('harvest');
  child.carry('fruit-4', seenAt(child, 'basket-0'));
  expect(child.state).toMatchObject({ step: 0, mistakes: 0 });
  child.carry('fruit-0', seenAt(child, 'basket-0'));
  expect(child.state).toMatchObject({ step: 1, mistakes: 0, slots: [0, -1, -1, -1, -1, -1] });
});

it('a fruit that is pulled off and let go in the air hangs loose', async () => {
  const child = await open('harvest');
  const { x, y } = child.at('fruit-1');
  child.carry('fruit-1', { x: x + 20, y: y + 60 });
  expect(child.state).toMatchObject({ step: 0, mistakes: 0, values: [0, 1, 0, 0, 0, 0, 0, 0] });
});

it('a fruit that is pulled off with a jerk hangs at the finger', async () => {
  const child = await open('harvest');
  const { game } = child;
  const { scene } = game;
  const start = seenAt(child, 'fruit-1');
  const finger = { x: start.x + 20, y: start.y + 140 };
  game.press(1, start);
  game.run(100);
  game.move(1, finger);
  let seen: ScreenPoint = start;
  const { renderer } = scene.stage;
  const draw = renderer.render;
  renderer.render = (...picture) => {
    draw(...picture);
    const { object } = (scene.touchables as Hand<unknown>).held!;
    seen = outlineOf(scene.stage, object, new Set())!.middle;
  };
  game.run(500);
  expect(Math.hypot(seen.x - finger.x, seen.y - finger.y)).toBeLessThan(10);
});

it('a fruit that a tap has chosen can go to the right basket after a wrong one', async () => {
  const child = await open('harvest');
  const { x, y } = child.at('fruit-1');
  child.carry('fruit-1', { x: x + 20, y: y + 60 });
  child.tap('fruit-1', 'basket-0');
  expect(child.state).toMatchObject({ mistakes: 1, chosen: 'fruit-1' });
  expect(awaitMove(child.game)).toMatchObject({ from: 'g-orchard-harvest-basket-1', gesture: 'tap' });
  child.tap('basket-1');
  expect(child.state).toMatchObject({ mistakes: 1, chosen: null, slots: [-1, 1, -1, -1, -1, -1] });
});

it('while one hand holds the pump in vain, the other can open the gate', async () => {
  const child = await open('streams');
  const { game } = child;
  game.press(2, child.at('pump'));
  game.run(1000);
  expect(awaitMove(game)).toMatchObject({ from: 'g-orchard-streams-gate-2' });
  game.tap(child.at('gate-2'));
  game.run(1000);
  game.lift(2);
  expect(child.state).toMatchObject({ slots: [-1, -1, 1] });
});
