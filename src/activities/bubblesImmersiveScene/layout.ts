// Where friends, shelters, wand and camera are, for each shape of screen and each wave. Pure.

import type { Vector3Like } from 'three';
import { clamp01 } from '../../world/kit/easing';
import type { PerspectiveView } from '../ActivityStage';

const { floor, max, min } = Math;
const FRIENDS = 6;
const NARROW = 0.85;

export interface ReefLayout {
  narrow: boolean;
  /** The spots that the friends swim around. */
  friends: Vector3Like[];
  /** The shelters, by the kind that lives there. */
  homes: Vector3Like[];
  wand: Vector3Like;
  camera: PerspectiveView;
}

/** The aspect is the width over the height. Each new wave moves every friend on by a spot. */
export function reefLayout(aspect: number, wave: number): ReefLayout {
  const narrow = aspect < NARROW;
  const wide = clamp01((aspect - 1) / 0.5);
  const spread = min(1.4, max(1, aspect / 1.3));
  const spots = Array.from({ length: FRIENDS }, (_, slot) => (slot + 5 * wave) % FRIENDS);
  const apart = narrow ? 2.75 : 4.3 * spread;
  return {
    narrow,
    friends: spots.map(spot => (narrow ? inTwoColumns(spot) : inThreeColumns(spot, spread))),
    homes: [-1, 0, 1].map(side => ({ x: side * apart, y: 0, z: side === 0 ? -1.4 : -0.2 })),
    wand: narrow ? { x: 0, y: 1.25, z: 6.2 } : { x: -2.15, y: 1.25, z: 4.5 - 1.7 * wide },
    camera: narrow
      ? { position: [0, 6.2, 19.5], target: [0, 4.2, -2], fov: 49 }
      : { position: [0, 6 - 0.4 * wide, 16.2 - 2.9 * wide], target: [0, 3.5 - 0.15 * wide, -2], fov: 46 },
  };
}

function inTwoColumns(spot: number): Vector3Like {
  const row = floor(spot / 2);
  const side = spot % 2 === 0 ? -1 : 1;
  return { x: side * (1.8 + 0.1 * row), y: 3.9 + 2.15 * row, z: 0.8 - 1.1 * row };
}

function inThreeColumns(spot: number, spread: number): Vector3Like {
  const row = floor(spot / 3);
  // The friend in front of the scallop swims higher, so that it doesn't hide the scallop's high sign.
  const higher = spot === 1 ? 0.65 : 0;
  return { x: ((spot % 3) - 1) * 3.3 * spread, y: 3.8 + 2.7 * row + higher, z: 0.7 - 1.6 * row };
}
