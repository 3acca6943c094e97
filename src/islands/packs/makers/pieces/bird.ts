import type { Group, Mesh, Object3D } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { BLUE, MAKER_PALETTE } from './palette';

const { cream, slate, brass } = MAKER_PALETTE;

/** A round bird that looks along +x. */
export function makerBird(
  kit: MeshKit,
  parent: Object3D,
  colour: number = cream,
): { root: Group; wings: Mesh[] } {
  const root = kit.group(parent);
  kit.sphere(root, colour, 0, 0, 0, 0.33, 0.25, 0.23);
  kit.sphere(root, colour, 0.22, 0.19, 0, 0.2);
  kit.cone(root, brass, 0.46, 0.18, 0, 0.07, 0.17).rotation.z = -Math.PI / 2;
  const wings = [1, -1].map(side => {
    kit.sphere(root, slate, 0.3, 0.25, 0.17 * side, 0.035).name = `maker-bird-eye-${side}`;
    const wing = kit.sphere(root, BLUE, -0.06, 0.04, 0.16 * side, 0.22, 0.07, 0.14);
    wing.name = `maker-bird-wing-${side}`;
    return wing;
  });
  return { root, wings };
}

/** A bird that sits still, such as a skipper or a watcher. With a turn of 0 it faces the child. */
export function sittingBird(
  kit: MeshKit,
  parent: Object3D,
  [x, y, z]: Point,
  scale: number,
  turn = 0,
): Group {
  const { root } = makerBird(kit, parent);
  root.position.set(x, y, z);
  root.rotation.y = turn - Math.PI / 2;
  root.scale.setScalar(scale);
  // No part moves by itself. Without names, all of them can be merged.
  for (const part of root.children) part.name = '';
  return root;
}
