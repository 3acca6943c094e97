// Lets all parts of the same measures share their points. The map and the games have thousands of parts, and a child
// waits for their points to be made.

import { BufferAttribute, BufferGeometry } from 'three';

type Shape<Measures extends unknown[]> = new (...measures: Measures) => BufferGeometry;

const made = new Map<unknown, Map<string, BufferGeometry>>();

/** Not for parts whose points are changed: that would reach the points of the others. */
export function sharedShape<Measures extends unknown[]>(
  Shape: Shape<Measures>,
  ...measures: Measures
): BufferGeometry {
  const ofShape = made.get(Shape) ?? new Map<string, BufferGeometry>();
  made.set(Shape, ofShape);
  const key = measures.join();
  const shape = ofShape.get(key) ?? new Shape(...measures);
  ofShape.set(key, shape);
  // Only the numbers are shared, so each part can be disposed of alone. Its type tells balls from other parts.
  const shared = Object.assign(new BufferGeometry(), { type: shape.type });
  shared.setIndex(new BufferAttribute(shape.index!.array, 1));
  for (const name in shape.attributes) {
    const { array, itemSize } = shape.attributes[name];
    shared.setAttribute(name, new BufferAttribute(array, itemSize));
  }
  return shared;
}
