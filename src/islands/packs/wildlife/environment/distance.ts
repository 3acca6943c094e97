// Makes a place look like part of a great forest: treetops on the far hills, and bushes, grass and flowers around.

import { ConeGeometry } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import { seededRandom } from '../../../../world/kit/random';
import { withoutShadows } from '../../../../world/kit/shapes';
import { groundHeight } from './ground';
import type { Glade } from './place';

/**
 * Builds three separate layers of scenery, each of which adds a group of its own to the glade's
 * root and needs nothing from the other two. Places come from sines, counters and a seeded
 * generator, so the same glade grows the same way again. The far crowns ask the ground for its
 * height, since hills rise there, while bushes and grass stand on the glade's flat level.
 */
const { abs, sin } = Math;

const CANOPY = [0x6f9f8a, 0x7caa8e, 0x65957f, 0x88b396];

export function farCanopy({ root, kit, place }: Glade): void {
  const canopy = kit.c.group(root);
  for (let row = 0; row < 3; row++)
    for (let k = 0; k < 15; k++) {
      const x = 6.4 * (k - 7) + 2.4 * sin(4.1 * k + row) + 3 * (row % 2);
      const z = -41 - 8 * row;
      // Hills are flattened around the middle of a valley, so crowns here would stand low in the
      // gap and close the view.
      if (place.valley && abs(x) < 7) continue;
      const size = 3 + 0.8 * sin(2.3 * k + 1.7 * row);
      // The centre lies 0.9 of the size above the ground, so each crown sinks in a little: at size
      // 3 it reaches 0.3 below the hill's surface.
      const at: Point = [x, groundHeight(place, x, z) + 0.9 * size, z];
      ball(kit.c, canopy, CANOPY[(k + 2 * row) % CANOPY.length], at, 1.25 * size, size, size, { far: true });
    }
  withoutShadows(canopy);
}

const BUSHES = [
  [-11.5, -4.5, 1.5],
  [-13.5, -8.5, 1.9],
  [-9.8, -9.2, 1.2],
  [-16.5, -3, 1.7],
  [-19, -11, 2.3],
  [12.5, -6.5, 1.6],
  [15.5, -10, 2.1],
  [13.2, -2, 1.4],
] as const;
const LEAVES = [0x4f8a48, 0x5f9a4d, 0x72ab56];

/** Low, flowering bushes where wide pictures would be empty. */
export function bushes({ root, kit, level, place }: Glade): void {
  const all = kit.c.group(root);
  const places = [...BUSHES, ...(place.bushes ?? [])];
  places.forEach(([x, z, size], index) => {
    for (let k = 0; k < 4; k++) {
      // The two middle balls are larger, which rounds the bush: size 1.5 gives radii of 0.75,
      // 1.08, 1.08 and 0.75.
      const [dx, radius] = [0.62 * size * (k - 1.5), size * (k === 1 || k === 2 ? 0.72 : 0.5)];
      const at: Point = [x + dx, level + 0.35 * radius, z + 0.3 * sin(3 * k + index)];
      ball(kit.c, all, LEAVES[(k + index) % 3], at, radius, 0.8 * radius, 0.85 * radius, { far: true });
    }
    for (let k = 0; k < 5; k++) {
      const at: Point = [
        x + 0.4 * size * (k - 2),
        level + size * (0.62 - 0.09 * (k - 2) ** 2),
        z + 0.55 * size,
      ];
      ball(kit.c, all, PETALS[(k + index) % 3], at, 0.1, 0.1, 0.08, { far: true });
    }
  });
}

const TUFTS = 80;
const GRASS = [0x5f9142, 0x76a84c, 0x8cba58];
const PETALS = [0xfff3d6, 0xf7d56a, 0xf2a3b3];
/** No grass grows in the middle, where the game is played and visitors walk. */
const BARE = { halfWidth: 5.7, far: -8.5 };

export function groundcover({ root, kit, level, place }: Glade): void {
  // Tufts share one sequence of draws, and a skipped tuft uses fewer. One more draw, or a changed
  // limit, moves the grass that follows.
  const draw = seededRandom(7);
  const cover = kit.c.group(root);
  // Lifted by half its height, the blade has its base at zero, so scaling and leaning leave it
  // rooted.
  const blade = new ConeGeometry(0.055, 0.5, 3, 1, true).translate(0, 0.25, 0);
  for (let tuft = 0; tuft < TUFTS; tuft++) {
    const [x, z] = [34 * (draw() - 0.5), 8 - 32 * draw()];
    const wet = place.river ? 5.6 : 2.6;
    if (abs(x) < (z > BARE.far ? BARE.halfWidth : wet)) continue;
    const size = 0.8 + 0.9 * draw();
    for (const lean of [-0.45, 0, 0.4]) {
      const leaf = kit.c.mesh(cover, GRASS[tuft % 3], blade, x + 0.12 * lean, level, z);
      leaf.scale.setScalar(size * (lean ? 0.8 : 1));
      leaf.rotation.set(0.3 * (draw() - 0.5), 0, -lean);
    }
    if (tuft % 3) continue;
    const flower: Point = [x + 0.2, level + 0.3 * size, z + 0.1];
    ball(kit.c, cover, PETALS[(tuft / 3) % 3], flower, 0.1, 0.06, 0.1, { far: true });
  }
  withoutShadows(cover);
}
