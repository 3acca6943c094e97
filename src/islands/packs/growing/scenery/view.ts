// From where an orchard game is seen, and how much of its place: as much as its play takes, and little more.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { OrchardKind } from '../kinds';

const TALL = 0.9;
const WIDE = 1.8;
/** From here on the sides leave room to come nearer. */
const ROOMY = 1.2;

type Look = readonly [aim: number, fov: number];
/** The height that the camera looks at and the degrees that it sees: on wide screens, on the widest, on tall ones. */
const LOOKS: Readonly<Record<OrchardKind, readonly [wide: Look, widest: Look, tall: Look]>> = {
  harvest: [
    [2.5, 33],
    [2.2, 42],
    [2.35, 45],
  ],
  pollinate: [
    [2.4, 33],
    [2.1, 43],
    [2.35, 45],
  ],
  cider: [
    [2.5, 33],
    [2.2, 42],
    [2.35, 45],
  ],
  streams: [
    [1.4, 36],
    [1.1, 45],
    [1.35, 48],
  ],
  nursery: [
    [2.4, 32],
    [2.1, 42],
    [2.35, 45],
  ],
  market: [
    [2.1, 33],
    [1.8, 43],
    [2.35, 47],
  ],
};

/** Where the camera stands for a shape of screen, which is its width over its height. */
export function orchardCameraView(aspect: number, kind: OrchardKind): PerspectiveView {
  const streams = kind === 'streams';
  const distance = aspect > WIDE ? 10.8 : streams ? 13 : 14.2;
  return {
    position: [0, aspect < TALL ? 6.2 : 5.4, distance],
    target: [0, streams ? 1.5 : 2, -1],
    fov: aspect > WIDE ? 44 : 48,
    far: 140,
    shadowSpan: 18,
  };
}

/** The camera stays where it stands, and looks at the play. */
export function playView(aspect: number, kind: OrchardKind): PerspectiveView {
  const view = orchardCameraView(aspect, kind);
  if (aspect >= TALL && aspect < ROOMY) return view;
  const [aim, fov] = LOOKS[kind][aspect < TALL ? 2 : aspect > WIDE ? 1 : 0];
  const [x, , z] = view.target;
  return { ...view, target: [x, aim, z], fov };
}

/** How far back the ground is that the picture's lower edge shows. */
export function nearestGround({ position, target, fov = 50 }: PerspectiveView): number {
  const [, y, z] = position;
  const down = Math.atan2(y - target[1], z - target[2]) + (fov * Math.PI) / 360;
  return z - y / Math.tan(down);
}
