// The little ring of smoke that a dragon puffs now and then, and whenever it is petted.

import { DoubleSide, Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';
import { makeUnpickable } from '../../../world/kit/shapes';

/** In seconds, and in units of the dragon. */
const PUFF = { every: 8, lasts: 2.2, mouth: [0.35, 1.9, 1.2], rises: 1.5, aside: 1, from: 0.08, to: 0.42 };

export function smokeRing(dragon: Object3D): Mesh<TorusGeometry, MeshBasicMaterial> {
  const smoke = { color: 0xfffaf2, transparent: true, depthWrite: false, side: DoubleSide };
  const ring = makeUnpickable(new Mesh(new TorusGeometry(1, 0.24, 8, 20), new MeshBasicMaterial(smoke)));
  dragon.add(ring);
  return ring;
}

/** `life` is how long the dragon has lived, `petted` how long ago it was petted, both in seconds. */
export function blowRing(ring: ReturnType<typeof smokeRing>, life: number, petted: number): void {
  const part = Math.min(life % PUFF.every, petted) / PUFF.lasts;
  ring.visible = part < 1;
  if (!ring.visible) return;
  const [x, y, z] = PUFF.mouth;
  const way = 1 - (1 - part) ** 2;
  ring.position.set(x + PUFF.aside * way, y + PUFF.rises * part, z);
  ring.scale.setScalar(PUFF.from + (PUFF.to - PUFF.from) * way);
  ring.material.opacity = 0.9 * (1 - part);
}
