// The hearth, the bakery and the bath: warm things to eat, to heat and to wash with.

import { type Object3D, TorusGeometry } from 'three';
import { softGlow } from '../../../../activities/kits/softGlow';
import { type Point, ring, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { line } from './drawing';

/** The ring on the stone lies around its sign. */
export function stone(kit: MeshKit, group: Object3D, colour: number): void {
  kit.sphere(group, colour, 0, 0.22, 0, 0.44, 0.22, 0.34);
  ring(kit, group, 0xf4d7a0, [0, 0.385, 0], 0.25, 0.035);
}

export function socket(kit: MeshKit, group: Object3D, colour: number): void {
  ring(kit, group, colour, [0, 0.05, 0], 0.4, 0.07);
}

export function vent(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, 0x6c7181, 0, 0.1, 0, 0.38, 0.38, 0.2);
  ring(kit, group, colour, [0, 0.15, 0.05], 0.28, 0.06);
  for (const x of [-0.15, 0, 0.15]) kit.box(group, 0x353d48, x, 0.205, 0, 0.055, 0.035, 0.42, 0.015);
}

export function fruit(kit: MeshKit, group: Object3D, colour: number): void {
  kit.sphere(group, colour, 0, 0.3, 0, 0.32, 0.3, 0.3);
  kit.cylinder(group, 0x805e4e, 0, 0.63, 0, 0.025, 0.035, 0.16);
  kit.sphere(group, 0x78a76a, 0.13, 0.67, 0, 0.14, 0.035, 0.075).rotation.z = 0.35;
}

/** The colours of the flames, for each heat from 1 on, and how strongly they glow. */
const FLAMES = { outer: [0xe8842f, 0xe89a46, 0xf0bf63], inner: 0xffd166, shine: 0.55 };
/** How high each flame is, as a part of the highest. */
const TONGUES = [0.62, 1, 0.74, 0.92, 0.5];
const HEARTH_GLOW = { colour: 0xff9a4a, strength: 0.75, radius: 1.5, at: [0, 0.45, -1.09] } as const;
const FLOOR_GLOW = { colour: 0xffa04d, strength: 0.6, radius: 1.75, at: [0, -0.19, 1.15] } as const;

/**
 * Coals. With the heat, their flames grow, and so does the light that they throw on the hearth and the floor. Below 0
 * the coals glow without a flame.
 */
export function embers(kit: MeshKit, group: Object3D, _colour: number, heat: number): void {
  TONGUES.forEach((part, i) => {
    const x = 0.4 * (i - 2);
    kit.sphere(group, heat ? 0xb5663d : 0x41494c, x, 0.13, 0, 0.24, 0.13, 0.22);
    if (heat < 0) glimmer(kit, group, x, i);
    if (heat <= 0) return;
    const height = part * (0.4 + 0.22 * heat);
    flame(kit, group, FLAMES.outer[Math.min(heat, 3) - 1], [x, 0.12, -0.12], 0.25, height);
    // The inner flames burn between the outer ones: in the middle of one they would look like its mouth.
    if (i < 4) flame(kit, group, FLAMES.inner, [x + 0.2, 0.12, 0.16], 0.18, 0.65 * height);
  });
  if (heat === 0) return;
  const part = heat < 0 ? GLIMMER.light : Math.min(heat, 3) / 3;
  softGlow(group, { ...HEARTH_GLOW, strength: part * HEARTH_GLOW.strength });
  const light = softGlow(group, { ...FLOOR_GLOW, strength: part * FLOOR_GLOW.strength });
  light.rotation.x = -Math.PI / 2;
  light.scale.y = 0.7;
}

const GLIMMER = { light: 0.9, colours: [0xe4552d, 0xff8a3d, 0xffc062] };

/** Small coals that glow from within, on a large one. */
function glimmer(kit: MeshKit, group: Object3D, x: number, i: number): void {
  GLIMMER.colours.forEach((colour, k) => {
    kit.solid(colour).emissive.set(colour).multiplyScalar(FLAMES.shine);
    const angle = 2.1 * k + 1.3 * i;
    const size = 0.13 - 0.02 * k;
    const [aside, before] = [0.13 * Math.cos(angle), 0.12 * Math.sin(angle)];
    kit.sphere(group, colour, x + aside, 0.2 + 0.03 * k, 0.04 + before, size, 0.8 * size, size);
    kit.sphere(
      group,
      colour,
      x + 0.15 * (k - 1),
      0.07,
      0.26 + 0.5 * before,
      0.7 * size,
      0.6 * size,
      0.7 * size,
    );
  });
}

/** A drop with its tip up. */
function flame(
  kit: MeshKit,
  group: Object3D,
  colour: number,
  at: Point,
  radius: number,
  height: number,
): void {
  const fire = kit.solid(colour);
  fire.emissive.set(colour).multiplyScalar(FLAMES.shine);
  const drop = [
    [0.001, 0],
    [0.8 * radius, 0.08 * height],
    [radius, 0.28 * height],
    [0.7 * radius, 0.55 * height],
    [0.28 * radius, 0.82 * height],
    [0.001, height],
  ] as const;
  const tongue = turned(kit, group, colour, drop, 10);
  tongue.position.set(...at);
  tongue.castShadow = false;
}

export function oven(kit: MeshKit, group: Object3D, _colour: number, heat: number): void {
  kit.box(group, 0xb47458, 0, 1, -0.35, 2.8, 2, 1.6, 0.3);
  kit.box(group, 0xaa6b50, 0.65, 2.4, -0.4, 0.6, 0.9, 0.6);
  kit.box(group, 0x513f43, 0, 0.8, 0.42, 1.5, 1.1, 0.1, 0.05);
  for (const side of SIDES) kit.box(group, 0xd7a173, 0.92 * side, 0.75, 0.5, 0.34, 1.5, 0.3);
  kit.box(group, 0xd7a173, 0, 1.55, 0.5, 2.3, 0.32, 0.34);
  kit.box(group, 0xd9b083, 0, 0.2, 0.94, 1.5, 0.4, 1.04);
  if (heat <= 0) return;
  for (const x of [-0.4, 0, 0.4]) {
    const height = (x ? 0.8 : 1) * (0.35 + 0.1 * heat);
    flame(kit, group, FLAMES.outer[1], [x, 0.38, 0.6], 0.2, height);
    flame(kit, group, FLAMES.inner, [x, 0.38, 0.72], 0.12, 0.6 * height);
  }
}

/**
 * Below variant 0 the dough is kneaded, flatter each time. From 0 on it is raw and has score lines, from 4 on it is
 * baked.
 */
export function dough(kit: MeshKit, group: Object3D, _colour: number, variant: number): void {
  const kneaded = -variant - 1;
  const [rx, ry] = variant < 0 ? [0.61 + 0.06 * kneaded, 0.36 - 0.055 * kneaded] : [0.73, 0.25];
  kit.sphere(group, variant < 4 ? 0xeed0a0 : 0xc58543, 0, ry, 0, rx, ry, 0.52);
  const scores = variant > 0 ? 2 + ((variant - 1) % 3) : 0;
  for (let i = 0; i < scores; i++) {
    const x = (i - (scores - 1) / 2) * 0.28;
    const height = (z: number) => ry + ry * Math.sqrt(1 - (x / rx) ** 2 - (z / 0.52) ** 2);
    line(
      kit,
      group,
      0xb5885a,
      [-0.26, 0, 0.26].map(z => [x, height(z), z]),
      0.035,
    );
  }
}

/** The stamp has two more dots on its foot than its variant's number. */
export function stamp(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  kit.cylinder(group, colour, 0, 0.125, 0, 0.36, 0.36, 0.25);
  kit.torus(group, 0xc89764, 0, 0.48, -0.06, 0.21, 0.07);
  const dots = variant + 2;
  for (let i = 0; i < dots; i++) {
    const x = 0.24 * ((2 * i) / (dots - 1) - 1);
    kit.sphere(group, 0xf8e0ab, x, 0.27, Math.sqrt(0.31 ** 2 - x ** 2), 0.055);
  }
}

/** Two boards with handles, which open from the nozzle on, and leather folds between them. */
export function bellows(kit: MeshKit, group: Object3D): void {
  const [wood, leather, brass] = [0xf0cf8e, 0x3f9a9d, 0xe6b13e];
  kit.cone(group, brass, 0.74, 0.12, 0, 0.14, 0.55).rotation.z = -Math.PI / 2;
  for (let k = 0; k < 6; k++) {
    const leaf = kit.group(group, 0.5, 0.08 + 0.02 * k, 0);
    leaf.rotation.z = -0.07 * k;
    const isBoard = k % 5 === 0;
    const radius = isBoard ? 0.5 : k % 2 ? 0.47 : 0.4;
    kit.cylinder(leaf, isBoard ? wood : leather, -0.5, 0, 0, radius, radius, 0.08).scale.z = 0.76;
    if (isBoard) kit.box(leaf, wood, -1.15, 0, 0, 0.5, 0.08, 0.16, 0.04);
  }
}

export function plate(kit: MeshKit, group: Object3D, colour: number): void {
  kit.cylinder(group, colour, 0, 0.06, 0, 0.85, 0.72, 0.12);
  ring(kit, group, 0xf6dfb2, [0, 0.12, 0], 0.78, 0.05);
}

/** How high the water stands in a bucket that is full, half full and empty. */
const WATER_LEVELS = [0.54, 0.4, 0];

/** A bucket of water, which sinks with the variants 1 to 3. Below variant 0 the handle lies down. */
export function water(kit: MeshKit, group: Object3D, _colour: number, variant: number): void {
  turned(kit, group, 0x71a9ba, [
    [0.15, 0],
    [0.6, 0],
    [0.65, 0.6],
    [0.55, 0.6],
    [0.5, 0.12],
    [0.15, 0.12],
  ]);
  if (variant > 0) {
    // Inside it is pale, so that the water and its height stand out.
    turned(kit, group, 0xfaeccb, [
      [0.62, 0.605],
      [0.54, 0.605],
      [0.49, 0.13],
      [0, 0.13],
    ]);
    const level = WATER_LEVELS[variant - 1];
    if (level > 0) kit.cylinder(group, 0x3fa7dc, 0, level - 0.02, 0, 0.53, 0.5, 0.04);
  } else kit.cylinder(group, 0x9ed9df, 0, 0.16, 0, 0.5, 0.5, 0.04);
  const [arc, y, tilt] = variant < 0 ? [Math.PI, 0.63, Math.PI / 2] : [Math.PI + 0.36, 0.7, 0];
  const shape = new TorusGeometry(0.55, 0.035, 6, 20, arc).rotateZ((Math.PI - arc) / 2);
  kit.mesh(group, 0x6e8e9d, shape, 0, y, 0).rotation.x = tilt;
}

export function brush(kit: MeshKit, group: Object3D): void {
  kit.box(group, 0xa67a50, 0, 0.32, 0, 1, 0.16, 0.42, 0.07);
  for (const x of [-0.36, -0.18, 0, 0.18, 0.36]) kit.cylinder(group, 0xf0d095, x, 0.13, 0, 0.08, 0.1, 0.26);
  const grip = new TorusGeometry(0.26, 0.06, 8, 16, Math.PI);
  kit.mesh(group, 0xc69a60, grip, 0, 0.38, 0).scale.y = 0.8;
}

export function towel(kit: MeshKit, group: Object3D, colour: number): void {
  kit.box(group, colour, 0, 0.08, 0, 1.1, 0.16, 0.6, 0.07);
  for (const x of [-0.32, 0.32]) kit.box(group, 0xf9edc9, x, 0.083, 0, 0.11, 0.175, 0.615, 0.05);
}
