// The toymaker's workshop: a tower of blocks and a toy bird on the shelves.

import { makerBird, makerColor } from '../../pieces';
import type { MakerDecor, Showpiece } from '../../setting/decor';

const { floor } = Math;

const tower: Showpiece = (kit, place) => {
  for (const [k, x, y, turn] of [
    [0, -0.24, 0.2, 0.1],
    [1, 0.24, 0.2, -0.08],
    [2, 0, 0.6, 0.2],
  ])
    kit.box(place, makerColor(k), x, y, 0, 0.4, 0.4, 0.4, 0.05).rotation.y = turn;
  kit.cone(place, makerColor(3), 0, 0.97, 0, 0.27, 0.34);
};

const toyBird: Showpiece = (kit, place) => {
  const { root } = makerBird(kit, place, makerColor(2));
  root.scale.setScalar(1.6);
  root.position.y = 0.4;
  root.rotation.y = -2.2;
};

export const decor: MakerDecor = {
  wall: 0x94c9ae,
  mat: {
    hem: 0xf0dfb8,
    cloth: 0x6a86b5,
    draw({ halfWidth, depth, bar, dot }) {
      const columns = halfWidth > 3 ? 8 : 5;
      const [w, d] = [(2 * halfWidth) / columns, depth / 7];
      for (let k = 0; k < 7 * columns; k++) {
        const [column, row] = [k % columns, floor(k / columns)];
        const [x, z] = [w * (column + 0.5) - halfWidth, d * (row + 0.5) - depth / 2];
        if ((column + row) % 2) dot(0x8aa4cc, x, z, 0.2);
        else bar([0x7f9bc6, 0x5a76a6][row % 2], x, z, 0.97 * w, 0.97 * d);
      }
    },
  },
  showpieces: [tower, toyBird],
};
