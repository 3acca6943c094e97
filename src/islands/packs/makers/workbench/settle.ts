// The transition of a piece that was just added: it drops or slides into its place and swells for a moment.

import type { Object3D } from 'three';
import { clamp01, ease } from '../../../../world/kit/easing';
import type { MakerTransition } from './work';

const SETTLE_MS = 420;
const SWELL = 0.12;
/** The piece drops until this part of the transition; then it swells. */
const DROP = 0.4;

/** Moves an object from an offset along one axis to where it was built. Returns nothing if there is no object. */
export function settle(
  object: Object3D | undefined,
  axis: 'x' | 'y' | 'z' = 'y',
  offset = 0,
): MakerTransition | undefined {
  if (!object) return;
  const { position } = object;
  const rest = position[axis];
  const scale = object.scale.clone();
  return {
    duration: SETTLE_MS,
    arrived: object,
    arrival: DROP,
    play(progress) {
      position[axis] = rest + offset * (1 - ease(progress / DROP)) ** 2;
      const swollen = Math.sin(Math.PI * clamp01((progress - DROP) / (1 - DROP)));
      object.scale.copy(scale).multiplyScalar(1 + SWELL * swollen);
    },
  };
}

/** The first place that the last action has filled or changed; -1 if there is none. */
export const firstChanged = (cells: readonly number[], previous: readonly number[]): number =>
  cells.findIndex((cell, i) => cell !== previous[i] && cell >= 0);

/** Finds the part of the workpiece in a slot, by its `userData.slot`. */
export function partInSlot(hero: Object3D, slot: number): Object3D | undefined {
  let found: Object3D | undefined;
  hero.traverse(part => {
    if (part.userData.slot === slot) found = part;
  });
  return found;
}
