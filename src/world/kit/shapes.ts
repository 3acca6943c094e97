// Small helpers that all low-poly models share: geometries, shadows, and what taps pass through.

import { BufferGeometry, Float32BufferAttribute, type Mesh, type Object3D } from 'three';

export const TAU = Math.PI * 2;

/** For parts that are built once on each side. */
export const SIDES = [-1, 1] as const;

/** A smooth-shaded geometry from flat lists of coordinates and of triangles. */
export function indexedGeometry(positions: readonly number[], indices: readonly number[]): BufferGeometry {
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions, 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(new Float32Array((positions.length / 3) * 2), 2));
  geometry.setIndex([...indices]);
  geometry.computeVertexNormals();
  return geometry;
}

/** Flat sides with hard edges between them. */
export function faceted(geometry: BufferGeometry): BufferGeometry {
  const flat = geometry.toNonIndexed();
  flat.computeVertexNormals();
  return flat;
}

export function withoutShadows<T extends Object3D>(object: T): T {
  object.traverse(part => {
    part.castShadow = false;
  });
  return object;
}

/**
 * Switches off the shadows of things that hang near the camera for a while, where they would darken half the picture.
 * Returns a function that switches them on again.
 */
export function hideShadows(things: readonly Object3D[]): () => void {
  const casters: Object3D[] = [];
  for (const thing of things) {
    thing.traverse(part => {
      if (part.castShadow) casters.push(part);
      part.castShadow = false;
    });
  }
  return () => {
    for (const part of casters) part.castShadow = true;
  };
}

const neverHit = () => {};

/** Lets taps pass through decoration to what lies behind it. */
export function makeUnpickable<T extends Object3D>(object: T): T {
  object.traverse(part => {
    part.raycast = neverHit;
  });
  return object;
}

export function isUnpickable(object: Object3D): boolean {
  return object.raycast === neverHit;
}

export function isMesh(object: Object3D): object is Mesh {
  return (object as Mesh).isMesh === true;
}
