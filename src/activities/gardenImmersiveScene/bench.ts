import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, plank, rodBetween } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import type { GardenLayout } from './layout';

/** The upper face of the bench. */
const BENCH_TOP = 1.42;
const SLATS = [0xdcae74, 0xd3a367, 0xe1b57c, 0xd7a96d];
const SLAT = { depth: 0.4, gap: 0.025, thickness: 0.14 };
const LEG = 0xb98a55;

/** A bench of four slats on four legs, with a trowel on it. */
export function bench(
  stage: ActivityStage,
  parent: Object3D,
  { bench: place, can, basket }: GardenLayout,
): void {
  const group = addGroup(parent, 0, 0, place.z);
  const { width } = place;
  SLATS.forEach((colour, slat) => {
    const z = (slat - 1.5) * (SLAT.depth + SLAT.gap);
    plank(stage, group, colour, [0, BENCH_TOP - 0.07, z], [width, SLAT.thickness, SLAT.depth]);
    for (const side of [-1, 1]) {
      const x = side * (width / 2 - 0.22);
      ball(stage, group, 0xa9794a, [x, BENCH_TOP, z], 0.035, 0.012, 0.035);
    }
  });
  plank(stage, group, 0xc99a60, [0, BENCH_TOP - 0.27, 0.76], [width - 0.3, 0.24, 0.1]);
  for (const side of [-1, 1]) {
    for (const z of [-0.62, 0.62]) {
      plank(stage, group, LEG, [side * (width / 2 - 0.3), 0.65, z], [0.2, 1.3, 0.2]);
    }
  }
  trowel(stage, group, (can[0] + basket[0]) / 2);
}

function trowel(stage: ActivityStage, parent: Object3D, x: number): void {
  const tool = addGroup(parent, x, BENCH_TOP + 0.05, 0.62);
  tool.rotation.y = 0.12;
  rodBetween(stage, tool, 0xe58f6d, [0.12, 0, 0], [0.42, 0, 0], 0.05);
  ball(stage, tool, 0xe58f6d, [0.43, 0, 0], 0.055);
  rodBetween(stage, tool, 0x9db4b6, [-0.06, 0, 0], [0.13, 0, 0], 0.022);
  ball(stage, tool, 0xb4c8c9, [-0.2, -0.02, 0], 0.2, 0.03, 0.1);
}
