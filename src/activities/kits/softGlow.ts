// Adds a glow without a lamp: round, and fading from its middle to nothing.

import { CircleGeometry, Color, Float32BufferAttribute, Mesh, MeshBasicMaterial, type Object3D } from 'three';
import type { Point } from '../../world/kit/drawn';
import { makeUnpickable } from '../../world/kit/shapes';

interface Glow {
  colour: number;
  /** How strong its middle is, up to 1. */
  strength: number;
  radius: number;
  at: Point;
}

/** All glows share it: a slow tablet takes long to load another. */
const LIGHT = new MeshBasicMaterial({
  vertexColors: true,
  transparent: true,
  depthWrite: false,
  fog: false,
});

/** The glow stands upright and faces the child. */
export function softGlow(parent: Object3D, { colour, strength, radius, at }: Glow): Mesh {
  const geometry = new CircleGeometry(radius, 40);
  const { r, g, b } = new Color(colour);
  const { count } = geometry.attributes.position;
  const colours = Array.from({ length: count }, (_, corner) => [r, g, b, corner ? 0 : strength]);
  geometry.setAttribute('color', new Float32BufferAttribute(colours.flat(), 4));
  const glow = makeUnpickable(new Mesh(geometry, LIGHT));
  glow.position.set(...at);
  parent.add(glow);
  return glow;
}
