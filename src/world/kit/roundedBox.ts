// A box with soft edges in 152 vertices: the grid of a plain box, its corners pushed out onto spheres.

import { BufferGeometry, Float32BufferAttribute } from 'three';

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

/** Built around the origin; radius is cut to half the smallest side. */
export function roundedBoxGeometry(w: number, h: number, d: number, radius: number): BufferGeometry {
  const r = Math.max(0, Math.min(radius, w / 2, h / 2, d / 2));
  const inner = [w / 2 - r, h / 2 - r, d / 2 - r];
  const positions: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const known = new Map<number, number>();

  const vertex = (grid: readonly number[]): number => {
    const key = grid[0] * 36 + grid[1] * 6 + grid[2];
    const found = known.get(key);
    if (found !== undefined) return found;
    const index = known.size;
    const lean = grid.map(line => LINES[line][0] * Math.tan((LINES[line][1] * Math.PI) / 4));
    const length = Math.hypot(...lean);
    const point = grid.map((line, axis) => LINES[line][0] * inner[axis] + (lean[axis] / length) * r);
    positions.push(...point);
    normals.push(...lean.map(part => part / length));
    uvs.push(point[0] / w + 0.5, point[1] / h + 0.5);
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

  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(positions, 3));
  geometry.setAttribute('normal', new Float32BufferAttribute(normals, 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(uvs, 2));
  geometry.setIndex(indices);
  return geometry;
}
