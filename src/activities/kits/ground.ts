// Finds the ground right below a thing.

import { FrontSide, Matrix3, type Object3D, Ray, Vector3 } from 'three';
import { firstHit } from '../../world/kit/firstHit';
import { hasOwnRays, type Solid, solidsAsPlaced } from './solids';

export interface Ground {
  height: number;
  normal: Vector3;
}

/** Things stand only where the ground's normal points up by at least this much. */
const STEEPEST = 0.6;

/**
 * Make a new one for each frame: it expects that nothing under the root moves meanwhile, and that all world transforms
 * are up to date.
 */
export class Grounds {
  private solids?: readonly Solid[];

  constructor(private readonly root: Object3D) {}

  /**
   * The highest ground from `above` over the point down to `reach` below it. The thing that stands there is left out.
   */
  below({ x, y, z }: Vector3, above: number, reach: number, thing: Object3D): Ground | undefined {
    this.solids ??= solidsAsPlaced(this.root).filter(({ mesh }) => !hasOwnRays(mesh));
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
