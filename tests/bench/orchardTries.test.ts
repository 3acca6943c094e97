// Plays the orchard games as the help never does: with fruit in the wrong basket, a wrong seed or turn, a second
// finger, a call and a turned tablet.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { awaitMove, perform } from './helpPlayer';
import type { OpenGameOptions, Point } from './openGame';
import { tryOut } from './tryingChild';

const SCREEN = { width: 640, height: 480 };

async function open(id: ActivityId, options: OpenGameOptions) {
  const child = await tryOut(id, options);
  const { hand, game } = child;
  const strokes = (thing: string, way: (at: Point) => Point[]) => {
    const at = hand.at(thing);
    game.drag([at, ...way(at)], 3);
    game.run(2500);
  };
  return {
    ...child,
    /** Circles on the fruit until it is loose. */
    twist: (fruit: string) =>
      strokes(fruit, ({ x, y }) =>
        [0, 1, 2, 3, 4, 5].map(part => ({ x: x + 20 * Math.cos(part), y: y + 20 * Math.sin(part) })),
      ),
    /** Rubs a thing to and fro. */
    rub: (thing: string, times: number) =>
      strokes(thing, ({ x, y }) =>
        Array.from({ length: times }, (_, i) => ({ x: x + (i % 2 ? 25 : -25), y })),
      ),
    /** Turns a wheel, by default twice and a little more. */
    wind(wheel: string, turns = 2.2) {
      const { x, y } = hand.at(wheel);
      const part = (i: number) => ({
        x: x + 26 * Math.cos((i * Math.PI) / 4),
        y: y + 26 * Math.sin((i * Math.PI) / 4),
      });
      game.drag(
        Array.from({ length: Math.ceil(8 * turns) + 1 }, (_, i) => part(i)),
        1,
      );
      game.run(2500);
    },
    release() {
      game.lift(1);
      game.run(2500);
    },
  };
}

it('a harvest goes on past wrong moves, a second finger, a turned tablet and a call, and is there next time', async () => {
  const options = { ...SCREEN, kept: new Map<string, string>() };
  const child = await open('g-orchard-harvest', options);
  const { hand, game, tap, carry, hold, twist, release, becomes } = child;
  carry('fruit-5', { x: 220, y: 400 });
  twist('fruit-4');
  becomes({ values: [0, 0, 0, 0, 0, 0, 0, 0], mistakes: 0 });
  twist('fruit-2');
  becomes({ values: [0, 0, 1, 0, 0, 0, 0, 0] });
  carry('fruit-2', 'basket-1');
  becomes({ mistakes: 1, step: 0 });
  carry('fruit-2', { x: hand.at('fruit-2').x, y: 30 });
  becomes({ mistakes: 1, step: 0 });

  // Another finger doesn't disturb the one that carries.
  hold('fruit-2', 'basket-0');
  game.tap(hand.at('fruit-0'), 2);
  becomes({ holding: true });
  release();
  becomes({ slots: [-1, -1, 0, -1, -1, -1], step: 1 });

  // A call sends the fruit back home.
  twist('fruit-0');
  hold('fruit-0', 'basket-0');
  becomes({ holding: true });
  game.call(1000);
  game.run(2500);
  becomes({ holding: false, flying: false, step: 1 });

  game.turn(360, 640);
  becomes({ step: 1, mistakes: 1, chosen: null });
  // One tap chooses the fruit, another places it.
  tap('fruit-0');
  becomes({ chosen: 'fruit-0' });
  tap('basket-0');
  becomes({ slots: [0, -1, 0, -1, -1, -1], step: 2 });
  expect(game.errors).toEqual([]);
  game.close();

  const later = await open('g-orchard-harvest', options);
  later.becomes({ step: 2, mistakes: 1 });
  later.hand.playOn();
  later.tap('again');
  later.becomes({ round: 1, step: 0, mistakes: 0, done: false });
  expect(later.game.errors).toEqual([]);
});

it('a sapling grows past the wrong seed, a second finger, a call and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, rub, release, becomes } = await open('g-orchard-nursery', SCREEN);
  const dug = () => (hand.state as unknown as { values: number[] }).values[0];
  rub('soil', 2);
  expect(dug()).toBeGreaterThan(0);
  expect(dug()).toBeLessThan(1);
  rub('soil', 5);
  becomes({ phase: 1 });

  carry('seed-2', 'hole');
  becomes({ mistakes: 1, flying: false });
  hold('seed-0', 'hole');
  game.tap(hand.at('seed-1'), 2);
  becomes({ holding: true });
  game.call(1000);
  game.run(2500);
  becomes({ holding: false, listens: true, phase: 1, mistakes: 1, slots: [-1, -1, -1] });

  game.turn(360, 640);
  tap('seed-0');
  becomes({ chosen: 'seed-0' });
  tap('hole');
  becomes({ phase: 2 });
  rub('soil-pile', 6);
  becomes({ phase: 3 });

  // Water that has been poured isn't lost when the finger lifts.
  game.press(1, hand.at('watering-can'));
  game.run(900);
  release();
  expect((hand.state as unknown as { values: number[] }).values[2]).toBeGreaterThan(0);
  hand.playOn();
  expect(game.errors).toEqual([]);
});

it('the cart comes to market past the wrong fruit, a wrong turn, a turned tablet and a call', async () => {
  const { hand, game, tap, carry, becomes, awaits } = await open('g-orchard-market', SCREEN);
  carry('fruit-1', 'load-0');
  becomes({ mistakes: 1, flying: false });
  carry('fruit-1', 'load-1');
  becomes({ slots: [-1, 1, -1] });
  tap('loaded-1');
  becomes({ slots: [-1, -1, -1] });

  // A resting finger blocks nobody, and two taps do as well.
  const { x, y } = hand.at('load-1');
  game.press(2, { x, y: y + 140 });
  tap('fruit-0', 'load-0', 'fruit-1', 'load-1', 'fruit-0', 'load-2');
  becomes({ slots: [0, 1, 0] });
  game.lift(2);

  awaits({ listens: true });
  tap('steer-1');
  becomes({ mistakes: 2, step: 0 });
  game.tap(hand.at('steer-0'));
  game.turn(360, 640);
  awaits({ listens: true, flying: false });
  tap('steer-1');
  becomes({ phase: 2 });
  game.call(1000);
  hand.playOn();
  expect(game.errors).toEqual([]);
});

it('a bee pollinates past the other colour and the flower that it comes from', async () => {
  const { hand, carry, becomes } = await open('g-orchard-pollinate', { width: 480, height: 640 });
  carry('bee', { x: 240, y: 120 });
  becomes({ pollen: -1, mistakes: 0 });
  carry('bee', 'flower-0');
  carry('bee', 'flower-1');
  becomes({ pollen: 0, mistakes: 1 });
  carry('bee', 'flower-2');
  becomes({ slots: [1, -1, 1, -1], pollen: -1 });
  hand.playOn();
});

it('a finger on the flower under the bee takes the bee', async () => {
  const { hand, game, carry, becomes } = await open('g-orchard-pollinate', { width: 320, height: 1024 });
  carry('bee', 'flower-0');
  becomes({ pollen: 0 });
  const { x, y } = hand.at('bee');
  game.drag([{ x: x + 8, y: y + 11 }, hand.at('flower-2')]);
  game.run(2500);
  becomes({ slots: [1, -1, 1, -1] });
});

it('a bee that is let go and dragged on at once flies on', async () => {
  const { hand, game, becomes } = await open('g-orchard-pollinate', { width: 480, height: 640 });
  const [bee, first, second] = ['bee', 'flower-0', 'flower-2'].map(hand.at, hand);
  game.drag([bee, first]);
  game.run(100);
  game.drag([first, second]);
  game.run(2500);
  becomes({ slots: [1, -1, 1, -1] });
});

it('trees are watered past the wrong gate, a second finger, a call and a turned tablet', async () => {
  const { hand, game, tap, wind, becomes, awaits } = await open('g-orchard-streams', SCREEN);
  // With all gates shut, the pump runs but waters nothing.
  wind('pump');
  becomes({ values: [0, 0, 0, 0, 0, 0, 0, 0], step: 0 });
  tap('gate-0');
  wind('pump');
  becomes({ slots: [1, -1, -1], step: 0 });
  // Opening the right gate shuts the other one. A turn does it as well as a tap.
  wind('gate-2', 0.5);
  becomes({ slots: [0, -1, 1] });

  // Another finger neither helps nor hinders, and a call takes the pump out of the child's hand.
  game.press(1, hand.at('pump'));
  game.run(100);
  game.tap(hand.at('gate-1'), 2);
  becomes({ holding: true, slots: [0, -1, 1] });
  game.call(1000);
  game.run(100);
  becomes({ holding: false, step: 0 });

  game.turn(360, 640);
  wind('pump');
  awaits({ step: 1, slots: [0, -1, 1], values: [0, 0, 1, 0, 0, 0, 0, 0], listens: true });
  hand.playOn();
  tap('again');
  becomes({ round: 1, step: 0, done: false });
  expect(game.errors).toEqual([]);
});

it('cider is pressed past half-done work, a second finger, a call and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, rub, release, becomes } = await open('g-orchard-cider', SCREEN);
  const values = () => (hand.state as unknown as { values: number[] }).values;
  const playUntil = (phase: number) => {
    while ((hand.state as unknown as { phase: number }).phase < phase) {
      perform(game, awaitMove(game));
      game.run(2500);
    }
  };
  rub('apple-1', 3);
  expect(values()[1]).toBeGreaterThan(0.3);
  expect(values()[1]).toBeLessThan(0.9);
  rub('apple-1', 5);
  becomes({ values: [0, 1, 0, 0, 0, 0, 0, 0] });
  playUntil(1);

  // A drop beside the press brings the apple home, and so does a call.
  const { x, y } = hand.at('apple-0');
  carry('apple-0', { x, y: y + 60 });
  hold('apple-0', 'hopper');
  becomes({ holding: true });
  game.call(1000);
  game.run(2500);
  becomes({ holding: false, flying: false, slots: [-1, -1, -1] });

  game.turn(360, 640);
  tap('apple-2');
  becomes({ chosen: 'apple-2' });
  tap('hopper');
  becomes({ slots: [-1, -1, 0] });
  playUntil(3);

  // The bottle keeps what it has got, and another finger doesn't close the tap.
  game.press(1, hand.at('tap'));
  game.run(100);
  game.tap({ x: 60, y: 560 }, 2);
  game.run(900);
  release();
  expect(values()[4]).toBeGreaterThan(0.2);
  hand.playOn();
  becomes({ values: [1, 1, 1, 1, 0.9, 0.9, 0, 0], done: true });
  expect(game.errors).toEqual([]);
});
