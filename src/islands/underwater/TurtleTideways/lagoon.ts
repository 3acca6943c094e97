// The way home through the lagoon: for each path its banks, and the blue lane between them.

import { BufferAttribute, Color, type Mesh, type Object3D, PlaneGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { markGround } from '../../../activities/kits/markGround';
import { easeBetween } from '../../../world/kit/easing';
import { FLAT, type HeightField, seabedPatch } from '../reef/seabed';
import type { GroundPoint } from './routes';

const { abs, cos, hypot, max, min, sin } = Math;

/** How high the channel's banks are away from its lane. */
export const duneHeight = (x: number, z: number) =>
  0.75 + 0.3 * sin(0.66 * x + 0.31 * z) + 0.18 * cos(0.93 * z - 0.28 * x);

/** Banks on both sides of a water lane that ends in a basin. The sand is level around `things`. */
export function channelBank(
  stage: ActivityStage,
  parent: Object3D,
  path: readonly GroundPoint[],
  pool: GroundPoint,
  things: readonly Object3D[],
): Mesh {
  const lanes = lanesOf(path);
  const height: HeightField = (x, z) => {
    const near = 1 - easeBetween(1.1, 3.2, z);
    const inside = (1 - easeBetween(8, 10, abs(x))) * (1 - easeBetween(11.5, 13, -z));
    if (near * inside === 0) return FLAT;
    const bank = easeBetween(0, 1.9, min(fromLanes({ x, z }, lanes) - 1.75, fromPool({ x, z }, pool)));
    return FLAT + max(0, bank * near * inside * duneHeight(x, z));
  };
  const shape = { height, width: 20, depth: 18, centreZ: -4, floorColour: 0x819b83 };
  return seabedPatch(stage, parent, 'channel-bank', shape, things);
}

const DEEP = {
  colour: new Color(0x23799f),
  strength: 0.66,
  cells: 2,
  lane: [0.6, 2.2],
  pool: [-1.3, 0.4],
} as const;

/** A blue lane along the path, and a blue basin: turtles and sand are seen on it from afar. */
export function deepWater(
  stage: ActivityStage,
  parent: Object3D,
  path: readonly GroundPoint[],
  pool: GroundPoint,
): Mesh {
  const [width, depth, centreZ] = [12, 13, -3.2];
  const { colour, strength, cells, lane, pool: basin } = DEEP;
  const geometry = new PlaneGeometry(width, depth, cells * width, cells * depth);
  geometry.rotateX(-Math.PI / 2).translate(0, FLAT + 0.009, centreZ);
  const { position } = geometry.attributes;
  const lanes = lanesOf(path);
  const colours = Array.from({ length: position.count }, (_, i) => {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const there = max(
      1 - easeBetween(...lane, fromLanes({ x, z }, lanes)),
      1 - easeBetween(...basin, fromPool({ x, z }, pool)),
    );
    return [...colour.toArray(), strength * there];
  });
  geometry.setAttribute('color', new BufferAttribute(new Float32Array(colours.flat()), 4));
  const water = markGround(stage.mesh(parent, 0xffffff, geometry));
  water.material = Object.assign(stage.material(0xffffff).clone(), {
    vertexColors: true,
    transparent: true,
    depthWrite: false,
  });
  water.castShadow = false;
  water.name = 'deep-water';
  return water;
}

const lanesOf = (path: readonly GroundPoint[]) =>
  path.slice(1).map((end, index) => [path[index], end] as const);

const fromLanes = (point: GroundPoint, lanes: ReturnType<typeof lanesOf>) =>
  min(...lanes.map(([from, to]) => distanceToSegment(point, from, to)));

/** How far a point is from the basin beyond the end of the path; negative inside it. */
const fromPool = ({ x, z }: GroundPoint, pool: GroundPoint) =>
  2.4 * (hypot((x - pool.x) / 2.65, (z - pool.z + 2.6) / 2.4) - 1);

function distanceToSegment({ x, z }: GroundPoint, from: GroundPoint, to: GroundPoint): number {
  const [dx, dz] = [to.x - from.x, to.z - from.z];
  const length = dx * dx + dz * dz;
  const part = length === 0 ? 0 : min(1, max(0, ((x - from.x) * dx + (z - from.z) * dz) / length));
  return hypot(x - from.x - part * dx, z - from.z - part * dz);
}
