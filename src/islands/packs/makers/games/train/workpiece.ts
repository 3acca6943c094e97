// A toy train on its track.

import { BLUE, CORAL, MAKER_PALETTE, PURPLE, type WorkBuilder } from '../../pieces';

const { cream, wood, slate, brass } = MAKER_PALETTE;

export const workpiece: WorkBuilder = (kit, root) => {
  for (let i = -2; i <= 2; i++) kit.box(root, wood, 0.7 * i, -0.65, 0, 0.2, 0.1, 1.1, 0.03);
  for (const z of [-0.35, 0.35]) kit.box(root, slate, 0, -0.53, z, 3.5, 0.08, 0.07, 0.02);
  kit.box(root, CORAL, -0.35, -0.07, 0, 1.65, 0.6, 0.85, 0.1);
  kit.cylinder(root, BLUE, -0.75, 0.37, 0, 0.38, 0.38, 0.95).rotation.z = Math.PI / 2;
  kit.box(root, CORAL, 0.38, 0.38, 0, 0.58, 0.95, 0.85, 0.08);
  kit.box(root, cream, 0.38, 0.93, 0, 0.76, 0.16, 1, 0.05);
  kit.box(root, 0x8ec9d8, 0.38, 0.55, 0.42, 0.32, 0.32, 0.05, 0.02);
  kit.cylinder(root, brass, -1, 0.84, 0, 0.17, 0.1, 0.38);
  kit.box(root, PURPLE, 1.2, -0.07, 0, 0.75, 0.55, 0.8, 0.08);
  kit.box(root, slate, 0.65, -0.24, 0, 0.5, 0.08, 0.14);
  for (const x of [1, 1.4]) kit.cylinder(root, slate, x, -0.35, 0, 0.14, 0.14, 0.9).rotation.x = Math.PI / 2;
  return [-0.9, -0.35, 0.4].flatMap(x =>
    [-0.46, 0.46].map(z => {
      const wheel = kit.cylinder(root, brass, x, -0.37, z, 0.24, 0.24, 0.13);
      wheel.rotation.x = Math.PI / 2;
      return wheel;
    }),
  );
};
