// Three kinds of flowers, each with a colour and a shape of its own. In the garden game they are the same on the seed
// packet, in the bed and in the basket.

import { type Group, type Mesh, type Object3D, SphereGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { mixColours } from '../../world/kit/colours';
import { ball, type MeshMaker, type Point, tubeAlong } from '../../world/kit/drawn';
import { TAU } from '../../world/kit/shapes';

const { cos, sin, PI } = Math;

/** Cosmos, sunflower, pansy. */
export type FlowerKind = 0 | 1 | 2;

export const FLOWER_COLORS: Readonly<Record<FlowerKind, number>> = [0xf18da4, 0xf2bf50, 0xb08bd5];
export const GREENS = { stem: 0x5f9a4c, leaf: 0x74b257, young: 0x93c966 };

interface Petals {
  count: number;
  /** From the blossom's middle to a petal's. */
  reach: number;
  length: number;
  width: number;
  /** The colour of every other petal. */
  lighter: number;
}

const PETALS: Readonly<Record<FlowerKind, Petals>> = [
  { count: 7, reach: 0.22, length: 0.145, width: 0.118, lighter: 0xf7a3b5 },
  { count: 12, reach: 0.25, length: 0.15, width: 0.062, lighter: 0xf8cf6c },
  { count: 5, reach: 0.185, length: 0.185, width: 0.175, lighter: 0xbf9de0 },
];
const PANSY = { back: 0x9368c1, mark: 0x67428b };
const PETAL_DEPTH = 0.05;
/** How far a blossom on its stem looks up, in radians, so that the child looks into its face. */
const LOOKS_UP = [0.7, 0.7, 0.7 - 0.32] as const;

/** A blossom that faces the child, some 0.72 wide. */
export function blossom(
  maker: MeshMaker,
  parent: Object3D,
  kind: FlowerKind,
  scale = 1,
  { far = false, colour = FLOWER_COLORS[kind] as number } = {},
): Group {
  const group = addGroup(parent);
  group.scale.setScalar(scale);
  const { count, reach, length, width, lighter } = PETALS[kind];
  const own = colour === FLOWER_COLORS[kind];
  const other = own ? lighter : mixColours(colour, 0xffffff, 0.16);
  for (let petal = 0; petal < count; petal++) {
    const angle = ((petal + 0.5) * TAU) / count + PI / 2;
    const atBack = kind === 2 && sin(angle) > 0.5;
    const tint = atBack && own ? PANSY.back : petal % 2 ? other : colour;
    const z = atBack ? -0.04 : 0.012 * (petal % 2);
    const at: Point = [reach * cos(angle), reach * sin(angle), z];
    const plump = far ? new SphereGeometry(1, 6, 3) : new SphereGeometry(1, 10, 6);
    const shape = maker.mesh(group, tint, plump, ...at);
    shape.scale.set(length, width, PETAL_DEPTH);
    shape.rotation.z = angle;
    if (kind !== 2 || !own) continue;
    const mark: Point = [0.12 * cos(angle), 0.12 * sin(angle), z + 0.035];
    ball(maker, group, PANSY.mark, mark, 0.075, 0.045, 0.025, { far }).rotation.z = angle;
  }
  blossomCentre(maker, group, kind, far);
  return group;
}

function blossomCentre(maker: MeshMaker, group: Group, kind: FlowerKind, far: boolean): void {
  if (kind === 0) ball(maker, group, 0xffdf88, [0, 0, 0.04], 0.12, 0.12, 0.07, { far });
  if (kind === 2) ball(maker, group, 0xffdf88, [0, 0, 0.05], 0.055, 0.055, 0.04, { far });
  if (kind !== 1) return;
  ball(maker, group, 0xc9a064, [0, 0, 0.03], 0.15, 0.15, 0.08, { far });
  // The seeds can't be seen from afar.
  if (far) return;
  for (let seed = 0; seed < 7; seed++) {
    const angle = (seed * TAU) / 6;
    const reach = seed < 6 ? 0.085 : 0;
    const at: Point = [reach * cos(angle), reach * sin(angle), seed < 6 ? 0.093 : 0.11];
    ball(maker, group, 0xf5d48c, at, 0.022, 0.022, 0.018, { far: true });
  }
}

/** Stem, two leaves and a blossom, growing up from the parent's origin. */
export function flower(
  maker: MeshMaker,
  parent: Object3D,
  kind: FlowerKind,
  stemHeight: number,
  size = 1,
  { far = false, colour = FLOWER_COLORS[kind] as number } = {},
): Group {
  const group = addGroup(parent);
  stem(maker, group, stemHeight, 0.035 * Math.sqrt(size), far);
  for (const side of [-1, 1]) {
    const colour = side < 0 ? GREENS.leaf : GREENS.young;
    const leaf = leafShape(maker, group, colour, 0.42 * size, 0.12 * size, { far });
    leaf.position.y = stemHeight * (side < 0 ? 0.22 : 0.36);
    leaf.rotation.set(0.25, 0, -side * 0.95);
  }
  const head = addGroup(group, 0, stemHeight, 0);
  head.rotation.x = -LOOKS_UP[kind];
  ball(maker, head, GREENS.stem, [0, 0, -0.06 * size], 0.09 * size, 0.09 * size, 0.07 * size, { far });
  blossom(maker, head, kind, size, { far, colour });
  return group;
}

export function stem(maker: MeshMaker, parent: Object3D, height: number, radius = 0.035, far = false): void {
  const points: Point[] = [
    [0, -0.04, 0],
    [0.03, height * 0.5, 0],
    [0, height, 0],
  ];
  tubeAlong(maker, parent, GREENS.stem, points, radius, far ? 2 : 5, far ? 4 : 6);
}

interface LeafOptions {
  thickness?: number;
  /** How far its tip leans out, as a part of its length. */
  bend?: number;
  far?: boolean;
}

/** A plump pointed leaf that grows up from its origin and bends towards the child. */
export function leafShape(
  maker: MeshMaker,
  parent: Object3D,
  colour: number,
  length: number,
  width: number,
  { thickness = width * 0.3, bend = 0.4, far = false }: LeafOptions = {},
): Mesh {
  const geometry = far ? new SphereGeometry(1, 5, 4) : new SphereGeometry(1, 12, 8);
  const { position } = geometry.attributes;
  for (let corner = 0; corner < position.count; corner++) {
    const [x, y, z] = [position.getX(corner), position.getY(corner), position.getZ(corner)];
    const taper = y > 0 ? 1 - 0.45 * y : 1;
    const up = (y + 1) / 2;
    position.setXYZ(corner, x * taper * width, up * length, z * taper * thickness + bend * length * up ** 2);
  }
  geometry.computeVertexNormals();
  return maker.mesh(parent, colour, geometry, 0, 0, 0);
}
