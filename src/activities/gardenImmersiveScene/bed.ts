import type { Group } from 'three';
import { ball, type Point, plank, ring } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';

const SOIL = { width: 2.45, depth: 1.85 };
/** The soil's upper face, out of which plants grow. */
export const SOIL_TOP = 0.28;
const PLANKS = { wood: 0xdba468, shade: 0xc98f55, post: 0xb9814c, nail: 0x8a6440 };
const CLODS = [0x8a5c40, 0x9a6a4b, 0x7c5138];

export function gardenBed(stage: ActivityStage, [x, y, z]: Point): Group {
  const bed = stage.worldGroup(x, y, z);
  const { width, depth } = SOIL;
  plank(stage, bed, 0x8f6145, [0, SOIL_TOP / 2, 0], [width, SOIL_TOP, depth], 0.06);
  for (const side of [-1, 1]) {
    const front = side * (depth / 2 + 0.02);
    const end = side * (width / 2 + 0.02);
    plank(stage, bed, PLANKS.wood, [0, 0.19, front], [width + 0.1, 0.38, 0.11]);
    plank(stage, bed, PLANKS.shade, [end, 0.19, 0], [0.11, 0.38, depth + 0.1]);
    for (const other of [-1, 1]) {
      const [cornerX, cornerZ] = [end, other * (depth / 2 + 0.02)];
      plank(stage, bed, PLANKS.post, [cornerX, 0.24, cornerZ], [0.2, 0.48, 0.2], 0.04);
      ball(
        stage,
        bed,
        PLANKS.nail,
        [other * (width / 2 - 0.2), 0.2, front + side * 0.055],
        0.03,
        0.03,
        0.015,
      );
    }
  }
  for (let clod = 0; clod < 8; clod++) {
    const angle = clod * 0.785 + 0.3;
    const size = 0.09 + 0.025 * (clod % 3);
    const at: Point = [0.92 * Math.cos(angle), SOIL_TOP, 0.64 * Math.sin(angle)];
    ball(stage, bed, CLODS[clod % 3], at, size * 1.3, size * 0.7, size, { far: true }).rotation.y = angle;
  }
  // The hollow for the seed.
  ring(stage, bed, 0xb98a63, [0, SOIL_TOP, 0], 0.4, 0.035);
  ball(stage, bed, 0x74492f, [0, SOIL_TOP - 0.015, 0], 0.38, 0.03, 0.38);
  mergeStaticMeshes(stage, bed);
  return bed;
}
