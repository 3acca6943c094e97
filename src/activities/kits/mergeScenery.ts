// Makes few meshes of many, for all that stands still against each other. Plain colours are painted into the
// vertices, so that a whole room of them is one mesh. Whatever somebody may look for later stays: what has a name,
// what carries marks, what is hidden, and what the caller keeps.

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

/** The materials that take their colours from the vertices, for what shows one side and for what shows both. */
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

/** A copy that shines a little by itself, for what no shade may turn grey. */
export function paintedGlow(stage: ActivityStage, glow: number): MeshStandardMaterial {
  const material = paintedMaterial(stage).clone();
  material.emissive.set(glow);
  return material;
}

/**
 * Merges what stands still under the group. What is named or marked keeps its place, and what stands still on it
 * is merged onto it; what is hidden or kept stays as it is, with all below. Pass a tinted copy of the painted
 * material to make scenery quieter than what can be touched.
 */
export function mergeScenery(
  stage: ActivityStage,
  group: Object3D,
  keep: readonly Object3D[] = [],
  material: Material = paintedMaterial(stage),
): void {
  let bothSides: Material | undefined;
  const painted: Painted = side => {
    if (side !== DoubleSide) return material;
    bothSides ??= Object.assign(material.clone(), { side });
    return bothSides;
  };
  const gone = mergeParts(group, keep, painted);
  if (gone.length > 0) stage.remove(new Group().add(...gone));
}

/** Merges all that stands still on a prop or a place, whatever its names, but for what moves by itself. */
export function onePiece<T extends Object3D>(
  stage: ActivityStage,
  thing: T,
  moving: readonly string[] = [],
): T {
  thing.traverse(part => {
    if (part !== thing && !moving.includes(part.name)) part.name = '';
  });
  mergeScenery(stage, thing);
  return thing;
}

/** What `mergeScenery` does, without a stage: parts keep their materials. Returns the parts that were merged away. */
export function mergeParts(group: Object3D, keep: readonly Object3D[] = [], painted?: Painted): Object3D[] {
  group.updateWorldMatrix(true, true);
  const gone: Object3D[] = [];
  mergeOnto(group, new Set(keep), painted, gone);
  return gone;
}

function mergeOnto(
  owner: Object3D,
  keep: ReadonlySet<Object3D>,
  painted: Painted | undefined,
  gone: Object3D[],
): void {
  const alike = new Map<string, PlainMesh[]>();
  const groups: Object3D[] = [];
  const collect = (parent: Object3D): void => {
    for (const part of parent.children) {
      if (!part.visible || keep.has(part)) continue;
      if (isSoughtAfter(part)) {
        mergeOnto(part, keep, painted, gone);
        continue;
      }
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
  for (const parts of alike.values()) {
    const whole = mergedMesh(owner, parts, painted);
    if (!whole) continue;
    for (const part of parts) takeAway(part);
    gone.push(...parts);
    owner.add(whole);
  }
  for (const group of groups) if (group.children.length === 0) group.removeFromParent();
}

/** Somebody finds it by its name, or reads more from it than a mark that a merged mesh can carry. */
function isSoughtAfter(part: Object3D): boolean {
  const marks = Object.values(part.userData);
  const carried = part instanceof Mesh && marks.every(mark => typeof mark !== 'object');
  return part.name !== '' || (marks.length > 0 && !carried);
}

function isMergeable(part: Object3D): part is PlainMesh {
  const moving = part instanceof InstancedMesh || part instanceof SkinnedMesh;
  return part instanceof Mesh && !moving && !Array.isArray(part.material);
}

/** Only parts that agree in all of this can be one mesh. */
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

/** The colour of a material that is nothing but its colour. */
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

/** What hangs on the part stays where it is. */
function takeAway(part: PlainMesh): void {
  if (part.children.length > 0) {
    const holder = new Group();
    holder.position.copy(part.position);
    holder.quaternion.copy(part.quaternion);
    holder.scale.copy(part.scale);
    part.parent?.add(holder.add(...part.children));
  }
  part.removeFromParent();
}
