// The ground of Toybox Town: a rim of toy bricks, letter blocks, a bouncing ball, a spinning top and pinwheels.

import type { Object3D } from 'three';
import { coastMesh, surfRing } from '../../../../world/kit/coastline';
import { turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { type Outline, superellipseOutline } from '../../../../world/kit/outlines';
import { TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';

/**
 * Bricks and letter blocks pick from this list by index modulo 4, and the next line names the
 * entries by position, so both length and order matter.
 */
const TOY_BRICK_COLORS = [0xe8574c, 0xf5c542, 0x4f8fe0, 0x58b86b] as const;
const [RED, YELLOW, BLUE, GREEN] = TOY_BRICK_COLORS;
const CREAM = 0xfff6e3;
/**
 * Gives the shore's radius at an angle. Ground, surf, bricks and pinwheels read this same outline,
 * so they move together when it changes.
 */
const outline = superellipseOutline(5.65, 3, 1.01);

export function toyboxTerrain(kit: MeshKit, root: Object3D, animate: Animate): void {
  const body = [
    [0.9, -0.6],
    [0.97, -0.3],
    [0.98, -0.12],
    // The body reaches up to the grass, or the sea would show through the gaps between the bricks.
    [0.955, 0.31],
  ] as const;
  coastMesh(kit, root, 0x8f6a4d, outline, body, false);
  // The grass starts 0.01 below the body's top, so the two overlap. It ends at 0.55, the height at
  // which the tower, the top and the pinwheels stand.
  coastMesh(kit, root, 0xa9c18e, outline, [
    [0.955, 0.3],
    [0.955, 0.5],
    [0.94, 0.55],
  ]);
  surfRing(kit, root, outline, animate, 1.01, 1.09, 0xf3fbf6, 1.6);
  brickRim(kit, root);
  letterBlocks(kit, root);
  beachBall(kit, root, animate);
  spinningTop(kit, root, animate);
  pinwheel(kit, root, 0.2, 1.4, BLUE, animate);
  pinwheel(kit, root, 1.78, 1, RED, animate);
}

interface ShorePoint {
  x: number;
  z: number;
  /** The direction straight out from the shore. */
  angle: number;
}

/** Points along an outline at equal distances. */
function evenOutlinePoints(shore: Outline, spacing: number, scale = 1): ShorePoint[] {
  // One step adds at most one point, so the spacing must be longer than a step along the shore.
  const steps = 720;
  const points: ShorePoint[] = [];
  let walked = spacing / 2;
  let from = { x: shore(0) * scale, z: 0 };
  for (let step = 1; step <= steps; step++) {
    const turn = (step / steps) * TAU;
    const radius = shore(turn) * scale;
    const to = { x: Math.cos(turn) * radius, z: Math.sin(turn) * radius };
    walked += Math.hypot(to.x - from.x, to.z - from.z);
    if (walked >= spacing) {
      // Carrying the overshoot on, instead of starting from 0, keeps the rounding of the steps
      // from adding up along the shore.
      walked -= spacing;
      // The walk runs from +x towards +z, so a quarter turn back from its direction points
      // outwards: at turn 0 it heads along +z, and the angle comes out near 0, which is +x.
      points.push({ ...to, angle: Math.atan2(to.z - from.z, to.x - from.x) - Math.PI / 2 });
    }
    from = to;
  }
  return points;
}

function brickRim(kit: MeshKit, root: Object3D): void {
  evenOutlinePoints(outline, 0.9, 0.985).forEach(({ x, z, angle }, j) => {
    const lower = kit.group(root, x, -0.06, z);
    // Lays the brick's long x side along the shore. The angle is negated because a positive turn
    // about y carries +x towards -z, while the shore's angles grow towards +z.
    lower.rotation.y = -angle - Math.PI / 2;
    kit.box(lower, TOY_BRICK_COLORS[j % 4], 0, 0, 0, 0.84, 0.38, 0.52, 0.09);
    // Half a spacing along, so the upper brick bridges the joint between two lower ones.
    const upper = kit.group(lower, 0.45, 0.39);
    // Two colours on, so it differs from both lower bricks under it, which have colours j and j +
    // 1.
    const colour = TOY_BRICK_COLORS[(j + 2) % 4];
    kit.box(upper, colour, 0, 0, 0, 0.84, 0.38, 0.52, 0.09);
    for (const stud of [-0.2, 0.2]) kit.cylinder(upper, colour, stud, 0.22, 0, 0.1, 0.1, 0.08);
  });
}

function letterBlocks(kit: MeshKit, root: Object3D): void {
  const tower = kit.group(root, -5.42, 0.55, -1.2);
  // Each y is the sum of the sizes below: 0.7, then 0.7 + 0.62 = 1.32. The ball on top rests at
  // 1.32 + 0.54 + 0.3 = 2.16.
  for (const { size, colour, turn, y } of [
    { size: 0.7, colour: BLUE, turn: 0.2, y: 0 },
    { size: 0.62, colour: RED, turn: -0.3, y: 0.7 },
    { size: 0.54, colour: YELLOW, turn: 0.45, y: 1.32 },
  ]) {
    const block = kit.group(tower, 0, y + size / 2);
    block.rotation.y = turn;
    kit.box(block, colour, 0, 0, 0, size, size, size, 0.07);
    for (const side of [0, 1]) {
      const face = kit.group(block);
      face.rotation.y = (side * Math.PI) / 2;
      kit.box(face, CREAM, 0, 0, size / 2, 0.68 * size, 0.68 * size, 0.04, 0.02);
      // Rounding keeps the index whole: y = 1.32 gives 13, so the two faces get colours 1 and 2.
      const dot = TOY_BRICK_COLORS[(Math.round(10 * y) + side) % 4];
      kit.sphere(face, dot, 0, 0, size / 2 + 0.02, 0.2 * size, 0.2 * size, 0.02);
    }
  }
  kit.sphere(tower, GREEN, 0, 2.16, 0, 0.3);
}

/** A bouncing ball, which flattens a little when it lands. */
function beachBall(kit: MeshKit, root: Object3D, animate: Animate): void {
  // The outer group moves and flattens, the inner one spins. On a single group the flattening
  // would turn with the ball. At rest the centre is one radius, 0.34, above the grass.
  const squash = kit.group(root, -0.7, 0.89, -0.2);
  const ball = kit.group(squash);
  kit.sphere(ball, RED, 0, 0, 0, 0.34);
  kit.torus(ball, CREAM, 0, 0, 0, 0.315, 0.05);
  kit.torus(ball, BLUE, 0, 0, 0, 0.315, 0.05).rotation.y = Math.PI / 2;
  const update = (time: number) => {
    const height = Math.abs(Math.sin(1.9 * time));
    // Flattens just below a height of 0.25, down to 0.85 on the ground. The sides then widen by 1
    // / sqrt(0.85), about 1.08, which keeps the volume.
    const flat = 1 - 0.6 * Math.max(0, 0.25 - height);
    squash.position.y = 0.89 + 0.75 * height;
    squash.scale.set(1 / Math.sqrt(flat), flat, 1 / Math.sqrt(flat));
    ball.rotation.z = 0.8 * time;
  };
  animate(squash, update, ball);
}

function spinningTop(kit: MeshKit, root: Object3D, animate: Animate): void {
  const top = kit.group(root, 1.25, 0.55, -4.95);
  const body = kit.group(top);
  turned(kit, body, RED, [
    [0.02, 0],
    [0.25, 0.12],
    [0.55, 0.42],
    [0.62, 0.55],
    [0.5, 0.7],
    [0.12, 0.78],
    [0.08, 1.1],
    [0, 1.12],
  ]);
  kit.torus(body, YELLOW, 0, 0.5, 0, 0.6, 0.045).rotation.x = Math.PI / 2;
  kit.torus(body, BLUE, 0, 0.66, 0, 0.53, 0.04).rotation.x = Math.PI / 2;
  const update = (time: number) => {
    body.rotation.y = 3.2 * time;
    // Sine and cosine keep the lean at about 0.08 while its direction circles. The group's origin
    // is the tip, so the top sways about the point it stands on.
    top.rotation.set(0.08 * Math.sin(0.9 * time), 0, 0.08 * Math.cos(0.9 * time));
  };
  animate(top, update, body);
}

function pinwheel(
  kit: MeshKit,
  root: Object3D,
  angle: number,
  height: number,
  colour: number,
  animate: Animate,
): void {
  const distance = 0.86 * outline(angle);
  const stick = kit.group(root, Math.cos(angle) * distance, 0.55, Math.sin(angle) * distance);
  kit.cylinder(stick, CREAM, 0, height / 2, 0, 0.03, 0.035, height);
  const head = kit.group(stick, 0, height);
  head.rotation.y = 0.56;
  const vanes = kit.group(head, 0, 0, 0.06);
  for (let i = 0; i < 4; i++) {
    const vane = kit.group(vanes);
    vane.rotation.z = (i * TAU) / 4;
    const cone = kit.cone(vane, i % 2 ? colour : YELLOW, 0.08, 0.2, 0, 0.15, 0.36);
    // Turns the cone's point down to the hub, at 0.2 - 0.18 = 0.02 from the centre, with the wide
    // end outside.
    cone.rotation.z = Math.PI;
    cone.scale.z = 0.2;
  }
  kit.sphere(vanes, 0xffffff, 0, 0, 0.03, 0.06);
  withoutShadows(vanes);
  animate(vanes, time => {
    vanes.rotation.z = -2.2 * time;
  });
}
