// Troughs of flowers along the lower edge of the picture, so that the child looks over them into the village.

import type { Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { seededRandom } from '../../../../world/kit/random';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';

const TROUGH = { length: 3.1, gap: 0.28, high: 0.42, deep: 0.62 };
/** How far behind the picture's lower edge the middle of a trough is. */
const BACK = 0.05;
const CORNER = 5.6;
const BOARDS = [0xb98a58, 0xc2955f];
const GREENS = [0x74b04f, 0x5f9f47, 0x8cc65f];
const TULIPS = [0xf06a5c, 0xffc93f, 0xfff0d8, 0xf08fb4];
const LAVENDER = 0xa48fd4;

/** `edge` is the z of the picture's lower edge. On wide screens the troughs stand in the corners, clear of the game. */
export function flowerTroughs(
  kit: MeshKit,
  parent: Object3D,
  edge: number,
  tall: boolean,
  berries = false,
): void {
  const draw = seededRandom(11);
  for (const i of tall ? [-1, 0, 1] : SIDES) {
    const x = i * (tall ? TROUGH.length + TROUGH.gap : CORNER);
    const trough = kit.group(parent, x, 0, edge - BACK);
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
      if (berries) strawberry(kit, plant, place);
      else if ((place + i + 2) % 3 === 0) lavender(kit, plant);
      else tulip(kit, plant, TULIPS[(place + 2 * i + 4) % TULIPS.length]);
    }
    withoutShadows(trough);
  }
}

export function tulip(kit: MeshKit, plant: Object3D, colour: number): void {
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

/** A strawberry plant: low leaves, and berries that hang over the trough's edge. */
function strawberry(kit: MeshKit, plant: Object3D, place: number): void {
  for (let leaf = 0; leaf < 5; leaf++) {
    const angle = 1.26 * leaf + place;
    const at = [0.13 * Math.cos(angle), 0.14 + 0.03 * (leaf % 2), 0.13 * Math.sin(angle)] as const;
    ball(kit, plant, GREENS[leaf % GREENS.length], at, 0.15, 0.05, 0.12, { far: true }).rotation.z =
      0.3 * Math.cos(angle);
  }
  for (const side of SIDES) {
    ball(kit, plant, 0xf0483e, [0.09 * side, 0.19 + 0.03 * side, 0.15], 0.07, 0.085, 0.07, { far: true });
  }
  if (place % 3 === 0) ball(kit, plant, 0xffffff, [0, 0.24, 0.02], 0.07, 0.03, 0.07, { far: true });
}
