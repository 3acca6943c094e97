// The low-poly builder that islands and dioramas are made with: coloured primitives added to a parent. All parts of a
// colour share one material. In batch mode the colours are painted into the vertices instead, so that still scenery can
// be merged.

import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  type Group,
  type Mesh,
  type MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { type AddPart, addGroup, addMesh, type Radii } from './addParts';
import { plainMaterials, vertexColorMaterial } from './materials';
import { roundedBoxGeometry } from './roundedBox';
import { roundPlateGeometry } from './roundPlate';
import { sharedShape } from './sharedShape';

const EYE_COLOUR = 0x3e505b;
const EARTH_COLOUR = 0xe6bd92;
const SAND_COLOUR = 0xffe1ae;

/** Every mesh it makes casts and receives shadows and hangs under its parent, centred at x, y, z. */
export interface MeshKit {
  material(colour: number): MeshStandardMaterial;
  /** Gives a colour a material of its own, which the caller may change. */
  solid(colour: number): MeshStandardMaterial;
  mesh(parent: Object3D, colour: number, geometry: BufferGeometry, x: number, y: number, z: number): Mesh;
  group(parent: Object3D, x?: number, y?: number, z?: number): Group;
  sphere: AddPart<Radii>;
  box: AddPart<[w: number, h: number, d: number, radius?: number]>;
  cylinder: AddPart<[radiusTop: number, radiusBottom: number, height: number]>;
  cone: AddPart<[radius: number, height: number]>;
  /** A ring that stands in the x-y plane. */
  torus: AddPart<[radius: number, tube?: number]>;
  eyes(parent: Object3D, x: number, y: number, z: number, spacing?: number, size?: number): void;
  /** A plinth of earth, sand and a coloured top, which it returns. */
  base(parent: Object3D, topColour?: number, radius?: number): Mesh;
}

interface Detail {
  sphere: readonly [around: number, down: number];
  /** Sides of a cylinder or cone. */
  round: number;
  torus: readonly [tube: number, ring: number];
}

const FULL: Detail = { sphere: [16, 12], round: 20, torus: [8, 32] };

/** Balls and rings below this radius throw no shadow that could be seen from afar. */
const SPECK = 0.12;

/** For the hundreds of small parts of an island, seen from afar: berries need fewer sides than towers. */
function islandDetail(radius: number): Detail {
  if (radius < SPECK) return { sphere: [8, 6], round: 8, torus: [5, 12] };
  if (radius < 0.3) return { sphere: [10, 8], round: 12, torus: [6, 18] };
  return radius < 0.6 ? { sphere: [14, 10], round: 18, torus: [6, 28] } : FULL;
}

/** For parts seen from near. Small ones, such as eyes, look round with fewer sides even there. */
function nearDetail(radius: number): Detail {
  if (radius < 0.06) return { sphere: [9, 7], round: 9, torus: [5, 14] };
  return radius < 0.15 ? { sphere: [12, 9], round: 14, torus: [6, 22] } : FULL;
}

/** On a board thinner than this, rounded edges can't be seen from afar, and need few steps near by. */
const THIN_BOARD = 0.09;

const scratchColor = new Color();

/** Gives every vertex the colour. A geometry that has colours already stays as it is; then a copy is painted. */
export function paintVertexColors(geometry: BufferGeometry, colour: number): BufferGeometry {
  const painted = geometry.hasAttribute('color') ? geometry.clone() : geometry;
  const count = painted.getAttribute('position').count;
  if (!painted.index) painted.setIndex(Array.from({ length: count }, (_, index) => index));
  if (!painted.hasAttribute('uv'))
    painted.setAttribute('uv', new BufferAttribute(new Float32Array(count * 2), 2));
  const { r, g, b } = scratchColor.set(colour);
  const colours = new Float32Array(count * 3);
  for (let i = 0; i < colours.length; i += 3) {
    colours[i] = r;
    colours[i + 1] = g;
    colours[i + 2] = b;
  }
  painted.setAttribute('color', new BufferAttribute(colours, 3));
  return painted;
}

/** `far` is for what is never seen from near: it gets fewer triangles. */
export function createMeshKit({
  batch = false,
  far = batch,
}: {
  batch?: boolean;
  far?: boolean;
} = {}): MeshKit {
  const own = plainMaterials();
  const claimed = new Map<number, MeshStandardMaterial>();
  const detail = far ? islandDetail : nearDetail;
  const shape: typeof sharedShape = (Shape, ...measures) =>
    batch ? sharedShape(Shape, ...measures) : new Shape(...measures);

  const kit: MeshKit = {
    material: colour => claimed.get(colour) ?? (batch ? vertexColorMaterial : own(colour)),
    solid(colour) {
      const material = own(colour);
      claimed.set(colour, material);
      return material;
    },
    mesh(parent, colour, geometry, x, y, z) {
      const painted = batch ? paintVertexColors(geometry, colour) : geometry;
      return addMesh(parent, painted, kit.material(colour), x, y, z);
    },
    group: addGroup,
    sphere(parent, colour, x, y, z, rx, ry = rx, rz = rx) {
      const radius = Math.max(rx, ry, rz);
      const { sphere } = detail(radius);
      const mesh = kit.mesh(parent, colour, sharedShape(SphereGeometry, 1, ...sphere), x, y, z);
      mesh.scale.set(rx, ry, rz);
      mesh.castShadow = !far || radius >= SPECK;
      return mesh;
    },
    box(parent, colour, x, y, z, w, h, d, radius = 0.12) {
      const thin = Math.min(w, h, d) < THIN_BOARD;
      const corners = far || thin ? 'coarse' : 'fine';
      const board = far && thin ? shape(BoxGeometry, w, h, d) : roundedBoxGeometry(w, h, d, radius, corners);
      return kit.mesh(parent, colour, board, x, y, z);
    },
    cylinder(parent, colour, x, y, z, radiusTop, radiusBottom, height) {
      const { round } = detail(Math.max(radiusTop, radiusBottom));
      const cylinder = shape(CylinderGeometry, radiusTop, radiusBottom, height, round);
      return kit.mesh(parent, colour, cylinder, x, y, z);
    },
    cone: (parent, colour, x, y, z, radius, height) =>
      kit.mesh(parent, colour, shape(ConeGeometry, radius, height, detail(radius).round), x, y, z),
    torus(parent, colour, x, y, z, radius, tube = 0.08) {
      const ring = shape(TorusGeometry, radius, tube, ...detail(radius).torus);
      const mesh = kit.mesh(parent, colour, ring, x, y, z);
      mesh.castShadow = !far || radius >= SPECK;
      return mesh;
    },
    eyes(parent, x, y, z, spacing = 0.15, size = 0.055) {
      for (const side of [-1, 1]) kit.sphere(parent, EYE_COLOUR, x + side * spacing, y, z, size);
    },
    base(parent, topColour = 0xbadfa7, radius = 6) {
      const layer = (colour: number, y: number, top: number, bottom: number, height: number) =>
        kit.mesh(parent, colour, roundPlateGeometry(top * radius, bottom * radius, height), 0, y, 0);
      layer(EARTH_COLOUR, -0.08, 1, 0.88, 0.9);
      layer(SAND_COLOUR, 0.3, 1, 1, 0.2);
      return layer(topColour, 0.46, 0.92, 0.97, 0.18);
    },
  };
  return kit;
}
