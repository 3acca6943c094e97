// Rocks with a lighter top on which small corals of all kinds grow.

import { type Group, type Object3D, SphereGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ball, type Point, taperedRod, tubeAlong } from '../../../world/kit/drawn';
import { TAU, withoutShadows } from '../../../world/kit/shapes';
import { reefGroup } from '../models/shapes';
import { reefRock, rockBulge } from './growths';

const { cos, floor, sin, sqrt } = Math;

const CORALS = [0xff8468, 0xffc23f, 0xb98af2, 0xff6f9c, 0x45d3b4];

export interface Overgrowth {
  /** The colour of the rock's top. */
  moss: number;
  /** How many corals there are, and how large. */
  corals: number;
  size: number;
}

/** The random numbers of `draw` decide where the corals grow. They throw no shadow. */
export function overgrownRock(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  at: Point,
  radii: Point,
  { moss, corals, size }: Overgrowth,
  draw: () => number,
): void {
  const [x, y, z] = at;
  const [rx, ry, rz] = radii;
  reefRock(stage, parent, colour, at, radii);
  const top = reefRock(
    stage,
    parent,
    moss,
    [x, y + 0.16 * ry, z - 0.05 * rz],
    [0.9 * rx, 0.94 * ry, 0.9 * rz],
  );
  withoutShadows(top);
  for (let index = 0; index < corals; index++) {
    // Corals only grow on the half that the child sees, and not where the rock is steep.
    const angle = 0.5 * TAU * draw();
    const out = 0.3 + 0.5 * draw();
    const spot: Point = [out * cos(angle), sqrt(1 - out * out), out * sin(angle)];
    const bulge = rockBulge(spot);
    const place: Point = [x + rx * bulge * spot[0], y + ry * bulge * spot[1], z + rz * bulge * spot[2]];
    const coral = someCoral(stage, parent, place, size, draw);
    coral.rotation.set(0.5 * out * sin(angle), TAU * draw(), -0.5 * out * cos(angle));
  }
}

/** A coral of random kind and colour, about as large as `size`. */
function someCoral(
  stage: ActivityStage,
  parent: Object3D,
  at: Point,
  size: number,
  draw: () => number,
): Group {
  const coral = reefGroup(parent, ...at);
  coral.scale.setScalar(size * (0.7 + 0.6 * draw()));
  const tint = CORALS[floor(draw() * CORALS.length)];
  GROWTHS[floor(draw() * GROWTHS.length)](stage, coral, tint);
  return withoutShadows(coral);
}

/** Corals that stand close together, the largest in the middle. */
export function coralPatch(
  stage: ActivityStage,
  parent: Object3D,
  [x, y, z]: Point,
  size: number,
  draw: () => number,
): void {
  for (let index = 0; index < 5; index++) {
    const angle = TAU * (index / 4 + 0.2 * draw());
    const out = index === 0 ? 0 : size * (0.9 + 0.4 * draw());
    const place: Point = [x + out * cos(angle), y, z + 0.7 * out * sin(angle)];
    someCoral(stage, parent, place, index === 0 ? size : 0.6 * size, draw).rotation.y = TAU * draw();
  }
}

type Growth = (stage: ActivityStage, coral: Object3D, colour: number) => void;

const cushions: Growth = (stage, coral, colour) => {
  for (const [x, z, size] of [
    [0, 0, 0.62],
    [0.58, 0.25, 0.3],
    [-0.45, 0.42, 0.29],
  ]) {
    // A `ball` of this size would have more corners than anybody sees on so small a coral.
    stage.mesh(coral, colour, new SphereGeometry(size, 9, 6), x, 0.3 * size, z).scale.y = 0.8;
  }
};

const anemone: Growth = (stage, coral, colour) => {
  ball(stage, coral, colour, [0, 0.1, 0], 0.4, 0.3, 0.4, { far: true });
  for (let arm = 0; arm < 9; arm++) {
    const angle = (arm * TAU) / 9;
    const reach = (part: number, up: number): Point => [part * cos(angle), up, part * sin(angle)];
    tubeAlong(stage, coral, 0xfbe3c3, [reach(0.2, 0.25), reach(0.45, 0.65), reach(0.72, 0.75)], 0.085, 3, 4);
  }
};

/** Open sponges that widen from a narrow foot. */
const trumpets: Growth = (stage, coral, colour) => {
  for (const [x, z, height] of [
    [0, 0, 1],
    [0.3, 0.14, 0.75],
    [-0.26, 0.22, 0.6],
  ]) {
    const top: Point = [2 * x, height, z];
    const wall = taperedRod(stage, coral, colour, [x, -0.1, z], top, 0.07, 0.27);
    const mouth = ball(stage, coral, 0x5b5f7d, top, 0.265, 0.04, 0.265, { far: true });
    mouth.quaternion.copy(wall.quaternion);
  }
};

const GROWTHS = [cushions, anemone, trumpets];
