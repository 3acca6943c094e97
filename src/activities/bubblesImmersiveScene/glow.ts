import { type Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

export type Halo = Mesh<Mesh['geometry'], MeshBasicMaterial>;

/** A thin ring of light that marks what the child can use now. */
export function halo(stage: ActivityStage, parent: Object3D, colour: number, radius: number): Halo {
  const ring = stage.mesh(parent, colour, new TorusGeometry(radius, 0.035, 7, 40)) as Halo;
  ring.material = new MeshBasicMaterial({
    color: colour,
    transparent: true,
    opacity: 0.7,
    depthWrite: false,
  });
  ring.receiveShadow = false;
  return withoutShadows(ring);
}
