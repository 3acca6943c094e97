// The props of the dragons' world. A model stands on y 0, looks along +z and takes a colour and a variant.

import { ExtrudeGeometry, Group, type Mesh, type Object3D, Shape } from 'three';
import { type Point, tubeAlong, turned } from '../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../world/kit/shapes';

type Build = (kit: FantasyKit, group: Group, colour: number, variant: number) => void;

/** The same index on a thing and on its place tells a child that they belong together. */
export const FANTASY_COLORS = [0xde7d57, 0x71a7bb, 0xb38cc9, 0xe7b64c, 0x7fa776, 0xdc8ca1] as const;

const HORN = 0xf6d29d;

export interface FantasyKit extends MeshKit {
  /** A new group, not yet attached to anything. */
  model(kind: FantasyModel, colour?: number, variant?: number): Group;
  /** A tube along a smooth curve. */
  line(parent: Object3D, colour: number, points: readonly Point[], radius?: number): Mesh;
}

export function createFantasyKit(batch = false): FantasyKit {
  const kit: FantasyKit = {
    ...createMeshKit({ batch }),
    model(kind, colour = FANTASY_COLORS[0], variant = 0) {
      const group = new Group();
      group.name = `fantasy-${kind}`;
      MODELS[kind](kit, group, colour, variant);
      return group;
    },
    line: (parent, colour, points, radius = 0.055) => tubeAlong(kit, parent, colour, points, radius),
  };
  return kit;
}

function wingShape(kit: FantasyKit, parent: Object3D, colour: number, side = 1): Mesh {
  const outline = new Shape()
    .moveTo(0, 0)
    .quadraticCurveTo(0.5, 1.5, 1.8, 1.4)
    .lineTo(1.5, 0.3)
    .quadraticCurveTo(0.9, 0.7, 0.8, -0.2)
    .quadraticCurveTo(0.3, 0.35, 0, 0);
  const bevel = { bevelThickness: 0.05, bevelSize: 0.05, bevelSegments: 2, curveSegments: 8 };
  const wing = kit.mesh(parent, colour, new ExtrudeGeometry(outline, { depth: 0.12, ...bevel }), 0, 0, 0);
  wing.scale.x = side;
  kit.line(parent, HORN, [
    [0, 0, 0.17],
    [0.6 * side, 1, 0.17],
    [1.8 * side, 1.4, 0.17],
  ]);
  return wing;
}

function dragon(kit: FantasyKit, group: Group, colour: number, variant: number): void {
  const wingColour = FANTASY_COLORS[(variant + 1) % FANTASY_COLORS.length];
  kit.sphere(group, colour, 0, 1.1, 0, 1.05, 0.85, 0.65);
  kit.sphere(group, 0xf3d6a1, 0, 0.95, 0.52, 0.65, 0.65, 0.15);
  kit.sphere(group, colour, 0, 2.05, 0.2, 0.75, 0.65, 0.65);
  kit.sphere(group, colour, 0, 1.85, 0.78, 0.62, 0.32, 0.48);
  kit.eyes(group, 0, 2.22, 0.78, 0.3, 0.085);
  for (const side of SIDES) {
    kit.cone(group, HORN, 0.48 * side, 2.75, 0.08, 0.17, 0.55).rotation.z = -0.3 * side;
    kit.sphere(group, colour, 0.72 * side, 0.25, 0.25, 0.38, 0.25, 0.5);
    for (const claw of [-0.17, 0, 0.17])
      kit.sphere(group, 0xf7e5c1, 0.72 * side + claw, 0.13, 0.7 - Math.abs(claw) / 2, 0.07, 0.07, 0.1);
    kit.sphere(group, colour, 0.93 * side, 1.1, 0.2, 0.24, 0.48, 0.24);
    const wing = kit.group(group, 0.6 * side, 1.4, -0.3);
    wing.scale.setScalar(0.65);
    wingShape(kit, wing, wingColour, side);
  }
  const tail: Point[] = [
    [0.7, 0.6, -0.2],
    [1.35, 0.35, -0.65],
    [1.7, 0.25, -1.15],
    [1.3, 0.35, -1.5],
  ];
  kit.line(group, colour, tail, 0.22);
  kit.sphere(group, colour, ...tail[3], 0.22);
  for (const y of [1.4, 1.68, 1.96]) kit.cone(group, HORN, 0, y, -0.6, 0.13, 0.25);
}

function egg(kit: FantasyKit, group: Group, colour: number, cracks: number): void {
  kit.sphere(group, colour, 0, 0.8, 0, 0.58, 0.8, 0.58);
  for (const [x, y, size] of [
    [-0.24, 1.1, 0.11],
    [0.18, 1.22, 0.08],
    [0.25, 0.75, 0.12],
    [-0.16, 0.55, 0.09],
  ]) {
    const front = 0.58 * Math.sqrt(1 - (x / 0.58) ** 2 - ((y - 0.8) / 0.8) ** 2);
    kit.sphere(group, 0xffe4b4, x, y, front, size, size * 1.2, 0.03).rotation.y = Math.atan2(x, front);
  }
  for (let i = 0; i < cracks; i++)
    kit.line(
      group,
      0x87675d,
      [
        [-0.35 + 0.1 * i, 1 - 0.2 * i, 0.52],
        [-0.15 + 0.1 * i, 0.86 - 0.2 * i, 0.58],
        [0.05 + 0.1 * i, 1 - 0.2 * i, 0.55],
      ],
      0.025,
    );
}

function nest(kit: FantasyKit, group: Group): void {
  kit.cylinder(group, 0xd2aa70, 0, 0.05, 0, 0.8, 0.8, 0.1);
  for (let i = 0; i < 16; i++) {
    const angle = (i / 16) * TAU;
    const y = i % 2 ? 0.18 : 0.1;
    const twig = kit.box(group, 0xb5815b, 0.8 * Math.cos(angle), y, 0.8 * Math.sin(angle), 0.65, 0.09, 0.15);
    twig.rotation.y = -angle;
  }
}

function oven(kit: FantasyKit, group: Group, _colour: number, heat: number): void {
  kit.box(group, 0xb47458, 0, 1, -0.35, 2.8, 2, 1.6, 0.3);
  kit.box(group, 0xaa6b50, 0.65, 2.4, -0.4, 0.6, 0.9, 0.6);
  kit.box(group, 0x513f43, 0, 0.8, 0.42, 1.5, 1.1, 0.1, 0.05);
  for (const side of SIDES) kit.box(group, 0xd7a173, 0.92 * side, 0.75, 0.5, 0.34, 1.5, 0.3);
  kit.box(group, 0xd7a173, 0, 1.55, 0.5, 2.3, 0.32, 0.34);
  kit.box(group, 0x7b7779, 0, 0.2, 0.94, 1.5, 0.4, 1.04);
  if (heat > 0)
    for (const x of [-0.4, 0, 0.4]) kit.sphere(group, 0xf1b65a, x, 0.5, 0.46, 0.2, 0.2 + 0.08 * heat, 0.12);
}

/** Kneaded flatter below variant 0, then raw with score lines, baked from variant 4. */
function dough(kit: FantasyKit, group: Group, _colour: number, variant: number): void {
  const kneaded = -variant - 1;
  const [rx, ry] = variant < 0 ? [0.61 + 0.06 * kneaded, 0.36 - 0.055 * kneaded] : [0.73, 0.25];
  kit.sphere(group, variant < 4 ? 0xeed0a0 : 0xc58543, 0, ry, 0, rx, ry, 0.52);
  const scores = variant > 0 ? 2 + ((variant - 1) % 3) : 0;
  for (let i = 0; i < scores; i++) {
    const x = (i - (scores - 1) / 2) * 0.28;
    const height = (z: number) => ry + ry * Math.sqrt(1 - (x / rx) ** 2 - (z / 0.52) ** 2);
    kit.line(
      group,
      0xb5885a,
      [-0.26, 0, 0.26].map(z => [x, height(z), z]),
      0.035,
    );
  }
}

function glider(kit: FantasyKit, group: Group, colour: number): void {
  kit.sphere(group, colour, 0, 0.4, 0, 0.38, 0.4, 1);
  kit.sphere(group, colour, 0, 0.6, -0.85, 0.45, 0.35, 0.45);
  kit.eyes(group, 0, 0.75, -1.15, 0.18, 0.06);
  kit.box(group, 0xc29a65, 0, 0.1, 0, 2, 0.12, 0.2, 0.05);
}

/** A bucket; the water sinks with the variant, and its handle lies down below 0. */
function water(kit: FantasyKit, group: Group, _colour: number, variant: number): void {
  turned(kit, group, 0x71a9ba, [
    [0.15, 0],
    [0.6, 0],
    [0.65, 0.6],
    [0.55, 0.6],
    [0.5, 0.12],
    [0.15, 0.12],
  ]);
  const surface = variant > 0 ? Math.max(0.145, 0.4 - 0.12 * variant) : 0.18;
  kit.cylinder(group, 0x9ed9df, 0, surface - 0.02, 0, 0.5, 0.5, 0.04);
  const handle = kit.torus(group, 0x6e8e9d, 0, variant < 0 ? 0.63 : 0.7, 0, 0.55, 0.035);
  if (variant < 0) handle.rotation.x = Math.PI / 2;
}

function crown(kit: FantasyKit, group: Group): void {
  turned(kit, group, 0xdab253, [
    [0.5, 0.025],
    [0.6, 0.025],
    [0.75, 0.375],
    [0.65, 0.375],
    [0.5, 0.025],
  ]);
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * TAU;
    kit.cone(group, 0xe8c369, 0.63 * Math.cos(angle), 0.65, 0.63 * Math.sin(angle), 0.18, 0.6);
  }
}

function hammer(kit: FantasyKit, group: Group): void {
  kit.cylinder(group, 0xb98c5a, 0, 0.5, 0, 0.07, 0.08, 1);
  kit.box(group, 0x8e949c, 0, 1.05, 0, 0.62, 0.32, 0.32, 0.08);
}

function boat(kit: FantasyKit, group: Group): void {
  const hull = turned(
    kit,
    group,
    0x9c7056,
    [
      [0.05, 0],
      [0.65, 0],
      [1, 0.6],
      [0.87, 0.6],
      [0.55, 0.13],
      [0.05, 0.13],
    ],
    24,
  );
  hull.scale.z = 1.8;
  const deck = kit.cylinder(group, 0xc69a64, 0, 0.2, 0, 0.62, 0.58, 0.08);
  deck.scale.z = 1.8;
  for (const z of [-0.6, 0.6]) kit.box(group, 0xc69a64, 0, 0.45, z, 1.6, 0.1, 0.28, 0.04);
  kit.cone(group, 0x9c7056, 0, 0.55, -1.55, 0.28, 0.75).rotation.x = -0.5;
}

/** One coin more on the lid than the variant says. */
function chest(kit: FantasyKit, group: Group, colour: number, variant: number): void {
  const gold = 0xe6bb64;
  kit.box(group, colour, 0, 0.3, 0, 0.7, 0.6, 0.6, 0.08);
  for (const side of SIDES) kit.box(group, gold, 0.22 * side, 0.3, 0, 0.09, 0.63, 0.63, 0.03);
  kit.box(group, gold, 0, 0.36, 0.31, 0.16, 0.18, 0.06, 0.03);
  for (let i = 0; i <= variant; i++)
    kit.sphere(group, 0xfbe3a3, (i - variant / 2) * 0.2, 0.68, 0, 0.09, 0.09, 0.03);
}

/** What the smith works on. */
function anvil(kit: FantasyKit, group: Group): void {
  kit.box(group, 0x86919b, 0, 0.4, 0, 1.5, 0.7, 1);
}

const MODELS = {
  anvil,
  dragon,
  egg,
  nest,
  dough,
  oven,
  wing: (kit, group, colour, variant) => wingShape(kit, group, colour, variant === 0 ? -1 : 1),
  glider,
  water,
  crown,
  hammer,
  boat,
  chest,
} satisfies Record<string, Build>;

export type FantasyModel = keyof typeof MODELS;
