// A toy robot.

import { SIDES } from '../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_COLORS, MAKER_PALETTE, PURPLE, robotButton, type WorkBuilder } from '../pieces';

const { cream, wood, slate, brass } = MAKER_PALETTE;

export const robot: WorkBuilder = (kit, root) => {
  kit.box(root, BLUE, 0, -0.35, 0, 1.25, 1.15, 0.65, 0.14);
  kit.box(root, cream, 0, 0.7, 0, 1.45, 0.9, 0.75, 0.16);
  kit.cylinder(root, slate, 0, 0.24, 0, 0.25, 0.25, 0.1);
  kit.box(root, slate, 0, 0.72, 0.36, 1.15, 0.6, 0.08, 0.04);
  for (const x of [-0.3, 0.3]) kit.sphere(root, BLUE, x, 0.77, 0.47, 0.12, 0.12, 0.08);
  kit.box(root, brass, 0, 0.54, 0.42, 0.34, 0.07, 0.05, 0.02);
  kit.cylinder(root, brass, 0, 1.32, 0, 0.03, 0.04, 0.4);
  kit.sphere(root, CORAL, 0, 1.57, 0, 0.12);
  for (const x of [-0.45, 0.45]) {
    kit.box(root, slate, x, -1.08, 0, 0.26, 0.4, 0.3, 0.05);
    kit.box(root, PURPLE, x, -1.32, 0.08, 0.4, 0.18, 0.55, 0.07);
  }
  // The shelf starts at z 0.315, just inside the chest's front at 0.325, so it joins the body
  // without a gap.
  kit.box(root, wood, 0, -0.65, 0.645, 0.9, 0.06, 0.66, 0.02);
  // The sockets stand at x -0.3, 0 and 0.3 just in front of the chest. They are not returned as
  // movers, so their names are the way to find them.
  for (let i = 0; i < 3; i++) {
    const socket = kit.group(root, 0.3 * (i - 1), -0.2, 0.35);
    socket.name = `robot-button-${i}`;
    kit.torus(socket, brass, 0, 0, 0, 0.12, 0.025);
    robotButton(kit, socket, MAKER_COLORS[i]).position.z = 0.03;
  }
  // Only the arms move, in the order of SIDES. The map also adds each shoulder to the root, where
  // it stays put.
  return SIDES.map(side => {
    kit.cylinder(root, slate, 0.68 * side, -0.15, 0, 0.1, 0.1, 0.16).rotation.z = Math.PI / 2;
    // The arm's centre is 0.8325 out, so its inner face is at 0.7225. The shoulder spans 0.6 to
    // 0.76 and links it to the body, whose side is at 0.625. The group turns about the middle of
    // the arm.
    const arm = kit.group(root, 0.45 * 1.85 * side, -0.15);
    kit.box(arm, brass, 0, 0, 0, 0.22, 0.7, 0.3, 0.07);
    kit.sphere(arm, CORAL, 0, -0.4, 0, 0.2);
    return arm;
  });
};
