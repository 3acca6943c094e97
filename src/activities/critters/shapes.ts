// Four unit shapes, squashed and placed, make every small animal and the life around it. Each stage has one set.

import {
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Euler,
  type Group,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  Quaternion,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { addGroup, addMesh } from '../../world/kit/addParts';
import type { Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';

type ShapeName = 'ball' | 'cone' | 'rod' | 'ring';
export type CritterShapes = Record<ShapeName, BufferGeometry>;

/**
 * For a ball the scale holds three radii. A cone or rod is one unit tall around its middle, so
 * there the y scale is the whole height: 0.4 reaches 0.2 above and below the position.
 */
export interface Placement {
  position: Point;
  rotation?: Point;
  scale: Point;
}

const shapesOf = new WeakMap<ActivityStage, CritterShapes>();

/**
 * Builds the set on the first request for a stage. All single parts of that stage share these
 * geometries, so change a clone and never the result itself.
 */
export function critterShapes(stage: ActivityStage): CritterShapes {
  let shapes = shapesOf.get(stage);
  if (!shapes) {
    shapes = {
      ball: new SphereGeometry(1, 14, 10),
      cone: new ConeGeometry(1, 1, 10),
      rod: new CylinderGeometry(1, 1, 1, 10),
      ring: new TorusGeometry(1, 0.07, 6, 28),
    };
    shapesOf.set(stage, shapes);
  }
  return shapes;
}

export function shapePart(
  stage: ActivityStage,
  parent: Object3D,
  shape: ShapeName,
  color: number,
  x: number,
  y: number,
  z: number,
  sx: number,
  sy = sx,
  sz = sx,
  shadows = true,
): Mesh {
  const part = addMesh(parent, critterShapes(stage)[shape], stage.material(color), x, y, z);
  part.scale.set(sx, sy, sz);
  part.castShadow = part.receiveShadow = shadows;
  return part;
}

/** Short functions that add a part: at a point, with its radii and perhaps a rotation. */
export function partsOf(stage: ActivityStage) {
  const place = (shape: ShapeName, shadows: boolean) => {
    return (parent: Object3D, color: number, at: Point, radii: Point, rotation?: Point): Mesh => {
      const part = shapePart(stage, parent, shape, color, ...at, ...radii, shadows);
      if (rotation) part.rotation.set(...rotation);
      return part;
    };
  };
  return {
    ball: place('ball', true),
    cone: place('cone', true),
    /** Small things whose shadow nobody would see. */
    dot: place('ball', false),
    thorn: place('cone', false),
    hair: place('rod', false),
  };
}

/** Many copies of a shape as one mesh. */
export function mergedShapePart(
  stage: ActivityStage,
  parent: Object3D,
  shape: ShapeName,
  color: number,
  placements: readonly Placement[],
  shadows = true,
): Mesh {
  // The matrix is written into the vertices, hence a clone for each copy. Scale acts first, then
  // rotation, then position.
  const copies = placements.map(({ position, rotation = [0, 0, 0], scale }) =>
    critterShapes(stage)
      [shape].clone()
      .applyMatrix4(
        new Matrix4().compose(
          new Vector3(...position),
          new Quaternion().setFromEuler(new Euler(...rotation)),
          new Vector3(...scale),
        ),
      ),
  );
  // The placements are baked in, so the mesh stays at its parent's origin and single copies can't
  // move afterwards. Merging needs at least one placement.
  const part = new Mesh(mergeGeometries(copies), stage.material(color));
  // The merged geometry has its own vertex data, so the clones can go.
  for (const copy of copies) copy.dispose();
  part.castShadow = part.receiveShadow = shadows;
  parent.add(part);
  return part;
}

export const pivot = addGroup;

/** A cartoon eye; blinking squashes the returned pivot. */
export function critterEye(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  size: number,
  white = 0xfffbef,
  pupil = 0x2f2a2c,
): Group {
  const eye = pivot(parent, x, y, z);
  // Offsets and radii are multiplied by the size here, which leaves the pivot's own scale at 1 for
  // blinking. With size 0.1 the pupil's front lies at 0.062 + 0.035 = 0.097, ahead of the white's
  // 0.08.
  const ball = (color: number, at: Point, radii: Point) => {
    const [px, py, pz] = at.map(part => part * size);
    const [rx, ry, rz] = radii.map(part => part * size);
    shapePart(stage, eye, 'ball', color, px, py, pz, rx, ry, rz, false);
  };
  ball(white, [0, 0, 0], [1, 1, 0.8]);
  ball(pupil, [0, 0.05, 0.62], [0.55, 0.6, 0.35]);
  ball(0xffffff, [0.2, 0.3, 0.88], [0.16, 0.16, 0.1]);
  return eye;
}

const flatMaterials = new WeakMap<ActivityStage, Map<number, MeshBasicMaterial>>();

/** The stage's one unlit material of a colour and opacity. */
export function flatMaterial(stage: ActivityStage, color: number, opacity = 1): MeshBasicMaterial {
  const materials = flatMaterials.get(stage) ?? new Map<number, MeshBasicMaterial>();
  flatMaterials.set(stage, materials);
  // Opacity takes 0 to 100, so a factor of 101 keeps colours apart: colour 2 at full opacity gives
  // 302, colour 3 at zero gives 303. Opacities that round to the same hundredth share the material
  // made first.
  const key = color * 101 + Math.round(opacity * 100);
  let material = materials.get(key);
  if (!material) {
    // A see-through part writes no depth, so it doesn't hide what is drawn after it behind it. The
    // material is shared: a later change of its opacity shows on every part that uses it.
    material = new MeshBasicMaterial({ color, opacity, transparent: opacity < 1, depthWrite: opacity === 1 });
    materials.set(key, material);
  }
  return material;
}

/**
 * Covers the group itself and what it holds at this moment; parts added later keep their own
 * setting.
 */
export function clearShadows(group: Object3D): void {
  group.traverse(part => {
    part.castShadow = part.receiveShadow = false;
  });
}
