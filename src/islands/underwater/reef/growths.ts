// What grows and lies on a reef: lumpy rocks, sea fans, scallop shells, plate corals and sponges.

import {
  Color,
  DoubleSide,
  Float32BufferAttribute,
  type Group,
  type Mesh,
  type Object3D,
  SphereGeometry,
} from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { ball, type Point, tubeAlong, twigAlong } from '../../../world/kit/drawn';
import { seededRandom } from '../../../world/kit/random';
import { indexedGeometry, TAU, withoutShadows } from '../../../world/kit/shapes';
import { reefGroup } from '../models/shapes';

const { PI, abs, cos, sin } = Math;

/** How far a rock's surface bulges beyond a ball's at a point of that ball. */
export const rockBulge = ([x, y, z]: Point): number =>
  1 + 0.11 * sin(6 * x + 3 * z) * sin(4 * y + 1) + 0.065 * cos(8 * z - 2 * x);

export function reefRock(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  [sx, sy, sz]: Point,
): Mesh {
  const geometry = new SphereGeometry(1, 18, 12);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const [px, py, pz] = [position.getX(i), position.getY(i), position.getZ(i)];
    const lump = rockBulge([px, py, pz]);
    position.setXYZ(i, px * lump, py * lump, pz * lump);
  }
  geometry.computeVertexNormals();
  const rock = stage.mesh(parent, colour, geometry, x, y, z);
  rock.scale.set(sx, sy, sz);
  return rock;
}

/** For each twig: how far up the branch it grows, and to which side. */
const TWIGS = [
  [0.32, -1],
  [0.46, 1],
  [0.62, -1],
  [0.76, 1],
] as const;

/** Five branches with pointed twigs, the outer ones shorter. The scenery finds the fan by its name and lets it sway. */
export function seaFan(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  height: number,
  side: number,
): Group {
  const fan = reefGroup(parent);
  fan.name = 'swaying-sea-fan';
  fan.rotation.y = 0.28 * side;
  ball(stage, fan, 0x476f78, [0, 0, 0], 0.8, 0.22, 0.65);
  for (let branch = -2; branch <= 2; branch++) {
    const [out, top] = [0.43 * branch, height * (1 - 0.1 * abs(branch))];
    const stem = (part: number): Point => [
      out * (0.6 + 0.13 * height) * part * (0.5 + 0.5 * part),
      top * part,
      0.05 * branch * part,
    ];
    const points = [0, 0.35, 0.7, 1].map(stem);
    twigAlong(stage, fan, colour, points, 0.15, 12, 6);
    for (const [from, way] of TWIGS) {
      const [x, y, z] = stem(from);
      const reach = 0.1 * height * (1.15 - from);
      const tip: Point = [x + (0.2 + reach) * way, y + 0.15 * height, z + 0.1];
      const bend: Point = [x + 0.75 * (tip[0] - x), y + 0.05 * height, z];
      twigAlong(stage, fan, colour, [[x, y, z], bend, tip], 0.085, 6, 5);
    }
  }
  return fan;
}

const RINGS = 15;
const SPOKES = 49;

/** A point of a standing shell: `along` goes from 0 at the hinge to 1 at the rim, `angle` from 0 to pi across. */
export function scallopPoint(width: number, height: number, along: number, angle: number, lift = 0): Point {
  const flute = cos(12 * angle);
  const out = along * (1 + 0.045 * flute);
  const cup = 0.8 * along * along + 0.055 * flute * along + lift;
  return [cos(angle) * out * width, sin(angle) * out * height, cup];
}

/** A cupped half disc with six flutes, raised ribs and bands of growth, standing on its hinge. */
export function scallopShell(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  width: number,
  height: number,
): Group {
  const shell = reefGroup(parent);
  const at = (along: number, angle: number, lift?: number) => scallopPoint(width, height, along, angle, lift);
  const base = new Color(colour);
  const pale = base.clone().lerp(new Color(0xffe2d8), 0.5);
  const positions: number[] = [];
  const colours: number[] = [];
  const indices: number[] = [];
  for (let ring = 0; ring < RINGS; ring++) {
    const v = ring / (RINGS - 1);
    const growth = base.clone().lerp(pale, 0.3 + 0.25 * sin(16 * v));
    for (let spoke = 0; spoke < SPOKES; spoke++) {
      positions.push(...at(v, (spoke * PI) / (SPOKES - 1)));
      colours.push(growth.r, growth.g, growth.b);
      if (ring === 0 || spoke === 0) continue;
      const here = ring * SPOKES + spoke;
      const below = here - SPOKES;
      indices.push(below - 1, here - 1, here, below - 1, here, below);
    }
  }
  const geometry = indexedGeometry(positions, indices);
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 3));
  const surface = stage.mesh(shell, colour, geometry);
  surface.name = 'scalloped-shell-surface';
  surface.material = Object.assign(stage.material(0xffffff).clone(), {
    side: DoubleSide,
    vertexColors: true,
  });
  surface.receiveShadow = false;
  for (let rib = 1; rib <= 11; rib++) {
    const points = [0, 1, 2, 3, 4, 5, 6].map(part => at(0.06 + 0.156 * part, (rib * PI) / 12, 0.06));
    tubeAlong(stage, shell, pale.getHex(), points, 0.065, 12, 5);
  }
  const rim = Array.from({ length: SPOKES }, (_, spoke) => at(1, (spoke * PI) / (SPOKES - 1)));
  tubeAlong(stage, shell, pale.getHex(), rim, 0.09, 2 * SPOKES, 6);
  return shell;
}

/** Three thin plates, each a step higher and further aside than the one before. */
export function plateCorals(
  stage: ActivityStage,
  parent: Object3D,
  colour: number,
  [x, y, z]: Point,
  aside: number,
): void {
  for (let plate = 0; plate < 3; plate++) {
    const at: Point = [x + aside * 0.42 * plate, y + 0.26 * plate, z - 0.12 * plate];
    const size = 0.78 - 0.13 * plate;
    ball(stage, parent, colour, at, size, 0.09, size * 0.8);
    withoutShadows(ball(stage, parent, colour, [at[0], at[1] - 0.16, at[2]], 0.14, 0.18, 0.14));
  }
}

/** Four open tubes that lean apart. */
export function tubeSponges(stage: ActivityStage, parent: Object3D): void {
  [1.3, 1.85, 2.4, 1.3].forEach((height, index) => {
    const x = 0.44 * (index - 1.5);
    const tube = reefGroup(parent, x, 0.1, 0.2);
    tube.rotation.set(0.12, 0, -0.35 * x);
    const top = height + 0.3;
    stage.cylinder(tube, 0xffb428, 0, top / 2, 0, 0.23, 0.17, top);
    stage.torus(tube, 0xffd76a, 0, top, 0, 0.2, 0.045).rotation.x = PI / 2;
    ball(stage, tube, 0x5b4a63, [0, top, 0], 0.18, 0.03, 0.18, { far: true });
  });
}

/** By kind: starfish, grass, and two pebbles. */
const TRIFLE_COLOURS = [0xe39a78, 0x76b295, 0xc99f94, 0xa99fb8];

/** Strews pebbles, starfish and grass over the sand in front, from this z to beyond the foot of a tall screen. */
export function sandTrifles(stage: ActivityStage, parent: Object3D, from = 6): void {
  const draw = seededRandom(11);
  for (let index = 0; index < 34; index++) {
    const place: Point = [(draw() - 0.5) * 11, -0.06, from + (12.5 - from) * draw()];
    sandTrifle(stage, parent, index % 4, place, TAU * draw(), 0.7 + 0.6 * draw());
  }
}

export function sandTrifle(
  stage: ActivityStage,
  parent: Object3D,
  kind: number,
  place: Point,
  turn: number,
  size: number,
): void {
  const trifle = reefGroup(parent, ...place);
  trifle.rotation.y = turn;
  trifle.scale.setScalar(size);
  if (kind === 1) return grassTuft(stage, trifle);
  if (kind === 0) starfish(stage, trifle, TRIFLE_COLOURS[0]);
  else ball(stage, trifle, TRIFLE_COLOURS[kind], [0, 0.03, 0], 0.17, 0.09, 0.13, { far: true });
  withoutShadows(trifle);
}

export function starfish(stage: ActivityStage, parent: Object3D, colour: number): void {
  ball(stage, parent, colour, [0, 0.05, 0], 0.12, 0.06, 0.12);
  for (let arm = 0; arm < 5; arm++) {
    const angle = (arm * TAU) / 5;
    const place: Point = [0.17 * cos(angle), 0.04, 0.17 * sin(angle)];
    const part = ball(stage, parent, colour, place, 0.15, 0.05, 0.07, { far: true });
    part.rotation.y = -angle;
  }
}

function grassTuft(stage: ActivityStage, parent: Object3D): void {
  for (let blade = -2; blade <= 2; blade++) {
    const height = 0.55 - 0.09 * abs(blade);
    const points: Point[] = [
      [0.05 * blade, 0, 0],
      [0.08 * blade, height / 2, 0.03],
      [0.17 * blade, height, 0],
    ];
    tubeAlong(stage, parent, blade % 2 ? 0x5f9f86 : 0x76b295, points, 0.035, 5, 5);
  }
}
