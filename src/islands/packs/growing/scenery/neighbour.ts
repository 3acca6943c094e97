import type { Group, Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { orchardBasket } from '../props';

const SKIN = 0xf2c49d;
const HAIR = 0x7c5640;
const BOOT = 0x6d5547;
const APRON = 0xf3e3c2;
const HEAD_HEIGHT = 1.56;

/** A friend from the village with a basket. The ambience turns the head and blinks the eyes. */
export function orchardNeighbour(kit: MeshKit, parent: Object3D, coat = 0x789b9c): Group {
  const neighbour = kit.group(parent);
  neighbour.name = 'orchard-neighbour';
  for (const side of SIDES) {
    ball(kit, neighbour, BOOT, [0.15 * side, 0.07, 0.06], 0.12, 0.08, 0.18).name = 'orchard-neighbour-foot';
    rodBetween(kit, neighbour, 0x5f7181, [0.15 * side, 0.08, 0], [0.13 * side, 0.62, 0], 0.09);
  }
  kit.cylinder(neighbour, coat, 0, 0.94, 0, 0.23, 0.36, 0.86);
  ball(kit, neighbour, coat, [0, 1.36, 0], 0.23, 0.12, 0.21);
  kit.cylinder(neighbour, APRON, 0, 0.82, 0.03, 0.265, 0.355, 0.58).scale.x = 0.8;
  kit.cylinder(neighbour, SKIN, 0, 1.48, 0, 0.09, 0.1, 0.14);
  head(kit, neighbour, coat);
  for (const side of SIDES) {
    rodBetween(kit, neighbour, coat, [0.24 * side, 1.3, 0], [0.4 * side, 1.02, 0.12], 0.08);
    rodBetween(kit, neighbour, coat, [0.4 * side, 1.02, 0.12], [0.3 * side, 0.98, 0.44], 0.07);
    ball(kit, neighbour, SKIN, [0.3 * side, 0.98, 0.48], 0.08);
    rodBetween(kit, neighbour, HAIR, [0.3 * side, 0.98, 0.5], [0.28 * side, 0.8, 0.52], 0.025);
  }
  const basket = orchardBasket(kit, neighbour, 0.68);
  basket.position.set(0, 0.5, 0.54);
  basket.scale.set(0.9, 0.65, 0.7);
  for (const [x, z] of [
    [-0.16, 0.5],
    [0.02, 0.58],
    [0.17, 0.49],
  ]) {
    ball(kit, neighbour, 0xd96f58, [x, 0.85, z], 0.1);
  }
  return neighbour;
}

function head(kit: MeshKit, neighbour: Object3D, band: number): void {
  const head = kit.group(neighbour, 0, HEAD_HEIGHT, 0);
  head.name = 'orchard-neighbour-head';
  ball(kit, head, SKIN, [0, 0.24, 0], 0.32, 0.3, 0.3);
  ball(kit, head, HAIR, [0, 0.3, -0.06], 0.345, 0.3, 0.3);
  strawHat(kit, head, band);
  ball(kit, head, 0xdfa27c, [0, 0.17, 0.31], 0.045, 0.04, 0.04);
  for (const side of SIDES) {
    const eye = ball(kit, head, 0x3e3b40, [0.13 * side, 0.2, 0.27], 0.042, 0.055, 0.03);
    eye.name = 'orchard-neighbour-eye';
    eye.castShadow = false;
    ball(kit, eye, 0xffffff, [-0.25, 0.35, 0.8], 0.28);
    ball(kit, head, 0xee9c86, [0.2 * side, 0.1, 0.24], 0.055, 0.035, 0.03);
  }
  for (let i = -2; i <= 2; i++) {
    ball(kit, head, 0x9c5f4e, [0.025 * i, 0.065 + 0.004 * i * i, 0.285], 0.016, 0.012, 0.012);
  }
  // No awning or tree darkens a face.
  head.traverse(part => {
    part.receiveShadow = false;
  });
}

/** It throws no shadow: the face stays bright. */
function strawHat(kit: MeshKit, head: Object3D, band: number): void {
  const hat = kit.group(head, 0, 0.43, -0.02);
  hat.rotation.x = -0.12;
  kit.cylinder(hat, 0xe8c982, 0, 0, 0, 0.46, 0.49, 0.035);
  kit.cylinder(hat, band, 0, 0.03, 0, 0.3, 0.31, 0.08);
  ball(kit, hat, 0xe8c982, [0, 0.07, 0], 0.29, 0.16, 0.29);
  withoutShadows(hat);
}
