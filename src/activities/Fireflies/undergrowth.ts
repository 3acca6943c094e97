// What grows beside the path: mushrooms in small families, and tufts of grass.

import type { Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, taperedRod } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';

const { cos, sin } = Math;
const CLUSTERS = 20;
const STEM = 0xc4bd98;
const CAPS = [0xb07a9a, 0xd19b9b, 0xc7ac69];
const SPOT = 0xd8c7a0;
const FAMILY = [
  [0, 0, 0.6],
  [0.42, 0.12, 0.42],
  [-0.3, 0.24, 0.32],
] as const;
const TUFTS = 44;
const BLADES = [0x446d51, 0x597e5b, 0x6e8e64];

const side = (k: number) => (k % 2 ? 1 : -1);

export function mushrooms(stage: ActivityStage, parent: Object3D): void {
  for (let k = 0; k < CLUSTERS; k++) {
    const cluster = addGroup(parent, side(k) * (4.4 + 1.7 * (k % 4)), 0, 6 - 4.4 * Math.floor(k / 2));
    cluster.rotation.y = 0.5 * sin(2 * k);
    cluster.scale.setScalar(1.2 + 0.25 * cos(3 * k));
    FAMILY.forEach(([x, z, height], index) => {
      const broad = 0.5 * height;
      taperedRod(stage, cluster, STEM, [x, -0.05, z], [x, height, z], 0.2 * height, 0.15 * height);
      const cap = ball(stage, cluster, CAPS[(k + index) % 3], [x, height, z], broad, 0.62 * broad, broad, {
        far: true,
      });
      cap.rotation.z = 0.12 * side(index);
      const spot: Point = [x + 0.25 * broad, height + 0.42 * broad, z + 0.6 * broad];
      ball(stage, cluster, SPOT, spot, 0.17 * broad).castShadow = false;
    });
  }
}

export function grass(stage: ActivityStage, parent: Object3D): void {
  for (let k = 0; k < TUFTS; k++) {
    const x = side(k) * (4.1 + 0.77 * (k % 7));
    const tuft = addGroup(parent, x, 0, 11 - 1.6 * Math.floor(k / 2));
    tuft.rotation.y = k;
    BLADES.forEach((colour, blade) => {
      const lean = 0.45 * (blade - 1);
      const height = 0.95 + 0.25 * sin(2 * k + blade);
      const leaf = taperedRod(
        stage,
        tuft,
        colour,
        [0.35 * lean, -0.03, 0],
        [lean, height, 0.1 * blade],
        0.15,
        0.01,
      );
      leaf.scale.z = 0.4;
    });
  }
}
