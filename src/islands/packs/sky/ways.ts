// How pieces get from one place to another.

import type { Object3D, Vector3 } from 'three';
import { ease } from '../../../world/kit/easing';
import { laneRoutePose } from './laneRoute';

export interface Way {
  /** How long it takes, unless the game says otherwise. */
  ms: number;
  /** Poses the piece on its way; the part goes from 0 to 1. */
  pose(object: Object3D, from: Vector3, to: Vector3, part: number): void;
}

/** Turns a model's +z side towards the target. */
export const headingTowards = (from: Pick<Vector3, 'x' | 'z'>, to: Pick<Vector3, 'x' | 'z'>): number =>
  Math.atan2(to.x - from.x, to.z - from.z);

const straight: Way['pose'] = (object, from, to, part) => {
  object.position.lerpVectors(from, to, ease(part));
};

export const STRAIGHT: Way = { ms: 450, pose: straight };

/** With three little hops, looking ahead. */
export const WALK: Way = {
  ms: 450,
  pose(object, from, to, part) {
    straight(object, from, to, part);
    object.rotation.y = headingTowards(from, to);
    object.position.y += 0.12 * Math.abs(Math.sin(3 * Math.PI * part));
  },
};

/** In one arc, as a kite goes. */
export const SOAR: Way = {
  ms: 450,
  pose(object, from, to, part) {
    straight(object, from, to, part);
    object.position.y += 0.6 * Math.sin(Math.PI * part);
  },
};

/** Along one of the three tracks. */
export const railway = (lane: number): Way => ({
  ms: 1100,
  pose(object, _from, to, part) {
    const { position, heading } = laneRoutePose(lane, ease(part));
    object.position.set(position.x, to.y, position.z);
    object.rotation.y = heading;
  },
});
