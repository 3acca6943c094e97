// Light that can be seen in the air and on the ground: round, soft towards its edge, and brighter than what lies
// behind it.

import {
  AdditiveBlending,
  Color,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  RingGeometry,
} from 'three';

const RINGS = 8;
const SIDES = 18;
/** Light in the air is deeper in colour than what shines. */
const DEEPER = { saturation: 0.1, lightness: -0.17 };

/** Looks towards +z. Its material is its own, so that its opacity can tell how bright it is. */
export function glow(
  parent: Object3D,
  colour: number,
  radius: number,
  strength: number,
): Mesh<RingGeometry, MeshBasicMaterial> {
  const geometry = new RingGeometry(0, 1, SIDES, RINGS);
  const { position } = geometry.attributes;
  const brightness: number[] = [];
  for (let i = 0; i < position.count; i++) {
    const left = Math.max(0, 1 - Math.hypot(position.getX(i), position.getY(i)));
    const light = left ** 3;
    brightness.push(light, light, light);
  }
  geometry.setAttribute('color', new Float32BufferAttribute(brightness, 3));
  const material = new MeshBasicMaterial({
    color: new Color(colour).offsetHSL(0, DEEPER.saturation, DEEPER.lightness),
    vertexColors: true,
    transparent: true,
    opacity: strength,
    blending: AdditiveBlending,
    depthWrite: false,
    fog: false,
  });
  const mesh = new Mesh(geometry, material);
  mesh.scale.setScalar(radius);
  parent.add(mesh);
  return mesh;
}
