// The soft underside and rim of a sky island, and the small clouds that drift around it.

import { type Object3D, SphereGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { makeUnpickable, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';
import { skyStill } from './layout';

type Colours = readonly number[];

/**
 * Wraps around the palette, so any count of clouds works. The palette must not be empty and the
 * index must not be negative, or the colour is undefined.
 */
const pick = (colours: Colours, index: number) => colours[index % colours.length];

/** Clouds around the island's edge. They are smaller towards the viewer, where they would hide the island. */
export function cloudRim(
  kit: MeshKit,
  parent: Object3D,
  radius: number,
  count: number,
  colours: Colours,
  size: number,
): void {
  for (let k = 0; k < count; k++) {
    const angle = (k / count) * TAU;
    // Odd clouds lie 0.18 further out, and also 0.08 higher, which keeps the rim from looking like
    // a string of beads.
    const distance = radius + 0.18 * (k % 2);
    // The cosine peaks at angle 1.01, where a cloud shrinks to 0.62 of its size. `Math.max` keeps
    // the far half from growing. Every third cloud is 1.18 times larger: with size 0.68, cloud 0
    // gets 0.68 * 0.80 * 1.18, about 0.64.
    const r = size * (1 - 0.38 * Math.max(0, Math.cos(angle - 1.01))) * (k % 3 ? 1 : 1.18);
    const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    kit.sphere(parent, pick(colours, k), x, 0.42 + 0.08 * (k % 2), z, r, 0.72 * r, r);
  }
}

/**
 * All puffs hang in one group, so the animation moves a single object. Each is a unit sphere,
 * which gets its real size from its scale.
 */
export function cloudBase(kit: MeshKit, parent: Object3D, colours: Colours, animate: Animate): void {
  const base = kit.group(parent, 0, -0.5);
  // These spheres have more segments than the kit's, whose corners would show at this size.
  const bigPuff = (colour: number, x: number, y: number, z: number) =>
    kit.mesh(base, colour, new SphereGeometry(1, 20, 12), x, y, z);
  // The puffs alternate between an inner and an outer ring, while their depth cycles through -0.2,
  // -0.44 and -0.68. The two cycles differ in length, so no regular layers show.
  for (let k = 0; k < 16; k++) {
    const angle = (k / 16) * TAU;
    const distance = k % 2 ? 4.4 : 3.2;
    const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    bigPuff(pick(colours, k), x, -0.2 - 0.24 * (k % 3), z).scale.set(1.75, 1.1, 1.55);
  }
  for (let k = 0; k < 5; k++) {
    // 1.26 is about a fifth of a full turn, so these five deeper puffs close a ring under the
    // middle.
    const angle = 1.26 * k + 0.4;
    const [x, z] = [1.6 * Math.cos(angle), 1.6 * Math.sin(angle)];
    bigPuff(pick(colours, k + 1), x, -1.15 - 0.3 * (k % 2), z).scale.set(1.5, 1.05, 1.4);
  }
  animate(base, time => {
    if (skyStill()) return;
    // The -0.5 repeats the height at which the group was made. If only one of them changed, the
    // base would jump at the first animated frame.
    base.position.y = -0.5 + 0.08 * Math.sin(0.6 * time);
    base.rotation.y = 0.015 * Math.sin(0.15 * time);
  });
}

const DRIFTING = [
  { x: -5.6, y: 3.1, z: -1.9, size: 0.62 },
  { x: -1.5, y: 3.9, z: -5.4, size: 0.5 },
  { x: 4.3, y: 2.8, z: -4.2, size: 0.56 },
];

export function driftingClouds(
  kit: MeshKit,
  parent: Object3D,
  colours: Colours,
  animate: Animate,
  faces = false,
): void {
  const sky = kit.group(parent);
  DRIFTING.forEach(({ x, y, z, size }, j) => {
    const cloud = kit.group(sky, x, y, z);
    cloud.rotation.y = 0.56;
    [
      [-0.6, 0, 0.75],
      [0, 0.22, 1],
      [0.62, 0.02, 0.7],
    ].forEach(([puffX, puffY, radius], f) => {
      // Offsets and radius both scale with `size`, so each cloud keeps its proportions. At 0.62
      // the first puff has radius 0.465 and lies 0.372 to the left.
      const r = radius * size;
      kit.sphere(cloud, pick(colours, j + f), puffX * size, puffY * size, 0, r, 0.78 * r, 0.85 * r);
    });
    // This leaves only the callback for the current cloud. The other clouds and the animation
    // below still follow.
    if (!faces) return;
    kit.eyes(cloud, 0, 0.3 * size, 0.83 * size, 0.22 * size, 0.07 * size);
    for (const side of [-0.42, 0.42])
      kit.sphere(
        cloud,
        0xf29bbd,
        side * size,
        0.12 * size,
        0.76 * size,
        0.11 * size,
        0.06 * size,
        0.04 * size,
      );
  });
  makeUnpickable(withoutShadows(sky));
  // The clouds drift together as one group. Its resting position is zero, so the sway can be set
  // directly without a starting offset.
  animate(sky, time => {
    if (skyStill()) return;
    sky.position.set(0.3 * Math.sin(0.23 * time), 0.14 * Math.sin(0.7 * time), 0);
    sky.rotation.y = 0.02 * Math.sin(0.11 * time);
  });
}
