// What tells the child where to go on: the pointing hand, and the round buttons.

import {
  CatmullRomCurve3,
  ExtrudeGeometry,
  type Object3D,
  Shape,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import { ring } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

/** The pointing hand lies flat, with its finger towards -z. */
export function guide(kit: MeshKit, group: Object3D): void {
  const outline = new Shape()
    .moveTo(-0.18, -0.28)
    .lineTo(0.17, -0.28)
    .quadraticCurveTo(0.32, -0.12, 0.29, 0.1)
    .quadraticCurveTo(0.27, 0.2, 0.17, 0.18)
    .lineTo(0.13, 0.42)
    .quadraticCurveTo(0.12, 0.53, 0.02, 0.52)
    .quadraticCurveTo(-0.07, 0.52, -0.07, 0.42)
    .lineTo(-0.07, 0.08)
    .lineTo(-0.23, 0.22)
    .quadraticCurveTo(-0.37, 0.23, -0.33, 0.08)
    .lineTo(-0.2, -0.11)
    .closePath();
  const bevel = { bevelThickness: 0.025, bevelSize: 0.025, bevelSegments: 2, curveSegments: 6 };
  const palm = new ExtrudeGeometry(outline, { depth: 0.065, ...bevel }).rotateX(-Math.PI / 2);
  kit.mesh(group, 0xfff8e8, palm, 0, 0, 0);
  const rim = outline
    .getSpacedPoints(60)
    .slice(1)
    .map(({ x, y }) => new Vector3(x, 0.095, -y));
  const line = new TubeGeometry(new CatmullRomCurve3(rim, true), 72, 0.022, 6, true);
  kit.mesh(group, 0x405f76, line, 0, 0, 0);
  kit.box(group, 0x527e9b, 0, 0.045, 0.3, 0.4, 0.12, 0.18, 0.05);
  for (const side of SIDES) kit.box(group, 0xfff8e8, 0.09 * side, 0.105, 0.3, 0.03, 0.02, 0.1, 0.008);
}

/** A slice of a tree, with its bark and its rings. */
function button(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0xf2e5c9, 0, 0.08, 0, 0.65, 0.65, 0.16);
  kit.cylinder(group, 0x94643f, 0, 0.07, 0, 0.76, 0.7, 0.14);
  for (const radius of [0.52, 0.64]) ring(kit, group, 0xe0b57c, [0, 0.155, 0], radius, 0.014);
}

export function arrow(kit: MeshKit, group: Object3D, colour: number): void {
  button(kit, group);
  kit.box(group, colour, -0.08, 0.21, 0, 0.65, 0.09, 0.13, 0.04);
  kit.cone(group, colour, 0.35, 0.21, 0, 0.16, 0.4).rotation.z = -Math.PI / 2;
}

export function undo(kit: MeshKit, group: Object3D, colour: number): void {
  button(kit, group);
  kit.box(group, colour, 0.02, 0.21, -0.16, 0.5, 0.09, 0.12, 0.04);
  kit.box(group, colour, 0.27, 0.21, 0, 0.12, 0.09, 0.44, 0.04);
  kit.box(group, colour, 0.05, 0.21, 0.16, 0.5, 0.09, 0.12, 0.04);
  const head = kit.cone(group, colour, -0.32, 0.21, -0.16, 0.18, 0.3);
  head.rotation.z = Math.PI / 2;
  head.name = 'undo-hook-head';
}

/** An open ring whose end is an arrow, so that it reads as a turn. */
export function replay(kit: MeshKit, group: Object3D, colour: number): void {
  button(kit, group);
  const arc = new TorusGeometry(0.38, 0.065, 8, 28, 1.65 * Math.PI).rotateX(Math.PI / 2);
  kit.mesh(group, colour, arc, 0, 0.2, 0);
  const end = 1.65 * Math.PI;
  const head = kit.cone(
    group,
    colour,
    0.38 * Math.cos(end) + 0.06,
    0.2,
    0.38 * Math.sin(end) + 0.03,
    0.15,
    0.35,
  );
  head.rotation.set(Math.PI / 2, 0, 0);
  head.rotation.z = -end;
}
