// A loom with as much of its cloth as is woven, and its tassels. Two ropes lift the finished cloth.

import type { Group, Object3D } from 'three';
import { mixColours } from '../../../../../world/kit/colours';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { loomTassel, MAKER_COLORS, MAKER_PALETTE, type WorkBuilder } from '../../pieces';

const { darkWood, linen, gold } = MAKER_PALETTE;

/** How high the ropes lift the finished cloth. */
export const LOOM_LIFT = 0.55;
const ROPE = { length: 0.88, middle: 1.26 };
export const WOVEN_WIDTH = 1.85;
const THREADS = Array.from({ length: 9 }, (_, i) => 0.2 * (i - 4));

export const wovenRowHeight = (row: number): number => 0.67 - 0.39 * row;

export const workpiece: WorkBuilder = (kit, root, state) => {
  frame(kit, root);
  const cloth = kit.group(root);
  cloth.name = 'woven-cloth';
  const rows = state?.cells ?? [0, 1, 2, 0];
  rows.forEach((colour, row) => {
    if (colour >= 0) wovenRow(kit, cloth, row, MAKER_COLORS[colour]);
  });
  if (rows.every(colour => colour >= 0))
    for (const x of THREADS) kit.cylinder(cloth, linen, x, 0.075, 0.14, 0.012, 0.012, 1.49);
  const tassels = state?.aux ?? [1, 2, 3];
  tassels.forEach((tassel, place) => {
    if (tassel === 0) return;
    const trimming = kit.group(cloth, 0.55 * (place - 1), -1.05, 0.15);
    trimming.name = `trimming-${place}`;
    loomTassel(kit, trimming, MAKER_COLORS[tassel - 1]);
  });
  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 0.8 * side, 1.7, 0.18, 0.09, 0.025);
    const rope = kit.cylinder(root, linen, 0.8 * side, ROPE.middle, 0.18, 0.024, 0.024, ROPE.length);
    rope.name = 'loom-lift-rope';
    return rope;
  });
  const movers = [cloth, ...ropes];
  if (state?.done) hoistCloth(movers, LOOM_LIFT);
  return movers;
};

function frame(kit: MeshKit, root: Object3D): void {
  for (const side of SIDES) {
    kit.sphere(root, gold, side, 1.82, 0, 0.1);
    kit.box(root, darkWood, side, 0.15, 0, 0.14, 3.1, 0.16, 0.04);
    kit.box(root, darkWood, side, -1.4, 0, 0.2, 0.14, 0.9, 0.05);
  }
  for (const y of [-1, 1, 1.7]) kit.box(root, darkWood, 0, y, 0, 2.3, 0.12, 0.14, 0.04);
  for (const x of THREADS) kit.cylinder(root, linen, x, 0, 0, 0.012, 0.012, 1.9).name = 'loom-thread';
}

function wovenRow(kit: MeshKit, cloth: Object3D, row: number, colour: number): Group {
  const band = kit.group(cloth, 0, wovenRowHeight(row), 0.1);
  band.name = `woven-row-${row}`;
  kit.box(band, colour, 0, 0, 0, WOVEN_WIDTH, 0.33, 0.15, 0.06);
  const yarn = mixColours(colour, linen, 0.14);
  for (let i = 0; i < 8; i++)
    kit.sphere(band, yarn, -0.77 + 0.22 * i, 0, 0.07, 0.1, 0.21, 0.09).rotation.z = row % 2 ? 0.62 : -0.62;
  return band;
}

/** Lifts the cloth; the ropes grow shorter by as much. */
export function hoistCloth([cloth, ...ropes]: readonly Object3D[], lift: number): void {
  cloth.position.y = lift;
  for (const rope of ropes) {
    rope.position.y = ROPE.middle + lift / 2;
    rope.scale.y = 1 - lift / ROPE.length;
  }
}
