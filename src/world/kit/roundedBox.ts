// A box with soft edges in 152 vertices: the grid of a plain box, its corners pushed out onto spheres.

import { BufferAttribute, BufferGeometry } from 'three';

/** Where the grid's six lines lie along one axis: which inner corner they belong to and how far they lean out. */
const LINES = [
  [-1, 1],
  [-1, 0.5],
  [-1, 0],
  [1, 0],
  [1, 0.5],
  [1, 1],
] as const;
const LAST = LINES.length - 1;

/** The three axes in an order that lets every face's triangles look outwards. */
const FACES = [
  [0, 1, 2],
  [1, 2, 0],
  [2, 0, 1],
] as const;

/** What all boxes have in common: for every vertex its inner corner and its normal, and the triangles. */
const SHAPE = gridShape();

function gridShape() {
  const corners: number[] = [];
  const normals: number[] = [];
  const known = new Map<number, number>();
  const vertex = (grid: readonly number[]): number => {
    const key = grid[0] * 36 + grid[1] * 6 + grid[2];
    const found = known.get(key);
    if (found !== undefined) return found;
    const index = known.size;
    const lean = grid.map(line => LINES[line][0] * Math.tan((LINES[line][1] * Math.PI) / 4));
    const length = Math.hypot(...lean);
    corners.push(...grid.map(line => LINES[line][0]));
    normals.push(...lean.map(part => part / length));
    known.set(key, index);
    return index;
  };

  const indices: number[] = [];
  for (const [axis, u, v] of FACES) {
    for (const side of [0, LAST]) {
      for (let i = 0; i < LAST; i++) {
        for (let j = 0; j < LAST; j++) {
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
export function roundedBoxGeometry(w: number, h: number, d: number, radius: number): BufferGeometry {
  const r = Math.max(0, Math.min(radius, w / 2, h / 2, d / 2));
  const inner = [w / 2 - r, h / 2 - r, d / 2 - r];
  const { corners, normals, indices } = SHAPE;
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
