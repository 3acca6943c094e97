// The potter's workshop: pots on tables, clay and tools on the bench.

import type { Object3D } from 'three';
import { ball, rodBetween, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { BENCH_Y } from '../../layout';
import { makerColor } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { BRIGHT, CLAY, colour, table } from '../../setting/furniture';

const { cos, floor, PI, sin } = Math;

const POTS = [
  [
    [0.16, 0],
    [0.27, 0.18],
    [0.25, 0.4],
    [0.13, 0.55],
    [0.17, 0.64],
  ],
  [
    [0.19, 0],
    [0.24, 0.2],
    [0.28, 0.42],
    [0.26, 0.44],
    [0.2, 0.2],
  ],
  [
    [0.13, 0],
    [0.22, 0.14],
    [0.2, 0.34],
    [0.1, 0.62],
    [0.13, 0.78],
  ],
] as const;

function pot(kit: MeshKit, top: Object3D, x: number, k: number): void {
  turned(kit, top, k % 2 ? CLAY : colour(k + 1), POTS[k % POTS.length]).position.x = x;
}

const vase =
  (body: number, band: number): Showpiece =>
  (kit, place) => {
    const profile = [
      [0, 0],
      [0.2, 0],
      [0.4, 0.36],
      [0.34, 0.68],
      [0.16, 0.88],
      [0.24, 1.02],
      [0.16, 0.98],
    ] as const;
    turned(kit, place, body, profile, 20);
    for (const y of [0.3, 0.44]) kit.cylinder(place, band, 0, y, 0, 0.405, 0.395, 0.07);
    for (let k = 0; k < 3; k++) {
      const [x, y] = [0.26 * (k - 1), 1.42 + 0.1 * (k % 2)];
      rodBetween(kit, place, 0x6f9f5a, [0, 0.95, 0], [x, y, 0.04], 0.02);
      ball(kit, place, makerColor(2 * k), [x, y, 0.04], 0.13, 0.13, 0.08);
      ball(kit, place, BRIGHT, [x, y, 0.11], 0.05);
    }
  };

export const decor: MakerDecor = {
  wall: 0x86b486,
  mat: {
    hem: 0xe9dcc0,
    cloth: 0x5f9aa0,
    draw({ halfWidth, bar, dot, ring }) {
      for (let k = 0; k < 9; k++) {
        const [x, z] = [halfWidth * 0.85 * sin(2.4 * k), 2.7 * cos(3.7 * k)];
        dot(0xc98b67, x, z, 0.09 + 0.05 * (k % 3));
        if (k % 3 === 0) ring(0x86b9bb, x, z, 0.42, 0.06);
      }
      for (const side of SIDES) bar(0x86b9bb, 0.93 * halfWidth * side, 0, 0.08, 5.8);
    },
  },
  stock(kit, item) {
    kit.cylinder(item, CLAY, 0, 0.22, 0, 0.24, 0.15, 0.44);
    kit.torus(item, 0xd9a07c, 0, 0.44, 0, 0.22, 0.045).rotation.x = PI / 2;
  },
  showpieces: [vase(0x4f8fae, BRIGHT), vase(0xe0a03f, 0xb5553f)],
  furnish(kit, world) {
    for (const [x, z, size] of [
      [-3.1, 0.9, 0.42],
      [-2.75, 1.5, 0.26],
    ])
      ball(kit, world, 0xd08a62, [x, BENCH_Y + 0.5 * size, z], size, 0.7 * size, 0.9 * size);
    const sponge = kit.box(world, 0xf2cd6b, 3, BENCH_Y + 0.13, 0.9, 0.62, 0.24, 0.4, 0.1);
    sponge.rotation.y = 0.4;
    for (const [k, x] of [-3.1, -2.75].entries()) {
      rodBetween(kit, world, 0xc28c55, [x, BENCH_Y + 0.05, 2.1], [x + 0.2, BENCH_Y + 0.05, 2.8], 0.035);
      ball(kit, world, k ? 0x8fa3ab : 0xc28c55, [x - 0.03, BENCH_Y + 0.05, 2], 0.08, 0.03, 0.16);
    }
    for (const side of SIDES) {
      const top = table(kit, world, 3.8 * side);
      for (let k = 0; k < 3; k++) pot(kit, top, 0.68 * (k - 1), k + (side > 0 ? 1 : 0));
    }
    for (let k = 0; k < 12; k++) {
      const [row, column] = [floor(k / 6), k % 6];
      const shade = [0xc48a6d, 0xbb8064, 0xcb9476][(5 * k) % 3];
      kit.box(
        world,
        shade,
        1.12 * (column - 2.5) + 0.25 * row,
        0.62 + 0.36 * row,
        -6.68,
        1.06,
        0.32,
        0.12,
        0.04,
      );
    }
  },
};
