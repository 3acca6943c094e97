// The farmland to either side of the orchard, which wide screens show: fields in rows, hedges, trees and bales of hay.

import { BoxGeometry, type Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';

/** The two colours of a field's rows. */
const WHEAT = [0xf0cf6b, 0xdcb653] as const;
const LAVENDER = [0xa184d6, 0x7fae5c] as const;
const BARLEY = [0xb9d766, 0x9cc152] as const;
const BEANS = [0x76b255, 0xb08a5e] as const;
const ROW = 0.62;
/** x, z, width, depth and colours of each field. */
const FIELDS = [
  [-13.5, -4.5, 9, 9, WHEAT],
  [13.5, -4, 9, 10, LAVENDER],
  [-24.5, -7, 10, 14, BEANS],
  [25, -8, 11, 14, WHEAT],
  [-16, -17, 13, 11, LAVENDER],
  [18, -18, 14, 12, BARLEY],
] as const;
const BALES = [
  [-8.3, 1.7, 0.3],
  [-7.2, 2.7, 1.1],
  [8.4, 2.2, -0.4],
] as const;
const TREES = [
  [-8.4, -10.2, 1.1],
  [-19, -10.8, 1.3],
  [8.6, -10.8, 1.2],
  [19.4, -10.4, 1],
  [-23, -22, 1.5],
  [11, -24, 1.4],
  [27, -24, 1.6],
] as const;

export function orchardFields(kit: MeshKit, root: Object3D): void {
  const land = kit.group(root);
  for (const [x, z, width, depth, tones] of FIELDS) {
    const rows = Math.round(width / ROW);
    for (let row = 0; row < rows; row++) {
      const height = 0.05 + 0.05 * (row % 2);
      const at = x + (row - (rows - 1) / 2) * ROW;
      kit.mesh(land, tones[row % 2], new BoxGeometry(ROW, height, depth), at, height / 2, z);
    }
  }
  for (const [x, z, size] of TREES) roundTree(kit, land, x, z, size);
  withoutShadows(land);
  for (const [x, z, turn] of BALES) bale(kit, root, x, z, turn);
}

function roundTree(kit: MeshKit, land: Object3D, x: number, z: number, size: number): void {
  rodBetween(kit, land, 0x926a47, [x, 0, z], [x, 1.6 * size, z], 0.16 * size);
  for (const [dx, dy, r, colour] of [
    [0, 2.5, 1.05, 0x79b95a],
    [-0.6, 2, 0.8, 0x8cc866],
    [0.65, 1.95, 0.75, 0x5fa24d],
  ]) {
    ball(kit, land, colour, [x + dx * size, dy * size, z], r * size, 0.9 * r * size, r * size, { far: true });
  }
}

/** A round bale of hay. */
function bale(kit: MeshKit, root: Object3D, x: number, z: number, turn: number): void {
  const bale = kit.group(root, x, 0.55, z);
  bale.rotation.y = turn;
  kit.cylinder(bale, 0xdcc27c, 0, 0, 0, 0.55, 0.55, 0.9).rotation.x = Math.PI / 2;
  for (const radius of [0.16, 0.36]) kit.torus(bale, 0xc4a865, 0, 0, 0.45, radius, 0.03);
}
