// A box with soft edges in 152 vertices, or in 56 where it is small on the screen: the grid of a plain box, its
// corners pushed out onto spheres.

import { BufferAttribute, BufferGeometry } from 'three';

/** A grid line along one axis: which inner corner it belongs to and how far it leans out. */
type Line = readonly [corner: number, lean: number];

const FINE: readonly Line[] = [
  [-1, 1],
  [-1, 0.5],
  [-1, 0],
  [1, 0],
  [1, 0.5],
  [1, 1],
];
const COARSE = FINE.filter(([, lean]) => lean !== 0.5);

/** The three axes in an order that lets every face's triangles look outwards. */
const FACES = [
  [0, 1, 2],
  [1, 2, 0],
  [2, 0, 1],
] as const;

const SHAPES = { fine: gridShape(FINE), coarse: gridShape(COARSE) };

/** What all boxes of a grid have in common: for every vertex its inner corner and normal, and the triangles. */
function gridShape(lines: readonly Line[]) {
  const last = lines.length - 1;
  const corners: number[] = [];
  const normals: number[] = [];
  const known = new Map<number, number>();
  const vertex = (grid: readonly number[]): number => {
    const key = grid[0] * 36 + grid[1] * 6 + grid[2];
    const found = known.get(key);
    if (found !== undefined) return found;
    const index = known.size;
    const lean = grid.map(line => lines[line][0] * Math.tan((lines[line][1] * Math.PI) / 4));
    const length = Math.hypot(...lean);
    corners.push(...grid.map(line => lines[line][0]));
    normals.push(...lean.map(part => part / length));
    known.set(key, index);
    return index;
  };

  const indices: number[] = [];
  for (const [axis, u, v] of FACES) {
    for (const side of [0, last]) {
      for (let i = 0; i < last; i++) {
        for (let j = 0; j < last; j++) {
          const corner = (di: number, dj: number) => {
            const grid = [0, 0, 0];
            grid[axis] = side;
            grid[u] = i + di;
            grid[v] = j + dj;
            return vertex(grid);
          };
          const quad = [corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)];
          if (side === 0) quad.reverse();
          indices.push(quad[0], quad[1], quad[2], quad[0], quad[2], quad[3]);
        }
      }
    }
  }
  return { corners, normals: new Float32Array(normals), indices: new Uint16Array(indices) };
}

/** Built around the origin; radius is cut to half the smallest side. */
export function roundedBoxGeometry(
  w: number,
  h: number,
  d: number,
  radius: number,
  detail: keyof typeof SHAPES = 'fine',
): BufferGeometry {
  const r = Math.max(0, Math.min(radius, w / 2, h / 2, d / 2));
  const inner = [w / 2 - r, h / 2 - r, d / 2 - r];
  const { corners, normals, indices } = SHAPES[detail];
  const positions = new Float32Array(corners.length);
  const uvs = new Float32Array((corners.length / 3) * 2);
  for (let i = 0; i < corners.length; i++) positions[i] = corners[i] * inner[i % 3] + normals[i] * r;
  for (let i = 0; i < corners.length / 3; i++) {
    uvs[2 * i] = positions[3 * i] / w + 0.5;
    uvs[2 * i + 1] = positions[3 * i + 1] / h + 0.5;
  }

  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new BufferAttribute(positions, 3));
  geometry.setAttribute('normal', new BufferAttribute(normals.slice(), 3));
  geometry.setAttribute('uv', new BufferAttribute(uvs, 2));
  geometry.setIndex(new BufferAttribute(indices.slice(), 1));
  return geometry;
}
