// What makes things stand out in the dim water.

import { type Material, type Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';
import { makeUnpickable, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { paintedMaterial } from '../kits/mergeScenery';

export const CLEARER = 1.25;

export type Halo = Mesh<Mesh['geometry'], MeshBasicMaterial>;

/** A thin ring of light that marks what the child can use now. */
export function halo(stage: ActivityStage, parent: Object3D, colour: number, radius: number): Halo {
  const ring = stage.mesh(parent, colour, new TorusGeometry(radius, 0.035, 7, 40)) as Halo;
  ring.material = new MeshBasicMaterial({
    color: colour,
    transparent: true,
    opacity: 0.7,
    depthWrite: false,
    fog: false,
    toneMapped: false,
  });
  ring.receiveShadow = false;
  return makeUnpickable(withoutShadows(ring));
}

/** The material of what the child can touch. Its colours are clearer in the dim water than those of the reef. */
export function clearColours(stage: ActivityStage): Material {
  const material = paintedMaterial(stage).clone();
  material.color.setScalar(CLEARER);
  material.fog = false;
  return material;
}
