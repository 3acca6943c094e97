// The three kinds of firefly and lantern flower. A firefly's wings have the shape of its flower's petals. Each kind
// also has its own colour.

import { ExtrudeGeometry, type Group, type Mesh, type MeshStandardMaterial, Shape } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedMaterial } from '../kits/mergeScenery';

/** Gold, pink and blue. */
export const FIREFLY_COLORS = [0xffcf62, 0xf499c8, 0x83caf4] as const;
/** The glow by which petals and wings keep their colour in the blue moonlight. */
const EMBERS = [0xff9420, 0xf0508f, 0x3f8ff0];
export const PETAL_COUNTS = [5, 3, 6] as const;

const SHADE = { base: 0.55, outwards: 0.5 };
const LEAF = { length: 1.32, bulge: 0.54, at: 0.5, depth: 0.11, bevel: 0.07 };

/** A petal or a wing. It grows from the group's origin, upwards if the angle is 0. */
export function petal(stage: ActivityStage, parent: Group, kind: number, angle: number, size: number): Group {
  const group = addGroup(parent);
  // So that a petal folds and a wing flaps around its own base, whatever its angle.
  group.rotation.order = 'ZYX';
  group.rotation.z = angle;
  group.scale.setScalar(size);
  const colour = FIREFLY_COLORS[kind];
  if (kind === 0) ball(stage, group, colour, [0, 0.69, 0], 0.37, 0.57, 0.2, { far: true });
  else if (kind === 1) {
    for (const side of SIDES) {
      ball(stage, group, colour, [0.22 * side, 0.76, 0], 0.31, 0.48, 0.19, { far: true }).rotation.z =
        -0.2 * side;
    }
    ball(stage, group, colour, [0, 0.42, 0], 0.3, 0.36, 0.16, { far: true });
  } else stage.mesh(group, colour, leafGeometry(), 0, 0, -LEAF.depth / 2);
  return group;
}

/** Makes one mesh of petals that move together. Their colour is deeper at the base. */
export function bakePetals(stage: ActivityStage, group: Group, material: MeshStandardMaterial): void {
  mergeStaticMeshes(stage, group, [], material);
  const [{ geometry }] = group.children as Mesh[];
  const { position, color } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const shade = SHADE.base + SHADE.outwards * Math.hypot(position.getX(i), position.getY(i));
    color.setXYZ(i, color.getX(i) * shade, color.getY(i) * shade, color.getZ(i) * shade);
  }
}

export function petalMaterial(stage: ActivityStage, kind: number, shine = 0): MeshStandardMaterial {
  const material = paintedMaterial(stage).clone();
  material.emissive.set(EMBERS[kind]);
  material.emissiveIntensity = shine;
  return material;
}

function leafGeometry(): ExtrudeGeometry {
  const { length, bulge, at, depth, bevel } = LEAF;
  const outline = new Shape()
    .moveTo(0, 0)
    .quadraticCurveTo(bulge, at, 0, length)
    .quadraticCurveTo(-bulge, at, 0, 0);
  return new ExtrudeGeometry(outline, {
    depth,
    bevelThickness: bevel,
    bevelSize: bevel,
    bevelSegments: 2,
    curveSegments: 8,
  });
}
