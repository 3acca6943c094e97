// What many models of the sky share: the six colours, the cloud of six puffs, and the face.

import { type Object3D, TorusGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

/** Pink, blue, amber, violet, green and orange. */
export const SKY_COLORS = [0xe86e9d, 0x42b7cf, 0xf5ba40, 0x9474d2, 0x69b983, 0xe59a63] as const;

/** Builds a model in an empty group. A builder may leave out the parameters that it does not need. */
export type SkyBuild = (kit: MeshKit, group: Object3D, colour: number, variant: number) => void;

const PUFFS = [
  [0.46, -0.54, 0, 0],
  [0.62, 0, 0.17, 0],
  [0.43, 0.55, -0.02, 0],
  [0.4, -0.27, -0.14, 0.25],
  [0.33, 0.05, -0.2, 0.36],
  [0.36, 0.36, -0.14, 0.22],
] as const;

export function puffs(kit: MeshKit, group: Object3D, colour: number): void {
  for (const [r, x, y, z] of PUFFS) kit.sphere(group, colour, x, y, z, r, 0.76 * r, 0.82 * r);
}

/** The z of the cloud's front surface at this point. */
function puffFront(x: number, y: number): number {
  const fronts = PUFFS.map(([r, px, py, pz]) => {
    const inside = 1 - ((x - px) / r) ** 2 - ((y - py) / (0.76 * r)) ** 2;
    return inside > 0 ? pz + 0.82 * r * Math.sqrt(inside) : 0;
  });
  return Math.max(...fronts);
}

const EYE = { apart: 0.19, size: 0.07, glint: 0.024 };

/** Eyes, cheeks and a smile. `front` tells the z of the surface that they lie on. */
export function skyFace(kit: MeshKit, group: Object3D, y = 0.19, front = puffFront): void {
  // Both eyes are one object, so that they blink together.
  const eyes = kit.group(group, 0, y, 0);
  eyes.name = 'sky-eye';
  for (const side of SIDES) {
    const x = EYE.apart * side;
    const z = front(x, y);
    kit.sphere(eyes, 0x3e505b, x, 0, z, EYE.size, 1.3 * EYE.size, 0.6 * EYE.size);
    kit.sphere(eyes, 0xffffff, x + 0.3 * EYE.size, 0.45 * EYE.size, z + 0.48 * EYE.size, EYE.glint);
    const [cheekX, cheekY] = [1.85 * x, y - 0.14];
    kit.sphere(group, 0xf4acba, cheekX, cheekY, front(cheekX, cheekY), 0.09, 0.055, 0.03);
  }
  const arc = new TorusGeometry(0.09, 0.02, 6, 12, Math.PI);
  const smile = kit.mesh(group, 0x745875, arc, 0, y - 0.06, front(0, y - 0.09) + 0.02);
  smile.rotation.z = Math.PI;
  smile.scale.y = 0.6;
}
