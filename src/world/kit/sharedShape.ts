// Shapes for scenery that stays: making the points of thousands of parts is what a map's start waits for, so all
// of the same measures share theirs.

import { BufferGeometry } from 'three';

type Shape<Measures extends unknown[]> = new (...measures: Measures) => BufferGeometry;

const made = new Map<unknown, Map<string, BufferGeometry>>();

/** Not for what is changed or disposed of piece by piece: that would reach the others' points. */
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
