import type { Object3D } from 'three';

/** All objects under the root that have one of these names, in the order in which they were built. */
export function objectsNamed(root: Object3D, ...names: string[]): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (names.includes(object.name)) found.push(object);
  });
  return found;
}

/** All objects below the root that have a name, and may be looked up by it. */
export function allNamed(root: Object3D): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (object !== root && object.name !== '') found.push(object);
  });
  return found;
}
