// From where an orchard game is seen, and how much of its place: as much as its play takes, and little more.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { OrchardKind } from '../kinds';
import { placeOf } from '../place';

const TALL = 0.9;
const WIDE = 1.8;
/** From here on the sides leave room to come nearer. */
const ROOMY = 1.2;
/** How far off the camera stands on the widest screens, and on others, and how high it aims. */
const NEAR = 10.8;
const USUAL = { distance: 14.2, aim: 2 };

/** Where the camera stands for a shape of screen, which is its width over its height. */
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

/** The camera stays where it stands, and looks at the play. */
export function playView(aspect: number, kind: OrchardKind): PerspectiveView {
  const view = orchardCameraView(aspect, kind);
  if (aspect >= TALL && aspect < ROOMY) return view;
  const [aim, fov] = placeOf(kind).looks[aspect < TALL ? 2 : aspect > WIDE ? 1 : 0];
  const [x, , z] = view.target;
  return { ...view, target: [x, aim, z], fov };
}

/** How far back the ground is that the picture's lower edge shows. */
export function nearestGround({ position, target, fov = 50 }: PerspectiveView): number {
  const [, y, z] = position;
  const down = Math.atan2(y - target[1], z - target[2]) + (fov * Math.PI) / 360;
  return z - y / Math.tan(down);
}
