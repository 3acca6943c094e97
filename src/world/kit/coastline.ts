// The coasts of the islands: their bodies, and the surf around them.

import type { Mesh, Object3D } from 'three';
import type { Animate } from '../types';
import type { MeshKit } from './meshKit';
import type { Outline } from './outlines';
import { indexedGeometry, TAU } from './shapes';

/** The surf lies just above the sea. */
const SURF_HEIGHT = -0.19;

/** A coast's ring: its radius is the outline's times scale plus offset, at height y. */
export type CoastRing = readonly [scale: number, y: number, offset?: number];

/** An island's body, lofted from its outline through rings that are listed from the bottom up. */
export function coastMesh(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  outline: Outline,
  rings: readonly CoastRing[],
  cap = true,
  segments = 96,
): Mesh {
  const angles = Array.from({ length: segments }, (_, j) => (j / segments) * TAU);
  const radii = angles.map(outline);
  const positions: number[] = [];
  const indices: number[] = [];
  const addRing = ([scale, y, offset = 0]: CoastRing) => {
    angles.forEach((angle, j) => {
      const r = radii[j] * scale + offset;
      positions.push(Math.cos(angle) * r, y, Math.sin(angle) * r);
    });
  };

  rings.forEach(addRing);
  for (let ring = 0; ring < rings.length - 1; ring++) {
    for (let j = 0; j < segments; j++) {
      const low = ring * segments + j;
      const lowNext = ring * segments + ((j + 1) % segments);
      const high = low + segments;
      const highNext = lowNext + segments;
      indices.push(low, high, lowNext, lowNext, high, highNext);
    }
  }
  if (cap) {
    const top = rings[rings.length - 1];
    const centre = positions.length / 3;
    positions.push(0, top[1], 0);
    addRing(top);
    for (let j = 0; j < segments; j++)
      indices.push(centre, centre + 1 + ((j + 1) % segments), centre + 1 + j);
  }

  const coast = kit.mesh(parent, colour, indexedGeometry(positions, indices), 0, 0, 0);
  coast.name = 'map-coast';
  return coast;
}

/** A flat band of foam along a coast that slowly breathes. */
export function surfRing(
  kit: MeshKit,
  parent: Object3D,
  outline: Outline,
  animate: Animate,
  inner = 0.97,
  outer = 1.07,
  colour = 0xe9faf6,
  phase = 0,
): Mesh {
  const segments = 96;
  const positions: number[] = [];
  const indices: number[] = [];
  for (let j = 0; j < segments; j++) {
    const angle = (j / segments) * TAU;
    const r = outline(angle);
    for (const scale of [inner, outer])
      positions.push(Math.cos(angle) * r * scale, 0, Math.sin(angle) * r * scale);
    const near = j * 2;
    const next = ((j + 1) % segments) * 2;
    indices.push(near, next, near + 1, near + 1, next, next + 1);
  }
  const surf = kit.mesh(parent, colour, indexedGeometry(positions, indices), 0, SURF_HEIGHT, 0);
  surf.castShadow = false;
  surf.receiveShadow = false;
  animate(surf, time => {
    const breath = 1 + 0.018 * Math.sin(0.9 * time + phase);
    surf.scale.set(breath, 1, breath);
  });
  return surf;
}
