import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { OrchardKind } from '../rules';

const TALL = 0.9;
const WIDE = 1.8;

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
