// Merges all that stands still under a group into as few meshes as the picture allows. Plain colours are painted
// into the vertices, so that a whole room of them is one mesh.

import {
  BufferAttribute,
  type BufferGeometry,
  type Color,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { ActivityStage } from '../ActivityStage';
import { moveGeometry } from './scene';

interface Bucket {
  parts: Mesh[];
  material: Material;
}

const PLAIN_ROUGHNESS = 0.85;
const KEPT_ATTRIBUTES = new Set(['position', 'normal', 'color']);
const paintedMaterials = new WeakMap<ActivityStage, MeshStandardMaterial>();

/** The stage's one material that takes its colours from the vertices. */
export function paintedMaterial(stage: ActivityStage): MeshStandardMaterial {
  let material = paintedMaterials.get(stage);
  if (!material) {
    material = new MeshStandardMaterial({ vertexColors: true, roughness: PLAIN_ROUGHNESS });
    paintedMaterials.set(stage, material);
  }
  return material;
}

/** The colour of a material that is nothing but its colour. */
function plainColor(material: Material): Color | null {
  if (!(material instanceof MeshStandardMaterial)) return null;
  const { color, roughness, metalness, map, emissive, vertexColors, transparent } = material;
  const plain = roughness === PLAIN_ROUGHNESS && !metalness && !map && !vertexColors && !transparent;
  return plain && emissive.getHex() === 0 ? color : null;
}

/** Leaves alone what is hidden, what is kept, and all below either. */
export function bakeGroup(stage: ActivityStage, group: Object3D, keep: readonly Object3D[] = []): void {
  group.updateWorldMatrix(true, true);
  const toGroup = group.matrixWorld.clone().invert();
  const buckets = new Map<string, Bucket>();
  const collect = (parent: Object3D) => {
    for (const part of parent.children) {
      if (!part.visible || keep.includes(part)) continue;
      collect(part);
      if (!(part instanceof Mesh) || Array.isArray(part.material)) continue;
      const material = plainColor(part.material) ? paintedMaterial(stage) : part.material;
      const key = [material.uuid, part.castShadow, part.receiveShadow].join();
      const bucket: Bucket = buckets.get(key) ?? { parts: [], material };
      bucket.parts.push(part);
      buckets.set(key, bucket);
    }
  };
  collect(group);
  for (const { parts, material } of buckets.values()) {
    const copies = parts.map(part => flattened(part, toGroup));
    const merged = mergeGeometries(copies);
    if (!merged) throw new Error('Still scenery could not be merged');
    const whole = new Mesh(merged, material);
    whole.castShadow = parts[0].castShadow;
    whole.receiveShadow = parts[0].receiveShadow;
    for (const copy of copies) copy.dispose();
    for (const part of parts) part.removeFromParent();
    group.add(whole);
  }
}

/** A copy in the group's frame, without an index, with its plain colour painted in. */
function flattened(part: Mesh, toGroup: Matrix4): BufferGeometry {
  const { geometry } = part;
  const copy = geometry.index ? geometry.toNonIndexed() : geometry.clone();
  for (const name of Object.keys(copy.attributes)) if (!KEPT_ATTRIBUTES.has(name)) copy.deleteAttribute(name);
  const color = plainColor(part.material as Material);
  if (color) {
    const { count } = copy.attributes.position;
    const { r, g, b } = color;
    const colors = new Float32Array(count * 3);
    for (let index = 0; index < colors.length; index += 3) {
      colors[index] = r;
      colors[index + 1] = g;
      colors[index + 2] = b;
    }
    copy.setAttribute('color', new BufferAttribute(colors, 3));
  }
  return moveGeometry(copy, new Matrix4().multiplyMatrices(toGroup, part.matrixWorld));
}
