import { describe, expect, test } from 'vitest';
import { PACK_ISLANDS } from '../../src/islands';
import type { PackIsland } from '../../src/islands/types';
import { segmentsCross } from '../../src/world/labels/screenShapes';
import {
  MAP_STOPS,
  placedIslands,
  placeIsland,
  snapTourIndex,
  tourLayout,
  tourPosition,
  tourStop,
} from '../../src/world/layout';
import { nearReefStation } from '../../src/world/scenery/reefGames';

const PHONE = { width: 390, height: 844 };

test('ten stops, the two homes first; an unknown island finds a free place', () => {
  expect(MAP_STOPS.map(stop => stop.id)).toEqual(['main', 'reef', ...PACK_ISLANDS.map(island => island.id)]);
  const unknown: PackIsland = { ...placedIslands[0].island, id: 'isle-new' };
  expect(placeIsland(unknown, 10)).toMatchObject({ x: 103, y: 0, z: 41 });
  expect(placeIsland({ ...unknown, floating: true }, 10).y).toBe(11);
});

describe('the touch tour', () => {
  test.each([
    [390, 844, 47.6, 13.5, 6.5, 239],
    [1280, 800, 24, 16.13, 3.8, 538],
  ])('its layout on %i × %i', (width, height, viewHeight, spacing, stagger, swipe) => {
    const layout = tourLayout(width, height);
    expect(layout.viewHeight).toBeCloseTo(viewHeight, 1);
    expect(layout.spacing).toBeCloseTo(spacing, 2);
    expect(layout.stagger).toBe(stagger);
    expect(layout.swipePixels).toBeCloseTo(swipe, 0);
  });

  test.each([
    [1, 390, 844, 16.98, 1.65],
    [2, 390, 844, 18.23, -21.73],
    [1, 1280, 800, 16.9, -3.42],
    [2, 1280, 800, 24.6, -21.47],
    [-3, 390, 844, 0, 0],
  ])('stop %i on %i × %i', (index, width, height, x, z) => {
    const stop = tourStop(index, width, height);
    expect(stop.x).toBeCloseTo(x, 1);
    expect(stop.z).toBeCloseTo(z, 1);
  });

  test('goes evenly from stop to stop and ends at the last', () => {
    const [from, to] = [2, 3].map(index => tourStop(index, PHONE.width, PHONE.height));
    expect(tourPosition(2.5, PHONE).x).toBeCloseTo((from.x + to.x) / 2);
    expect(tourPosition(99, PHONE).z).toBe(tourStop(9, PHONE.width, PHONE.height).z);
    expect(tourPosition(1)).toEqual({ x: -15, y: 0, z: 8 });
  });

  test.each([
    [2.1, 0, 2, 2],
    [2.1, 1, 2, 3],
    [1.8, 0, 2, 1],
    [3.3, 0, 2, 3],
    [3.3, 3, 2, 4],
    [2.2, -5, 2, 3],
    [0.05, -5, 0, 0],
    [8.6, 0, undefined, 9],
  ])('a swipe to %f at %f from %s settles on %i', (progress, velocity, start, index) => {
    expect(snapTourIndex(progress, velocity, start)).toBe(index);
  });
});

test('only proper crossings count', () => {
  expect(segmentsCross([0, 0, 10, 10], [0, 10, 10, 0])).toBe(true);
  expect(segmentsCross([0, 0, 10, 0], [10, 0, 20, 5])).toBe(false);
  expect(segmentsCross([0, 0, 10, 0], [5, 0, 15, 0])).toBe(false);
});

test('the reef stations keep their ground clear', () => {
  expect([nearReefStation(-3.8, -0.6), nearReefStation(-3.8, -0.4)]).toEqual([true, false]);
});
