// Hangs the sky behind everything else, with a colour for each height.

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

/** The shape is seen from inside. Neither haze nor the stage's exposure changes its colours. */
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
