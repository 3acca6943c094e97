// The camera of the orchard games. It shows as much as the game needs, and little more.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { OrchardKind } from '../kinds';
import { placeOf } from '../place';

const TALL = 0.9;
const WIDE = 1.8;
/** From this aspect ratio on there is room at the sides, so the camera can look closer. */
const ROOMY = 1.2;
/** The camera's distance on the widest screens; its distance and aim on others. */
const NEAR = 10.8;
const USUAL = { distance: 14.2, aim: 2 };

/** Where the camera stands. `aspect` is the screen's width divided by its height. */
export function orchardCameraView(aspect: number, kind: OrchardKind): PerspectiveView {
  const { distance, aim } = placeOf(kind).camera ?? USUAL;
  return {
    position: [0, aspect < TALL ? 6.2 : 5.4, aspect > WIDE ? NEAR : distance],
    target: [0, aim, -1],
    fov: aspect > WIDE ? 44 : 48,
    far: 140,
    shadowSpan: 18,
  };
}

/** The same camera, but on wide screens aimed at the game and zoomed in. */
export function playView(aspect: number, kind: OrchardKind): PerspectiveView {
  const view = orchardCameraView(aspect, kind);
  if (aspect < ROOMY) return view;
  const [aim, fov] = placeOf(kind).looks[aspect > WIDE ? 1 : 0];
  const [x, , z] = view.target;
  return { ...view, target: [x, aim, z], fov };
}

/** The z of the ground at the picture's lower edge. */
export function nearestGround({ position, target, fov = 50 }: PerspectiveView): number {
  const [, y, z] = position;
  const down = Math.atan2(y - target[1], z - target[2]) + (fov * Math.PI) / 360;
  return z - y / Math.tan(down);
}
