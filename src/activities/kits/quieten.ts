// Makes scenery a step quieter than what can be touched.

import { Mesh, type Object3D } from 'three';
import { isGround } from './markGround';

/** What remains of a colour's strength and of its brightness, from 0 to 1. */
interface Quietness {
  colour: number;
  light: number;
}

/** Repaints what `mergeStaticMeshes` has merged, except for the ground. */
export function quieten(scenery: Object3D, { colour, light }: Quietness): void {
  scenery.traverse(part => {
    const colours = part instanceof Mesh && part.geometry.getAttribute('color');
    if (!colours || isGround(part)) return;
    const { array } = colours;
    for (let i = 0; i < array.length; i += colours.itemSize) {
      const grey = 0.2126 * array[i] + 0.7152 * array[i + 1] + 0.0722 * array[i + 2];
      for (let k = i; k < i + 3; k++) array[k] = light * (grey + colour * (array[k] - grey));
    }
  });
}
