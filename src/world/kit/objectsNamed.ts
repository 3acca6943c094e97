import type { Object3D } from 'three';

/** All of this name under the root, in the order in which they were built. */
export function objectsNamed(root: Object3D, name: string): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (object.name === name) found.push(object);
  });
  return found;
}
