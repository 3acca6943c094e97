// How a thing squashes when it is touched, and how it pops up when it appears.

import type { Object3D } from 'three';
import { clamp01 } from '../../world/kit/easing';

const SECONDS = 0.35;
const DEPTH = 0.12;
const COMING = { seconds: 0.32, from: 0.55 };

/** How much a thing is squashed, `since` seconds after it was touched. */
export function bounce(since: number): number {
  const part = since / SECONDS;
  if (part < 0 || part >= 1) return 0;
  return DEPTH * Math.sin(2 * Math.PI * part) * (1 - part);
}

/** Gives a thing this size, but makes it lower and wider by the part `depth`. */
export function squash(thing: Object3D, depth: number, size = 1): void {
  thing.scale.set(1 + depth, 1 - depth, 1 + depth).multiplyScalar(size);
}

/** The size of a thing, `since` seconds after it appeared: it grows a little too large, then settles. */
function popUp(since: number): number {
  const back = clamp01(since / COMING.seconds) - 1;
  return COMING.from + (1 - COMING.from) * (1 + 2.4 * back ** 3 + 1.4 * back ** 2);
}

/** Scales a model. `touched` and `came` are the seconds since it was last touched and since it appeared. */
export function scaleLively(model: Object3D, touched: number, came: number, calm: boolean): void {
  squash(model, calm ? 0 : bounce(touched), calm ? 1 : popUp(came));
}
