// The loose pieces of Rainbow Studios: paint, yarn, stamps, tiles, tassels and notes.

import { ExtrudeGeometry, type Group, type Object3D, Shape } from 'three';
import { wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { namedGroup } from './namedGroup';
import { CORAL, MAKER_PALETTE } from './palette';

const { PI } = Math;
const { cream, wood, brass, linen } = MAKER_PALETTE;

/** A pot of paint with a brush in it. */
export function paintPot(kit: MeshKit, parent: Object3D, _: number, colour: number): Group {
  const pot = kit.group(parent);
  kit.cylinder(pot, colour, 0, -0.1, 0, 0.33, 0.3, 0.55);
  kit.torus(pot, cream, 0, 0.17, 0, 0.32, 0.04).rotation.x = PI / 2;
  kit.cylinder(pot, wood, 0, 0.42, 0, 0.04, 0.05, 0.5);
  kit.sphere(pot, colour, 0, 0.87, 0, 0.14, 0.21, 0.1);
  return pot;
}

export function yarnSpool(kit: MeshKit, parent: Object3D, _: number, colour: number): Group {
  const spool = kit.group(parent);
  kit.cylinder(spool, colour, 0, 0, 0, 0.28, 0.28, 0.8);
  for (const side of SIDES) kit.cylinder(spool, wood, 0, 0.43 * side, 0, 0.35, 0.35, 0.08);
  for (let k = -2; k <= 2; k++) kit.torus(spool, cream, 0, 0.14 * k, 0, 0.28, 0.016).rotation.x = PI / 2;
  return spool;
}

/** A stamp, which shows on its front what it prints. */
export function stamp(kit: MeshKit, parent: Object3D, motif: number, colour: number): Group {
  const tool = kit.group(parent);
  kit.box(tool, cream, 0, -0.18, 0, 0.74, 0.18, 0.6, 0.05);
  // A handle across the block, on two posts.
  for (const side of SIDES) kit.box(tool, wood, 0.22 * side, 0.1, 0, 0.12, 0.42, 0.2, 0.04);
  kit.box(tool, colour, 0, 0.38, 0, 0.72, 0.2, 0.3, 0.08);
  if (motif === 0) {
    const flower = stampFlower(kit, tool, colour);
    flower.position.set(0, -0.1, 0.35);
    flower.scale.setScalar(0.5);
  } else if (motif === 1) kit.sphere(tool, colour, 0, -0.1, 0.35, 0.24, 0.16, 0.06);
  else kit.cone(tool, colour, 0, -0.08, 0.35, 0.2, 0.35).scale.z = 0.3;
  return tool;
}

export function stampFlower(kit: MeshKit, parent: Object3D, colour: number = CORAL): Group {
  const flower = kit.group(parent);
  wreath(5, 0.23, (x, y) => kit.sphere(flower, colour, x, y, 0, 0.19, 0.25, 0.1));
  kit.sphere(flower, brass, 0, 0, 0.07, 0.14);
  return flower;
}

/** What a stamp prints, flat: a flower, an oval or a triangle. */
export function printMotif(kit: MeshKit, parent: Object3D, motif: number, colour: number): Group {
  const print = kit.group(parent);
  if (motif === 0) {
    wreath(5, 0.16, (x, y) => kit.sphere(print, colour, x, y, 0, 0.12, 0.14, 0.025));
    kit.sphere(print, linen, 0, 0, 0.015, 0.07, 0.07, 0.025);
  } else if (motif === 1) kit.sphere(print, colour, 0, 0, 0, 0.23, 0.17, 0.025);
  else kit.cone(print, colour, 0, 0, 0, 0.24, 0.43).scale.z = 0.12;
  return print;
}

/** A tile: a square, a disc or a triangle, by its index. All are equally thick and have the same soft edge. */
export function mosaicTile(kit: MeshKit, parent: Object3D, index: number, colour: number): Group {
  const tile = kit.group(parent);
  const [thick, edge] = [0.2, 0.04];
  if (index % 3 === 0) kit.box(tile, colour, 0, 0, 0, 0.72, 0.72, thick, 0.06);
  else {
    const outline = index % 3 === 1 ? new Shape().absarc(0, 0, 0.43 - edge, 0, 2 * PI) : triangle(edge);
    const slab = new ExtrudeGeometry(outline as Shape, {
      depth: thick - 2 * edge,
      bevelThickness: edge,
      bevelSize: edge,
      bevelSegments: 2,
      curveSegments: 14,
    });
    kit.mesh(tile, colour, slab, 0, 0, edge - thick / 2);
  }
  return tile;
}

/** A triangle that points to the left. */
function triangle(edge: number): Shape {
  const [tip, back, half] = [-0.39 + 2 * edge, 0.39 - edge, 0.43 - 1.6 * edge];
  return new Shape().moveTo(tip, 0).lineTo(back, -half).lineTo(back, half).closePath() as Shape;
}

export function loomTassel(kit: MeshKit, parent: Object3D, colour: number): Group {
  const tassel = namedGroup(kit, parent, 'loom-tassel');
  for (const side of SIDES)
    kit.cylinder(tassel, colour, 0.03 * side, 0.25, 0, 0.02, 0.02, 0.3).rotation.z = 0.12 * side;
  kit.sphere(tassel, colour, 0, 0.09, 0, 0.09, 0.08, 0.08);
  for (let i = -1.5; i < 2; i++)
    kit.cylinder(tassel, colour, 0.055 * i, -0.12, 0, 0.018, 0.03, 0.35).rotation.z = 0.09 * i;
  return tassel;
}

/** A note for a peg of the music box. */
export function musicToken(kit: MeshKit, parent: Object3D, colour: number): Group {
  const token = namedGroup(kit, parent, 'music-token');
  kit.sphere(token, colour, 0, 0, 0, 0.15, 0.15, 0.08);
  kit.sphere(token, cream, -0.02, -0.04, 0.075, 0.04, 0.032, 0.02);
  kit.box(token, cream, 0.013, 0.015, 0.08, 0.016, 0.12, 0.02, 0.005);
  return token;
}
