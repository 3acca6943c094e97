// Signs: rings as targets, stars, arrows, plates, and the two round buttons.

import { type Object3D, TorusGeometry } from 'three';
import { ball, turned, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';

/** Half the outline of one of the star's points, from the star's middle to the tip. */
const POINT = [
  [0.01, -0.24],
  [0.17, -0.1],
  [0.16, 0],
  [0.06, 0.2],
  [0.01, 0.24],
] as const;

/** The button's rim is dark, since the decks are nearly as pale as its face. */
function button(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0x9c5f88, 0, -0.03, 0, 0.89, 0.95, 0.12);
  kit.cylinder(group, 0xfff3dc, 0, 0, 0, 0.75, 0.85, 0.18);
}

export function ring(kit: MeshKit, group: Object3D, colour: number): void {
  kit.torus(group, colour, 0, 0, 0, 0.56, 0.08);
}

/** An upright star. Variant 1 is a flower instead, and variant 2 a star that lies flat. */
export function star(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  if (variant === 1) return flower(kit, group, colour);
  const body = kit.group(group);
  if (variant === 2) body.rotation.x = -Math.PI / 2;
  kit.sphere(body, colour, 0, 0, 0, 0.3, 0.3, 0.14);
  wreath(5, 0.28, (x, y) => {
    const point = turned(kit, body, colour, POINT, 12);
    point.position.set(x, y, 0);
    point.scale.z = 0.75;
    return point;
  });
}

function flower(kit: MeshKit, group: Object3D, colour: number): void {
  wreath(5, 0.27, (x, y) => ball(kit, group, colour, [x, y, 0], 0.2, 0.25, 0.1));
  ball(kit, group, 0xfff3d0, [0, 0, 0.07], 0.17, 0.17, 0.09);
}

export function arrow(kit: MeshKit, group: Object3D, colour: number): void {
  kit.box(group, colour, -0.1, 0, 0, 0.7, 0.16, 0.15, 0.05);
  kit.cone(group, colour, 0.36, 0, 0, 0.27, 0.45).rotation.z = -Math.PI / 2;
}

/** A round plate that a sign hangs in front of, to stand out from any background. */
export function plate(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, colour, 0, 0, 0, 0.9, 0.9, 0.08).rotation.x = Math.PI / 2;
  kit.cylinder(group, 0xfff6e2, 0, 0, 0.03, 0.78, 0.78, 0.08).rotation.x = Math.PI / 2;
}

export function undo(kit: MeshKit, group: Object3D, colour: number): void {
  button(kit, group);
  kit.box(group, colour, 0, 0.2, 0, 0.8, 0.12, 0.16, 0.05);
  kit.cone(group, colour, -0.46, 0.2, 0, 0.23, 0.4).rotation.z = Math.PI / 2;
}

export function replay(kit: MeshKit, group: Object3D, colour: number): void {
  button(kit, group);
  const arc = new TorusGeometry(0.45, 0.085, 8, 28, 1.65 * Math.PI);
  kit.mesh(group, colour, arc, 0, 0.2, 0).rotation.x = Math.PI / 2;
  kit.cone(group, colour, 0.24, 0.2, -0.4, 0.19, 0.33).rotation.z = -Math.PI / 2;
}
