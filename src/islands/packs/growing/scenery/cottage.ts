import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';

const CREAM = 0xfff3dc;
const GLASS = 0x9cc4c4;
const BEAM = 0x9c7450;

/** A cottage. Smoke rises from its chimney, which the ambience finds by name. */
export function orchardCottage(kit: MeshKit, parent: Object3D): Group {
  const cottage = kit.group(parent);
  kit.box(cottage, 0xb9a58c, 0, 0.12, 0, 3.2, 0.24, 2.7, 0.06);
  kit.box(cottage, 0xe4c69b, 0, 1.4, 0, 3, 2.8, 2.5, 0.08).name = 'orchard-cottage-walls';
  const roof = kit.cone(cottage, 0xb87962, 0, 3.5, 0, 2.3, 1.4);
  roof.name = 'orchard-cottage-roof';
  roof.scale.z = 0.8;
  kit.cylinder(cottage, 0xa66a55, 0, 2.84, 0, 2.3, 2.24, 0.1).scale.z = 0.8;
  for (const side of SIDES) kit.box(cottage, BEAM, 1.46 * side, 1.4, 1.24, 0.14, 2.7, 0.1, 0.03);
  door(kit, cottage);
  for (const side of SIDES) paned(kit, cottage, side * 0.95, 1.65);
  const chimney = kit.box(cottage, 0xa36f5e, 0.85, 3.85, -0.35, 0.36, 0.95, 0.36, 0.04);
  chimney.name = 'orchard-cottage-chimney';
  kit.box(cottage, 0x8f5f50, 0.85, 4.35, -0.35, 0.48, 0.1, 0.48, 0.03);
  return cottage;
}

function door(kit: MeshKit, cottage: Object3D): void {
  kit.box(cottage, CREAM, 0, 0.95, 1.26, 0.86, 1.6, 0.08, 0.04);
  kit.box(cottage, 0x7d9c83, 0, 0.92, 1.3, 0.66, 1.46, 0.08, 0.03);
  kit.sphere(cottage, 0xe9bc50, 0.22, 0.9, 1.36, 0.045);
  kit.box(cottage, 0xb9a58c, 0, 0.1, 1.5, 1.1, 0.16, 0.5, 0.05);
}

/** A window with its cross, and flowers on the sill. */
function paned(kit: MeshKit, cottage: Object3D, x: number, y: number): void {
  kit.box(cottage, CREAM, x, y, 1.26, 0.72, 0.8, 0.06, 0.03);
  kit.box(cottage, GLASS, x, y, 1.29, 0.58, 0.66, 0.04, 0.02);
  kit.box(cottage, CREAM, x, y, 1.32, 0.06, 0.66, 0.03, 0.01);
  kit.box(cottage, CREAM, x, y, 1.32, 0.58, 0.06, 0.03, 0.01);
  kit.box(cottage, BEAM, x, y - 0.5, 1.36, 0.8, 0.16, 0.22, 0.03);
  for (let i = 0; i < 4; i++) {
    kit.sphere(cottage, i % 2 ? 0xf2b36b : 0xe98d8d, x - 0.28 + 0.19 * i, y - 0.38, 1.38, 0.09, 0.08, 0.08);
  }
}
