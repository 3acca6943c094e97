import { describe, expect, it } from 'vitest';
import { groveCamera, groveLayout } from '../../src/activities/Fireflies/layout';
import {
  advanceLantern,
  deliverFirefly,
  firefliesHelpMove,
  newLanternRound,
  nextFirefly,
} from '../../src/activities/Fireflies/rules';

const lights = (...lit: number[]) => [0, 1, 2, 3, 4, 5].map(index => lit.includes(index));
const PATTERN = newLanternRound(0).pattern;

describe('bringing a firefly to a lantern', () => {
  it('lights any open lantern of its shape, in any order', () => {
    const first = deliverFirefly(PATTERN, lights(), 3, 1);
    expect(first).toEqual({ lit: lights(3), result: 'accepted' });
    expect(deliverFirefly(PATTERN, first.lit, 0, 0)).toEqual({ lit: lights(0, 3), result: 'accepted' });
  });

  it.each([
    ['beside every flower', -1, 0, lights(), 'outside'],
    ['at a flower that is not there', 6, 0, lights(), 'outside'],
    ['when all friends are home', 0, 0, lights(0, 1, 2, 3, 4, 5), 'outside'],
    ['at a flower that has its friend, of whatever shape', 1, 0, lights(1), 'order'],
    ['at a flower of another shape', 2, 0, lights(1), 'kind'],
  ])('changes nothing %s', (_where, flower, kind, lit, result) => {
    const delivery = deliverFirefly(PATTERN, lit, flower, kind);
    expect(delivery.result).toBe(result);
    expect(delivery.lit).toBe(lit);
  });
});

it('helps on from every state', () => {
  const help = (lit: boolean[], selected = -1, won = false) =>
    firefliesHelpMove({ pattern: PATTERN, lit }, selected, won);
  expect(help(lights())).toEqual({ from: 'fireflies-source-0', to: 'fireflies-lantern-0' });
  expect(help(lights(0, 2))).toEqual({ from: 'fireflies-source-1', to: 'fireflies-lantern-1' });
  expect(help(lights(0, 2), 2)).toEqual({ from: 'fireflies-lantern-5' });
  // Firefly 0 is chosen, but both flowers of its kind have one already: the help goes on to the next.
  expect(help(lights(0, 4), 0)).toEqual({ from: 'fireflies-source-1', to: 'fireflies-lantern-1' });
  expect(help(lights(0, 1, 2, 3, 4, 5))).toBeNull();
  expect(help(lights(0, 1, 2, 3, 4, 5), -1, true)).toEqual({ from: 'fireflies-replay' });
});

it('names another firefly for every draw, and counts lanterns up to their number', () => {
  for (let current = 0; current < 6; current++) {
    const others = [0, 0.2, 0.4, 0.6, 0.8, 0.999].map(random => nextFirefly(current, random));
    expect(new Set(others).size).toBe(5);
    expect(others).not.toContain(current);
  }
  expect(nextFirefly(0, 0.5, 1)).toBe(0);
  expect([advanceLantern(3), advanceLantern(7), advanceLantern(8)]).toEqual([
    { lights: 4, complete: false },
    { lights: 8, complete: true },
    { lights: 8, complete: true },
  ]);
});

it.each([
  [719, 1000, { fov: 52, lantern: 2.9, perch: 2.4 }],
  [720, 1000, { fov: 49, lantern: 3.48, perch: 3.3 }],
  [1600, 1000, { fov: 49, lantern: 3.48, perch: 3.3 }],
  [1601, 1000, { fov: 49, lantern: 6.765, perch: 5 }],
])('lays the grove out for %i by %i', (W, H, expected) => {
  const { lanterns, sources } = groveLayout(W, H);
  expect(groveCamera(W, H).fov).toBe(expected.fov);
  expect(lanterns[3][0]).toBeCloseTo(expected.lantern);
  expect(sources[2][0]).toBe(expected.perch);
});
