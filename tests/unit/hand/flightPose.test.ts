import { Quaternion, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { flightPose, headingAlong } from '../../../src/activities/hand/flightPose';

/** How far to the right, and how large, a thing appears to an eye at the origin that looks along -z. */
const seen = ({ position, scale }: { position: Vector3; scale: Vector3 }) =>
  [position.x, scale.x].map(size => size / -position.z);
const pose = (x: number, depth: number) => ({
  position: new Vector3(x * depth, 0, -depth),
  quaternion: new Quaternion(),
  scale: new Vector3().setScalar(0.1 * depth),
});

it('a thing that flies from the finger into the distance keeps its visible size, and is half-way in half the time', () => {
  const way = { from: pose(0, 3), to: pose(0.8, 12) };
  const close = (...values: number[]) => values.map(value => expect.closeTo(value, 9));
  const ways = [0, 0.5, 1].map(part => seen(flightPose(way, part)));
  expect(ways).toEqual([close(0, 0.1), close(0.4, 0.1), close(0.8, 0.1)]);
});

it('a thing that flies past several stops has its full size from the first one on', () => {
  const via = [pose(0.5, 12).position, pose(0.5, 12).position];
  const [, size] = seen(flightPose({ from: pose(0, 3), to: pose(0.8, 12), via }, 0.5));
  expect(size).toBeCloseTo(0.1, 9);
});

it('a bee looks where it flies, with its back up', () => {
  for (const way of [
    [2, 0, 0],
    [-2, 0, 0],
    [1, 3, -2],
    [-1, -1, 4],
  ] as const) {
    const heading = headingAlong(new Vector3(), new Vector3(...way));
    const [nose, back] = [new Vector3(1), new Vector3(0, 1)].map(side => side.applyQuaternion(heading));
    expect(nose.angleTo(new Vector3(...way)), `${way}`).toBeCloseTo(0, 4);
    expect(back.y, `${way}`).toBeGreaterThan(0);
  }
});
