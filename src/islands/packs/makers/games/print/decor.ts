// The printer's workshop: prints that dry on lines, tins of ink, and a roller.

import type { Object3D } from 'three';
import { ball, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { BENCH_Y } from '../../layout';
import { makerColor } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { BRASS, BRIGHT, CORD, CREAM, colour, table, WOOD } from '../../setting/furniture';

const { PI } = Math;

function dryingRack(kit: MeshKit, top: Object3D): void {
  for (const side of SIDES) kit.cylinder(top, WOOD, 1.05 * side, 0.85, 0, 0.04, 0.05, 1.7);
  for (const [row, y] of [0.85, 1.62].entries()) {
    rodBetween(kit, top, CORD, [-1.05, y, 0], [1.05, y, 0], 0.018);
    for (let k = 0; k < 3; k++) {
      const x = 0.66 * (k - 1);
      kit.box(top, CREAM, x, y - 0.3, 0.02, 0.5, 0.56, 0.03, 0.01);
      ball(kit, top, colour(k + 3 * row), [x, y - 0.31, 0.04], 0.14, 0.14, 0.02);
      kit.box(top, WOOD, x, y, 0.03, 0.05, 0.13, 0.06, 0.01);
    }
  }
}

/** A framed print that leans back. */
const framed =
  (colour: number, petals: number): Showpiece =>
  (kit, place) => {
    const frame = kit.group(place);
    frame.rotation.x = -0.12;
    kit.box(frame, colour, 0, 0.6, 0, 1.1, 1.2, 0.1, 0.04);
    kit.box(frame, BRIGHT, 0, 0.6, 0.04, 0.9, 1, 0.08, 0.01);
    for (let k = 0; k < petals; k++) {
      const angle = (2 * PI * k) / petals;
      const at = [0.22 * Math.sin(angle), 0.6 + 0.22 * Math.cos(angle), 0.09] as const;
      ball(kit, frame, makerColor(petals + k), at, 0.13, 0.13, 0.02);
    }
    ball(kit, frame, BRASS, [0, 0.6, 0.1], 0.12, 0.12, 0.02);
  };

export const decor: MakerDecor = {
  wall: 0xe9aaa0,
  mat: {
    hem: 0xd9694f,
    cloth: 0xf3e6c6,
    draw({ halfWidth, bar }) {
      for (let k = 0; k < 14; k++) bar(0xb8b09c, 0, 0.4 * (k - 6.5), 1.8 * halfWidth, 0.06);
    },
  },
  stock(kit, item, colour) {
    for (let sheet = 0; sheet < 4; sheet++)
      kit.box(
        item,
        sheet % 2 ? CREAM : colour,
        0.015 * (sheet % 3),
        0.06 + 0.09 * sheet,
        0,
        0.58,
        0.08,
        0.52,
        0.02,
      );
  },
  showpieces: [framed(0x4f9a94, 6), framed(0xd9604f, 5)],
  furnish(kit, world) {
    for (const [k, x, z] of [
      [0, -3.05, 1.1],
      [1, -2.5, 0.6],
      [2, 3, 0.5],
    ]) {
      const tin = kit.group(world, x, BENCH_Y, z);
      kit.cylinder(tin, 0x6f8790, 0, 0.15, 0, 0.26, 0.26, 0.3);
      kit.cylinder(tin, makerColor(k), 0, 0.31, 0, 0.22, 0.22, 0.03);
    }
    const roller = kit.group(world, -2.9, BENCH_Y + 0.13, 2.2);
    roller.rotation.y = 0.5;
    kit.cylinder(roller, makerColor(1), 0, 0, 0, 0.13, 0.13, 0.6).rotation.z = PI / 2;
    rodBetween(kit, roller, WOOD, [0, 0, 0.15], [0, 0.02, 0.7], 0.05);
    for (const side of SIDES) dryingRack(kit, table(kit, world, 3.8 * side));
  },
};
