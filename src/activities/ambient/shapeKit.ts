// Five unit shapes, squashed and placed, make the visitors and the life around them.

import {
  BoxGeometry,
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  type Material,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
  type Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { type AddPart, addGroup, type Radii } from '../../world/kit/addParts';
import { spanRod } from '../../world/kit/drawn';
import { vertexColorMaterial } from '../../world/kit/materials';
import { paintVertexColors } from '../../world/kit/meshKit';
import type { ActivityStage } from '../ActivityStage';

const EYE_COLOUR = 0x3e3b40;
/** A copy: when the child leaves a game, its materials are disposed of, and the sea still needs its own. */
const FUSED = vertexColorMaterial.clone();

export type Paint = number | Material;
export type ShapeKit = ReturnType<typeof ambientShapeKit>;

export function ambientShapeKit(stage: Pick<ActivityStage, 'material'>) {
  const geometry = {
    sphere: new SphereGeometry(1, 14, 10),
    cylinder: new CylinderGeometry(1, 1, 1, 10),
    cone: new ConeGeometry(1, 1, 10),
    box: new BoxGeometry(1, 1, 1),
    ring: new TorusGeometry(1, 0.12, 6, 24),
  };

  const paint = (colour: Paint) => (typeof colour === 'number' ? stage.material(colour) : colour);

  function mesh(
    parent: Object3D,
    shape: BufferGeometry,
    colour: Paint,
    x: number,
    y: number,
    z: number,
    sx: number,
    sy: number,
    sz: number,
    castShadow = true,
  ): Mesh {
    const made = new Mesh(shape, paint(colour));
    made.position.set(x, y, z);
    made.scale.set(sx, sy, sz);
    made.castShadow = castShadow;
    parent.add(made);
    return made;
  }

  const sphere: AddPart<Radii, Paint> = (parent, colour, x, y, z, rx, ry = rx, rz = rx) =>
    mesh(parent, geometry.sphere, colour, x, y, z, rx, ry, rz);

  const box: AddPart<[w: number, h: number, d: number], Paint> = (parent, colour, x, y, z, w, h, d) =>
    mesh(parent, geometry.box, colour, x, y, z, w, h, d);

  const cylinder: AddPart<[radius: number, height: number], Paint> = (parent, colour, x, y, z, r, h) =>
    mesh(parent, geometry.cylinder, colour, x, y, z, r, h, r);

  /** Its tip points up. */
  const cone: typeof cylinder = (parent, colour, x, y, z, r, h) =>
    mesh(parent, geometry.cone, colour, x, y, z, r, h, r);

  const ring: AddPart<[size: number], Paint> = (parent, colour, x, y, z, size) =>
    mesh(parent, geometry.ring, colour, x, y, z, size, size, size);

  function rod(parent: Object3D, colour: Paint, from: Vector3, to: Vector3, radius: number): Mesh {
    const made = cylinder(parent, colour, 0, 0, 0, radius, 1);
    spanRod(made, from, to);
    return made;
  }

  function eyes(parent: Object3D, x: number, y: number, z: number, size: number): [Mesh, Mesh] {
    const eye = (side: number) => {
      const made = sphere(parent, EYE_COLOUR, x, y, side * z, size, size, 0.8 * size);
      made.name = 'visitor-eye';
      return made;
    };
    return [eye(-1), eye(1)];
  }

  return { geometry, paint, mesh, group: addGroup, sphere, box, cylinder, cone, ring, rod, eyes };
}

/**
 * Makes one mesh of everything under a group that moves as one piece. Its groups stay, with their names; parts under
 * the `except` groups stay as they are.
 */
export function fuse<T extends Object3D>(group: T, except: readonly Object3D[] = []): T {
  const parts: Mesh<BufferGeometry, MeshStandardMaterial>[] = [];
  const collect = (object: Object3D) => {
    if (except.includes(object)) return;
    if (object instanceof Mesh) parts.push(object);
    object.children.forEach(collect);
  };
  collect(group);
  group.updateWorldMatrix(true, true);
  const toGroup = group.matrixWorld.clone().invert();
  const copies = parts.map(({ geometry, material, matrixWorld }) => {
    const copy = geometry.clone().applyMatrix4(toGroup.clone().multiply(matrixWorld));
    return paintVertexColors(copy, material.color.getHex());
  });
  const fused = new Mesh(mergeGeometries(copies), FUSED);
  fused.castShadow = fused.receiveShadow = true;
  for (const copy of copies) copy.dispose();
  for (const part of parts) part.removeFromParent();
  group.add(fused);
  return group;
}
