// Merges meshes that stand still against each other into a few. Plain colours are painted into the vertices, so that a
// whole room of them becomes one mesh. The caller lists what moves and what is looked up later.

import {
  BufferAttribute,
  type BufferGeometry,
  type Color,
  DoubleSide,
  Group,
  InstancedMesh,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  type Side,
  SkinnedMesh,
} from 'three';
import { joinShapes } from '../../world/kit/joinShapes';
import { isUnpickable, makeUnpickable } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

type PlainMesh = Mesh<BufferGeometry, Material>;

/** Returns the material that takes its colours from the vertices, for meshes that show this side. */
type Painted = (side: Side) => Material;

const PLAIN_ROUGHNESS = 0.85;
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

/** A copy of that material that glows a little, for things that shade must not turn grey. */
export function paintedGlow(stage: ActivityStage, glow: number): MeshStandardMaterial {
  const material = paintedMaterial(stage).clone();
  material.emissive.set(glow);
  return material;
}

/**
 * Merges everything in the group. The objects `apart` stay as they are, with all below them, and so do hidden ones.
 * Pass a tinted copy of the painted material to make scenery quieter than what can be touched.
 */
export function mergeStaticMeshes(
  stage: ActivityStage,
  group: Object3D,
  apart: readonly Object3D[] = [],
  material?: Material,
): void {
  mergeEach(stage, [group], apart, material);
}

/**
 * Merges a thing except for these parts, which move or are looked up. What stands still on such a part is merged onto
 * it.
 */
export function mergeAround<T extends Object3D>(
  stage: ActivityStage,
  thing: T,
  parts: readonly Object3D[],
  material?: Material,
): T {
  mergeEach(stage, [thing, ...parts], parts, material);
  return thing;
}

function mergeEach(
  stage: ActivityStage,
  owners: readonly Object3D[],
  apart: readonly Object3D[],
  material: Material = paintedMaterial(stage),
): void {
  let bothSides: Material | undefined;
  const painted: Painted = side => {
    if (side !== DoubleSide) return material;
    bothSides ??= Object.assign(material.clone(), { side });
    return bothSides;
  };
  const gone = mergeParts(owners, apart, painted);
  if (gone.length > 0) stage.remove(new Group().add(...gone));
}

/**
 * Merges onto each of the owners what stands still on it. Without `painted` the parts keep their materials. Returns the
 * parts that were merged away.
 */
export function mergeParts(
  owners: readonly Object3D[],
  apart: readonly Object3D[] = [],
  painted?: Painted,
): Object3D[] {
  const gone: Object3D[] = [];
  const left = new Set(apart);
  for (const owner of new Set(owners)) {
    owner.updateWorldMatrix(true, true);
    gone.push(...mergeOnto(owner, left, painted));
  }
  return gone;
}

function mergeOnto(owner: Object3D, apart: ReadonlySet<Object3D>, painted?: Painted): Object3D[] {
  const alike = new Map<string, PlainMesh[]>();
  const groups: Object3D[] = [];
  const collect = (parent: Object3D): void => {
    for (const part of parent.children) {
      if (!part.visible || apart.has(part)) continue;
      collect(part);
      if (isMergeable(part)) {
        const key = likeness(part, painted);
        const parts = alike.get(key);
        if (parts) parts.push(part);
        else alike.set(key, [part]);
      } else if (part.children.length > 0) groups.push(part);
    }
  };
  collect(owner);
  const gone: Object3D[] = [];
  for (const parts of alike.values()) {
    const whole = mergedMesh(owner, parts, painted);
    if (!whole) continue;
    for (const part of parts) takeAway(part);
    gone.push(...parts);
    owner.add(whole);
  }
  for (const group of groups) if (group.children.length === 0 && !group.name) group.removeFromParent();
  return gone;
}

function isMergeable(part: Object3D): part is PlainMesh {
  const moving = part instanceof InstancedMesh || part instanceof SkinnedMesh;
  return part instanceof Mesh && !moving && !Array.isArray(part.material);
}

/** A key for what parts must have in common to become one mesh. */
function likeness(part: PlainMesh, painted?: Painted): string {
  const { material, geometry, castShadow, receiveShadow, renderOrder, userData } = part;
  const look =
    painted && plainColor(material) ? `painted ${material.side}` : [material.uuid, attributesOf(geometry)];
  const marks = Object.entries(userData).sort();
  return [look, castShadow, receiveShadow, renderOrder, isUnpickable(part), marks].join();
}

function attributesOf({ attributes }: BufferGeometry): string {
  const kinds = Object.entries(attributes).map(
    ([name, { itemSize, normalized, array }]) => `${name}:${array.constructor.name}${itemSize}${normalized}`,
  );
  return kinds.sort().join();
}

/** A material's colour, if there is nothing else to it, such as a texture. */
function plainColor(material: Material): Color | null {
  if (!(material instanceof MeshStandardMaterial)) return null;
  const { color, roughness, metalness, map, emissive, vertexColors, transparent, flatShading, fog } =
    material;
  const dull = roughness === PLAIN_ROUGHNESS && !metalness && emissive.getHex() === 0;
  return dull && !map && !vertexColors && !transparent && !flatShading && fog ? color : null;
}

function mergedMesh(owner: Object3D, parts: readonly PlainMesh[], painted?: Painted): Mesh | null {
  const [first] = parts;
  const paint = plainColor(first.material) && painted?.(first.material.side);
  if (parts.length < 2 && !paint) return null;
  const attributes = paint ? ['position', 'normal'] : Object.keys(first.geometry.attributes);
  const geometry = joinShapes(owner, parts, attributes);
  if (paint) geometry.setAttribute('color', paintOf(parts));
  const whole = new Mesh(geometry, paint || first.material);
  const { castShadow, receiveShadow, renderOrder, userData } = first;
  Object.assign(whole, { castShadow, receiveShadow, renderOrder, userData });
  return isUnpickable(first) ? makeUnpickable(whole) : whole;
}

/** The plain colour of each part on all of its vertices. */
function paintOf(parts: readonly PlainMesh[]): BufferAttribute {
  const counts = parts.map(({ geometry }) => geometry.attributes.position.count);
  const colors = new Float32Array(3 * counts.reduce((sum, count) => sum + count));
  let at = 0;
  parts.forEach(({ material }, i) => {
    const { r, g, b } = plainColor(material)!;
    for (const end = at + 3 * counts[i]; at < end; at += 3) {
      colors[at] = r;
      colors[at + 1] = g;
      colors[at + 2] = b;
    }
  });
  return new BufferAttribute(colors, 3);
}

/**
 * Removes a merged part. An empty group takes its place if things hang on it, or if it has a name, which tests and tools
 * may look for. Its marks stay there, too.
 */
function takeAway(part: PlainMesh): void {
  if (part.children.length > 0 || part.name) {
    const holder = new Group();
    holder.name = part.name;
    holder.userData = part.userData;
    holder.position.copy(part.position);
    holder.quaternion.copy(part.quaternion);
    holder.scale.copy(part.scale);
    if (part.children.length > 0) holder.add(...part.children);
    part.parent?.add(holder);
  }
  part.removeFromParent();
}
