// What covers the bench of a workshop under its work: a woven runner, a plan with cogs, a sheet of music, a quilt.

import { type Object3D, RingGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { BENCH_Y } from '../layout';
import { PRIMARY_DYE_COLORS, SECONDARY_DYE_COLORS } from '../pieces';

const { cos, floor, PI, sin } = Math;

/** Draws flat on the mat, whose middle is the origin. */
interface Sheet {
  halfWidth: number;
  depth: number;
  bar(colour: number, x: number, z: number, width: number, depth: number): void;
  dot(colour: number, x: number, z: number, radius: number): void;
  ring(colour: number, x: number, z: number, radius: number, width: number): void;
}

interface Look {
  hem: number;
  cloth: number;
  draw(sheet: Sheet): void;
}

const LOOKS: Partial<Record<MakerKind, Look>> = {
  gears: {
    hem: 0xe8d7ae,
    cloth: 0x3f7fa3,
    draw({ halfWidth, depth, bar, ring }) {
      for (let x = -floor(halfWidth / 0.6); x <= halfWidth / 0.6; x++)
        bar(0x6ea3bf, 0.6 * x, 0, 0.025, depth);
      for (let z = -5; z <= 5; z++) bar(0x6ea3bf, 0, 0.58 * z, 2 * halfWidth, 0.025);
      for (const side of SIDES) {
        const [x, z] = [0.72 * halfWidth * side, 0.6 - 0.9 * side];
        for (const radius of [0.28, 0.75]) ring(0xd5e8ee, x, z, radius, 0.045);
        for (let k = 0; k < 12; k++) {
          const angle = (k * TAU) / 12;
          bar(0xd5e8ee, x + 0.86 * cos(angle), z + 0.86 * sin(angle), 0.13, 0.13);
        }
      }
    },
  },
  loom: {
    hem: 0xf0dfb8,
    cloth: 0x8a6d94,
    draw({ halfWidth, depth, bar }) {
      for (let k = 0; k < 12; k++) {
        const z = depth * ((k + 0.5) / 12 - 0.5);
        bar([0xc98f5f, 0x7a5f86, 0xa98bb0, 0x6f9a9a][k % 4], 0, z, 2 * halfWidth, 0.2);
        for (const side of SIDES) bar(0xf0dfb8, (halfWidth + 0.24) * side, z, 0.3, 0.05);
      }
    },
  },
  pottery: {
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
  print: {
    hem: 0xd9694f,
    cloth: 0xf3e6c6,
    draw({ halfWidth, bar }) {
      for (let k = 0; k < 14; k++) bar(0xb8b09c, 0, 0.4 * (k - 6.5), 1.8 * halfWidth, 0.06);
    },
  },
  dye: {
    hem: 0x5f7fb0,
    cloth: 0xf4e8cb,
    draw({ halfWidth, dot }) {
      const dyes = [...PRIMARY_DYE_COLORS, ...SECONDARY_DYE_COLORS];
      for (let k = 0; k < 16; k++) {
        const [x, z] = [halfWidth * 0.82 * sin(2.1 * k + 0.4), 2.6 * sin(3.3 * k + 1)];
        const size = 0.16 + 0.13 * (k % 4);
        dot(dyes[k % 6], x, z, size);
        for (let drop = 0; drop < 4; drop++)
          dot(dyes[k % 6], x + 1.5 * size * sin(k + 1.6 * drop), z + 1.5 * size * cos(k + 1.6 * drop), 0.05);
      }
    },
  },
  musicbox: {
    hem: 0x5c9c9a,
    cloth: 0xf6e9c9,
    draw({ halfWidth, bar, dot }) {
      for (let stave = 0; stave < 4; stave++) {
        const z = 1.45 * (stave - 1.5);
        for (let line = -2; line <= 2; line++) bar(0xbfa27c, 0, z + 0.17 * line, 1.84 * halfWidth, 0.025);
        for (let k = 0; k < 7; k++) {
          const [x, y] = [halfWidth * (0.26 * k - 0.76), z + 0.17 * ((3 * k + stave) % 4) - 0.25];
          dot(0x7d6a8c, x, y, 0.1);
          bar(0x7d6a8c, x + 0.085, y - 0.24, 0.03, 0.48);
        }
      }
    },
  },
  puzzle: {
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
};

export function workMat(
  kit: MeshKit,
  table: Object3D,
  kind: MakerKind,
  halfWidth: number,
  depth: number,
): void {
  const look = LOOKS[kind];
  if (!look) return;
  const mat = kit.group(table, 0, BENCH_Y, 0);
  let layer = 0;
  const sheet = (colour: number, x: number, z: number, width: number, length: number, y: number) => {
    kit.box(mat, colour, x, y, z, width, 0.006, length, 0.002);
  };
  sheet(look.hem, 0, 0, 2 * halfWidth, depth, 0.003);
  sheet(look.cloth, 0, 0, 2 * halfWidth - 0.3, depth - 0.3, 0.006);
  const next = () => 0.0095 + 0.0003 * layer++;
  look.draw({
    halfWidth: halfWidth - 0.15,
    depth: depth - 0.3,
    bar: (colour, x, z, width, length) => sheet(colour, x, z, width, length, next() - 0.003),
    dot: (colour, x, z, radius) => kit.cylinder(mat, colour, x, next() - 0.003, z, radius, radius, 0.006),
    ring(colour, x, z, radius, width) {
      const drawn = new RingGeometry(radius - width, radius, 32);
      kit.mesh(mat, colour, drawn, x, next(), z).rotation.x = -PI / 2;
    },
  });
  withoutShadows(mat);
}
