// The open orchard: a lane that winds away between fruit trees and fences, to a cottage under the hills.

import type { Group } from 'three';
import { rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import type { OrchardKind } from '../rules';
import { orchardCottage } from './cottage';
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
const POSTS = 7;

export function orchardLane(kit: MeshKit, root: Group, kind: OrchardKind): void {
  const path = kit.group(root);
  for (let r = 0; r < 20; r++) {
    const tone = PATH[r % PATH.length];
    const height = 0.012 + 0.003 * (r % PATH.length);
    flatDisc(kit, path, tone, 1.8 * Math.sin(0.18 * r), height, 7 - 2 * r).scale.set(1.45, 1.7, 1);
  }
  sunlit(path, 'sand');
  const hills = kit.group(root);
  for (const [x, z] of HILLS) kit.sphere(hills, 0x9cb883, x, 0.6, z, 36, 8, 22);
  sunlit(hills, 'grass');
  const cottage = orchardCottage(kit, root);
  cottage.position.set(kind === 'cider' ? -9 : 8, 0, -20);
  cottage.rotation.y = -0.12;
  for (const side of SIDES) fence(kit, root, side);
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
