// Sweets and the machine that makes them, and the parts of a biscuit house.

import { LatheGeometry, type Object3D, Vector2 } from 'three';
import { ball, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { puffs } from './puffs';

/** Candyfloss is rings of puffs, from the bottom up: how many, how far out, how high, and their size. */
const FLOSS = [
  [6, 0.26, -0.2, 0.3],
  [6, 0.45, 0.08, 0.38],
  [6, 0.36, 0.4, 0.36],
  [2, 0.08, 0.64, 0.3],
] as const;
const ICING = { colour: 0xfffaec, drops: 14 };
const BAG = {
  stripes: 12,
  colours: [0xfffaec, 0x56b5c6],
  /** Radius and height: from the nozzle up to the frill, and back inside it. */
  outline: [
    [0.08, -0.34],
    [0.4, 0.18],
    [0.36, 0.3],
    [0.1, 0.4],
    [0.1, 0.45],
    [0.25, 0.62],
    [0.04, 0.48],
  ].map(([radius, height]) => new Vector2(radius, height)),
};

export function spinner(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0xb393dc, 0, -0.5, 0, 0.55, 0.6, 0.5);
  turned(kit, group, colour, [
    [0.1, -0.26],
    [0.6, -0.24],
    [0.9, 0.2],
    [0.77, 0.2],
    [0.53, -0.08],
    [0.1, -0.08],
  ]);
  kit.torus(group, 0xffd373, 0, 0.2, 0, 0.85, 0.07).rotation.x = Math.PI / 2;
  kit.cone(group, 0xffd373, 0, 0.07, 0, 0.28, 0.36);
  kit.box(group, 0xaa88be, 0.72, -0.35, 0.3, 0.4, 0.09, 0.09, 0.04);
  kit.sphere(group, 0xffd373, 0.9, -0.35, 0.3, 0.11);
}

/** A cloud on a stick. Variant 1 is candyfloss on a stick, variant 2 candyfloss without one. */
export function sugar(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  if (variant === 0) puffs(kit, group, colour);
  else floss(kit, group, colour);
  if (variant === 2) return;
  kit.cylinder(group, 0xffefc9, 0, -0.67, 0, 0.045, 0.045, 0.65);
}

/** Candyfloss of many puffs in rings, so that two colours make a swirl. */
function floss(kit: MeshKit, group: Object3D, colour: number): void {
  for (const [ring, [count, radius, y, size]] of FLOSS.entries())
    for (let i = 0; i < count; i++) {
      const angle = ((i + 0.5 * ring) * TAU) / count;
      const at = [radius * Math.sin(angle), y, radius * Math.cos(angle)] as const;
      ball(kit, group, colour, at, size, 0.85 * size, size, { far: true });
    }
}

export function stick(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0xffe7b1, 0, 0, 0, 0.06, 0.06, 1.25);
  kit.sphere(group, colour, 0, 0.66, 0, 0.16);
}

export function biscuit(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  const width = 1.3 - 0.25 * variant;
  kit.box(group, colour, 0, 0.03, 0, width, 0.24, 0.7, 0.1);
  // The icing under the biscuit.
  kit.box(group, 0xffffff, 0, -0.11, 0, 0.97 * width, 0.08, 0.68, 0.03);
  for (const x of [-0.3, 0, 0.3])
    for (const z of [-0.15, 0.15]) kit.cylinder(group, 0xbe915b, x * width, 0.145, z, 0.04, 0.04, 0.03);
}

export function cream(kit: MeshKit, group: Object3D): void {
  for (let i = 0; i < 4; i++) kit.sphere(group, 0xfffaec, 0.22 * (i - 1.5), 0, 0, 0.2, 0.04, 0.3);
}

/** A piping bag: a cone of striped cloth over its nozzle, tied with a ribbon below its frilled top. */
export function piping(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0xfff4cf, 0, -0.4, 0, 0.1, 0.05, 0.2);
  for (let k = 0; k < BAG.stripes; k++) {
    const stripe = new LatheGeometry(BAG.outline, 1, (k * TAU) / BAG.stripes, TAU / BAG.stripes);
    kit.mesh(group, BAG.colours[k % 2], stripe, 0, 0, 0);
  }
  kit.torus(group, 0xe2607f, 0, 0.42, 0, 0.11, 0.045).rotation.x = Math.PI / 2;
}

export function house(kit: MeshKit, group: Object3D, colour: number): void {
  kit.box(group, 0xf4dab2, 0, -0.2, 0, 1.15, 0.9, 0.8, 0.1);
  kit.cone(group, colour, 0, 0.52, 0, 0.85, 0.85);
  kit.box(group, 0xad91b5, 0, -0.38, 0.4, 0.28, 0.5, 0.08, 0.05);
  kit.sphere(group, 0xffd377, 0.07, -0.38, 0.45, 0.03);
  for (const side of SIDES) {
    kit.torus(group, 0xfff4df, 0.36 * side, -0.1, 0.41, 0.12, 0.03);
    kit.cylinder(group, 0x88cbd9, 0.36 * side, -0.1, 0.41, 0.12, 0.12, 0.05).rotation.x = Math.PI / 2;
  }
  for (let i = 0; i < 5; i++) kit.sphere(group, 0xffffff, 0.24 * (i - 2), 0.2, 0.42, 0.12, 0.09, 0.1);
}

/** A roof with icing at the eaves, sweets on its slope and a cherry on top. A higher variant is narrower. */
export function roof(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  const radius = 0.7 - 0.12 * variant;
  kit.cone(group, colour, 0, 0, 0, radius, 0.65);
  for (let i = 0; i < ICING.drops; i++) {
    const angle = ((i + 0.5) * TAU) / ICING.drops;
    const [x, z] = [radius * Math.sin(angle), radius * Math.cos(angle)];
    ball(
      kit,
      group,
      ICING.colour,
      [0.97 * x, i % 2 ? -0.32 : -0.35, 0.97 * z],
      0.13,
      i % 2 ? 0.08 : 0.12,
      0.13,
    );
    if (i % 2) ball(kit, group, 0xffe3a0, [0.62 * x, -0.06, 0.62 * z], 0.05);
  }
  ball(kit, group, ICING.colour, [0, 0.28, 0], 0.12, 0.07, 0.12);
  ball(kit, group, 0xd9536f, [0, 0.37, 0], 0.08);
}

export function door(kit: MeshKit, group: Object3D): void {
  kit.box(group, 0x95677e, 0, 0, 0, 0.48, 0.55, 0.1, 0.05);
  kit.sphere(group, 0xffd377, 0.15, 0, 0.06, 0.04);
}

export function window(kit: MeshKit, group: Object3D): void {
  const frame = 0xffeed1;
  kit.box(group, frame, 0, 0, 0, 0.38, 0.38, 0.1, 0.03);
  kit.box(group, 0x56b5c6, 0, 0, 0.03, 0.28, 0.28, 0.08, 0.02);
  kit.box(group, frame, 0, 0, 0.07, 0.28, 0.03, 0.03, 0.01);
  kit.box(group, frame, 0, 0, 0.07, 0.03, 0.28, 0.03, 0.01);
}
