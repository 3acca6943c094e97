import type { Vector3Like } from 'three';
import { describe, expect, it } from 'vitest';
import { seededRandom } from '../../src/world/kit/random';
import { type LabelBox, layoutLabels } from '../../src/world/labels/layoutLabels';
import { atHeight, groundStep, MAP_STOPS, SLANT } from '../../src/world/layout';
import { shownHeight } from '../../src/world/map/look';
import { constrainToIsland, constrainToSea, nearestStop } from '../../src/world/map/panning';

describe('what the camera shows', () => {
  it.each([
    [390, 844, 49, 47.6, 35.7],
    [768, 1024, 49, 30, 23.9],
    [1024, 768, 31, 24, 15.1],
    [1280, 800, 31, 24, 15.1],
  ])('on %d × %d', (width, height, sea, tour, detail) => {
    const shown = (zoom: number, detailZoom: number, touchTour: boolean) =>
      shownHeight({ size: { width, height }, zoom, detailZoom, touchTour });
    expect(shown(1, 1, false)).toBeCloseTo(sea, 1);
    expect(shown(1, 1, true)).toBeCloseTo(tour, 1);
    expect(shown(2.05, 1, true)).toBeCloseTo(detail, 1);
    expect(shown(2.05, 2, false)).toBeCloseTo(detail / 2, 1);
  });
});

describe('panning', () => {
  /** Where the line of sight through a point meets the sea. The camera is (22, 28, 35) beside what it looks at. */
  const seen = ({ x, y, z }: Vector3Like) => [x - (22 * y) / 28, z - (35 * y) / 28];

  it('keeps the picture where the height changes near the sky islands', () => {
    let target = { x: -26, y: 0, z: -30 };
    let heights = 0;
    for (let step = 0; step < 200; step++) {
      const moved = { ...target, z: target.z - 0.25 };
      const next = constrainToSea(moved);
      const [before, after] = [seen(moved), seen(next)];
      // The point of the sea stays under the finger, except at the sea's end.
      if (next.z > -64) expect(Math.hypot(before[0] - after[0], before[1] - after[1])).toBeLessThan(1e-9);
      if (next.y !== target.y) heights++;
      target = next;
    }
    expect(target.y).toBe(11);
    expect(heights).toBe(1);
    expect(constrainToSea(target)).toEqual(target);
  });

  it('never moves the picture farther than the hand, along all ends of the sea', () => {
    const random = seededRandom(3);
    const STEP = 0.5;
    let target = constrainToSea({ x: 0, y: 0, z: 0 });
    let angle = 0;
    for (let step = 0; step < 20_000; step++) {
      angle += random() - 0.5;
      const next = constrainToSea({
        ...target,
        x: target.x + STEP * Math.cos(angle),
        z: target.z + STEP * Math.sin(angle),
      });
      const [before, after] = [seen(target), seen(next)];
      expect(Math.hypot(after[0] - before[0], after[1] - before[1])).toBeLessThan(STEP + 1e-9);
      target = next;
    }
  });

  it('ends with an island in sight, however far the sea is pulled', () => {
    const size = { width: 1280, height: 800 };
    const high = shownHeight({ size, zoom: 1, detailZoom: 1, touchTour: false }) / 2;
    const wide = (high * size.width) / size.height;
    const [right, away] = [groundStep(1, 0), groundStep(0, 1)];
    const ISLAND = 5;
    for (let angle = 0; angle < 360; angle++)
      for (const far of [30, 60, 90, 999]) {
        const turn = (angle * Math.PI) / 180;
        const target = constrainToSea({ x: far * Math.cos(turn), y: 0, z: far * Math.sin(turn) - 15 });
        expect(target.x).toBeGreaterThanOrEqual(-45);
        expect(target.x).toBeLessThanOrEqual(51);
        expect(target.z).toBeGreaterThanOrEqual(-64);
        expect(target.z).toBeLessThanOrEqual(41);
        const middle = atHeight(target, 0);
        const inSight = MAP_STOPS.some(stop => {
          const { x, z } = atHeight(stop, 0);
          const along = (way: { x: number; z: number }) => (x - middle.x) * way.x + (z - middle.z) * way.z;
          return Math.abs(along(right)) < wide + ISLAND && Math.abs(along(away)) / SLANT < high + ISLAND;
        });
        expect(inSight, `${target.x}, ${target.z}`).toBe(true);
      }
  });

  it('ends ten units past the outermost places, and a few steps from the middle of an island', () => {
    expect(constrainToSea({ x: 999, y: 0, z: 999 })).toEqual({ x: 51, y: 0, z: 41 });
    expect(constrainToIsland({ x: 9, y: 0, z: 9 }, { x: 0, z: 0 }, 1)).toEqual({ x: 4, y: 0, z: 5 });
    expect(constrainToIsland({ x: -9, y: 0, z: -9 }, { x: 0, z: 0 }, 2)).toEqual({ x: -6.5, y: 0, z: -6.5 });
    expect(nearestStop({ x: 1, y: 0, z: 1 })).toBe(0);
  });
});

describe('labels', () => {
  const bounds = { left: 9, right: 791, top: 86, bottom: 524 };
  const label = (id: string, x: number, y: number): LabelBox => ({ id, x, y, w: 120, h: 44 });
  const model = (id: string, x: number, y: number, size = 60) => ({
    id,
    x: x - size / 2,
    y: y - size / 2,
    w: size,
    h: size,
    gx: x,
    gy: y + size / 2,
  });
  const apart = (a: LabelBox, b: Omit<LabelBox, 'id'>) =>
    a.x >= b.x + b.w + 7 || b.x >= a.x + a.w + 7 || a.y >= b.y + b.h + 7 || b.y >= a.y + a.h + 7;

  it('of one place stand apart', () => {
    const [a, b] = layoutLabels([label('a', 400, 300), label('b', 400, 300)], bounds);
    expect(apart(a, b)).toBe(true);
    expect(a).toMatchObject({ x: 340, y: 300 });
  });

  it('cover neither one another nor a model, and stay inside', () => {
    const models = [model('a', 300, 250), model('b', 380, 260), model('c', 340, 330), model('d', 60, 110)];
    const placed = layoutLabels(
      models.map(({ id, gx, y }) => label(id, gx, y)),
      bounds,
      models,
    );
    placed.forEach((box, index) => {
      const covered = [...placed.slice(index + 1), ...models].filter(other => !apart(box, other));
      expect(covered, box.id).toEqual([]);
      expect(box.x, box.id).toBeGreaterThanOrEqual(bounds.left);
      expect(box.y, box.id).toBeGreaterThanOrEqual(bounds.top);
    });
  });

  it('stay near a zoomed model even where they must cover one', () => {
    const big = model('a', 400, 300, 700);
    const [near] = layoutLabels([label('a', 400, 300)], bounds, [big], 120);
    expect(Math.hypot(near.x + 60 - 400, near.y - 278)).toBeLessThanOrEqual(120);
  });

  it('larger than the screen are pinned to its corner', () => {
    const [box] = layoutLabels([{ id: 'a', x: 400, y: 300, w: 2000, h: 900 }], bounds);
    expect(box).toMatchObject({ x: 9, y: 86 });
  });

  it('hide no model as long as any place on the screen is clear', () => {
    const { left, right, top, bottom } = bounds;
    const random = seededRandom(5);
    let crowded = 0;
    for (let run = 0; run < 60; run++) {
      const models = Array.from({ length: 6 }, (_, i) =>
        model(`m${i}`, 800 * random(), 610 * random(), 60 + 200 * random()),
      );
      const box = { id: 'm0', x: 0, y: 0, w: 60 + 120 * random(), h: 44 };
      const isClear = (x: number, y: number) => models.every(other => apart({ ...box, x, y }, other));
      let clear = false;
      for (let y = top; y <= bottom - box.h; y += 22)
        for (let x = left; x <= right - box.w; x += 18) clear ||= isClear(x, y);
      if (!clear) continue;
      const [placed] = layoutLabels([box], bounds, models);
      if (!isClear(placed.x, placed.y)) crowded++;
      for (const { x, y, w, h } of models) {
        const wide = Math.min(placed.x + box.w, x + w) - Math.max(placed.x, x);
        const high = Math.min(placed.y + box.h, y + h) - Math.max(placed.y, y);
        expect((Math.max(0, wide) * Math.max(0, high)) / (w * h)).toBeLessThanOrEqual(0.15);
      }
    }
    expect(crowded).toBeLessThan(20);
  });
});
