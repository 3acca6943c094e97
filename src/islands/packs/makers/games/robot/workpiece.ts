// A toy robot with a tray. The child fits its three buttons.

import { type Group, type Object3D, TorusGeometry } from 'three';
import { mixColours } from '../../../../../world/kit/colours';
import { ball, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  BLUE,
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  PURPLE,
  robotButton,
  type WorkBuilder,
  YELLOW,
} from '../../pieces';

const { PI } = Math;
const { cream, wood, slate, brass } = MAKER_PALETTE;

/** How much of its button's colour an empty socket shows. It stays dark, or the buttons would seem to be there. */
const TINT = 0.5;

export const ROBOT_EYES = 'robot-eyes';

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, BLUE, 0, -0.35, 0, 1.25, 1.15, 0.65, 0.14);
  kit.box(root, cream, 0, -0.2, 0.32, 1.02, 0.4, 0.05, 0.02);
  kit.cylinder(root, slate, 0, 0.24, 0, 0.25, 0.25, 0.1);
  const eyes = head(kit, root);
  // The game finds the eyes by their name to make them blink.
  if (state) eyes.name = ROBOT_EYES;
  windUpKey(kit, root);
  tray(kit, root);
  for (const x of [-0.45, 0.45]) {
    kit.box(root, slate, x, -1.08, 0, 0.26, 0.4, 0.3, 0.05);
    kit.box(root, PURPLE, x, -1.32, 0.08, 0.4, 0.18, 0.55, 0.07);
  }
  for (let i = 0; i < 3; i++) {
    const socket = namedGroup(kit, root, `robot-button-${i}`);
    socket.position.set(0.3 * (i - 1), -0.2, 0.35);
    kit.torus(socket, brass, 0, 0, 0, 0.12, 0.025);
    if (!state || state.aux[i]) robotButton(kit, socket, MAKER_COLORS[i]).position.z = 0.03;
    else ball(kit, socket, mixColours(slate, MAKER_COLORS[i], TINT), [0, 0, 0], 0.1, 0.1, 0.03);
  }
  return SIDES.map(side => {
    kit.cylinder(root, slate, 0.68 * side, -0.15, 0, 0.1, 0.1, 0.16).rotation.z = PI / 2;
    const arm = kit.group(root, 0.45 * 1.85 * side, -0.15);
    kit.box(arm, brass, 0, 0, 0, 0.22, 0.7, 0.3, 0.07);
    kit.sphere(arm, CORAL, 0, -0.4, 0, 0.2);
    return arm;
  });
};

function head(kit: MeshKit, root: Object3D): Group {
  kit.box(root, cream, 0, 0.7, 0, 1.45, 0.9, 0.75, 0.16);
  kit.box(root, slate, 0, 0.72, 0.36, 1.15, 0.6, 0.08, 0.04);
  const eyes = kit.group(root, 0, 0.77, 0.42);
  for (const side of SIDES) {
    ball(kit, eyes, 0x8fdcda, [0.3 * side, 0, 0], 0.15, 0.16, 0.06);
    ball(kit, eyes, 0xffffff, [0.3 * side + 0.05, 0.06, 0.05], 0.045, 0.045, 0.02);
    ball(kit, root, CORAL, [0.45 * side, 0.57, 0.4], 0.07, 0.045, 0.02);
    kit.cylinder(root, YELLOW, 0.76 * side, 0.7, 0, 0.17, 0.2, 0.12).rotation.z = (-PI / 2) * side;
  }
  const smile = kit.mesh(root, brass, new TorusGeometry(0.13, 0.03, 6, 12, PI), 0, 0.64, 0.41);
  smile.rotation.z = PI;
  kit.cylinder(root, brass, 0, 1.32, 0, 0.03, 0.04, 0.4);
  kit.sphere(root, CORAL, 0, 1.57, 0, 0.12);
  return eyes;
}

/** The wind-up key on the robot's back. */
function windUpKey(kit: MeshKit, root: Object3D): void {
  rodBetween(kit, root, brass, [0, -0.25, -0.3], [0, -0.25, -0.55], 0.05);
  for (const side of SIDES) kit.torus(root, brass, 0.14 * side, -0.25, -0.58, 0.12, 0.04);
}

function tray(kit: MeshKit, root: Object3D): void {
  kit.box(root, wood, 0, -0.65, 0.645, 0.9, 0.06, 0.66, 0.02);
  for (const side of SIDES) kit.box(root, wood, 0.43 * side, -0.59, 0.645, 0.05, 0.12, 0.66, 0.02);
  kit.box(root, wood, 0, -0.59, 0.955, 0.9, 0.12, 0.05, 0.02);
}
