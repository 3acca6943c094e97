// The props of the sky: clouds with faces, kites, parcels, sweets and rides. A model looks along +z and takes a
// colour and a variant.

import { ExtrudeGeometry, Group, type Object3D, Shape, TorusGeometry } from 'three';
import { tubeAlong, turned, wreath } from '../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../world/kit/shapes';

type Build = (kit: SkyKit, group: Group, colour: number, variant: number) => void;

/** Pink, blue, amber, violet, green and orange. */
export const SKY_COLORS = [0xe86e9d, 0x42b7cf, 0xf5ba40, 0x9474d2, 0x69b983, 0xe59a63] as const;

export interface SkyKit extends MeshKit {
  /** Five overlapping puffs. */
  cloud(group: Object3D, colour?: number): void;
  /** A new group, not yet attached to anything. */
  model(kind: SkyModel, colour?: number, variant?: number): Group;
}

export function createSkyKit(batch = false): SkyKit {
  const kit: SkyKit = {
    ...createMeshKit({ batch }),
    cloud(group, colour = 0xffffff) {
      for (const [r, x, y, z] of [
        [0.46, -0.54, 0, 0],
        [0.62, 0, 0.17, 0],
        [0.43, 0.55, -0.02, 0],
        [0.43, -0.2, -0.12, 0.3],
        [0.4, 0.3, -0.12, 0.25],
      ])
        kit.sphere(group, colour, x, y, z, r, 0.76 * r, 0.82 * r);
    },
    model(kind, colour = SKY_COLORS[0], variant = 0) {
      const group = new Group();
      MODELS[kind](kit, group, colour, variant);
      return group;
    },
  };
  return kit;
}

/** Eyes, cheeks and a smile. */
function skyFace(kit: MeshKit, group: Object3D, y = 0.15, z = 0.46): void {
  const before = group.children.length;
  kit.eyes(group, 0, y, z, 0.16, 0.045);
  for (const eye of group.children.slice(before)) eye.name = 'sky-eye';
  for (const side of SIDES) kit.sphere(group, 0xf4acba, 0.28 * side, y - 0.11, z, 0.09, 0.04, 0.02);
  const smile = kit.mesh(
    group,
    0x745875,
    new TorusGeometry(0.09, 0.018, 6, 12, Math.PI),
    0,
    y - 0.04,
    z + 0.18,
  );
  smile.rotation.z = Math.PI;
  smile.scale.y = 0.6;
}

function cloud(kit: SkyKit, group: Group, colour: number, variant: number): void {
  kit.cloud(group, colour);
  skyFace(kit, group);
  if (variant === 1)
    for (const side of SIDES) kit.sphere(group, colour, 0.23 * side, 0.78, 0, 0.17, 0.48, 0.18);
  if (variant === 2) kit.cone(group, 0xffcd7d, 0.7, 0.1, 0.12, 0.2, 0.45).rotation.z = -Math.PI / 2;
}

function sun(kit: SkyKit, group: Group): void {
  kit.sphere(group, 0xffd377, 0, 0, 0, 0.46);
  wreath(8, 0.7, (x, y) => kit.box(group, 0xffdf86, x, y, 0, 0.11, 0.28, 0.11, 0.05));
  skyFace(kit, group, 0, 0.43);
}

function bowl(kit: SkyKit, group: Group): void {
  turned(kit, group, 0xece9da, [
    [0.05, -0.32],
    [0.5, -0.3],
    [0.85, 0],
    [0.95, 0.32],
    [0.8, 0.32],
    [0.7, 0.05],
    [0.4, -0.15],
    [0.05, -0.15],
  ]);
  kit.torus(group, 0xf2d7af, 0, 0.32, 0, 0.88, 0.07).rotation.x = Math.PI / 2;
  for (let i = 0; i < 5; i++) kit.sphere(group, 0xffffff, 0.28 * (i - 2), 0.34, 0.45, 0.2, 0.17, 0.2);
}

function balloon(kit: SkyKit, group: Group, colour: number): void {
  const envelope = kit.group(group, 0, 0.15);
  envelope.name = 'envelope';
  kit.sphere(envelope, colour, 0, 0.5, 0, 0.62, 0.8, 0.57);
  kit.sphere(envelope, 0xffffff, -0.25, 0.78, 0.45, 0.1, 0.18, 0.05).rotation.z = -0.4;
  for (const side of SIDES) kit.cylinder(group, 0xf8ebce, 0.25 * side, -0.3, 0, 0.02, 0.02, 0.55);
  kit.box(group, 0xbd8d76, 0, -0.655, 0, 0.64, 0.35, 0.5, 0.08);
  kit.box(group, 0xffe8bd, 0, -0.48, 0.24, 0.68, 0.08, 0.08, 0.03);
}

function parcel(kit: SkyKit, group: Group, colour: number): void {
  const ribbon = 0xfff0c7;
  kit.box(group, colour, 0, 0, 0, 0.85, 0.68, 0.7, 0.08);
  kit.box(group, ribbon, 0, 0, 0, 0.14, 0.71, 0.73, 0.03);
  kit.box(group, ribbon, 0, 0, 0, 0.88, 0.71, 0.14, 0.03);
  for (const side of SIDES)
    kit.sphere(group, ribbon, 0.15 * side, 0.42, 0, 0.16, 0.09, 0.08).rotation.z = 0.4 * side;
}

/** Three planks and one more for each step of the variant. */
function bridge(kit: SkyKit, group: Group, colour: number, variant: number): void {
  const planks = 3 + variant;
  for (let i = 0; i < planks; i++)
    kit.box(group, colour, 0.3 * (i - (planks - 1) / 2), 0, 0, 0.28, 0.15, 0.65, 0.05);
  const half = 0.42 + 0.15 * variant;
  for (const z of [-0.38, 0.38]) {
    kit.box(group, 0xfff5e3, 0, 0.4, z, 1 + 0.3 * variant, 0.07, 0.07, 0.03);
    for (const side of SIDES) kit.box(group, 0xfff5e3, half * side, 0.18, z, 0.08, 0.45, 0.08, 0.03);
  }
}

function kite(kit: SkyKit, group: Group, colour: number): void {
  const diamond = new Shape().moveTo(0, 0.8).lineTo(0.54, 0).lineTo(0, -0.75).lineTo(-0.54, 0).closePath();
  const bevel = { bevelThickness: 0.035, bevelSize: 0.035, bevelSegments: 2 };
  kit.mesh(group, colour, new ExtrudeGeometry(diamond, { depth: 0.09, ...bevel }), 0, 0, 0);
  kit.box(group, 0xffefca, 0, 0.02, 0.14, 0.05, 1.45, 0.04, 0.02);
  kit.box(group, 0xffefca, 0, 0, 0.14, 1, 0.05, 0.04, 0.02);
  const tail = [
    [0, -0.72, 0.06],
    [0, -0.95, 0.06],
    [0.115, -1.25, 0.06],
    [0.05, -1.5, 0.06],
  ] as const;
  tubeAlong(kit, group, 0xfdf5dd, tail, 0.025).name = 'kite-tail';
}

function bell(kit: SkyKit, group: Group, colour: number): void {
  turned(kit, group, colour, [
    [0.05, 0.5],
    [0.12, 0.5],
    [0.2, 0.1],
    [0.38, -0.1],
    [0.43, -0.05],
    [0.25, 0.15],
    [0.18, 0.55],
    [0.05, 0.6],
  ]);
  kit.sphere(group, 0xe2b576, 0, -0.02, 0, 0.12);
  kit.torus(group, colour, 0, 0.7, 0, 0.1, 0.035);
}

function wheel(kit: SkyKit, group: Group, colour: number): void {
  kit.torus(group, colour, 0, 0, 0, 0.5, 0.1);
  for (let i = 0; i < 2; i++)
    kit.box(group, 0xffebbf, 0, 0, 0, 0.95, 0.09, 0.09, 0.03).rotation.z = (i * Math.PI) / 2;
  kit.cylinder(group, 0xffebbf, 0, 0, 0, 0.13, 0.13, 0.2).rotation.x = Math.PI / 2;
}

function spinner(kit: SkyKit, group: Group, colour: number): void {
  kit.cylinder(group, 0xf7e6cc, 0, -0.5, 0, 0.55, 0.6, 0.5);
  turned(kit, group, colour, [
    [0.1, -0.26],
    [0.6, -0.24],
    [0.9, 0.2],
    [0.77, 0.2],
    [0.53, -0.08],
    [0.1, -0.08],
  ]);
  kit.torus(group, 0xffeecf, 0, 0.2, 0, 0.85, 0.07).rotation.x = Math.PI / 2;
  kit.cylinder(group, 0xf3c1d6, 0, 0.05, 0, 0.2, 0.26, 0.32);
  kit.box(group, 0xaa88be, 0.72, -0.35, 0.3, 0.4, 0.09, 0.09, 0.04);
  kit.sphere(group, 0xffd373, 0.9, -0.35, 0.3, 0.11);
}

function vine(kit: SkyKit, group: Group, _colour: number, variant: number): void {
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

/** Tall, pointed or round ears, by the variant. */
function animal(kit: SkyKit, group: Group, colour: number, variant: number): void {
  kit.cloud(group, colour);
  skyFace(kit, group, 0.12, 0.49);
  for (const side of SIDES) {
    kit.sphere(group, 0xffe6cf, 0.4 * side, -0.34, 0.25, 0.16, 0.1, 0.2);
    if (variant % 3 === 0) kit.sphere(group, colour, 0.3 * side, 0.75, 0, 0.17, 0.4, 0.16);
    else if (variant % 3 === 1)
      kit.cone(group, colour, 0.37 * side, 0.55, 0, 0.22, 0.45).rotation.z = -0.2 * side;
    else kit.sphere(group, colour, 0.45 * side, 0.49, 0, 0.23);
  }
}

function carousel(kit: SkyKit, group: Group, colour: number): void {
  kit.cylinder(group, 0xffe6bd, 0, -0.55, 0, 1, 1, 0.2);
  kit.cylinder(group, 0xf6e0a4, 0, 0.4, 0, 0.09, 0.11, 1.9);
  kit.torus(group, colour, 0, 1.1, 0, 1.05, 0.1).rotation.x = Math.PI / 2;
  for (let k = 0; k < 4; k++) {
    kit.box(group, 0xffefd2, 0, 1.1, 0, 2, 0.08, 0.1, 0.03).rotation.y = (k * Math.PI) / 4;
    const x = 0.65 * Math.cos((k * TAU) / 4);
    const z = 0.65 * Math.sin((k * TAU) / 4);
    kit.cylinder(group, 0xffe9ad, x, 0.15, z - 0.36, 0.035, 0.035, 1.25);
    kit.cylinder(group, SKY_COLORS[k], x, -0.37, z, 0.28, 0.3, 0.14);
  }
  kit.sphere(group, 0xffd37d, 0, 1.37, 0, 0.15);
}

function train(kit: SkyKit, group: Group, colour: number): void {
  const wheels = 0xa08ab4;
  kit.box(group, colour, 0, -0.1, 0, 1.15, 0.5, 0.6, 0.12);
  kit.box(group, 0xf9e5c1, -0.35, 0.35, 0, 0.45, 0.5, 0.56, 0.08);
  kit.box(group, 0xb6e3e2, -0.35, 0.4, 0.27, 0.25, 0.22, 0.06, 0.03);
  kit.cylinder(group, 0xf6c18b, 0.4, 0.3, 0, 0.13, 0.09, 0.4);
  kit.box(group, 0xb49b80, -0.7, -0.25, 0, 0.3, 0.08, 0.1, 0.03);
  kit.box(group, 0xe5b5a0, -1.35, -0.25, 0, 0.95, 0.12, 0.6, 0.05);
  for (const side of SIDES) {
    kit.box(group, colour, -1.35, -0.05, 0.27 * side, 0.95, 0.35, 0.07, 0.03);
    kit.box(group, colour, -1.35 + 0.44 * side, -0.05, 0, 0.07, 0.35, 0.56, 0.03);
    for (const x of [-1.65, -1.05, -0.35, 0.35])
      kit.cylinder(group, wheels, x, -0.38, 0.3 * side, 0.17, 0.17, 0.1).rotation.x = Math.PI / 2;
  }
}

function brush(kit: SkyKit, group: Group, colour: number): void {
  kit.box(group, colour, 0, 0.1, 0, 0.58, 0.2, 0.32, 0.07);
  for (let i = 0; i < 5; i++) kit.box(group, 0xffe9c3, 0.11 * (i - 2), -0.07, 0, 0.07, 0.2, 0.26, 0.03);
  kit.box(group, 0xeacb98, 0, 0.48, 0, 0.17, 0.6, 0.16, 0.07);
}

function biscuit(kit: SkyKit, group: Group, colour: number, variant: number): void {
  const width = 1.3 - 0.25 * variant;
  kit.box(group, colour, 0, 0, 0, width, 0.3, 0.7, 0.1);
  for (const x of [-0.3, 0, 0.3])
    for (const z of [-0.15, 0.15]) kit.cylinder(group, 0xbe915b, x * width, 0.145, z, 0.04, 0.04, 0.03);
}

function sugar(kit: SkyKit, group: Group, colour: number): void {
  kit.cloud(group, colour);
  kit.cylinder(group, 0xffefc9, 0, -0.67, 0, 0.045, 0.045, 0.65);
}

function star(kit: SkyKit, group: Group, colour: number): void {
  kit.sphere(group, colour, 0, 0, 0, 0.3, 0.3, 0.14);
  wreath(5, 0.28, (x, y) => kit.sphere(group, colour, x, y, 0, 0.17, 0.24, 0.13));
}

function window(kit: SkyKit, group: Group): void {
  const frame = 0xffeed1;
  kit.box(group, frame, 0, 0, 0, 0.38, 0.38, 0.1, 0.03);
  kit.box(group, 0x56b5c6, 0, 0, 0.03, 0.28, 0.28, 0.08, 0.02);
  kit.box(group, frame, 0, 0, 0.07, 0.28, 0.03, 0.03, 0.01);
  kit.box(group, frame, 0, 0, 0.07, 0.03, 0.28, 0.03, 0.01);
}

const MODELS = {
  cloud,
  sun,
  bowl,
  balloon,
  parcel,
  bridge,
  kite,
  bell,
  wheel,
  spinner,
  vine,
  animal,
  carousel,
  train,
  brush,
  biscuit,
  sugar,
  star,
  window,
  leaf(kit, group, colour) {
    kit.sphere(group, colour, 0, 0, 0, 0.35, 0.18, 0.12).rotation.z = 0.45;
    kit.cylinder(group, 0x81a57f, -0.28, -0.27, 0, 0.03, 0.04, 0.35).rotation.z = -0.4;
  },
  seed(kit, group, colour) {
    kit.sphere(group, colour, 0, 0, 0, 0.22, 0.32, 0.2).rotation.z = 0.35;
    kit.sphere(group, 0xffe9bd, -0.07, 0.1, 0.17, 0.05, 0.08, 0.03);
  },
  door(kit, group) {
    kit.box(group, 0x95677e, 0, 0, 0, 0.48, 0.55, 0.1, 0.05);
    kit.sphere(group, 0xffd377, 0.15, 0, 0.06, 0.04);
  },
  cream(kit, group) {
    for (let i = 0; i < 4; i++) kit.sphere(group, 0xfffaec, 0.22 * (i - 1.5), 0, 0, 0.2, 0.04, 0.3);
  },
  roof(kit, group, colour, variant) {
    kit.cone(group, colour, 0, 0, 0, 0.7 - 0.12 * variant, 0.65);
  },
} satisfies Record<string, Build>;

export type SkyModel = keyof typeof MODELS;
