// Things that lie about where a bridge is built: logs, a coil of rope, a bucket of pegs.

import type { Object3D } from 'three';
import { ball, turned } from '../../../../../world/kit/drawn';
import { TAU } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';

const { cos, sin } = Math;

export function buildingYard(root: Object3D, kit: JungleKit): void {
  const yard = kit.c.group(root);
  logs(yard, kit, -2.85, 8.1);
  coil(yard, kit, 2.35, 7.5);
  bucket(yard, kit, 3.1, 6.9);
  kit.merge(yard);
}

/** A pile of logs, whose cut ends face the child. */
function logs(yard: Object3D, kit: JungleKit, x: number, z: number): void {
  const pile = kit.c.group(yard, x, 0.08, z);
  pile.rotation.y = 0.35;
  const radius = 0.16;
  for (const [at, row] of [
    [-1, 0],
    [0, 0],
    [1, 0],
    [-0.5, 1],
    [0.5, 1],
  ]) {
    const [logX, logY] = [2.05 * radius * at, radius * (1 + 1.75 * row)];
    const front = 0.6 + 0.08 * sin(7 * at + row);
    kit.limb(pile, row ? 0x8a6240 : 0x7b5637, [logX, logY, -0.6], [logX, logY, front], radius);
    kit.limb(pile, 0xeac78d, [logX, logY, front], [logX, logY, front + 0.015], 0.85 * radius);
    kit.limb(pile, 0xcf9f63, [logX, logY, front], [logX, logY, front + 0.025], 0.4 * radius);
  }
}

function coil(yard: Object3D, kit: JungleKit, x: number, z: number): void {
  for (const [turn, radius] of [0.36, 0.33, 0.35].entries())
    kit.ring(yard, turn % 2 ? 0xd9b97f : 0xe6cb94, [x + 0.02 * turn, 0.2 + 0.1 * turn, z], radius, 0.06);
}

function bucket(yard: Object3D, kit: JungleKit, x: number, z: number): void {
  const pail = kit.c.group(yard, x, 0.12, z);
  const wall = [
    [0, 0],
    [0.26, 0],
    [0.34, 0.5],
    [0.29, 0.5],
    [0.26, 0.36],
    [0, 0.36],
  ] as const;
  turned(kit.c, pail, 0x4f9c93, wall, 16);
  kit.ring(pail, 0xf4ead0, [0, 0.5, 0], 0.32, 0.03);
  for (let k = 0; k < 5; k++) {
    const angle = (k * TAU) / 5;
    ball(kit.c, pail, 0xf2b632, [0.15 * cos(angle), 0.48, 0.15 * sin(angle)], 0.11, 0.07, 0.11);
  }
}
