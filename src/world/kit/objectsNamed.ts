import type { Object3D } from 'three';

/** All of these names under the root, in the order in which they were built. */
export function objectsNamed(root: Object3D, ...names: string[]): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (names.includes(object.name)) found.push(object);
  });
  return found;
}
