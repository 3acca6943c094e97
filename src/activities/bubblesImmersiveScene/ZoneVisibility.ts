// Tells whether scenery stands between the child's eye and a point, so that no hidden thing answers a press.

import { Box3, type Camera, type Material, type Mesh, type Object3D, Raycaster, Vector3 } from 'three';
import { withQuickRays } from '../../world/kit/quickRays';
import { isMesh } from '../../world/kit/shapes';

/** Plants sway a little out of the boxes that were taken of them. */
const SWAY = 0.4;
/** What a thing touches does not hide it. */
const TOUCHING = 0.07;
const CLEAR = 0.5;

export class ZoneVisibility {
  private readonly occluders: { root: Object3D; bounds: Box3 }[];
  private readonly caster = new Raycaster();

  constructor(roots: readonly Object3D[]) {
    this.occluders = roots.map(root => ({
      root,
      bounds: new Box3().setFromObject(root).expandByScalar(SWAY),
    }));
    for (const root of roots) root.traverse(part => isMesh(part) && withQuickRays(part));
  }

  occluded(camera: Camera, point: Vector3): boolean {
    const { caster } = this;
    const distance = point.distanceTo(camera.position);
    caster.set(camera.position, point.clone().sub(camera.position).normalize());
    caster.far = Math.max(0, distance - TOUCHING);
    const entry = new Vector3();
    return this.occluders.some(({ root, bounds }) => {
      const hit = caster.ray.intersectBox(bounds, entry);
      if (!hit || hit.distanceTo(camera.position) > distance) return false;
      root.updateWorldMatrix(true, true);
      return caster.intersectObject(root).some(({ object }) => object.visible && isSolid(object as Mesh));
    });
  }
}

function isSolid({ material }: Mesh): boolean {
  const solid = ({ transparent, opacity }: Material) => !transparent || opacity >= CLEAR;
  return [material].flat().some(solid);
}
