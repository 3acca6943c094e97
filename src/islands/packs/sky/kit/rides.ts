// Balloon, kite, train, carousel, bridge, and other models that fly, drive, turn or carry.

import { ExtrudeGeometry, type Object3D, Shape, Vector2 } from 'three';
import { mixColours } from '../../../../world/kit/colours';
import { ball, tubeAlong, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { SKY_COLORS, skyFace } from './puffs';

/** How many scallops hang around the carousel's roof. */
const SCALLOPS = 18;

export function balloon(kit: MeshKit, group: Object3D, colour: number): void {
  const envelope = kit.group(group, 0, 0.15);
  envelope.name = 'envelope';
  kit.sphere(envelope, colour, 0, 0.5, 0, 0.62, 0.8, 0.57);
  kit.sphere(envelope, 0xffffff, -0.25, 0.78, 0.45, 0.1, 0.18, 0.05).rotation.z = -0.4;
  for (const side of SIDES) kit.cylinder(group, 0xf8ebce, 0.25 * side, -0.3, 0, 0.02, 0.02, 0.55);
  kit.box(group, 0xbd8d76, 0, -0.655, 0, 0.64, 0.35, 0.5, 0.08);
  kit.box(group, 0xffe8bd, 0, -0.48, 0.24, 0.68, 0.08, 0.08, 0.03);
}

export function parcel(kit: MeshKit, group: Object3D, colour: number): void {
  const ribbon = 0xfff0c7;
  kit.box(group, colour, 0, 0, 0, 0.85, 0.68, 0.7, 0.08);
  kit.box(group, ribbon, 0, 0, 0, 0.14, 0.71, 0.73, 0.03);
  kit.box(group, ribbon, 0, 0, 0, 0.88, 0.71, 0.14, 0.03);
  for (const side of SIDES)
    kit.sphere(group, ribbon, 0.15 * side, 0.42, 0, 0.16, 0.09, 0.08).rotation.z = 0.4 * side;
}

export function pump(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0x8ebcc6, 0, -0.05, 0, 0.26, 0.3, 0.9);
  kit.cylinder(group, 0xf4dcaf, 0, 0.42, 0, 0.3, 0.3, 0.1);
  kit.cylinder(group, 0xf4dcaf, 0, 0.65, 0, 0.06, 0.06, 0.5);
  kit.box(group, colour, 0, 0.92, 0, 0.8, 0.16, 0.2, 0.07);
  kit.box(group, 0x7b98a8, 0, -0.54, 0, 0.9, 0.12, 0.62, 0.05);
  kit.torus(group, 0x6d889d, 0.42, -0.2, 0, 0.14, 0.06);
}

/** A bridge of three planks for variant 0, and one more for each higher variant. */
export function bridge(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  const planks = 3 + variant;
  for (let i = 0; i < planks; i++)
    kit.box(group, colour, 0.3 * (i - (planks - 1) / 2), 0, 0, 0.28, 0.15, 0.65, 0.05);
  const half = 0.42 + 0.15 * variant;
  for (const z of [-0.38, 0.38]) {
    kit.box(group, 0xfff5e3, 0, 0.4, z, 1 + 0.3 * variant, 0.07, 0.07, 0.03);
    for (const side of SIDES) kit.box(group, 0xfff5e3, half * side, 0.18, z, 0.08, 0.45, 0.08, 0.03);
  }
}

export function kite(kit: MeshKit, group: Object3D, colour: number): void {
  const cut = (size: number, depth: number, corners: readonly (readonly [number, number])[]) => {
    const bevel = { bevelThickness: 0.025, bevelSize: 0.03, bevelSegments: 2 };
    const outline = new Shape(corners.map(([x, y]) => new Vector2(x * size, y * size)));
    return new ExtrudeGeometry(outline, { depth, ...bevel });
  };
  const [top, right, bottom, left] = [
    [0, 0.8],
    [0.54, 0],
    [0, -0.75],
    [-0.54, 0],
  ] as const;
  kit.mesh(group, 0xfff0cf, cut(1.04, 0.05, [top, right, bottom, left]), 0, 0, 0);
  const light = mixColours(colour, 0xffffff, 0.4);
  const middle = [0, 0] as const;
  const panels = [
    [top, left, light],
    [top, right, colour],
    [bottom, left, colour],
    [bottom, right, light],
  ] as const;
  for (const [end, side, paint] of panels)
    kit.mesh(
      group,
      paint,
      cut(0.86, 0.03, [middle, end, side]),
      0.03 * Math.sign(side[0]),
      0.03 * Math.sign(end[1]),
      0.08,
    );
  skyFace(kit, group, 0.1, () => 0.15);
  const tail = [
    [0, -0.72, 0.06],
    [0, -0.95, 0.06],
    [0.115, -1.25, 0.06],
    [0.05, -1.5, 0.06],
  ] as const;
  tubeAlong(kit, group, 0xfdf5dd, tail, 0.025).name = 'kite-tail';
}

export function wheel(kit: MeshKit, group: Object3D, colour: number): void {
  kit.torus(group, colour, 0, 0, 0, 0.5, 0.1);
  wreath(5, 0.26, (x, y) => kit.box(group, 0xffebbf, x, y, 0, 0.09, 0.44, 0.09, 0.03));
  kit.cylinder(group, 0xffebbf, 0, 0, 0, 0.13, 0.13, 0.2).rotation.x = Math.PI / 2;
}

export function carousel(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0xffe6bd, 0, -0.55, 0, 1, 1, 0.2);
  kit.cylinder(group, 0xf6e0a4, 0, 0.4, 0, 0.09, 0.11, 1.9);
  kit.torus(group, colour, 0, 1.1, 0, 1.05, 0.1).rotation.x = Math.PI / 2;
  for (let k = 0; k < SCALLOPS; k++) {
    const angle = (k * TAU) / SCALLOPS;
    const at = [1.09 * Math.sin(angle), 1, 1.09 * Math.cos(angle)] as const;
    const scallop = ball(kit, group, k % 2 ? colour : 0xfff6e4, at, 0.2, 0.17, 0.05, { far: true });
    scallop.rotation.y = angle;
    scallop.castShadow = false;
  }
  for (let k = 0; k < 4; k++) {
    kit.box(group, 0xffefd2, 0, 1.1, 0, 2, 0.08, 0.1, 0.03).rotation.y = (k * Math.PI) / 4;
    const x = 0.65 * Math.cos((k * TAU) / 4);
    const z = 0.65 * Math.sin((k * TAU) / 4);
    // The poles stand between the seats, where they hide no rider.
    kit.cylinder(group, 0xffe9ad, 1.03 * (x - z), 0.28, 1.03 * (x + z), 0.035, 0.035, 1.5);
    kit.cylinder(group, SKY_COLORS[k], x, -0.37, z, 0.28, 0.3, 0.14);
  }
  kit.sphere(group, 0xffd37d, 0, 1.37, 0, 0.15);
}

/** Puffs of smoke over the funnel: x, y and radius. */
const SMOKE = [
  [0.36, 0.68, 0.14],
  [0.26, 0.88, 0.19],
  [0.1, 1.08, 0.16],
] as const;

/** An engine with candyfloss for smoke, and an open wagon behind it. */
export function train(kit: MeshKit, group: Object3D, colour: number): void {
  const [wheels, cream] = [0xa08ab4, 0xfff0d0];
  kit.box(group, wheels, 0, -0.24, 0, 1.2, 0.14, 0.56, 0.05);
  const boiler = kit.cylinder(group, colour, 0.2, 0.05, 0, 0.27, 0.27, 0.78);
  boiler.rotation.z = Math.PI / 2;
  for (const x of [0.05, 0.57]) kit.torus(group, cream, x, 0.05, 0, 0.26, 0.045).rotation.y = Math.PI / 2;
  kit.box(group, cream, -0.37, 0.18, 0, 0.5, 0.72, 0.6, 0.08);
  for (const side of SIDES) kit.box(group, 0x8fd3dc, -0.37, 0.3, 0.29 * side, 0.28, 0.26, 0.05, 0.03);
  kit.box(group, 0x8fd3dc, -0.61, 0.3, 0, 0.05, 0.26, 0.34, 0.03);
  kit.box(group, colour, -0.37, 0.58, 0, 0.66, 0.12, 0.76, 0.06);
  kit.sphere(group, 0xffd377, -0.37, 0.68, 0, 0.09);
  kit.cylinder(group, 0xf6c18b, 0.38, 0.42, 0, 0.14, 0.08, 0.3);
  for (const [x, y, r] of SMOKE) ball(kit, group, 0xfff3f7, [x, y, 0], r);
  kit.box(group, 0xb49b80, -0.75, -0.25, 0, 0.3, 0.08, 0.1, 0.03);
  kit.box(group, 0xe5b5a0, -1.35, -0.22, 0, 0.95, 0.14, 0.66, 0.05);
  for (const side of SIDES) {
    kit.box(group, colour, -1.35, -0.05, 0.33 * side, 1, 0.32, 0.07, 0.03);
    kit.box(group, colour, -1.35 + 0.46 * side, -0.05, 0, 0.07, 0.32, 0.66, 0.03);
    kit.box(group, cream, -1.35, 0.12, 0.33 * side, 1.04, 0.05, 0.11, 0.02);
    kit.box(group, cream, -1.35 + 0.46 * side, 0.12, 0, 0.11, 0.05, 0.7, 0.02);
    for (const x of [-1.65, -1.05, -0.35, 0.35]) {
      kit.cylinder(group, wheels, x, -0.38, 0.3 * side, 0.17, 0.17, 0.1).rotation.x = Math.PI / 2;
      kit.cylinder(group, cream, x, -0.38, 0.35 * side, 0.08, 0.08, 0.03).rotation.x = Math.PI / 2;
    }
  }
}

export function basket(kit: MeshKit, group: Object3D): void {
  kit.box(group, 0xd3ab80, 0, 0, 0, 0.8, 0.4, 0.6, 0.1);
  kit.torus(group, 0xbc8e6d, 0, 0.15, 0, 0.36, 0.045);
  for (let i = 0; i < 4; i++) kit.box(group, 0xedc594, 0.18 * (i - 1.5), -0.01, 0.3, 0.09, 0.32, 0.05, 0.02);
}
