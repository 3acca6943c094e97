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
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  type Side,
  SkinnedMesh,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { isUnpickable, makeUnpickable } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

type PlainMesh = Mesh<BufferGeometry, Material>;

/** The materials that take their colours from the vertices, for what shows one side and for what shows both. */
type Painted = (side: Side) => Material;

const PLAIN_ROUGHNESS = 0.85;
const PAINTED_ATTRIBUTES = ['position', 'normal', 'color'];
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
        alike.set(key, [...(alike.get(key) ?? []), part]);
      } else if (part.children.length > 0) groups.push(part);
    }
  };
  collect(owner);
  const toOwner = owner.matrixWorld.clone().invert();
  for (const parts of alike.values()) {
    const whole = mergedMesh(parts, toOwner, painted);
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

function attributesOf({ attributes, morphAttributes }: BufferGeometry): string {
  const kinds = Object.entries(attributes).map(
    ([name, { itemSize, normalized, array }]) => `${name}:${array.constructor.name}${itemSize}${normalized}`,
  );
  return [...kinds.sort(), ...Object.keys(morphAttributes)].join();
}

/** The colour of a material that is nothing but its colour. */
function plainColor(material: Material): Color | null {
  if (!(material instanceof MeshStandardMaterial)) return null;
  const { color, roughness, metalness, map, emissive, vertexColors, transparent, flatShading, fog } =
    material;
  const dull = roughness === PLAIN_ROUGHNESS && !metalness && emissive.getHex() === 0;
  return dull && !map && !vertexColors && !transparent && !flatShading && fog ? color : null;
}

function mergedMesh(parts: readonly PlainMesh[], toOwner: Matrix4, painted?: Painted): Mesh | null {
  const [first] = parts;
  const paint = plainColor(first.material) && painted?.(first.material.side);
  if (parts.length < 2 && !paint) return null;
  const copies = parts.map(part => flattened(part, toOwner, Boolean(paint)));
  const geometry = mergeGeometries(copies);
  for (const copy of copies) copy.dispose();
  if (!geometry) return null;
  const whole = new Mesh(geometry, paint || first.material);
  const { castShadow, receiveShadow, renderOrder, userData } = first;
  Object.assign(whole, { castShadow, receiveShadow, renderOrder, userData });
  return isUnpickable(first) ? makeUnpickable(whole) : whole;
}

/** A copy in the owner's frame, without an index, with its plain colour painted in where it is asked for. */
function flattened({ geometry, material, matrixWorld }: PlainMesh, toOwner: Matrix4, paint: boolean) {
  const copy = geometry.index ? geometry.toNonIndexed() : geometry.clone();
  const matrix = new Matrix4().multiplyMatrices(toOwner, matrixWorld);
  copy.applyMatrix4(matrix);
  if (paint) paintWhole(copy, plainColor(material)!);
  if (matrix.determinant() < 0) turnTriangles(copy);
  return copy;
}

function paintWhole(geometry: BufferGeometry, { r, g, b }: Color): void {
  const colors = new Float32Array(geometry.attributes.position.count * 3);
  for (let i = 0; i < colors.length; i += 3) {
    colors[i] = r;
    colors[i + 1] = g;
    colors[i + 2] = b;
  }
  geometry.setAttribute('color', new BufferAttribute(colors, 3));
  for (const name of Object.keys(geometry.attributes)) {
    if (!PAINTED_ATTRIBUTES.includes(name)) geometry.deleteAttribute(name);
  }
}

/** A mirrored part would show its inside: the last two corners of each triangle change places. */
function turnTriangles(geometry: BufferGeometry): void {
  for (const { array, itemSize } of Object.values(geometry.attributes)) {
    for (let i = 0; i < array.length; i += 3 * itemSize) {
      for (let part = i + itemSize; part < i + 2 * itemSize; part++) {
        [array[part], array[part + itemSize]] = [array[part + itemSize], array[part]];
      }
    }
  }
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
