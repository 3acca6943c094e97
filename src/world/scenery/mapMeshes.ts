// The builders of the sea map's own scenery: lit primitives added to a parent. All parts of a colour share one
// material. Inside `withBatchKit` the colours are painted into the vertices instead, ready for merging.

import {
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  type Mesh,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { type AddPart, addGroup, addMesh, type Radii } from '../kit/addParts';
import { plainMaterials } from '../kit/materials';
import type { MeshKit } from '../kit/meshKit';
import { roundedBoxGeometry } from '../kit/roundedBox';
import { sharedShape } from '../kit/sharedShape';

export const MAP_PALETTE = {
  grass: 0xa9d99a,
  grassTop: 0xc2e3a5,
  sand: 0xffe2ae,
  rock: 0xe9bc91,
  sea: 0x82d5df,
  teal: 0x73b9aa,
  wood: 0x9c6950,
} as const;

export const mapMaterial = plainMaterials();

/** Boxes are rounded just enough to catch the light along their edges. */
const BOX_ROUNDING = 0.05;
/** Sides of cylinders and cones by radius: no corner of a tower shows up close, stems stay cheap. */
const roundSides = (radius: number) => (radius < 0.1 ? 10 : radius < 0.5 ? 24 : 40);
/** Sides around and from pole to pole by radius: large ones stay round up close, petals and eyes stay cheap. */
const SPHERE_SIDES = [
  { from: 1, around: 28, down: 20 },
  { from: 0.5, around: 20, down: 14 },
  { from: 0.16, around: 16, down: 12 },
  { from: 0.1, around: 12, down: 8 },
  { from: 0, around: 8, down: 6 },
];

let mapBatchKit: MeshKit | undefined;

/** Runs `build`. All that it makes with the builders below goes through the batch kit. */
export function withBatchKit(kit: MeshKit, build: () => void): void {
  const before = mapBatchKit;
  mapBatchKit = kit;
  try {
    build();
  } finally {
    mapBatchKit = before;
  }
}

export function mapMesh(
  geometry: BufferGeometry,
  colour: number,
  parent: Object3D,
  x = 0,
  y = 0,
  z = 0,
): Mesh {
  if (mapBatchKit) return mapBatchKit.mesh(parent, colour, geometry, x, y, z);
  return addMesh(parent, geometry, mapMaterial(colour), x, y, z);
}

export const mapSphere: AddPart<Radii> = (parent, colour, x, y, z, rx, ry = rx, rz = rx) => {
  const { around, down } = SPHERE_SIDES.find(({ from }) => Math.max(rx, ry, rz) >= from)!;
  const mesh = mapMesh(sharedShape(SphereGeometry, 1, around, down), colour, parent, x, y, z);
  mesh.scale.set(rx, ry, rz);
  return mesh;
};

export const mapBox: AddPart<[w: number, h: number, d: number]> = (parent, colour, x, y, z, w, h, d) =>
  mapMesh(roundedBoxGeometry(w, h, d, BOX_ROUNDING), colour, parent, x, y, z);

export const mapCone: AddPart<[radius: number, height: number, sides?: number]> = (
  parent,
  colour,
  x,
  y,
  z,
  radius,
  height,
  sides = roundSides(radius),
) => mapMesh(sharedShape(ConeGeometry, radius, height, sides), colour, parent, x, y, z);

export const mapCylinder: MeshKit['cylinder'] = (
  parent,
  colour,
  x,
  y,
  z,
  radiusTop,
  radiusBottom,
  height,
) => {
  const sides = roundSides(Math.max(radiusTop, radiusBottom));
  const cylinder = sharedShape(CylinderGeometry, radiusTop, radiusBottom, height, sides);
  return mapMesh(cylinder, colour, parent, x, y, z);
};

/** A ring that lies flat. */
export const mapRing: MeshKit['torus'] = (parent, colour, x, y, z, radius, tube = 0.06) => {
  const mesh = mapMesh(sharedShape(TorusGeometry, radius, tube, 8, 64), colour, parent, x, y, z);
  mesh.rotation.x = -Math.PI / 2;
  return mesh;
};

export const mapGroup = addGroup;
