// Dragons and what they are made of: the grown animal, its egg, wings, tail and scales, water and mud on its belly.

import { ExtrudeGeometry, type Mesh, type Object3D, Shape, SphereGeometry } from 'three';
import { type Point, ring, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { FANTASY_COLORS, GLIDER_HEAD, line } from './drawing';

const HORN = 0xf6d29d;
const BELLY = { y: 0.95, z: 0.52, radius: 0.65, depth: 0.15 };

/** An eye's white, its large dark pupil and two glints: colour, place and radii, in the space of the eye's middle. */
const EYE = [
  [0xfffaf0, 0, 0.1, -0.6, 2.35, 2.6, 1],
  [0x33434d, 0, 0, 0.05, 1.55, 1.75, 0.9],
  [0xffffff, -0.5, 0.75, 0.75, 0.5, 0.55, 0.3],
  [0xffffff, 0.5, -0.55, 0.8, 0.25, 0.25, 0.2],
] as const;

function wingShape(kit: MeshKit, parent: Object3D, colour: number, side = 1): Mesh {
  const outline = new Shape()
    .moveTo(0, 0)
    .quadraticCurveTo(0.5, 1.5, 1.8, 1.4)
    .lineTo(1.5, 0.3)
    .quadraticCurveTo(0.9, 0.7, 0.8, -0.2)
    .quadraticCurveTo(0.3, 0.35, 0, 0);
  const bevel = { bevelThickness: 0.05, bevelSize: 0.05, bevelSegments: 2, curveSegments: 8 };
  const wing = kit.mesh(parent, colour, new ExtrudeGeometry(outline, { depth: 0.12, ...bevel }), 0, 0, 0);
  wing.scale.x = side;
  line(kit, parent, HORN, [
    [0, 0, 0.17],
    [0.6 * side, 1, 0.17],
    [1.8 * side, 1.4, 0.17],
  ]);
  return wing;
}

/** All parts of an eye hang on its dark middle, so that the whole eye shuts when a game flattens that. */
function eyes(kit: MeshKit, group: Object3D, y: number, z: number, spacing: number, size: number): void {
  kit.eyes(group, 0, y, z, spacing, size);
  for (const eye of group.children.slice(-2)) {
    eye.name = 'fantasy-eye';
    for (const [colour, x, y, z, rx, ry, rz] of EYE)
      kit.mesh(eye, colour, new SphereGeometry(1, 14, 8), x, y, z).scale.set(rx, ry, rz);
  }
}

/** A dragon's head, at the height of a grown one's. */
function head(kit: MeshKit, group: Object3D, colour: number, earColour: number): void {
  kit.sphere(group, colour, 0, 2.05, 0.2, 0.75, 0.65, 0.65);
  kit.sphere(group, colour, 0, 1.85, 0.78, 0.62, 0.32, 0.48);
  eyes(kit, group, 2.22, 0.78, 0.3, 0.085);
  const smile: Point[] = [
    [-0.24, 1.81, 1.22],
    [0, 1.74, 1.26],
    [0.24, 1.81, 1.22],
  ];
  line(kit, group, 0x7a4b45, smile, 0.022);
  for (const side of SIDES) {
    const ear = kit.cone(group, earColour, 0.86 * side, 2.28, 0, 0.2, 0.55);
    ear.scale.z = 0.4;
    ear.rotation.z = -1.15 * side;
    kit.sphere(group, 0x7a4b45, 0.13 * side, 2.01, 1.17, 0.04, 0.05, 0.03);
    kit.sphere(group, 0xf0a08c, 0.47 * side, 1.9, 1.05, 0.12, 0.08, 0.05).rotation.y = 0.7 * side;
    kit.cone(group, HORN, 0.48 * side, 2.75, 0.08, 0.17, 0.55).rotation.z = -0.3 * side;
  }
}

export function dragon(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  const wingColour = FANTASY_COLORS[(variant + 1) % FANTASY_COLORS.length];
  kit.sphere(group, colour, 0, 1.1, 0, 1.05, 0.85, 0.65);
  kit.sphere(group, 0xf3d6a1, 0, BELLY.y, BELLY.z, BELLY.radius, BELLY.radius, BELLY.depth);
  head(kit, group, colour, wingColour);
  for (const y of [0.62, 0.86, 1.1]) bellyFold(kit, group, y);
  for (const side of SIDES) {
    kit.sphere(group, colour, 0.72 * side, 0.25, 0.25, 0.38, 0.25, 0.5);
    for (const claw of [-0.17, 0, 0.17])
      kit.sphere(group, 0xf7e5c1, 0.72 * side + claw, 0.13, 0.7 - Math.abs(claw) / 2, 0.07, 0.07, 0.1);
    kit.sphere(group, colour, 0.93 * side, 1.1, 0.2, 0.24, 0.48, 0.24);
    const wing = kit.group(group, 0.6 * side, 1.4, -0.3);
    wing.scale.setScalar(0.65);
    wingShape(kit, wing, wingColour, side);
  }
  const tailWay: Point[] = [
    [0.7, 0.6, -0.2],
    [1.35, 0.35, -0.65],
    [1.7, 0.25, -1.15],
    [1.3, 0.35, -1.5],
  ];
  line(kit, group, colour, tailWay, 0.22);
  kit.sphere(group, colour, ...tailWay[3], 0.22);
  for (const y of [1.4, 1.68, 1.96]) kit.cone(group, HORN, 0, y, -0.6, 0.13, 0.25);
}

/** The z of the belly's surface at this point. */
const bellyFront = (x: number, y: number): number =>
  BELLY.z + BELLY.depth * Math.sqrt(1 - (x / BELLY.radius) ** 2 - ((y - BELLY.y) / BELLY.radius) ** 2);

function bellyFold(kit: MeshKit, group: Object3D, y: number): void {
  const half = 0.85 * Math.sqrt(BELLY.radius ** 2 - (y - BELLY.y) ** 2);
  const way = [-1, -0.5, 0, 0.5, 1].map((part): Point => {
    const [x, low] = [part * half, y - 0.07 * (1 - part * part)];
    return [x, low, bellyFront(x, low)];
  });
  tubeAlong(kit, group, 0xe3b47c, way, 0.018, 8, 4);
}

/** Where drops cling to the belly: all over its upper part, since lower ones would seem to run into the bucket. */
const DROPS = [
  [-0.36, 1.14],
  [0.07, 1.2],
  [0.42, 1.02],
  [-0.12, 0.98],
  [0.3, 1.26],
  [-0.47, 0.92],
  [0.2, 0.92],
  [-0.2, 1.3],
] as const;

/** Drops on a dragon's belly, more of them from the second splash on. */
export function wet(kit: MeshKit, group: Object3D, _colour: number, variant: number): void {
  for (const [x, y] of DROPS.slice(0, variant < 2 ? 4 : 8)) {
    const z = bellyFront(x, y) + 0.008;
    kit.sphere(group, 0x6cb7d6, x, y, z, 0.075, 0.125, 0.023);
    kit.sphere(group, 0xc9eff0, x - 0.02, y + 0.03, z + 0.02, 0.022, 0.04, 0.01);
  }
}

/** Flat spots that run into each other, with some drops around them. */
export function mud(kit: MeshKit, group: Object3D): void {
  const clay = 0x7b8794;
  kit.sphere(group, clay, 0, 0.03, 0, 0.24, 0.045, 0.2);
  for (const [x, z, r] of [
    [-0.22, 0.03, 0.12],
    [0.19, 0.08, 0.13],
    [0.03, -0.15, 0.11],
    [0.04, 0.17, 0.12],
    [-0.17, -0.16, 0.07],
    [0.26, -0.12, 0.07],
    [-0.29, 0.22, 0.05],
    [0.34, 0.23, 0.045],
    [0.16, -0.29, 0.045],
    [-0.39, -0.06, 0.045],
  ])
    kit.sphere(group, clay, x, 0.035, z, r, 0.03, r);
}

export function egg(kit: MeshKit, group: Object3D, colour: number, cracks: number): void {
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
    line(
      kit,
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

export function nest(kit: MeshKit, group: Object3D): void {
  kit.cylinder(group, 0xd2aa70, 0, 0.05, 0, 0.8, 0.8, 0.1);
  ring(kit, group, 0xd2aa70, [0, 0.15, 0], 0.8, 0.14);
  // The twigs are woven around the rim.
  for (let i = 0; i < 16; i++) {
    const angle = (i / 16) * TAU;
    const [x, z] = [0.82 * Math.cos(angle), 0.82 * Math.sin(angle)];
    const twig = kit.box(group, 0xb5815b, x, 0.2, z, 0.65, 0.15, 0.09);
    twig.rotation.set(0, -TAU / 4 - angle, 0.4);
  }
}

export function wing(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  wingShape(kit, group, colour, variant === 0 ? -1 : 1);
}

export function tail(kit: MeshKit, group: Object3D, colour: number): void {
  const way: Point[] = [
    [0, 0, 0],
    [0.2, 0.3, -0.4],
    [0, 0.5, -0.9],
  ];
  line(kit, group, colour, way, 0.16);
  kit.sphere(group, colour, ...way[0], 0.16);
  const spike = kit.cone(group, 0xf4d699, 0, 0.56, -1.08, 0.2, 0.42);
  spike.rotation.x = -Math.PI / 2 + 0.3;
  // As flat as an arrow's head.
  spike.scale.set(1.6, 1, 0.4);
}

const WHEEL = { x: 0.98, radius: 0.21, colour: 0x8e5fc0 };

/**
 * A little dragon with its paws on a board with wheels, so that it is a toy that flies. The glider flies towards -z,
 * and games turn its head.
 */
export function glider(kit: MeshKit, group: Object3D, colour: number): void {
  kit.sphere(group, colour, 0, 0.4, 0, 0.38, 0.4, 1);
  const neck = kit.group(group, 0, 0.98, -0.72);
  neck.name = GLIDER_HEAD;
  const skull = kit.group(neck);
  skull.scale.setScalar(0.6);
  skull.position.y = -2.05 * 0.6;
  skull.rotation.y = Math.PI;
  head(kit, skull, colour, HORN);
  for (const [y, z] of [
    [0.87, -0.3],
    [0.86, 0.1],
    [0.76, 0.5],
  ])
    kit.cone(group, HORN, 0, y, z, 0.1, 0.22);
  kit.box(group, 0xc29a65, 0, 0.1, 0, 2, 0.12, 0.2, 0.05);
  kit.box(group, WHEEL.colour, 0, 0.2, 0, 1, 0.08, 1.7, 0.04);
  for (const side of SIDES) {
    const wheel = kit.group(group, WHEEL.x * side, WHEEL.radius, 0);
    wheel.rotation.z = Math.PI / 2;
    kit.cylinder(wheel, WHEEL.colour, 0, 0, 0, WHEEL.radius, WHEEL.radius, 0.12);
    kit.cylinder(wheel, HORN, 0, 0, 0, 0.1, 0.1, 0.16);
    for (const z of [-0.5, 0.55]) {
      const paw = kit.group(group, 0.37 * side, 0.26, z);
      kit.sphere(paw, colour, 0, 0.12, 0, 0.16, 0.22, 0.2);
      kit.sphere(paw, colour, 0, 0.02, -0.14, 0.14, 0.1, 0.2);
      for (const claw of [-0.07, 0, 0.07])
        kit.sphere(paw, 0xf7e5c1, claw, 0, Math.abs(claw) / 2 - 0.32, 0.035, 0.035, 0.05);
    }
  }
}

export function scale(kit: MeshKit, group: Object3D, colour: number): void {
  const outline = new Shape()
    .moveTo(-0.3, 0.45)
    .quadraticCurveTo(0, 0.7, 0.3, 0.45)
    .quadraticCurveTo(0.35, 0.2, 0, 0)
    .quadraticCurveTo(-0.35, 0.2, -0.3, 0.45);
  const bevel = { bevelThickness: 0.03, bevelSize: 0.03, bevelSegments: 2, curveSegments: 8 };
  kit.mesh(group, colour, new ExtrudeGeometry(outline, { depth: 0.1, ...bevel }), 0, 0, 0);
}
