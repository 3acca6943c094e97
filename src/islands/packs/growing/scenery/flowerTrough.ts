// Flowers nearest to the child, along the lower edge of the picture: one looks over them into the village.

import type { Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, seededRandom, withoutShadows } from '../../../../world/kit/shapes';

const TROUGH = { z: 6.4, length: 3.1, gap: 0.28, high: 0.42, deep: 0.62 };
const BOARDS = [0xb98a58, 0xc2955f];
const GREENS = [0x7fab5c, 0x6f9d55, 0x8db868];
const TULIPS = [0xe88471, 0xf4c65f, 0xf7e9d0, 0xb99add];
const LAVENDER = 0xa48fd4;

/** As many as a wide screen shows; a tall one shows the middle one alone. */
export function flowerTroughs(kit: MeshKit, parent: Object3D): void {
  const draw = seededRandom(11);
  for (let i = -2; i <= 2; i++) {
    const trough = kit.group(parent, i * (TROUGH.length + TROUGH.gap), 0, TROUGH.z);
    const { length, high, deep } = TROUGH;
    kit.box(trough, BOARDS[(i + 2) % 2], 0, high / 2, deep / 2, length, high, 0.08, 0.03);
    kit.box(trough, BOARDS[(i + 3) % 2], 0, high / 2, -deep / 2, length, high, 0.08, 0.03);
    for (const side of SIDES)
      kit.box(trough, 0xa57547, (side * length) / 2, high / 2, 0, 0.1, high + 0.06, deep + 0.1, 0.03);
    kit.box(trough, 0x8f694d, 0, high - 0.08, 0, length, 0.06, deep, 0.02);
    for (let place = 0; place < 9; place++) {
      const x = (place - 4) * 0.34 + 0.06 * (draw() - 0.5);
      const z = (place % 2 ? 0.13 : -0.13) + 0.06 * (draw() - 0.5);
      const size = 0.85 + 0.3 * draw();
      const plant = kit.group(trough, x, high - 0.06, z);
      plant.scale.setScalar(size);
      plant.rotation.y = 3 * draw();
      if ((place + i + 2) % 3 === 0) lavender(kit, plant);
      else tulip(kit, plant, TULIPS[(place + 2 * i + 4) % TULIPS.length]);
    }
    withoutShadows(trough);
  }
}

function tulip(kit: MeshKit, plant: Object3D, colour: number): void {
  rodBetween(kit, plant, GREENS[1], [0, 0, 0], [0, 0.36, 0], 0.02);
  ball(kit, plant, colour, [0, 0.44, 0], 0.1, 0.13, 0.1);
  for (const side of SIDES) {
    ball(kit, plant, colour, [0.055 * side, 0.47, 0], 0.06, 0.13, 0.08, { far: true });
    const leaf = kit.cone(plant, GREENS[side < 0 ? 0 : 2], 0.1 * side, 0.17, 0, 0.065, 0.4);
    leaf.rotation.z = -0.45 * side;
    leaf.scale.z = 0.4;
  }
}

function lavender(kit: MeshKit, plant: Object3D): void {
  for (const lean of [-0.32, 0, 0.3]) {
    const stalk = kit.group(plant);
    stalk.rotation.z = lean;
    rodBetween(kit, stalk, GREENS[0], [0, 0, 0], [0, 0.32, 0], 0.016);
    for (const y of [0.32, 0.41, 0.49])
      ball(kit, stalk, LAVENDER, [0, y, 0], 0.055 - 0.05 * (y - 0.32), 0.05, 0.05, { far: true });
  }
}
