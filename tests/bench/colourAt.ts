import { Color, type InstancedMesh } from 'three';

export interface Paint {
  color?: Color;
  vertexColors: boolean;
}

const colour = new Color();
const factor = new Color();

/** The colour of a mesh's surface at a corner, without light. The next call changes the returned colour. */
export function colourAt(
  { geometry, instanceColor }: InstancedMesh,
  { color, vertexColors }: Paint,
  corner: number,
  instance: number,
): Color {
  colour.set(0xffffff);
  if (color) colour.copy(color);
  if (vertexColors) colour.multiply(factor.fromBufferAttribute(geometry.attributes.color, corner));
  if (instanceColor) colour.multiply(factor.fromBufferAttribute(instanceColor, instance));
  return colour;
}
