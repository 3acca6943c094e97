// Clouds, sun, rain and wind, the bowl that mixes them, and a floating islet.

import { type Object3D, TorusGeometry } from 'three';
import { turned, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { puffs, skyFace } from './puffs';

/** Half a drop's outline, from its round foot to its tip. */
const DROP = [
  [0.01, -0.29],
  [0.09, -0.26],
  [0.15, -0.17],
  [0.16, -0.08],
  [0.14, 0.03],
  [0.08, 0.16],
  [0.01, 0.29],
] as const;

const GUST = { colour: 0x327f96, length: 1.15, thick: 0.14, deep: 0.17, every: 0.32, curl: 0.18, end: 0.49 };
const BREEZE = { colour: 0xbce9e6, length: 0.9, thick: 0.08, deep: 0.12, every: 0.25, curl: 0.14, end: 0.36 };

export function cloud(kit: MeshKit, group: Object3D, colour: number, variant: number): void {
  puffs(kit, group, colour);
  skyFace(kit, group);
  if (variant === 1)
    for (const side of SIDES) kit.sphere(group, colour, 0.23 * side, 0.78, 0, 0.17, 0.48, 0.18);
  if (variant === 2) {
    // A bird's beak, in place of the smile.
    const beak = kit.cone(group, 0xffcd7d, 0, 0.07, 0.7, 0.15, 0.26);
    beak.rotation.x = 2;
    beak.scale.z = 0.8;
  }
}

export function sun(kit: MeshKit, group: Object3D): void {
  kit.sphere(group, 0xffd377, 0, 0, 0, 0.46);
  wreath(8, 0.7, (x, y) => kit.box(group, 0xffdf86, x, y, 0, 0.11, 0.28, 0.11, 0.05));
  skyFace(kit, group, 0.04, (x, y) => Math.sqrt(0.46 ** 2 - x ** 2 - y ** 2));
}

export function rain(kit: MeshKit, group: Object3D): void {
  for (const i of [-1, 0, 1]) {
    const drop = turned(kit, group, 0x7cc4e4, DROP, 16);
    drop.position.set(0.33 * i, i === 0 ? 0.18 : -0.15, 0);
    drop.scale.z = 1.06;
  }
}

/** A light breeze, or with variant 1 a strong gust. */
export function wind(kit: MeshKit, group: Object3D, _colour: number, variant: number): void {
  const { colour, length, thick, deep, every, curl, end } = variant === 1 ? GUST : BREEZE;
  for (const i of [-1, 0, 1]) {
    // The strokes are staggered, so that each curl has room above the next one.
    const x = i === 0 ? 0.14 : -0.07;
    const y = i * every;
    kit.box(group, colour, x, y, 0, length, thick, deep, thick / 2);
    const arc = new TorusGeometry(curl, thick / 2, 8, 18, 1.45 * Math.PI);
    const hook = kit.mesh(group, colour, arc, x + end, y + curl, 0);
    hook.rotation.z = -Math.PI / 2;
    hook.scale.set(1, 0.8, deep / thick);
  }
}

export function bowl(kit: MeshKit, group: Object3D): void {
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

/** A round lawn on a block of earth, which lies in a flat cloud. */
export function islet(kit: MeshKit, group: Object3D): void {
  const cloud = kit.group(group, 0, -0.1, 0);
  cloud.scale.set(0.95, 0.5, 0.85);
  puffs(kit, cloud, 0xe6f0ef);
  kit.cylinder(group, 0xe6bdb4, 0, 0.32, 0, 0.68, 0.5, 0.6);
  kit.cylinder(group, 0x94cf76, 0, 0.67, 0, 0.7, 0.74, 0.12);
}
