// A shell that can open: two scallop halves, a hinge, a pearl on the lip, and a friend inside.

import { type BufferGeometry, Color, type Group, type Material, type Object3D, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, rodBetween, tubeAlong } from '../../world/kit/drawn';
import { indexedGeometry, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { groundThings } from '../kits/contactShadows';
import { paintedMaterial } from '../kits/mergeScenery';
import { PALACE_COLORS } from './colors';
import { copyOf } from './copies';
import { seaFriend } from './friends';

export interface ShellModel {
  root: Group;
  /** Hinged at the back. */
  lid: Group;
  /** Hidden until the lid is open. */
  friend: Group;
  scale: number;
}

/** Radians that a lid turns back when it is fully open. */
export const OPEN_LID = 1.38;
export const FRIEND_SIZE = 1.85;
/** Where the friend sits, and how far it leans back. */
export const SEAT = new Vector3(0, 0.64, 0.18);
export const SEAT_TILT = 0.32;
const HINGE = { y: 0.32, z: -0.63 };
const FAN = { half: 1.24, width: 1.19, length: 1.6, ribs: 13, ribHeight: 0.035 };
/** A faint glow, by which a shell keeps its colour in the shade. */
const PEARLY = { roughness: 0.5, emissive: new Color(0x703048) };

/** A point of the ribbed fan: `out` from the hinge to the rim, 0 to 1, and the angle from its middle line. */
function fanPoint(lift: number, base: number, out: number, angle: number): Point {
  const rib = 1 + FAN.ribHeight * Math.cos(FAN.ribs * angle);
  return [
    FAN.width * out * rib * Math.sin(angle),
    base + lift * Math.sin(0.94 * Math.PI * out),
    FAN.length * out * rib * Math.cos(angle),
  ];
}

/** Half a scallop, from its hinge forwards. Small ones need fewer steps. */
export function scallopGeometry(lift: number, base: number, rings = 10, steps = 36): BufferGeometry {
  const positions: number[] = [];
  const indices: number[] = [];
  for (let ring = 0; ring <= rings; ring++) {
    for (let step = 0; step <= steps; step++) {
      const angle = FAN.half * ((2 * step) / steps - 1);
      positions.push(...fanPoint(lift, base, ring / rings, angle));
      if (ring === rings || step === steps) continue;
      const corner = ring * (steps + 1) + step;
      const below = corner + steps + 1;
      indices.push(corner, below, corner + 1, corner + 1, below, below + 1);
    }
  }
  return indexedGeometry(positions, indices);
}

/** Half a scallop that is seen from below, such as the inside of a lid. */
function downwards(stage: ActivityStage, parent: Object3D, colour: number, lift: number, base: number): void {
  stage.mesh(parent, colour, scallopGeometry(-lift, -base, 5)).scale.y = -1;
}

function rim(stage: ActivityStage, parent: Object3D, colour: number, lift: number, base: number): void {
  const points = Array.from({ length: 27 }, (_, i) => fanPoint(lift, base, 1, FAN.half * (i / 13 - 1)));
  tubeAlong(stage, parent, colour, points, 0.045, 36, 4);
}

function bottom(stage: ActivityStage, model: Group): void {
  const half = addGroup(model, 0, 0, HINGE.z);
  downwards(stage, half, PALACE_COLORS.pink, -0.28, 0.28);
  stage.mesh(half, PALACE_COLORS.ivory, scallopGeometry(-0.18, 0.3, 6));
  rim(stage, half, PALACE_COLORS.gold, -0.28, 0.29);
  const { y, z } = HINGE;
  rodBetween(stage, model, PALACE_COLORS.gold, [-0.34, y, z], [0.34, y, z], 0.085);
  ball(stage, model, PALACE_COLORS.pearl, [0, 0.34, 0.94], 0.12);
}

function lidModel(stage: ActivityStage, model: Group, colour: number): void {
  stage.mesh(model, colour, scallopGeometry(0.36, 0));
  downwards(stage, model, PALACE_COLORS.ivory, 0.32, -0.04);
  rim(stage, model, PALACE_COLORS.pink, 0.36, 0);
  for (let rib = -4; rib <= 4; rib++) {
    const points = [0.12, 0.35, 0.6, 0.82, 1].map(out => fanPoint(0.36, 0.008, out, rib * 0.27));
    const colour = rib % 2 === 0 ? PALACE_COLORS.pink : PALACE_COLORS.ivory;
    tubeAlong(stage, model, colour, points, 0.034, 6, 4);
  }
}

/** A closed shell with nobody in it. Returns its lid. */
export function emptyShell(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  material?: () => Material,
): Group {
  withoutShadows(copyOf(stage, parent, `bottom ${colour}`, model => bottom(stage, model), material));
  const lid = addGroup(parent, 0, HINGE.y, HINGE.z);
  const body = copyOf(stage, lid, `lid ${colour}`, model => lidModel(stage, model, colour), material);
  // Otherwise an open lid would lie in its own shade.
  for (const part of body.children) part.receiveShadow = false;
  return lid;
}

export function palaceShell(stage: ActivityStage, parent: Object3D, kind: number, scale = 1): ShellModel {
  const root = addGroup(parent);
  root.scale.setScalar(scale);
  const pearly = () => Object.assign(paintedMaterial(stage).clone(), PEARLY);
  const lid = emptyShell(stage, root, PALACE_COLORS.rose, pearly);
  const friend = seaFriend(stage, root, kind, FRIEND_SIZE);
  friend.position.copy(SEAT);
  friend.rotation.x = -SEAT_TILT;
  friend.visible = false;
  groundThings(stage, root);
  return { root, lid, friend, scale };
}
