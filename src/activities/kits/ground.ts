// Finds the ground right below a thing.

import {
  type Box3,
  FrontSide,
  InstancedMesh,
  Matrix3,
  Mesh,
  type Object3D,
  Ray,
  SkinnedMesh,
  Vector3,
} from 'three';
import { firstHit } from '../../world/kit/firstHit';

export interface Ground {
  height: number;
  normal: Vector3;
}

/** Nothing stands on steeper ground than this. It is the upward part of the ground's normal. */
const STEEPEST = 0.6;

/** Make a new one for each frame: it expects that nothing under the root moves meanwhile. */
export class Grounds {
  private solids?: { mesh: Mesh; box: Box3 }[];

  constructor(private readonly root: Object3D) {}

  /**
   * The highest ground from `above` over the point down to `reach` below it. The thing that stands there is left out.
   */
  below({ x, y, z }: Vector3, above: number, reach: number, thing: Object3D): Ground | undefined {
    this.solids ??= solidsUnder(this.root);
    const ray = new Ray(new Vector3(x, y + above, z), new Vector3(0, -1, 0));
    let found: Ground | undefined;
    for (const { mesh, box } of this.solids) {
      const beside = x < box.min.x || x > box.max.x || z < box.min.z || z > box.max.z;
      if (beside || box.max.y < y - reach || box.min.y > y + above || hangsIn(mesh, thing)) continue;
      const hit = firstHit(mesh, ray, FrontSide);
      if (!hit) continue;
      const { y: height } = hit.point;
      if (height < Math.max(y - reach, found?.height ?? Number.NEGATIVE_INFINITY)) continue;
      const normal = hit.normal.applyNormalMatrix(new Matrix3().getNormalMatrix(mesh.matrixWorld));
      if (normal.y > STEEPEST) found = { height, normal };
    }
    return found;
  }
}

export function hangsIn(thing: Object3D, root: Object3D): boolean {
  for (let node: Object3D | null = thing; node; node = node.parent) if (node === root) return true;
  return false;
}

function solidsUnder(root: Object3D): { mesh: Mesh; box: Box3 }[] {
  const solids: { mesh: Mesh; box: Box3 }[] = [];
  root.traverseVisible(mesh => {
    if (!isSolid(mesh)) return;
    if (!mesh.geometry.boundingBox) mesh.geometry.computeBoundingBox();
    solids.push({ mesh, box: mesh.geometry.boundingBox!.clone().applyMatrix4(mesh.matrixWorld) });
  });
  return solids;
}

/** Whether a part is a mesh of its own that nobody can see through. */
export function isSolid(part: Object3D): part is Mesh {
  if (!(part instanceof Mesh) || part instanceof InstancedMesh || part instanceof SkinnedMesh) return false;
  return [part.material].flat().every(({ transparent }) => !transparent);
}
