// The open orchard: a lane that winds away between fruit trees and fences, to a cottage under the hills.

import type { Group } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { flatDisc } from './meadow';
import { sunlit } from './summer';

const PATH = [0xcbb68b, 0xd0bc93, 0xc6b085];
/** x, z and scale. */
export const LANE_TREES = [
  [-6, -7, 1.1],
  [6, -8, 1.2],
  [-10, -14, 1.5],
  [10, -16, 1.6],
  [-4, -19, 1.2],
  [4, -22, 1.3],
  [-15, -27, 1.8],
  [15, -28, 1.7],
] as const;
const HILLS = [
  [-19, -45],
  [20, -48],
  [-3, -57],
] as const;
const HILL = [36, 8, 22] as const;
/** Rows of trees on the hills: how many, how far apart, and where the first stands. */
const ROWS = { count: 5, trees: 14, first: [-27, -29], apart: [4.2, 2] } as const;
const POSTS = 7;

export function orchardLane(kit: MeshKit, root: Group): void {
  const path = kit.group(root);
  for (let r = 0; r < 20; r++) {
    const tone = PATH[r % PATH.length];
    const height = 0.012 + 0.003 * (r % PATH.length);
    flatDisc(kit, path, tone, 1.8 * Math.sin(0.18 * r), height, 7 - 2 * r).scale.set(1.45, 1.7, 1);
  }
  sunlit(path, 'sand');
  const hills = kit.group(root);
  for (const [x, z] of HILLS) kit.sphere(hills, 0x9cb883, x, 0.6, z, ...HILL);
  sunlit(hills, 'grass');
  farOrchards(kit, root);
  for (const side of SIDES) fence(kit, root, side);
}

/** Small round trees in rows on the hills. */
function farOrchards(kit: MeshKit, root: Group): void {
  const far = kit.group(root);
  const { count, trees, first, apart } = ROWS;
  for (let row = 0; row < count; row++) {
    for (let i = 0; i < trees; i++) {
      const x = first[0] + apart[0] * (i + 0.5 * (row % 2)) + 0.4 * Math.sin(3 * i + row);
      const z = first[1] - apart[1] * row;
      const size = 0.6 + 0.1 * Math.sin(5 * i + 2 * row);
      const colour = [0x6fb04f, 0x86c25f, 0x5c9d48][(i + row) % 3];
      ball(kit, far, colour, [x, hillTop(x, z) + 0.6 * size, z], size, 0.95 * size, size, { far: true });
    }
  }
  withoutShadows(far);
}

function hillTop(x: number, z: number): number {
  const [rx, ry, rz] = HILL;
  const over = HILLS.map(([hx, hz]) => 1 - ((x - hx) / rx) ** 2 - ((z - hz) / rz) ** 2);
  return 0.6 + ry * Math.sqrt(Math.max(0, ...over));
}

function fence(kit: MeshKit, root: Group, side: number): void {
  const x = (post: number) => side * (5 + 0.65 * post);
  const z = (post: number) => 2 - 2 * post;
  for (let post = 0; post < POSTS; post++) {
    kit.cylinder(root, 0xb18c61, x(post), 0.65, z(post), 0.07, 0.1, 1.3);
    if (post === POSTS - 1) continue;
    for (const y of [0.5, 0.95]) {
      rodBetween(kit, root, 0xc3a271, [x(post), y, z(post)], [x(post + 1), y, z(post + 1)], 0.045);
    }
  }
}
