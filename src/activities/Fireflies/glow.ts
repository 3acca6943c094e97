// Light that can be seen in the air and on the ground: round, and soft towards its edge.

import { Float32BufferAttribute, Mesh, MeshBasicMaterial, type Object3D, RingGeometry } from 'three';
import { makeUnpickable } from '../../world/kit/shapes';

const RINGS = 8;
const SIDES = 24;
/** How far above the ground a glow has its full strength, as a part of its radius. */
const FADE = 0.5;

/**
 * A glow that faces +z. It has a material of its own, so that its brightness can change by the opacity. `ground` is how
 * far below its middle the ground lies: the glow fades out before it gets there.
 */
export function glow(
  parent: Object3D,
  colour: number,
  radius: number,
  strength: number,
  ground = Number.POSITIVE_INFINITY,
): Mesh<RingGeometry, MeshBasicMaterial> {
  const geometry = new RingGeometry(0, 1, SIDES, RINGS);
  const { position } = geometry.attributes;
  const light: number[] = [];
  for (let i = 0; i < position.count; i++) {
    const left = Math.max(0, 1 - Math.hypot(position.getX(i), position.getY(i)));
    const overGround = Math.min(1, Math.max(0, ground / radius + position.getY(i)) / FADE);
    light.push(1, 1, 1, left ** 1.7 * overGround);
  }
  geometry.setAttribute('color', new Float32BufferAttribute(light, 4));
  const material = new MeshBasicMaterial({
    color: colour,
    vertexColors: true,
    transparent: true,
    opacity: strength,
    depthWrite: false,
    fog: false,
    toneMapped: false,
  });
  const mesh = makeUnpickable(new Mesh(geometry, material));
  mesh.scale.setScalar(radius);
  parent.add(mesh);
  return mesh;
}
