import { describe, expect, it } from 'vitest';
import { newFriendWave } from '../../src/activities/adventureRules';
import { reefLayout } from '../../src/activities/bubblesImmersiveScene/layout';
import { distanceToStroke } from '../../src/activities/bubblesImmersiveScene/reach';
import {
  headingTo,
  homeSeat,
  idleSwim,
  turnBetween,
} from '../../src/activities/bubblesImmersiveScene/swimming';

const { PI } = Math;

describe('the layout', () => {
  it('has three columns of friends on wide screens and two on narrow ones', () => {
    const wide = reefLayout(1.3, 0);
    expect(wide.friends[5]).toEqual({ x: 3.3, y: 6.5, z: expect.closeTo(-0.9) });
    expect(wide.homes.map(({ x, z }) => [x, z])).toEqual([
      [-4.3, -0.2],
      [0, -1.4],
      [4.3, -0.2],
    ]);
    const narrow = reefLayout(0.84, 0);
    expect(narrow.friends[3]).toEqual({
      x: expect.closeTo(1.9),
      y: expect.closeTo(6.05),
      z: expect.closeTo(-0.3),
    });
    expect(narrow.wand).toEqual({ x: 0, y: 1.25, z: 6.2 });
    expect(reefLayout(3, 0).camera.position[2]).toBeCloseTo(13.3);
  });

  it('moves every friend back by a spot with each wave, and all are back after six', () => {
    const first = reefLayout(1.5, 0).friends;
    expect(reefLayout(1.5, 1).friends).toEqual([first[5], ...first.slice(0, 5)]);
    expect(reefLayout(1.5, 6).friends).toEqual(first);
  });
});

describe('a friend', () => {
  it('rests at its spot with calm motion, and never strays far from it otherwise', () => {
    const base = { x: 1, y: 4, z: 0 };
    expect(idleSwim(base, 2, 99, true)).toEqual({ position: base, heading: PI });
    for (let time = 0; time < 40; time += 0.7) {
      const { x, y, z } = idleSwim(base, 2, time, false).position;
      expect(Math.hypot(x - 1, y - 4, z)).toBeLessThan(0.3);
    }
  });

  it('makes room when the one before it in the row comes home later', () => {
    const shelter = { x: 4, y: 0, z: -0.2 };
    const later = newFriendWave(0).map((friend, index) => ({ ...friend, home: index === 5 }));
    expect(homeSeat(shelter, later, 5).x).toBeCloseTo(3.52);
    const both = later.map((friend, index) => ({ ...friend, home: friend.home || index === 2 }));
    expect(both.map((_, index) => homeSeat(shelter, both, index).x)[5]).toBeCloseTo(4.48);
    expect(homeSeat(shelter, both, 2).x).toBeCloseTo(3.52);
  });

  it('looks where it goes, and at the child while it turns right about', () => {
    const here = { x: 0, y: 0, z: 0 };
    expect(headingTo(here, { ...here, x: 0.04, y: 5 }, 1.2)).toBe(1.2);
    expect(headingTo(here, { ...here, x: -2 }, 0)).toBe(PI);
    expect(turnBetween(0, PI)).toBe(-PI);
    expect(turnBetween(PI, 0)).toBe(PI);
    expect(turnBetween(-3, 3)).toBeCloseTo(6 - 2 * PI);
  });
});

it('brushes what lies between two places of a quick finger, but not beyond them', () => {
  const [from, to] = [
    { x: 0, y: 0 },
    { x: 200, y: 0 },
  ];
  expect(distanceToStroke({ x: 90, y: 30 }, from, to)).toBe(30);
  expect(distanceToStroke({ x: 240, y: 30 }, from, to)).toBe(50);
  expect(distanceToStroke({ x: 3, y: 4 }, from, from)).toBe(5);
});
