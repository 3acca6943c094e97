// Lets all parts of the same measures share their points. The map has thousands of parts, and its start waits for their
// points to be made.

import { BufferGeometry } from 'three';

type Shape<Measures extends unknown[]> = new (...measures: Measures) => BufferGeometry;

const made = new Map<unknown, Map<string, BufferGeometry>>();

/** Not for parts that are changed or disposed of one by one: that would reach the points of the others. */
export function sharedShape<Measures extends unknown[]>(
  Shape: Shape<Measures>,
  ...measures: Measures
): BufferGeometry {
  const ofShape = made.get(Shape) ?? new Map<string, BufferGeometry>();
  made.set(Shape, ofShape);
  const key = measures.join();
  const shape = ofShape.get(key) ?? new Shape(...measures);
  ofShape.set(key, shape);
  const shared = new BufferGeometry();
  shared.setIndex(shape.index);
  for (const name in shape.attributes) shared.setAttribute(name, shape.attributes[name]);
  return shared;
}
