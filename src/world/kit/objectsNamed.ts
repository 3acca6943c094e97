import type { Object3D } from 'three';

/** All of these names under the root, in the order in which they were built. */
export function objectsNamed(root: Object3D, ...names: string[]): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (names.includes(object.name)) found.push(object);
  });
  return found;
}

/** Everything below the root that has a name, so that other code can look it up. */
export function allNamed(root: Object3D): Object3D[] {
  const found: Object3D[] = [];
  root.traverse(object => {
    if (object !== root && object.name !== '') found.push(object);
  });
  return found;
}
