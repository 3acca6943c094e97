// Plants, and what they need: the pot and the watering can.

import type { Object3D } from 'three';
import { ball, rodBetween } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { bonbon } from './bonbon';
import { SKY_COLORS } from './puffs';

/** How many dots are painted around the pot. */
const DOTS = 12;

export function pot(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0xe5809f, 0, 0, 0, 0.6, 0.43, 0.7);
  kit.torus(group, 0xfff0d6, 0, 0.36, 0, 0.58, 0.08).rotation.x = Math.PI / 2;
  for (let i = 0; i < DOTS; i++) {
    const angle = (i * TAU) / DOTS;
    const y = i % 2 ? 0.08 : -0.12;
    const radius = 0.52 + 0.24 * y;
    ball(kit, group, 0xfff0d6, [radius * Math.sin(angle), y, radius * Math.cos(angle)], 0.07);
  }
  kit.cylinder(group, 0x825f53, 0, 0.36, 0, 0.54, 0.54, 0.06);
}

/** A seed. Variants 1 to 5 are bonbons of five forms instead. */
export function seed(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  if (variant > 0) return bonbon(kit, group, colour, variant - 1);
  kit.sphere(group, colour, 0, 0, 0, 0.22, 0.32, 0.2).rotation.z = 0.35;
  kit.sphere(group, 0xffe9bd, -0.07, 0.1, 0.17, 0.05, 0.08, 0.03);
}

/** A leaf. Variant 1 is a sprout instead: a bud between two green leaves. */
export function leaf(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  if (variant > 0) return sprout(kit, group, colour);
  kit.sphere(group, colour, 0, 0, 0, 0.35, 0.18, 0.12).rotation.z = 0.45;
  kit.cylinder(group, 0x81a57f, -0.28, -0.27, 0, 0.03, 0.04, 0.35).rotation.z = -0.4;
}

function sprout(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0x79b782, 0, -0.2, 0, 0.05, 0.06, 0.2);
  for (const side of SIDES)
    kit.sphere(group, 0x7cc487, 0.25 * side, 0, 0, 0.26, 0.1, 0.14).rotation.z = 0.5 * side;
  kit.sphere(group, colour, 0, 0.18, 0, 0.19, 0.25, 0.19);
  kit.sphere(group, 0xffffff, -0.06, 0.28, 0.15, 0.04, 0.06, 0.02);
}

export function vine(kit: MeshKit, group: Object3D, _colour: number, variant: number): void {
  kit.cylinder(group, 0xc99eaa, 0, -0.4, 0, 0.35, 0.27, 0.4);
  for (let i = 0; i < 4; i++) {
    const side = i % 2 ? -1 : 1;
    const y = 0.28 * i;
    kit.cylinder(group, 0x83bc9b, 0.05 * side, y, 0, 0.05, 0.06, 0.34).rotation.z = -0.35 * side;
    kit.sphere(group, 0x9dd7a3, 0.27 * side, y + 0.05, 0, 0.2, 0.07, 0.11).rotation.z = 0.4 * side;
  }
  for (let r = 0; r < 3; r++) {
    const berry = SKY_COLORS[(variant + r) % SKY_COLORS.length];
    kit.sphere(group, berry, 0.35 * Math.sin(2 * r), 0.7 + 0.17 * r, 0.1, 0.2);
  }
}

export function water(kit: MeshKit, group: Object3D): void {
  const can = 0x88c8d4;
  kit.cylinder(group, can, 0, 0, 0, 0.3, 0.35, 0.6);
  kit.cylinder(group, 0x6fb2c1, 0, 0.3, 0, 0.25, 0.25, 0.03);
  rodBetween(kit, group, can, [-0.28, -0.12, 0], [-0.59, 0.23, 0], 0.07);
  kit.torus(group, 0xa7dde1, 0.36, 0.04, 0, 0.2, 0.05);
  kit.cylinder(group, 0xc2e7ea, -0.61, 0.25, 0, 0.15, 0.08, 0.1).rotation.z = 0.75;
}
