// Light that can be seen in the air and on the ground: round, and soft towards its edge.

import { Float32BufferAttribute, Mesh, MeshBasicMaterial, type Object3D, RingGeometry } from 'three';
import { makeUnpickable } from '../../world/kit/shapes';

const RINGS = 8;
const SIDES = 24;
/** Of its radius. */
const FADE = 0.5;

/**
 * Looks towards +z. Its material is its own, so that its opacity can tell how bright it is. It fades before it meets
 * a ground that lies so far below its middle.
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
