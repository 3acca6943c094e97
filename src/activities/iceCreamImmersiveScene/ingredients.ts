// What the ice cream is made of: the colours of the flavours, the cherry, and a picture for each flavour.

import type { Object3D } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { IceCreamFlavor } from '../playGameRules';
import type { ParlourShapes } from './shapes';

/**
 * Builds small models out of balls and tubes and holds the colours that tubs, cone and sprinkles
 * share. Each builder adds its pieces around the parent's origin, so the caller places, turns and
 * scales the parent and not the pieces. The pictures are shallow in z and are layered towards +z:
 * a detail shows because it lies slightly in front of the body it belongs to.
 */
const { PI, sin, cos } = Math;

/** The colour of each flavour, in the tubs as on the cone. */
export const FLAVOR_COLORS: Record<IceCreamFlavor, number> = {
  berry: 0xf3a2aa,
  vanilla: 0xffe6aa,
  mint: 0xa4d8bb,
  blueberry: 0xb7a8db,
};
export const SPRINKLE_COLORS = [0xe7739d, 0xf4c754, 0x68afac];

export function makeCherry(shapes: ParlourShapes, parent: Object3D, radius: number): void {
  shapes.ball(parent, 0xdb6071, [0, 0, 0], radius);
  // The highlight's centre is about 0.9 radius from the middle, so with its own 0.16 it just
  // breaks the surface.
  shapes.ball(parent, 0xffc9cf, [-0.35 * radius, 0.45 * radius, 0.7 * radius], radius * 0.16);
  const stem: Point[] = [
    [0, 0.9 * radius, 0],
    [0.15 * radius, 1.6 * radius, 0],
    [0.6 * radius, 2.2 * radius, 0],
  ];
  shapes.tube(parent, 0x6f9a58, stem, 0.1 * radius);
}

/** The picture of a flavour, facing +z. The child finds the same one on the order and on a tub. */
export function ingredient(shapes: ParlourShapes, parent: Object3D, flavor: IceCreamFlavor): void {
  // The table is declared further down; that works because it is read when a picture is made, not
  // while the module loads.
  INGREDIENTS[flavor](shapes, parent);
}

const INGREDIENTS: Record<IceCreamFlavor, (shapes: ParlourShapes, parent: Object3D) => void> = {
  berry(shapes, parent) {
    shapes.ball(parent, 0xdd6776, [0, 0.03, 0], 0.3, 0.27, 0.13);
    shapes.ball(parent, 0xdd6776, [0, -0.13, 0], 0.19, 0.25, 0.12);
    for (let seed = 0; seed < 7; seed++) {
      const row = Math.floor(seed / 3);
      // Rows narrow downwards: x is -0.16, 0, 0.16 in row 0 and -0.13, 0, 0.13 in row 1. Seed 6 is
      // alone in row 2, so it goes to the middle.
      const x = seed === 6 ? 0 : ((seed % 3) - 1) * (0.16 - 0.03 * row);
      shapes.ball(parent, 0xffe9b0, [x, 0.1 - 0.15 * row, 0.125 - 0.1 * Math.abs(x)], 0.022, 0.032, 0.014);
    }
    for (let leaf = 0; leaf < 4; leaf++) {
      const blade = shapes.ball(parent, 0x5da06a, [(leaf - 1.5) * 0.12, 0.28, 0.04], 0.06, 0.13, 0.045);
      blade.rotation.z = -(leaf - 1.5) * 0.7;
    }
  },
  vanilla(shapes, parent) {
    for (let petal = 0; petal < 5; petal++) {
      // The quarter turn puts the first petal straight up. The same angle then turns the blade, so
      // its long side points outwards.
      const angle = (2 * PI * petal) / 5 + PI / 2;
      const blade = shapes.ball(
        parent,
        0xfffaf0,
        [0.19 * cos(angle), 0.06 + 0.19 * sin(angle), 0],
        0.17,
        0.11,
        0.06,
      );
      blade.rotation.z = angle;
    }
    shapes.ball(parent, 0xf3bf4c, [0, 0.06, 0.06], 0.09, 0.09, 0.06);
    const pod: Point[] = [
      [-0.3, -0.2, 0.02],
      [-0.05, -0.31, 0.06],
      [0.3, -0.24, 0.02],
    ];
    shapes.tube(parent, 0x7a4f36, pod, 0.04);
  },
  mint(shapes, parent) {
    [-1.15, 0, 1.15].forEach((turn, index) => {
      // Measures from the foot of the sprig at y = -0.08; a positive turn leans right, which is
      // why the leaf itself rotates by -turn.
      const along = (way: number, z: number): Point => [way * sin(turn), way * cos(turn) - 0.08, z];
      const z = index === 1 ? 0.03 : 0;
      shapes.ball(parent, 0x4e9b70, along(0.2, z), 0.115, 0.22, 0.05).rotation.z = -turn;
      const vein = [along(0.04, z + 0.045), along(0.34, z + 0.045)];
      shapes.tube(parent, 0xa8d9b3, vein, 0.012);
    });
    shapes.tube(
      parent,
      0x6f9a58,
      [
        [0, -0.05, 0],
        [0.02, -0.2, 0],
        [0.06, -0.32, 0],
      ],
      0.028,
    );
  },
  blueberry(shapes, parent) {
    const berries: Point[] = [
      [-0.16, -0.08, 0],
      [0.17, -0.07, 0],
      [0, 0.16, 0.03],
    ];
    for (const [x, y, z] of berries) {
      shapes.ball(parent, 0x6974ae, [x, y, z], 0.18, 0.18, 0.13);
      shapes.ball(parent, 0x3d4676, [x, y + 0.04, z + 0.12], 0.06, 0.06, 0.025);
      shapes.ball(parent, 0xb5bde4, [x - 0.07, y + 0.09, z + 0.1], 0.028, 0.028, 0.02);
    }
  },
};
