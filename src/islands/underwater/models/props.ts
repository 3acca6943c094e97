// Beads, coral sprigs, baskets, stands and arrows.

import { type Group, type Mesh, type Object3D, TorusGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { mixColours } from '../../../world/kit/colours';
import { ball, type Point, plank, ring, tubeAlong, twigAlong } from '../../../world/kit/drawn';
import { SIDES } from '../../../world/kit/shapes';
import { reefGroup } from './shapes';

const { PI, cos, sin } = Math;

/** Peach, lavender and aqua. */
export const BEAD_COLORS = [0xf2bd9b, 0xbd9fd5, 0x8accc4] as const;
const CORAL_COLORS = [0xe97fa6, 0xab95cf, 0x7bbeb0];
/** How thick the tubes of the third kind are. */
const SPONGE = 0.12;

interface BeadParts {
  root: Group;
  /** The ring around the hole. The thread runs along x. */
  hole: Mesh;
}

/** Shape 0 is round, any other a diamond. */
export function beadModel(stage: ActivityStage, parent: Object3D, colour: number, shape: number): BeadParts {
  const root = reefGroup(parent);
  if (shape === 0) ball(stage, root, colour, [0, 0, 0], 0.24);
  else plank(stage, root, colour, [0, 0, 0], [0.38, 0.38, 0.38], 0.06).rotation.z = PI / 4;
  const hole = stage.mesh(root, 0x705b7b, new TorusGeometry(0.055, 0.018, 5, 12), 0.21);
  hole.rotation.y = PI / 2;
  return { root, hole };
}

export function coralSprig(stage: ActivityStage, parent: Object3D, kind: number): Group {
  const sprig = reefGroup(parent);
  const colour = CORAL_COLORS[kind];
  const young = mixColours(colour, 0xfff4e4, 0.45);
  ball(stage, sprig, colour, [0, 0.03, 0], 0.2, 0.1, 0.18);
  for (let branch = 0; branch < 5; branch++) {
    const angle = 0.8 * PI * branch - 1.2;
    const tip: Point = [0.48 * cos(angle), 0.65 + 0.3 * (branch % 3), 0.35 * sin(angle)];
    const bend: Point = [0.3 * tip[0], 0.4, 0.3 * tip[2]];
    if (kind === 2) {
      tubeAlong(stage, sprig, colour, [[0, 0, 0], bend, tip], SPONGE, 10, 7);
      spongeMouth(stage, sprig, young, tip, SPONGE);
      continue;
    }
    twigAlong(stage, sprig, colour, [[0, 0, 0], bend, tip], 0.13, 10, 7);
    for (const way of SIDES) {
      const fork = way < 0 ? 0.3 : 0.6;
      const from = bend.map((start, axis) => start + fork * (tip[axis] - start)) as [number, number, number];
      const out = angle + 1.1 * way;
      const end: Point = [from[0] + 0.34 * cos(out), from[1] + 0.3, from[2] + 0.28 * sin(out)];
      twigAlong(stage, sprig, colour, [from, end], 0.06, 3, 5);
    }
  }
  mergeStaticMeshes(stage, sprig);
  return sprig;
}

/** The open end of a tube that grows upwards. */
function spongeMouth(stage: ActivityStage, parent: Group, colour: number, [x, y, z]: Point, radius: number) {
  stage.mesh(parent, colour, new TorusGeometry(radius, 0.035, 6, 14), x, y, z).rotation.x = PI / 2;
  ball(stage, parent, 0x2f6f70, [x, y - 0.02, z], radius, 0.04, radius);
}

export function wovenBasket(stage: ActivityStage, parent: Object3D): Group {
  const basket = reefGroup(parent);
  for (let slat = 0; slat < 5; slat++) {
    const radius = 0.5 + 0.045 * slat;
    const colour = slat % 2 ? 0xd9a765 : 0xc28d50;
    ring(stage, basket, colour, [0, 0.12 + 0.17 * slat, 0], radius, 0.1);
  }
  stage.cylinder(basket, 0x9a6d40, 0, 0.06, 0, 0.52, 0.5, 0.1);
  const handle = stage.torus(basket, 0xc28d50, 0, 0.86, 0, 0.64, 0.055);
  handle.scale.y = 0.9;
  mergeStaticMeshes(stage, basket);
  return basket;
}

/** A stand with a lighter top. Returns how high the top is. */
export function pedestal(
  stage: ActivityStage,
  parent: Object3D,
  x: number,
  z: number,
  width: number,
  depth: number,
  height = 0.75,
  colour = 0xa8a7a0,
): number {
  const top = 0.16;
  stage.box(parent, colour, x, height / 2, z, width, height, depth, 0.15);
  stage.box(parent, 0xd6d1b6, x, height + top / 2, z, width + 0.1, top, depth + 0.1, 0.08);
  return height + top;
}

/** The arrow points along -z. */
export function arrowMarker(stage: ActivityStage, parent: Object3D, colour = 0xf9e6ab): Group {
  const arrow = reefGroup(parent);
  stage.box(arrow, colour, 0, 0, 0, 0.18, 0.06, 0.5, 0.03);
  stage.cone(arrow, colour, 0, 0, -0.36, 0.23, 0.32).rotation.x = -PI / 2;
  return arrow;
}
