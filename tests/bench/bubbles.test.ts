import type { Object3D } from 'three';
import { afterEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import type { Touchables } from '../../src/activities/hand/Touchables';
import { ChildsHand } from './childsHand';
import { Seen } from './seen';
import { SHAPES } from './shapes';

let child: ChildsHand;
afterEach(() => child.game.close());

const says = () => child.game.scene.game.canvas.ariaLabel;
const wrapped = () => {
  const { friends } = child.state as { friends: { bubbled: boolean }[] };
  return friends.flatMap(({ bubbled }, index) => (bubbled ? [index] : []));
};

it('six friends come home past wrong moves, a resting finger, a turned tablet and a call', async () => {
  child = await ChildsHand.open('bubbles', undefined, 'bubble');
  const { game } = child;
  expect(says()).toBe('Pick up the wand and brush a friend. Or tap the wand, then a friend.');
  game.tap(child.at('0'));
  expect(child.state).toMatchObject({ outcome: 'needs-wand', mistakes: 0 });
  expect(says()).toBe('Use the bubble wand first.');

  // Taps do it, too: the wand, a friend, its bubble, a wrong home, then the right one.
  child.tap('wand', '0');
  expect(child.state).toMatchObject({ outcome: 'wrapped', armed: true });
  child.tap('0', 'home-2');
  expect(child.state).toMatchObject({ outcome: 'wrong-home', mistakes: 1, homeCount: 0 });
  child.tap('0', 'home-0');
  expect(child.state).toMatchObject({ outcome: 'rescued', homeCount: 1, selected: null });

  // One stroke of the wand blows a bubble around all others, while another finger rests.
  const others = ['1', '2', '5', '4', '3'].map(index => child.at(index));
  game.press(2, { x: 330, y: 390 });
  game.drag([child.at('wand'), ...others], 1);
  game.lift(2);
  expect(wrapped()).toEqual([0, 1, 2, 3, 4, 5]);

  // A bubble that is dropped in open water swims back.
  const bubble = child.at('2');
  const water = { x: bubble.x - 70, y: bubble.y - 50 };
  child.carry('2', water);
  expect(child.state).toMatchObject({ outcome: 'returned', mistakes: 2, phase: 'ready' });

  // A call takes the bubble from the finger.
  child.hold('2', water);
  game.call(1000);
  game.lift(1);
  expect(child.state).toMatchObject({ outcome: 'cancelled', armed: false, homeCount: 1, mistakes: 2 });
  child.carry('2', 'home-2');

  game.turn(400, 640);
  expect(wrapped()).toEqual([0, 1, 2, 3, 4, 5]);
  expect(child.state).toMatchObject({ homeCount: 2, mistakes: 2 });
  for (const friend of [1, 3, 4]) child.carry(`${friend}`, `home-${friend % 3}`);
  expect(game.hasSticker).toBe(false);
  child.carry('5', 'home-2');
  expect(game.hasSticker).toBe(true);

  // A won reef stays won on a turned tablet; its shell brings new friends.
  game.turn(640, 400);
  game.run(500);
  expect(says()).toBe('All six friends are home. Tap the shell for a new reef.');
  child = new ChildsHand(game, 'bubbles');
  child.tap('replay');
  expect(child.state).toMatchObject({ wave: 1, completed: false, homeCount: 0, mistakes: 0 });
});

it('a flick of the wand on its stand wraps nobody, wherever its last stroke ended', async () => {
  child = await ChildsHand.open('bubbles', { width: 1024, height: 768 }, 'bubble');
  const { game } = child;
  const wand = child.at('wand');
  const friend = child.at('1');
  // Leads the wand round all friends, until one lies between the wand and its stand.
  const around = [
    { x: 10, y: wand.y },
    { x: 10, y: 10 },
    { x: wand.x + ((friend.x - wand.x) * (wand.y - 10)) / (wand.y - friend.y), y: 10 },
  ];
  game.drag([wand, ...around], 1);
  game.run(1000);
  game.drag([wand, { x: wand.x + 20, y: wand.y }], 1);
  expect(wrapped()).toEqual([]);
});

it.each(SHAPES)('the reef hides nobody on $width × $height', async size => {
  child = await ChildsHand.open('bubbles', size, 'bubble');
  const seen = new Seen(child.game);
  for (const name of ['0', '1', '2', '3', '4', '5', 'home-0', 'home-1', 'home-2', 'wand'])
    expect(seen.of(`bubble-${name}`).length, name).toBeGreaterThan(20);
});

it.each(SHAPES)('nobody swims before a sign on $width × $height', async size => {
  child = await ChildsHand.open('bubbles', size, 'bubble');
  const { art, hand, stage } = child.game.scene as unknown as {
    art: { homes: { sign: Object3D }[] };
    hand: Touchables<unknown>;
    stage: ActivityStage;
  };
  for (let look = 0; look < 12; look++) {
    child.game.run(900);
    const meant = art.homes.map(({ sign }) => hand.at(stage.project(sign))?.name);
    expect(meant).toEqual(['bubble-home-0', 'bubble-home-1', 'bubble-home-2']);
  }
});
