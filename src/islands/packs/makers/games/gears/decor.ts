// The clockmaker's workshop: a clock and cogs on the shelves, a spanner and nuts on the bench.

import { rodBetween } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { BENCH_Y } from '../../layout';
import { cogWheel, makerColor } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { BRASS, BRIGHT, DARK } from '../../setting/furniture';

const { floor, PI } = Math;

const clock: Showpiece = (kit, place) => {
  kit.box(place, 0xb5654a, 0, 0.5, 0, 0.95, 1, 0.36, 0.08);
  kit.cone(place, 0x8f4f3d, 0, 1.15, 0, 0.66, 0.36).scale.z = 0.45;
  kit.cylinder(place, BRIGHT, 0, 0.56, 0.19, 0.34, 0.34, 0.04).rotation.x = PI / 2;
  kit.torus(place, BRASS, 0, 0.56, 0.21, 0.35, 0.04);
  rodBetween(kit, place, DARK, [0, 0.56, 0.23], [0.13, 0.66, 0.23], 0.022);
  rodBetween(kit, place, DARK, [0, 0.56, 0.23], [0, 0.82, 0.23], 0.018);
};

const cogs: Showpiece = (kit, place) => {
  cogWheel(kit, place, 0.44, makerColor(2)).position.set(-0.32, 0.56, 0);
  const lying = cogWheel(kit, place, 0.26, makerColor(0));
  lying.position.set(0.3, 0.11, 0.1);
  lying.rotation.x = -PI / 2;
};

export const decor: MakerDecor = {
  wall: 0xecc07a,
  mat: {
    hem: 0xe8d7ae,
    cloth: 0x3f7fa3,
    draw({ halfWidth, depth, bar }) {
      for (let x = -floor(halfWidth / 0.6); x <= halfWidth / 0.6; x++)
        bar(0x6ea3bf, 0.6 * x, 0, 0.025, depth);
      for (let z = -5; z <= 5; z++) bar(0x6ea3bf, 0, 0.58 * z, 2 * halfWidth, 0.025);
    },
  },
  showpieces: [clock, cogs],
  furnish(kit, world) {
    const spanner = kit.group(world, 3.2, BENCH_Y + 0.06, 1.1);
    spanner.rotation.y = 0.6;
    kit.box(spanner, 0xd9604f, 0, 0, 0, 0.2, 0.08, 0.8, 0.03);
    for (const side of SIDES) {
      kit.torus(spanner, 0x8fa3ab, 0, 0, 0.52 * side, 0.15, 0.055).rotation.x = PI / 2;
      const nut = kit.cylinder(
        world,
        0xe3b04b,
        -3 + 0.2 * side,
        BENCH_Y + 0.08,
        1.1 + 0.3 * side,
        0.13,
        0.13,
        0.12,
      );
      nut.rotation.y = side;
    }
  },
};
