// The sky that closes a picture behind everything else, painted by height.

import {
  BackSide,
  type BufferGeometry,
  type Color,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from 'three';
import { makeUnpickable } from '../../world/kit/shapes';

/** The shape is seen from within. Haze and light leave its colours as they are. */
export function hangSky(parent: Object3D, shape: BufferGeometry, colourAt: (y: number) => Color): Mesh {
  const { position } = shape.attributes;
  const colours: number[] = [];
  for (let i = 0; i < position.count; i++) colours.push(...colourAt(position.getY(i)));
  shape.setAttribute('color', new Float32BufferAttribute(colours, 3));
  const paint = { vertexColors: true, side: BackSide, fog: false, toneMapped: false, depthWrite: false };
  const sky = makeUnpickable(new Mesh(shape, new MeshBasicMaterial(paint)));
  sky.renderOrder = -1;
  parent.add(sky);
  return sky;
}
