// The fluffy friend, what its fur gets dirty and clean with, and a bell and a pipe for songs.

import type { Object3D } from 'three';
import { mixColours } from '../../../../world/kit/colours';
import { turned, twigAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { BIG_FRIEND, bigFriend } from './bigFriend';
import { puffs, skyFace } from './puffs';

/** The sponge's pores: x, y and radius. */
const PORES = [
  [-0.22, 0.07, 0.035],
  [-0.07, -0.06, 0.045],
  [0.06, 0.09, 0.03],
  [0.2, -0.02, 0.045],
  [-0.2, -0.09, 0.03],
  [0.1, -0.11, 0.028],
  [0.24, 0.1, 0.026],
] as const;

/** The locks of a tangle, from the back to the front: where each bends, and where it ends. */
const LOCKS = [
  [-0.2, 0.42, -0.52, 0.4],
  [0.16, 0.46, 0.5, 0.52],
  [-0.42, 0.06, -0.56, -0.24],
  [0.42, 0.14, 0.56, -0.14],
  [0, 0.36, -0.2, 0.58],
  [-0.1, -0.2, -0.36, -0.42],
  [0.22, 0.12, 0.26, -0.4],
] as const;

/** A splash of mud is made of flat round spots, with some drops beside it: x, y and radius. */
const MUD = [
  [0, 0, 0.24],
  [0.21, 0.07, 0.14],
  [0.34, 0.02, 0.09],
  [-0.2, -0.08, 0.15],
  [-0.15, 0.17, 0.11],
  [0.12, -0.2, 0.1],
  [0.13, 0.29, 0.06],
  [-0.1, 0.35, 0.045],
  [-0.33, 0.12, 0.055],
  [-0.41, -0.06, 0.055],
  [0.38, -0.16, 0.05],
] as const;

/** The variant tells whether the ears are tall, pointed or round. From 30 on it is a large friend, see `BIG_FRIEND`. */
export function animal(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  if (variant >= BIG_FRIEND.calm) return bigFriend(kit, group, colour, variant);
  puffs(kit, group, colour);
  skyFace(kit, group);
  for (const side of SIDES) {
    kit.sphere(group, 0xffe6cf, 0.4 * side, -0.34, 0.25, 0.16, 0.1, 0.2);
    if (variant % 3 === 0) kit.sphere(group, colour, 0.3 * side, 0.75, 0, 0.17, 0.4, 0.16);
    else if (variant % 3 === 1)
      kit.cone(group, colour, 0.37 * side, 0.55, 0, 0.22, 0.45).rotation.z = -0.2 * side;
    else kit.sphere(group, colour, 0.45 * side, 0.49, 0, 0.23);
  }
}

export function brush(kit: MeshKit, group: Object3D, colour: number): void {
  kit.box(group, colour, 0, 0.1, 0, 0.58, 0.2, 0.32, 0.07);
  for (let i = 0; i < 5; i++) kit.box(group, 0xffe9c3, 0.11 * (i - 2), -0.07, 0, 0.07, 0.2, 0.26, 0.03);
  kit.box(group, 0xeacb98, 0, 0.48, 0, 0.17, 0.6, 0.16, 0.07);
}

export function sponge(kit: MeshKit, group: Object3D): void {
  kit.box(group, 0xffdf85, 0, 0, 0, 0.74, 0.4, 0.5, 0.18);
  for (const [x, y, r] of PORES) kit.sphere(group, 0xe7bd63, x, y, 0.245, r, r, 0.02);
}

/** Ruffled fur: locks that bend in all directions. */
export function tangle(kit: MeshKit, group: Object3D, colour: number): void {
  const shades = [mixColours(colour, 0xffffff, 0.28), mixColours(colour, 0xffffff, 0.42)];
  for (const [i, [x, y, tipX, tipY]] of LOCKS.entries()) {
    const root = [-0.4 * x, -0.4 * y, 0] as const;
    twigAlong(kit, group, shades[i % 2], [root, [x, y, 0.2], [tipX, tipY, 0.1]], 0.24);
  }
}

export function mud(kit: MeshKit, group: Object3D): void {
  for (const [x, y, r] of MUD) kit.cylinder(group, 0xb9aa9a, x, y, 0, r, r, 0.04).rotation.x = Math.PI / 2;
}

export function bow(kit: MeshKit, group: Object3D, colour: number): void {
  for (const side of SIDES)
    kit.sphere(group, colour, 0.25 * side, 0, 0, 0.3, 0.23, 0.13).rotation.z = 0.25 * side;
  kit.sphere(group, 0xffe3ba, 0, 0, 0.06, 0.12, 0.14, 0.12);
}

export function bell(kit: MeshKit, group: Object3D, colour: number): void {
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

/** The little pipe that plays a song. */
export function pipe(kit: MeshKit, group: Object3D, colour: number): void {
  kit.box(group, colour, 0, -0.15, 0, 0.65, 0.25, 0.27, 0.1);
  kit.box(group, colour, 0.2, 0.05, 0, 0.25, 0.65, 0.27, 0.1);
  kit.torus(group, 0xffe5ad, -0.35, -0.15, 0, 0.1, 0.045).rotation.y = Math.PI / 2;
  kit.torus(group, 0xffe5ad, 0.2, 0.4, 0, 0.1, 0.045).rotation.x = Math.PI / 2;
  // A note comes out of it.
  kit.sphere(group, 0x5b6fa8, 0.2, 0.53, 0, 0.13, 0.1, 0.08).rotation.z = 0.3;
  kit.box(group, 0x5b6fa8, 0.31, 0.78, 0, 0.04, 0.5, 0.05, 0.02);
  kit.box(group, 0x5b6fa8, 0.41, 0.94, 0, 0.2, 0.09, 0.05, 0.02).rotation.z = -0.5;
}
