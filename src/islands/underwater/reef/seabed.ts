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
} from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { markGround } from '../../../activities/kits/markGround';
import { easeBetween } from '../../../world/kit/easing';
import { WaveLight } from '../../../world/kit/WaveLight';

const { abs, cos, max, min, sin, sqrt } = Math;

const lerp = (a: number, b: number, part: number) => a + (b - a) * part;

export type HeightField = (x: number, z: number) => number;

interface SeabedShape {
  height: HeightField;
  width: number;
  depth: number;
  centreZ: number;
  floorColour: number;
}

const shapes = new WeakMap<Object3D, SeabedShape>();
const lights = new WeakMap<ActivityStage, WaveLight>();
/** How brightly the waves play on the sand, and how much the sand itself varies. */
export const WAVES = [0.32, 0.05] as const;
const SUNNY = new Color().setRGB(1.45, 1.34, 1.16);
export const FLAT = -0.055;
/** The height at which a patch ends: below the seabed, so that nobody sees its rim. */
export const UNDER = -0.3;
const CELLS_PER_UNIT = 4;
const WET_SAND = new Color(0x6e9e99);
const SAND = new Color(0xb3ad85);
const MOSS = new Color(0x829777);

/** The light of the waves above. All the sand of a stage shares it. */
export function wavesAbove(stage: ActivityStage): WaveLight {
  const light = lights.get(stage) ?? new WaveLight();
  lights.set(stage, light);
  return light;
}

/** Brightens the sand, and lets the light of the waves play on it. */
function inTheSun(stage: ActivityStage, sand: MeshStandardMaterial): MeshStandardMaterial {
  sand.color.multiply(SUNNY);
  return wavesAbove(stage).shineOn(sand, ...WAVES);
}

/**
 * Flat where the game is played and in front of it, where narrow windows show crabs that walk there. Dunes rise behind and
 * at the sides.
 */
export function continuousSeabed(stage: ActivityStage, name: string, colour: number): Mesh {
  const geometry = new PlaneGeometry(160, 180, 36, 40).rotateX(-Math.PI / 2);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const far = easeBetween(1, 2, max(abs(x) / 7, (1 - z) / 10));
    position.setY(i, -0.065 + far * (0.16 * sin(0.45 * x + 0.2 * z) + 0.12 * cos(0.35 * z)));
  }
  geometry.computeVertexNormals();
  const seabed = markGround(stage.mesh(stage.root, colour, geometry));
  seabed.material = inTheSun(stage, stage.material(colour).clone());
  seabed.castShadow = false;
  seabed.name = name;
  return seabed;
}

export function seabedPatch(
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
    const clear = dune && easeBetween(0.3, 1.3, distanceToBoxes(x, z, clearings));
    const y = lerp(UNDER, FLAT + dune * clear, easeBetween(0, 1.7, edge));
    position.setY(i, y);
    colour.copy(WET_SAND).lerp(SAND, easeBetween(-0.04, 0.4, y));
    colour.lerp(MOSS, 0.65 * easeBetween(0.55, 1.3, y)).multiplyScalar(1 + 0.035 * sin(2.1 * x + 0.9 * z));
    colour.lerp(floor, 1 - easeBetween(1.85, 3.85, edge)).toArray(colours, 3 * i);
  }
  position.needsUpdate = true;
  geometry.setAttribute('color', new BufferAttribute(colours, 3));
  geometry.computeVertexNormals();
  geometry.computeBoundingBox();
  geometry.computeBoundingSphere();
}

/** How far a point is from the nearest box, seen from above. */
function distanceToBoxes(x: number, z: number, boxes: readonly Box3[]): number {
  let nearest = Number.POSITIVE_INFINITY;
  for (const { min: low, max: high } of boxes) {
    const dx = max(low.x - x, 0, x - high.x);
    const dz = max(low.z - z, 0, z - high.z);
    nearest = min(nearest, dx * dx + dz * dz);
  }
  return sqrt(nearest);
}

/** Levels a raised patch under and around what stands on it. Each call starts from the patch's first shape. */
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
