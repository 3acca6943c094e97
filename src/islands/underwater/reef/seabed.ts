// The sand: an endless seabed that is flat where the game is played, and raised patches on it whose dunes make room
// for whatever stands there.

import {
  Box3,
  BufferAttribute,
  Color,
  type Mesh,
  type MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  RingGeometry,
} from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ease } from '../../../world/kit/easing';
import { WaveLight } from '../../../world/kit/waveLight';

const { abs, cos, hypot, max, min, sin, sqrt } = Math;

/** From 0 to 1 while v goes from a to b. */
export const between = (a: number, b: number, v: number) => ease((v - a) / (b - a));
const lerp = (a: number, b: number, part: number) => a + (b - a) * part;

type HeightField = (x: number, z: number) => number;

interface SeabedShape {
  height: HeightField;
  width: number;
  depth: number;
  centreZ: number;
  floorColour: number;
}

interface GroundPoint {
  x: number;
  z: number;
}

const shapes = new WeakMap<Object3D, SeabedShape>();
const lights = new WeakMap<ActivityStage, WaveLight>();
/** How brightly the waves play on the sand, and how much the sand itself varies. */
const WAVES = [0.32, 0.05] as const;
const SUNNY = new Color().setRGB(1.45, 1.34, 1.16);
const FLAT = -0.055;
const UNDER = -0.3;
const CELLS_PER_UNIT = 4;
const WET_SAND = new Color(0x6e9e99);
const SAND = new Color(0xb3ad85);
const MOSS = new Color(0x829777);

/** Visitors may walk on what carries this mark. */
export function markGround<T extends Object3D>(thing: T): T {
  thing.userData.ground = true;
  return thing;
}

/** The one light of the waves above that plays over all of a stage's sand. */
export function wavesAbove(stage: ActivityStage): WaveLight {
  const light = lights.get(stage) ?? new WaveLight();
  lights.set(stage, light);
  return light;
}

/** Sand on which the daylight falls and the waves play. */
function inTheSun(stage: ActivityStage, sand: MeshStandardMaterial): MeshStandardMaterial {
  sand.color.multiply(SUNNY);
  return wavesAbove(stage).shineOn(sand, ...WAVES);
}

export function continuousSeabed(stage: ActivityStage, name: string, colour: number): Mesh {
  const geometry = new PlaneGeometry(160, 180, 36, 40).rotateX(-Math.PI / 2);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const far = between(1, 2, max(abs(x) / 7, abs(z - 1) / 10));
    position.setY(i, -0.065 + far * (0.16 * sin(0.45 * x + 0.2 * z) + 0.12 * cos(0.35 * z)));
  }
  geometry.computeVertexNormals();
  const seabed = markGround(stage.mesh(stage.root, colour, geometry));
  seabed.material = inTheSun(stage, stage.material(colour).clone());
  seabed.castShadow = false;
  seabed.name = name;
  return seabed;
}

function seabedPatch(
  stage: ActivityStage,
  parent: Object3D,
  name: string,
  shape: SeabedShape,
  things: readonly Object3D[] = [],
): Mesh {
  const { width, depth, centreZ } = shape;
  const cells = (length: number) => Math.ceil(length * CELLS_PER_UNIT);
  const geometry = new PlaneGeometry(width, depth, cells(width), cells(depth));
  geometry.rotateX(-Math.PI / 2).translate(0, 0, centreZ);
  const patch = markGround(stage.mesh(parent, 0xffffff, geometry));
  const painted = Object.assign(stage.material(0xffffff).clone(), { vertexColors: true });
  patch.material = inTheSun(stage, painted);
  patch.castShadow = false;
  patch.name = name;
  shapes.set(patch, shape);
  clearSeabedAround(patch, things);
  return patch;
}

/** Dunes where the height field wants them, flat around the clearings, and under the seabed at the rim. */
function shapeSeabed({ geometry }: Mesh, shape: SeabedShape, clearings: readonly Box3[]): void {
  const { height, width, depth, centreZ, floorColour } = shape;
  const { position } = geometry.attributes;
  const floor = new Color(floorColour);
  const colours = new Float32Array(position.count * 3);
  const colour = new Color();
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const edge = min(width / 2 - abs(x), depth / 2 - abs(z - centreZ));
    const dune = max(0, height(x, z) - FLAT);
    const clear = dune && between(0.3, 1.3, distanceToBoxes(x, z, clearings));
    const y = lerp(UNDER, FLAT + dune * clear, between(0, 1.7, edge));
    position.setY(i, y);
    colour.copy(WET_SAND).lerp(SAND, between(-0.04, 0.4, y));
    colour.lerp(MOSS, 0.65 * between(0.55, 1.3, y)).multiplyScalar(1 + 0.035 * sin(2.1 * x + 0.9 * z));
    colour.lerp(floor, 1 - between(1.85, 3.85, edge)).toArray(colours, 3 * i);
  }
  position.needsUpdate = true;
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  geometry.computeBoundingBox();
  geometry.computeBoundingSphere();
}

/** Over the ground. */
function distanceToBoxes(x: number, z: number, boxes: readonly Box3[]): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (const { min: low, max: high } of boxes) {
    const dx = max(low.x - x, 0, x - high.x);
    const dz = max(low.z - z, 0, z - high.z);
    nearest = min(nearest, dx * dx + dz * dz);
  }
  return sqrt(nearest);
}

/** Levels a raised patch under and around what stands on it. Each call starts from its first shape. */
export function clearSeabedAround(seabed: Mesh, objects: readonly Object3D[]): void {
  const shape = shapes.get(seabed);
  if (!shape) throw new Error('Expected an underwater seabed');
  seabed.updateWorldMatrix(true, false);
  const toPatch = seabed.matrixWorld.clone().invert();
  const boxes = objects.map(object => new Box3().setFromObject(object));
  shapeSeabed(
    seabed,
    shape,
    boxes.filter(box => !box.isEmpty()).map(box => box.applyMatrix4(toPatch)),
  );
}

/** How high the channel's banks are away from its lane. */
export const duneHeight = (x: number, z: number) =>
  0.75 + 0.3 * sin(0.66 * x + 0.31 * z) + 0.18 * cos(0.93 * z - 0.28 * x);

const BEACH = { x: 0, z: 9.4, rx: 11, rz: 7.4, rings: 12, spokes: 96 };
const BEACH_SAND = new Color(0xe3c48f);
const BEACH_RIM = new Color(0xf6e6c2);

/** Bright sand before the board, with a pale scalloped rim where the lagoon begins. */
export function beach(stage: ActivityStage, parent: Object3D): Mesh {
  const { x, z, rx, rz, rings, spokes } = BEACH;
  const geometry = new RingGeometry(0, 1, spokes, rings).rotateX(-Math.PI / 2);
  const { position } = geometry.attributes;
  const colours = new Float32Array(position.count * 3);
  const colour = new Color();
  for (let i = 0; i < position.count; i++) {
    const [dx, dz] = [position.getX(i), position.getZ(i)];
    const out = hypot(dx, dz);
    const angle = Math.atan2(dz, dx);
    const wide = 1 + out * (0.018 * sin(17 * angle) + 0.02 * sin(5 * angle + 1));
    position.setXYZ(i, x + rx * dx * wide, lerp(-0.035, UNDER, between(0.96, 1, out)), z + rz * dz * wide);
    colour.copy(BEACH_SAND).lerp(BEACH_RIM, between(0.78, 0.95, out));
    colour.multiplyScalar(1 + 0.03 * sin(5 * dx + 9 * dz)).toArray(colours, 3 * i);
  }
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  const sand = markGround(stage.mesh(parent, 0xffffff, geometry));
  const painted = Object.assign(stage.material(0xffffff).clone(), { vertexColors: true });
  sand.material = wavesAbove(stage).shineOn(painted, ...WAVES);
  sand.castShadow = false;
  sand.name = 'tide-beach';
  return sand;
}

/** Banks on both sides of a water lane that ends in a basin, level around these things. */
export function channelBank(
  stage: ActivityStage,
  parent: Object3D,
  path: readonly GroundPoint[],
  pool: GroundPoint,
  things: readonly Object3D[],
): Mesh {
  const lanes = lanesOf(path);
  const height: HeightField = (x, z) => {
    const near = 1 - between(1.1, 3.2, z);
    const inside = (1 - between(8, 10, abs(x))) * (1 - between(11.5, 13, -z));
    if (near * inside === 0) return FLAT;
    const bank = between(0, 1.9, min(fromLanes({ x, z }, lanes) - 1.75, fromPool({ x, z }, pool)));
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
      1 - between(...lane, fromLanes({ x, z }, lanes)),
      1 - between(...basin, fromPool({ x, z }, pool)),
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

/** Negative within the basin beyond the end of the path. */
const fromPool = ({ x, z }: GroundPoint, pool: GroundPoint) =>
  2.4 * (hypot((x - pool.x) / 2.65, (z - pool.z + 2.6) / 2.4) - 1);

function distanceToSegment({ x, z }: GroundPoint, from: GroundPoint, to: GroundPoint): number {
  const [dx, dz] = [to.x - from.x, to.z - from.z];
  const length = dx * dx + dz * dz;
  const part = length === 0 ? 0 : min(1, max(0, ((x - from.x) * dx + (z - from.z) * dz) / length));
  return hypot(x - from.x - part * dx, z - from.z - part * dz);
}

/** Low dunes along both sides and the back of the coral beds. */
export function nurseryBerms(stage: ActivityStage, parent: Object3D): Mesh {
  const height: HeightField = (x, z) => {
    const rise = 0.65 * between(3.6, 6.4, abs(x)) + 0.55 * between(5, 9, -z);
    const inside = (1 - between(2.5, 5, z)) * (1 - between(8.5, 11, abs(x))) * (1 - between(12, 14, -z));
    return FLAT + rise * inside * (1 + 0.24 * sin(0.8 * x + 0.45 * z) + 0.14 * cos(1.1 * z));
  };
  const shape = { height, width: 22, depth: 20, centreZ: -4, floorColour: 0x729b90 };
  return seabedPatch(stage, parent, 'nursery-sand-berms', shape);
}
