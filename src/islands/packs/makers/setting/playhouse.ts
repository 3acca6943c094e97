// Decorates a plain shed as a playhouse: battens on its front wall, a roof striped like a tent with a flag on top, and
// flower boxes under its windows.

import { ConeGeometry, type Object3D, SphereGeometry } from 'three';
import { ball, plank, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import { makerColor } from '../pieces';
import { makerFlower } from './outdoors';

const { cos, round, sin } = Math;

export interface House {
  wall: readonly [width: number, height: number, depth: number];
  roof: { radius: number; height: number; middle: number; depth: number };
  /** The sills of its two windows: how far from its middle, and how high. */
  window: readonly [x: number, y: number];
}

const BATTENS_APART = 0.36;
const STRIPES = 14;
const ROOF = [0xe97c6c, 0xfff0d2];
const TRIM = 0xfff4dc;

export function playhouse(kit: MeshKit, house: Object3D, { wall, roof, window }: House): void {
  const [width, height, depth] = wall;
  const front = depth / 2 + 0.005;
  for (let k = 0; k <= round(width / BATTENS_APART); k++)
    kit.box(house, TRIM, k * BATTENS_APART - width / 2, height / 2, front, 0.035, height - 0.1, 0.02);
  stripedRoof(kit, house, roof);
  const [x, y] = window;
  for (const side of SIDES) {
    const box = kit.group(house, x * side, y, front + 0.14);
    plank(kit, box, 0xc98a58, [0, 0, 0], [0.8, 0.17, 0.24]);
    for (let k = 0; k < 3; k++)
      makerFlower(kit, box, k + (side > 0 ? 3 : 0), [0.25 * (k - 1), 0, 0], 0.22, 0.42);
  }
}

function stripedRoof(kit: MeshKit, house: Object3D, { radius, height, middle, depth }: House['roof']): void {
  // The plain roof below casts the shadow.
  const roof = kit.group(house, 0, middle + 0.03, 0);
  roof.scale.set(1.03, 1.02, 1.03 * depth);
  for (let k = 0; k < STRIPES; k++) {
    const angle = (k * TAU) / STRIPES;
    const stripe = new ConeGeometry(radius, height, 2, 1, true, angle, TAU / STRIPES);
    kit.mesh(roof, ROOF[k % 2], stripe, 0, 0, 0);
    const edge = angle + TAU / STRIPES / 2;
    if (cos(edge) < -0.2) continue;
    const hem = kit.group(roof, 0.97 * radius * sin(edge), -height / 2, 0.97 * radius * cos(edge));
    hem.rotation.y = edge;
    kit.mesh(hem, ROOF[k % 2], new SphereGeometry(1, 8, 4), 0, 0, 0).scale.set(0.22 * radius, 0.13, 0.04);
  }
  withoutShadows(roof);
  const top = middle + height / 2;
  rodBetween(kit, house, TRIM, [0, top - 0.1, 0], [0, top + 0.75, 0], 0.03);
  ball(kit, house, 0xf2c14e, [0, top + 0.78, 0], 0.07);
  const flag = kit.group(house, 0.02, top + 0.62, 0);
  flag.name = 'toy-yard-pennant';
  plank(kit, flag, makerColor(1), [0.26, 0, 0], [0.5, 0.28, 0.02], 0.01);
}
