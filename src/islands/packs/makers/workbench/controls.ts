// The cranks, levers and push buttons of the workshops, and how they move under a finger.

import { type Group, type Object3D, TorusGeometry } from 'three';
import { rodBetween, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_COLORS, namedGroup } from '../pieces';

const { cos, PI, sin } = Math;

export type ControlKind = 'crank' | 'lever' | ButtonKind;
type ButtonKind = 'play' | 'replay' | 'undo' | 'frame';

/** How a control moves with the finger. */
export type ControlFeel = SpinFeel | LeverFeel | ButtonFeel;

/** A wheel that turns about its hub. Each whole step sends its action. */
export interface SpinFeel {
  way: 'turn';
  hub: Object3D;
  /** Turns the wheel to an angle from where it was built, anticlockwise, in radians. */
  pose(angle: number): void;
  /** The angle of a step, in radians. */
  step: number;
  /** Whether the wheel stays where it was left. Otherwise it springs back. */
  free?: boolean;
  /** How often a step clockwise and a step anticlockwise send the action. By default both send it once. */
  turns?: readonly [forwards: number, backwards: number];
}

/** A lever that is pulled towards the child. */
interface LeverFeel {
  way: 'pull';
  /** Moves the lever to a part of its way, from 0 to 1. */
  pose(part: number): void;
}

/** A button that sinks in while it is held. */
interface ButtonFeel {
  way: 'press';
  pose(part: number): void;
}

/** How far a lever leans when it is all the way down, in radians. */
const LEVER_SWING = 0.75;
const BUTTON_DEPTH = 0.06;
const LEAN = -0.2;
const CREAM = 0xfff6dd;
const FRAME_GLASS = 0x9fd0e0;
const CAPS: Readonly<Record<ButtonKind, number>> = {
  play: 0x8dc27a,
  replay: 0x77bcb9,
  undo: 0xe9887d,
  frame: 0xf6e7c8,
};

/** Builds a control that stands on its origin and faces +z. */
export function makerControl(
  kit: MeshKit,
  parent: Object3D,
  kind: ControlKind,
  colour: number = MAKER_COLORS[0],
): { object: Group; feel: ControlFeel } {
  const object = kit.group(parent);
  if (kind === 'crank') return { object, feel: spinFeel(crank(kit, object, colour)) };
  if (kind === 'lever') {
    const { rotation } = lever(kit, object, colour);
    const rest = rotation.x;
    const pose = (part: number) => {
      rotation.x = rest + LEVER_SWING * part;
    };
    return { object, feel: { way: 'pull', pose } };
  }
  const { position } = button(kit, object, kind, colour);
  const rest = position.z;
  const pose = (part: number) => {
    position.z = rest - BUTTON_DEPTH * part;
  };
  return { object, feel: { way: 'press', pose } };
}

/** A wheel that turns freely about an axis of its own, and sends its action every half turn. */
export function spinFeel(hub: Object3D, axis: 'y' | 'z' = 'z'): SpinFeel {
  const { rotation } = hub;
  const rest = rotation[axis];
  const pose = (angle: number) => {
    rotation[axis] = rest + angle;
  };
  return { way: 'turn', hub, pose, step: PI, free: true };
}

function crank(kit: MeshKit, parent: Object3D, colour: number): Group {
  kit.cylinder(parent, 0x9d7956, 0, 0.06, 0, 0.36, 0.4, 0.12);
  kit.cylinder(parent, 0x8a6a4b, 0, 0.37, -0.07, 0.06, 0.06, 0.52);
  turnGuide(kit, parent);
  const wheel = namedGroup(kit, parent, 'crank-wheel', 0, 0.62, 0);
  wheel.rotation.x = LEAN;
  kit.torus(wheel, colour, 0, 0, 0, 0.4, 0.075);
  wreath(5, 0.2, (x, y) => kit.box(wheel, 0xe7c67d, x, y, 0, 0.07, 0.38, 0.08, 0.03));
  kit.cylinder(wheel, 0xe7c67d, 0, 0, 0.02, 0.11, 0.11, 0.14).rotation.x = PI / 2;
  rodBetween(kit, wheel, 0x8a6a4b, [0.29, 0.29, 0], [0.29, 0.29, 0.2], 0.04);
  kit.sphere(wheel, 0xf8e7c5, 0.29, 0.29, 0.24, 0.14);
  return wheel;
}

/** An arrow over the wheel that points clockwise. */
function turnGuide(kit: MeshKit, parent: Object3D): void {
  const radius = 0.54;
  const end = 0.19 * PI;
  const guide = namedGroup(kit, parent, 'crank-turn-guide', 0, 0.62, -0.09);
  guide.rotation.x = LEAN;
  const arc = kit.mesh(guide, 0xeab04f, new TorusGeometry(radius, 0.032, 6, 36, PI), 0, 0, 0);
  arc.name = 'crank-turn-arc';
  arc.rotation.z = end;
  const tip = kit.cone(guide, 0xeab04f, radius * cos(end), radius * sin(end), 0, 0.1, 0.2);
  tip.rotation.z = end + PI;
  tip.scale.z = 0.45;
}

function lever(kit: MeshKit, parent: Object3D, colour: number): Group {
  kit.box(parent, 0xb18d67, 0, 0.1, 0, 0.68, 0.2, 0.65, 0.06);
  kit.box(parent, 0x6f5a45, 0, 0.205, 0.03, 0.15, 0.02, 0.48, 0.01);
  const arm = namedGroup(kit, parent, 'lever-arm', 0, 0.2, -0.1);
  arm.rotation.x = -0.28;
  kit.box(arm, 0xe0b965, 0, 0.37, 0, 0.12, 0.75, 0.13, 0.05);
  kit.sphere(arm, colour, 0, 0.74, 0, 0.22);
  return arm;
}

function button(kit: MeshKit, parent: Object3D, kind: ButtonKind, colour: number): Group {
  kit.box(parent, 0xb6926b, 0, 0.35, 0, 1, 0.7, 0.24, 0.1);
  kit.box(parent, 0xf2e1bc, 0, 0.35, 0.15, 0.84, 0.55, 0.08, 0.04);
  const cap = namedGroup(kit, parent, 'control-cap', 0, 0.35, 0.19);
  const disc = (tint: number, z: number, radius: number, depth: number) => {
    kit.cylinder(cap, tint, 0, 0, z, radius, radius, depth).rotation.x = PI / 2;
  };
  disc(0x8f6d4c, 0.015, 0.265, 0.05);
  disc(CAPS[kind], 0.07, 0.23, 0.08);
  kit.sphere(cap, CAPS[kind], 0, 0, 0.11, 0.23, 0.23, 0.035);
  const icon = namedGroup(kit, cap, `control-icon-${kind}`, 0, 0, 0.15);
  ICONS[kind](kit, icon, colour);
  return cap;
}

const ICONS: Readonly<Record<ButtonKind, (kit: MeshKit, icon: Object3D, colour: number) => void>> = {
  play(kit, icon) {
    arrowhead(kit, icon, 0.015, 0, -PI / 2, 0.12, 0.2);
  },
  replay(kit, icon) {
    const radius = 0.12;
    const end = 0.62 * PI;
    bow(kit, icon, 0, 0, radius, end, 1.5 * PI);
    arrowhead(kit, icon, radius * cos(end), radius * sin(end), end - PI, 0.07, 0.11);
  },
  undo(kit, icon) {
    kit.box(icon, CREAM, -0.01, 0.06, 0, 0.14, 0.036, 0.03, 0.01);
    arrowhead(kit, icon, -0.11, 0.06, PI / 2, 0.065, 0.1);
    bow(kit, icon, 0.05, 0, 0.06, -PI / 2, PI);
    kit.box(icon, CREAM, 0, -0.06, 0, 0.12, 0.036, 0.03, 0.01);
  },
  frame(kit, icon, colour) {
    kit.box(icon, FRAME_GLASS, 0, 0, -0.005, 0.2, 0.15, 0.02, 0.005);
    for (const side of SIDES) {
      kit.box(icon, colour, 0, 0.085 * side, 0.005, 0.27, 0.045, 0.035, 0.01);
      kit.box(icon, colour, 0.115 * side, 0, 0.005, 0.045, 0.2, 0.035, 0.01);
    }
  },
};

/** A part of a ring, from one angle on anticlockwise. */
function bow(
  kit: MeshKit,
  icon: Object3D,
  x: number,
  y: number,
  radius: number,
  from: number,
  arc: number,
): void {
  const ring = kit.mesh(icon, CREAM, new TorusGeometry(radius, 0.02, 6, 24, arc), x, y, 0);
  ring.rotation.z = from;
}

/** A flat arrowhead. With a turn of 0 it points up. */
function arrowhead(
  kit: MeshKit,
  icon: Object3D,
  x: number,
  y: number,
  turn: number,
  radius: number,
  length: number,
): void {
  const head = kit.cone(icon, CREAM, x, y, 0, radius, length);
  head.rotation.z = turn;
  head.scale.z = 0.3;
}
