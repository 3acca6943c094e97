// The forge, the harbour and the air: gems and their crown, chests and the boat that carries them, gates to fly
// through.

import {
  ConeGeometry,
  ExtrudeGeometry,
  IcosahedronGeometry,
  type Object3D,
  OctahedronGeometry,
  Shape,
  Vector2,
} from 'three';
import { shaded } from '../../../../world/kit/colours';
import { ring, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { faceted, SIDES, TAU } from '../../../../world/kit/shapes';
import { line, type Mark } from './drawing';

const GOLD = 0xe6bb64;

/** The gem's own shape is its mark. A pyramid's radius is that of the ball around it. */
export function gem(kit: MeshKit, group: Object3D, colour: number, _variant: number, mark?: Mark): void {
  if (mark === 0) {
    const round = new IcosahedronGeometry(0.34, 1);
    round.computeVertexNormals();
    kit.mesh(group, colour, round, 0, 0.34, 0);
  } else if (mark === 1) {
    const height = (0.38 * 4) / 3;
    const base = (0.38 * Math.sqrt(8)) / 3;
    kit.mesh(group, colour, faceted(new ConeGeometry(base, height, 3)), 0, height / 2, 0);
  } else if (mark === 2) kit.box(group, colour, 0, 0.21, 0, 0.42, 0.42, 0.42, 0.03).rotation.y = TAU / 8;
  else kit.mesh(group, colour, new OctahedronGeometry(0.38), 0, 0.38, 0);
}

/**
 * A ring for a gem, on velvet of its colour, a little darker. With the variant, its claws bend in over the gem.
 */
export function setting(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  kit.cylinder(group, shaded(colour, 0.7), 0, 0, -0.02, 0.18, 0.18, 0.03).rotation.x = Math.PI / 2;
  kit.torus(group, colour, 0, 0, 0, 0.18, 0.035);
  const bent = [0, 0.035][variant] ?? 0.07;
  for (const side of SIDES)
    line(
      kit,
      group,
      0xd7b25e,
      [
        [0.19 * side, -0.04, 0],
        [0.19 * side, 0.06, 0.09],
        [(0.19 - bent) * side, 0.11, 0.12],
      ],
      0.027,
    );
}

export function crown(kit: MeshKit, group: Object3D): void {
  const band = [
    [0.5, 0.025],
    [0.6, 0.025],
    [0.75, 0.375],
    [0.65, 0.375],
    [0.5, 0.025],
  ] as const;
  turned(kit, group, 0xdab253, band, 32);
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5 + 0.25) * TAU;
    kit.cone(group, 0xe8c369, 0.63 * Math.cos(angle), 0.65, 0.63 * Math.sin(angle), 0.18, 0.6);
  }
}

/** A glow that fits around a crown's band. */
export function heat(kit: MeshKit, group: Object3D, colour: number): void {
  const band = [
    [0.604, 0.025],
    [0.754, 0.375],
  ] as const;
  turned(kit, group, colour, band, 32);
}

export function hammer(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0xb98c5a, 0, 0.5, 0, 0.07, 0.08, 1);
  kit.box(group, 0x8e949c, 0, 1.05, 0, 0.62, 0.32, 0.32, 0.08);
}

/** The boat's bow points to -z. The sail stands there, behind the load. */
export function boat(kit: MeshKit, group: Object3D): void {
  const hull = [
    [0.05, 0],
    [0.65, 0],
    [1, 0.6],
    [0.87, 0.6],
    [0.55, 0.13],
    [0.05, 0.13],
  ] as const;
  turned(kit, group, 0x9c7056, hull, 24).scale.z = 1.8;
  kit.cylinder(group, 0xc69a64, 0, 0.2, 0, 0.62, 0.58, 0.08).scale.z = 1.8;
  for (const z of [-0.6, 0.6]) kit.box(group, 0xc69a64, 0, 0.45, z, 1.6, 0.1, 0.28, 0.04);
  kit.cone(group, 0x9c7056, 0, 0.55, -1.55, 0.28, 0.75).rotation.x = -0.5;
  kit.cylinder(group, 0xb98c5a, 0, 1.15, -1.05, 0.05, 0.06, 1.9);
  for (const [y, width, colour] of [
    [1.85, 0.8, 0xde7d57],
    [1.6, 0.96, 0xfff3d2],
    [1.35, 1.08, 0xde7d57],
    [1.1, 1.16, 0xfff3d2],
  ])
    kit.box(group, colour, 0, y, -0.97, width, 0.25, 0.06, 0.025);
}

/** The chest has one more coin on its lid than its variant's number. */
export function chest(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  kit.box(group, colour, 0, 0.3, 0, 0.7, 0.6, 0.6, 0.08);
  for (const side of SIDES) kit.box(group, GOLD, 0.22 * side, 0.3, 0, 0.09, 0.63, 0.63, 0.03);
  kit.box(group, GOLD, 0, 0.36, 0.31, 0.16, 0.18, 0.06, 0.03);
  for (let i = 0; i <= variant; i++)
    kit.sphere(group, 0xfbe3a3, (i - variant / 2) * 0.2, 0.68, 0, 0.09, 0.09, 0.03);
}

function star(kit: MeshKit, group: Object3D, y: number, size: number): void {
  const outline = new Shape(
    Array.from({ length: 10 }, (_, i) => {
      const reach = i % 2 ? 0.5 * size : size;
      return new Vector2(reach * Math.sin((i / 10) * TAU), reach * Math.cos((i / 10) * TAU));
    }),
  );
  const bevel = { bevelThickness: 0.04, bevelSize: 0.06, bevelSegments: 2 };
  kit.mesh(group, 0xffc933, new ExtrudeGeometry(outline, { depth: 0.2, ...bevel }), 0, y, -0.1);
}

/** A gate across a canal. */
export function lock(kit: MeshKit, group: Object3D): void {
  kit.box(group, 0x9d765c, 0, 0.7, 0, 5.35, 1.4, 0.22, 0.05);
  for (let i = -2; i <= 2; i++) kit.box(group, 0xd4b17c, 1.05 * i, 0.72, 0.1, 0.2, 1.44, 0.14, 0.04);
  kit.torus(group, 0xd5ac59, 0, 1.65, 0, 0.25, 0.055);
}

export function buoy(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, colour, 0, 0.1, 0, 0.42, 0.36, 0.24);
  ring(kit, group, 0xf2e5c9, [0, 0.22, 0], 0.4, 0.045);
  kit.cone(group, colour, 0, 0.5, 0, 0.32, 0.62);
  kit.cylinder(group, 0x6f6951, 0, 0.88, 0, 0.03, 0.03, 0.34);
  kit.sphere(group, 0xf2d799, 0, 1.08, 0, 0.1);
}

/**
 * The ring is `raised` higher, while the posts still stand on the ground. A gate with a mark has been flown through.
 */
export function gate(kit: MeshKit, group: Object3D, colour: number, raised: number, mark?: Mark): void {
  kit.torus(group, colour, 0, 1.15, 0, 1, 0.1);
  if (mark !== undefined) {
    kit.torus(group, 0xfff3d2, 0, 1.15, 0, 0.88, 0.05);
    star(kit, group, 0.15, 0.24);
  }
  const height = 1.1 + raised;
  for (const side of SIDES) {
    kit.cylinder(group, 0x937957, side, height / 2 - raised, 0, 0.06, 0.08, height);
    kit.cylinder(group, 0x887d69, side, 0.05 - raised, 0, 0.2, 0.25, 0.1);
  }
}
