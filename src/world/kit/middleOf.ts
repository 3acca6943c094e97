import { Box3, type Object3D, Vector3 } from 'three';

/** The middle of what is seen of a thing, in the world. */
export function middleOf(thing: Object3D): Vector3 {
  const seen = new Box3().setFromObject(thing);
  return seen.isEmpty() ? thing.getWorldPosition(new Vector3()) : seen.getCenter(new Vector3());
}
