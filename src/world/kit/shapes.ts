// Outlines, geometries, materials and small helpers that all low-poly models share.

import {
  BufferGeometry,
  type ColorRepresentation,
  Float32BufferAttribute,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { modulo } from './modulo';

export const TAU = Math.PI * 2;

/** For what is built once on each side. */
export const SIDES = [-1, 1] as const;

/** The radius of a closed shape at an angle; the point lies at (r cos a, r sin a) in x and z. */
export type Outline = (angle: number) => number;

/** The material of all batched scenery: white, tinted by the colours that are painted into the vertices. */
export const vertexColorMaterial = new MeshStandardMaterial({
  color: 0xffffff,
  roughness: 0.85,
  vertexColors: true,
});

/** Hands out one plain material for each colour, which all parts of that colour share. */
export function plainMaterials(): (colour: number) => MeshStandardMaterial {
  const materials = new Map<number, MeshStandardMaterial>();
  return colour => {
    const known = materials.get(colour);
    if (known) return known;
    const material = new MeshStandardMaterial({ color: colour, roughness: 0.85 });
    materials.set(colour, material);
    return material;
  };
}

/** Draws a number from 0 up to, but not including, 1. */
export type Random = () => number;

/** Draws the same numbers on every device, for scenery that must look the same everywhere. */
export function seededRandom(seed: number): Random {
  let state = seed >>> 0;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/** A polygon with uneven corners and straight edges. */
export function seededOutline(radius: number, count: number, jitter: number, seed = 1): Outline {
  const draw = seededRandom(seed);
  const radii = Array.from({ length: count }, () => radius + (draw() - 0.5) * 2 * jitter);
  const step = TAU / count;
  const corner = (index: number, angle: number) => {
    const r = radii[index % count];
    return { x: r * Math.cos(angle), z: r * Math.sin(angle) };
  };
  return angle => {
    const a = modulo(angle, TAU);
    const side = Math.floor(a / step);
    const from = corner(side, side * step);
    const to = corner(side + 1, (side + 1) * step);
    const edge = { x: to.x - from.x, z: to.z - from.z };
    const across = Math.cos(a) * edge.z - Math.sin(a) * edge.x;
    if (Math.abs(across) < 1e-9) return radii[side % count];
    return (from.x * edge.z - from.z * edge.x) / across;
  };
}

/** Ripples, each [amplitude, frequency, phase], on a circle or on another outline. */
export function harmonicOutline(
  base: number | Outline,
  ...terms: readonly (readonly [amplitude: number, frequency: number, phase: number])[]
): Outline {
  return angle =>
    terms.reduce(
      (radius, [amplitude, frequency, phase]) => radius + amplitude * Math.sin(angle * frequency + phase),
      typeof base === 'number' ? base : base(angle),
    );
}

/** An ellipse reaching a along x and b along z. */
export function ellipseOutline(a: number, b: number): Outline {
  return angle => (a * b) / Math.hypot(b * Math.cos(angle), a * Math.sin(angle));
}

/** A rounded square for power 4, a circle for power 2. */
export function superellipseOutline(radius: number, power = 4, rotation = 0): Outline {
  return angle => {
    const x = Math.abs(Math.cos(angle - rotation)) ** power;
    const z = Math.abs(Math.sin(angle - rotation)) ** power;
    return radius / (x + z) ** (1 / power);
  };
}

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

/** The part of a mesh kit that gives a colour its own material. */
interface SolidColours {
  solid(colour: number): MeshStandardMaterial;
}

/** Makes a colour of the kit glow, on every mesh of that colour that is built afterwards. */
export function glowMaterial(
  kit: SolidColours,
  colour: number,
  emissive: ColorRepresentation = colour,
  intensity = 0.6,
): MeshStandardMaterial {
  const material = kit.solid(colour);
  material.emissive.set(emissive);
  material.emissiveIntensity = intensity;
  return material;
}

/** Makes a colour of the kit shine like metal, on every mesh of that colour that is built afterwards. */
export function metalMaterial(
  kit: SolidColours,
  colour: number,
  metalness = 0.55,
  roughness = 0.38,
): MeshStandardMaterial {
  const material = kit.solid(colour);
  material.metalness = metalness;
  material.roughness = roughness;
  return material;
}

export function isMesh(object: Object3D): object is Mesh {
  return (object as Mesh).isMesh === true;
}
