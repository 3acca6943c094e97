// How pieces get from one place to another.

import { MathUtils, type Vector3 } from 'three';
import { STRAIGHT, type Way } from '../../rounds/Props';

/** The rotation about y that turns a model's +z side towards the target. */
export const headingTowards = (from: Pick<Vector3, 'x' | 'z'>, to: Pick<Vector3, 'x' | 'z'>): number =>
  Math.atan2(to.x - from.x, to.z - from.z);

/** With three little hops, looking ahead. */
export const WALK: Way = {
  ms: 450,
  pose(object, from, to, part) {
    STRAIGHT.pose(object, from, to, part);
    object.rotation.y = headingTowards(from, to);
    object.position.y += 0.12 * Math.abs(Math.sin(3 * Math.PI * part));
  },
};

/** In one arc, as a kite flies. */
export const SOAR: Way = {
  ms: 450,
  pose(object, from, to, part) {
    STRAIGHT.pose(object, from, to, part);
    object.position.y += 0.6 * Math.sin(Math.PI * part);
  },
};

/**
 * Lets a piece of this size shrink until it is too small to be seen. It stays away until the next round. Place it by `stands`:
 * its middle sinks as it shrinks, and only a piece that moves is shown on a way.
 */
export function shrinksAway(from: number) {
  const size = 0.01;
  const way: Way = {
    ms: 250,
    pose(object, start, end, part) {
      STRAIGHT.pose(object, start, end, part);
      object.scale.setScalar(MathUtils.lerp(from, size, part));
    },
  };
  return { size, way, endsWithRound: true } as const;
}
