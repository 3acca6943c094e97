// The glow on the ground around what the child may do next: a bright ring with soft light in it.

import { BufferAttribute, DoubleSide, Mesh, MeshBasicMaterial, RingGeometry } from 'three';
import { makeUnpickable } from '../../../world/kit/shapes';

const COLOUR = 0xffd36c;
/** Distance from the middle, and how strong the light is there. */
const LIGHT = [
  [0, 0.1],
  [0.8, 0.3],
  [0.86, 1],
  [0.98, 1],
  [1.15, 0],
] as const;
const SIDES = 44;

export class Halos {
  private readonly shape = glowingRing();
  private readonly material = new MeshBasicMaterial({
    color: COLOUR,
    vertexColors: true,
    transparent: true,
    toneMapped: false,
    depthWrite: false,
    side: DoubleSide,
  });

  /** Lies flat, and is hidden at first. The size is kept, since the ring may pulse. */
  make(size: number): Mesh {
    const halo = makeUnpickable(new Mesh(this.shape, this.material));
    halo.rotation.x = -Math.PI / 2;
    halo.userData.size = size;
    halo.visible = false;
    return halo;
  }
}

function glowingRing(): RingGeometry {
  const ring = new RingGeometry(0, 1, SIDES, LIGHT.length - 1);
  const places = ring.getAttribute('position');
  const colours = new Float32Array(places.count * 4).fill(1);
  for (let i = 0; i < places.count; i++) {
    const [distance, strength] = LIGHT[Math.floor(i / (SIDES + 1))];
    const angle = ((i % (SIDES + 1)) / SIDES) * 2 * Math.PI;
    places.setXY(i, distance * Math.cos(angle), distance * Math.sin(angle));
    colours[4 * i + 3] = strength;
  }
  ring.setAttribute('color', new BufferAttribute(colours, 4));
  return ring;
}
