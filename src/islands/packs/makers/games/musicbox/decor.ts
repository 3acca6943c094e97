// The instrument maker's workshop: a drum, a horn, chimes, and a mat with notes.

import type { Object3D } from 'three';
import { ball, rodBetween, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import type { MakerDecor, Showpiece } from '../../setting/decor';
import { BRASS, BRIGHT, CORD, CREAM, colour, DARK, table, WOOD } from '../../setting/furniture';

const { PI } = Math;

/** A chime, whose origin is where it hangs. */
function chime(kit: MeshKit, parent: Object3D, x: number, length: number, k: number): void {
  const hanging = kit.group(parent, x, 1.86, 0);
  hanging.name = 'studio-chime';
  kit.cylinder(hanging, CORD, 0, -0.06, 0, 0.012, 0.012, 0.12);
  kit.cylinder(hanging, colour(k), 0, -0.12 - length / 2, 0, 0.055, 0.055, length);
}

const drum: Showpiece = (kit, place) => {
  kit.cylinder(place, 0xd9604f, 0, 0.36, 0, 0.46, 0.46, 0.62);
  kit.cylinder(place, BRIGHT, 0, 0.69, 0, 0.44, 0.44, 0.05);
  for (const y of [0.08, 0.64]) kit.cylinder(place, BRASS, 0, y, 0, 0.49, 0.49, 0.09);
  for (const side of SIDES) {
    const stick = [0.34 * side, 0.8, 0.22] as const;
    rodBetween(kit, place, 0xc28c55, [-0.2 * side, 0.76, -0.2], stick, 0.03);
    ball(kit, place, BRIGHT, stick, 0.07);
  }
};

const horn: Showpiece = (kit, place) => {
  kit.box(place, DARK, 0, 0.06, 0, 0.6, 0.12, 0.5, 0.04);
  rodBetween(kit, place, BRASS, [0, 0.1, -0.1], [0, 0.5, -0.1], 0.05);
  const bell = kit.group(place, 0, 0.5, -0.12);
  bell.rotation.set(1.1, 0.2, 0, 'YXZ');
  const profile = [
    [0.05, 0],
    [0.1, 0.3],
    [0.26, 0.55],
    [0.5, 0.7],
    [0.24, 0.5],
    [0.06, 0.28],
  ] as const;
  turned(kit, bell, BRASS, profile, 20);
};

export const decor: MakerDecor = {
  wall: 0x70b3ac,
  mat: {
    hem: 0x5c9c9a,
    cloth: 0xf6e9c9,
    draw({ halfWidth, bar, dot }) {
      for (let stave = 0; stave < 4; stave++) {
        const z = 1.45 * (stave - 1.5);
        for (let line = -2; line <= 2; line++) bar(0xbfa27c, 0, z + 0.17 * line, 1.84 * halfWidth, 0.025);
        for (let k = 0; k < 7; k++) {
          const [x, y] = [halfWidth * (0.26 * k - 0.76), z + 0.17 * ((3 * k + stave) % 4) - 0.25];
          dot(0x7d6a8c, x, y, 0.1);
          bar(0x7d6a8c, x + 0.085, y - 0.24, 0.03, 0.48);
        }
      }
    },
  },
  showpieces: [drum, horn],
  furnish(kit, world) {
    const blocks = table(kit, world, -3.8);
    for (let k = 0; k < 3; k++) {
      kit.box(blocks, colour(k), 0.68 * (k - 1), 0.25, 0, 0.5, 0.5, 0.5, 0.06);
      ball(kit, blocks, CREAM, [0.68 * (k - 1) - 0.04, 0.18, 0.26], 0.08, 0.06, 0.02);
      kit.box(blocks, CREAM, 0.68 * (k - 1) + 0.03, 0.29, 0.26, 0.03, 0.22, 0.02, 0.005);
    }
    const chimes = table(kit, world, 3.8);
    for (const side of SIDES) kit.cylinder(chimes, WOOD, 0.95 * side, 0.95, 0, 0.05, 0.06, 1.9);
    kit.cylinder(chimes, WOOD, 0, 1.88, 0, 0.05, 0.05, 2).rotation.z = PI / 2;
    for (let k = 0; k < 5; k++) chime(kit, chimes, 0.35 * (k - 2), 0.8 + 0.18 * k, k);
  },
};
