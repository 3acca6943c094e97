// The hills behind the games that do not stand on the lane. They rise out of the flat grass without a seam.

import { Color, Float32BufferAttribute, Mesh, type Object3D, PlaneGeometry, Raycaster, Vector3 } from 'three';
import { ease } from '../../../../world/kit/easing';
import { vertexColorMaterial } from '../../../../world/kit/materials';
import { sunlit } from './summer';

const EDGE = -24;
const LAND = { width: 180, depth: 85, across: 36, back: 20 };
const COLOURS = { near: new Color(0xa9c48a), far: new Color(0x8eae79) };
/** x, z and scale. */
const TREES = [
  [-8, -18, 1.1],
  [7, -20, 0.9],
  [-3, -24, 0.8],
  [2, -28, 1.1],
  [-12, -30, 1.4],
  [12, -33, 1.3],
  [-5, -35, 1.2],
  [8, -39, 1.1],
] as const;

const hillRise = (z: number) => ease((EDGE - z) / 22);

function hillHeight(x: number, z: number): number {
  const { sin } = Math;
  return hillRise(z) * (2.8 + 1.7 * sin(0.055 * x + 0.025 * z) + 1.1 * sin(0.12 * x - 0.035 * z));
}

/** Plants a tree. */
export type Plant = (x: number, y: number, z: number, size: number) => void;

export function orchardHills(root: Object3D, plant: Plant): void {
  const hills = landscape();
  root.add(hills);
  root.updateWorldMatrix(true, true);
  const down = new Vector3(0, -1, 0);
  for (const [x, z, size] of TREES) {
    const [ground] = new Raycaster(new Vector3(x, 30, z), down).intersectObject(hills);
    plant(x, ground?.point.y ?? 0, z, size);
  }
}

function landscape(): Mesh {
  const { width, depth, across, back } = LAND;
  const geometry = new PlaneGeometry(width, depth, across, back).rotateX(-Math.PI / 2);
  geometry.translate(0, 0, EDGE - depth / 2);
  const { position, normal } = geometry.attributes;
  const colours: number[] = [];
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    position.setY(i, hillHeight(x, z));
    colours.push(...COLOURS.near.clone().lerp(COLOURS.far, hillRise(z)).toArray());
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  for (let i = 0; i < position.count; i++) if (position.getZ(i) >= EDGE - 1e-3) normal.setXYZ(i, 0, 1, 0);
  const hills = new Mesh(geometry, vertexColorMaterial);
  hills.name = 'orchard-continuous-hills';
  hills.receiveShadow = true;
  sunlit(hills, 'grass');
  return hills;
}
