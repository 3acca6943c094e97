// How the clearing is seen in each shape of screen.

import type { PerspectiveView } from '../ActivityStage';

const SHADOW_SPAN = 24;
const SLIM = 0.6;
/** The view for tablets shows all keys from this aspect on. */
const SHOWS_KEYS = 0.65;

/** `aspect` is the width divided by the height. */
export function musicCameraView(aspect: number): PerspectiveView {
  const shadowSpan = SHADOW_SPAN;
  if (aspect < SLIM) return { position: [0.25, 11.8, 28.7], target: [0, 5.3, -2], fov: 53, shadowSpan };
  if (aspect < 1)
    return { position: [0.5, 10.9, 23.3], target: [0, 5, -2], fov: 50, shadowSpan, narrowest: SHOWS_KEYS };
  return { position: [0.6, 9.5, 18.8], target: [0, 4, -1.5], fov: 48, shadowSpan };
}
