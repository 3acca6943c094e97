// Whether a visitor would be seen at a place: on the screen, clear of buttons and controls, with nothing in front of it.

import type { Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { ControlRect } from '../../../../activities/BaseActivity';
import { castAt, type SolidSet } from '../../../../activities/guests/solids';

const { abs } = Math;

/** In layout pixels: what the header and the edges take, and the room between a visitor and a control. */
const EDGE = { side: 16, top: 64, bottom: 20 };
const CONTROL_GAP = 18;

/** A ball in the world, as it shows in the layout. */
export function ballOnScreen({ camera, W, H }: ActivityStage, middle: Vector3, radius: number) {
  const { x, y, z } = middle.clone().project(camera);
  const distance = camera.position.distanceTo(middle);
  const r = (radius * H * camera.projectionMatrix.elements[5]) / (2 * distance);
  return { x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2, r, inFront: z <= 1 };
}

export function placeInView(
  stage: ActivityStage,
  checks: readonly Vector3[],
  radius: number,
  controls: readonly ControlRect[],
  occluders: SolidSet,
): boolean {
  const { camera, W, H } = stage;
  return checks.every(check => {
    const middle = check.clone().setY(check.y + 0.6 * radius);
    const { x, y, r, inFront } = ballOnScreen(stage, middle, radius);
    const shows =
      inFront &&
      x >= r + EDGE.side &&
      x <= W - r - EDGE.side &&
      y >= r + EDGE.top &&
      y <= H - r - EDGE.bottom;
    if (!shows) return false;
    const room = r + CONTROL_GAP;
    const covered = (c: ControlRect) =>
      abs(c.x - x) < c.width / 2 + room && abs(c.y - y) < c.height / 2 + room;
    if (controls.some(covered)) return false;
    const sight = middle.clone().sub(camera.position);
    const reach = sight.length() - 0.5 * radius;
    return castAt(occluders, camera.position, sight.normalize(), reach, camera).length === 0;
  });
}
