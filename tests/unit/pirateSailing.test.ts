import { describe, expect, it } from 'vitest';
import {
  type BoatLane,
  ballisticPoint,
  boatAimPoint,
  boatLanes,
  boatPosition,
  clampWaterAim,
  gullPass,
  leadAim,
  nearestTarget,
  pirateCameraPose,
  shotArc,
  shotDuration,
} from '../../src/activities/pirateSailing';

const near = (value: number) => expect.closeTo(value, 3);

describe('the pirate sea', () => {
  it.each([
    [0.5, [-0.35, 2.85, 12], -3.9, 55],
    [0.65, [0, 2.85, 8.6], -3.9, 55],
    [1.3, [0, 2.85, 8.6], -3.9, 55],
    [1.78, [0, 2.85, 8.6], -1.8, 46],
  ])('is framed for an aspect of %d', (aspect, position, height, fov) => {
    expect(pirateCameraPose(aspect)).toEqual({ position, target: [0, height, -24], fov });
  });

  it('lays out its lanes by the voyage and the screen', () => {
    const lanes = boatLanes(0, 0.5);
    expect(lanes[0]).toMatchObject({ z: -11.5, halfSpan: near(8.561), phase: 1.8, initialHeading: 1 });
    expect(lanes[4]).toMatchObject({ z: -35, halfSpan: near(14.923), phase: near(30.04) });
    expect(boatLanes(1, 1.78)[0]).toMatchObject({
      z: near(-12.15),
      halfSpan: near(18.505),
      phase: near(3.1),
      initialHeading: -1,
      color: 0xe5c65b,
    });
  });
});

describe('a boat', () => {
  const [lane] = boatLanes(0, 1);
  const atStart = { ...lane, phase: 0 };

  it('crosses, waits at the far end and comes back', () => {
    const { halfSpan } = lane;
    expect(boatPosition(atStart, 0)).toMatchObject({ x: -halfSpan, heading: 1, sailing: true, pass: 0 });
    expect(boatPosition(atStart, 8.5).x).toBeCloseTo(0, 9);
    expect(boatPosition(atStart, 17.3)).toMatchObject({ x: halfSpan, sailing: false, velocityX: 0 });
    expect(boatPosition(atStart, 17.66)).toMatchObject({ heading: -1, pass: 1, sailing: true });
    expect(boatPosition(atStart, 8.5 / 0.28, true).x).toBeCloseTo(0, 9);
  });

  it.each([0, 1, 2])('is not hidden for good on voyage %d', voyage => {
    const lanes = boatLanes(voyage, 1);
    const along = (lane: BoatLane, time: number) => boatPosition(lane, time).x / lane.halfSpan;
    for (const [index, lane] of lanes.entries())
      for (const nearer of lanes.slice(0, index)) {
        const apart = [20, 30, 40].map(time => Math.abs(along(lane, time) - along(nearer, time)));
        expect(Math.max(...apart)).toBeGreaterThan(0.3);
      }
  });

  it('never flashes up at the far end of a crossing that just begins', () => {
    const cycle = lane.travelSeconds + lane.pauseSeconds;
    for (let pass = 1; pass < 400; pass++) {
      const { x, heading } = boatPosition({ ...lane, phase: pass * cycle }, 0);
      expect(Math.abs(x + heading * lane.halfSpan) < 1e-6 || x * heading > 0).toBe(true);
      const begun = boatPosition({ ...lane, phase: pass * cycle, initialHeading: 1 }, 0);
      expect(begun.x).toBeCloseTo(pass % 2 ? lane.halfSpan : -lane.halfSpan, 6);
    }
  });

  it('is where the ball comes down', () => {
    const muzzle = { x: 0, y: 1, z: 5 };
    const { target, duration, arc } = leadAim(lane, 6, muzzle);
    const board = boatAimPoint(lane, 6 + duration);
    expect(Math.hypot(target.x - board.x, target.z - board.z)).toBeLessThan(0.001);
    expect(ballisticPoint(muzzle, target, 1, arc)).toEqual({ x: target.x, y: target.y, z: target.z });
  });
});

describe('a shot', () => {
  const from = { x: 0, y: 0, z: 0 };
  it.each([
    [10, 0.55, 0.18],
    [30, 2 / 3, 0.42],
    [50, 0.9, 0.62],
  ])('over %d units', (distance, seconds, arc) => {
    const to = { x: 0, y: 7, z: -distance };
    expect([shotDuration(from, to), shotArc(from, to)]).toEqual([near(seconds), near(arc)]);
  });

  it('flies in an arc and starts where the time is unknown', () => {
    const to = { x: 2, y: 4, z: -8 };
    expect(ballisticPoint(from, to, 0.5, 0.5)).toEqual({ x: 1, y: 2.5, z: -4 });
    expect(ballisticPoint(from, to, 2, 0.5)).toEqual(to);
    expect(ballisticPoint(from, to, Number.NaN, 0.5)).toEqual(from);
  });

  it('hits the nearest board that is left', () => {
    const at = (x: number, hit = false) => ({ point: { x, y: 0, z: 0 }, hit });
    expect(nearestTarget(from, [at(0.1, true), at(1), at(-1), at(1.1)])).toBe(2);
    expect(nearestTarget(from, [at(1.12)])).toBe(0);
    expect(nearestTarget(from, [at(1.13), at(0, true)])).toBe(-1);
  });

  it('comes down on the water', () => {
    expect(clampWaterAim({ x: 100, y: 5, z: 0 })).toEqual({ x: 35, y: -0.72, z: -32 });
    const far = { x: 0, y: -0.72, z: -48 };
    expect([clampWaterAim(null), clampWaterAim({ x: Number.NaN, y: 0, z: -40 })]).toEqual([far, far]);
  });
});

describe('a gull', () => {
  it('passes out and back, then out and back coming nearer', () => {
    const point = { x: near(-4), y: near(4.169), z: near(-12.702) };
    expect(gullPass(0, 0, 0.5)).toEqual({ visible: true, pass: 0, heading: 1, point });
    expect(gullPass(4, 0, 1).point).toEqual({ x: near(0), y: near(4.45), z: near(-12) });
    expect(gullPass(13, 0, 0.5).visible).toBe(false);
    expect(gullPass(4 / 0.55, 0, 1, true).point.x).toBeCloseTo(0, 9);
    const passes = [0, 1, 2, 3].map(pass => gullPass(23 * pass - 5, 0, 1));
    expect(passes.map(({ heading, point: { z } }) => [heading, Math.round(z)])).toEqual([
      [1, -15],
      [-1, -15],
      [1, -28],
      [-1, -28],
    ]);
  });
});
