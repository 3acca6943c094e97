import type { Object3D } from 'three';

/** Whether the object shows: neither it nor anything that it hangs in is hidden. */
export function visibleInTree(object: Object3D): boolean {
  for (let node: Object3D | null = object; node; node = node.parent) if (!node.visible) return false;
  return true;
}
