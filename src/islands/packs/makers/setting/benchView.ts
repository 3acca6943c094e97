// Where the camera stands at a workshop: as near as possible, with the tools, the controls and the whole work in view
// and room for captions above.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { MakerKind } from '../kinds';
import type { MakerLayout } from '../layout';
import { placeOf } from '../place';

const { atan, atan2, hypot, max, PI, tan } = Math;

const WIDE = 1.3;
const VERY_WIDE = 1.7;
/** In a studio: how far to the side the controls are, as a part of their distance. */
const INDOOR_REACH = 0.56;
/** In a studio: the narrowest view, in degrees. */
const NEAREST = 32;

export function benchView(layout: MakerLayout, kind: MakerKind, aspect: number): PerspectiveView {
  const { camera, outdoor, garden, portrait } = layout;
  const { tall, withoutTools } = placeOf(kind);
  const [x, y, z] = camera.target;
  const look = (up: number, fov = camera.fov): PerspectiveView => ({
    ...camera,
    fov,
    target: [x, y + up, z],
  });
  if (garden && !portrait) return gardenView(layout, kind, aspect);
  if (aspect < WIDE) return look(tall?.rise ?? 0);
  if (!outdoor) return look(0.4, max(NEAREST, (atan(INDOOR_REACH / aspect) * 360) / PI));
  if (withoutTools && aspect > VERY_WIDE) return look(1.4, 34);
  return look(1, 40);
}

/** Where the camera stands in a garden or yard. `least` is its narrowest view in degrees: the place must show, too. */
interface Stand {
  y: number;
  z: number;
  least: number;
}
/** The camera stands low, so that the sky shows, and a little higher for works that lie flat. */
const GARDEN: Stand = { y: 5.2, z: 10.9, least: 36 };
const OVER_BOARDS: Stand = { y: 5.9, z: 10.8, least: 33 };
/** The place of the row of tools; `withoutAny` is for games that only have a button there. */
const TOOLS = { y: 1.1, z: 3.1, withoutAny: 2.2 };
/** The control that stands farthest out beside the work. */
const CONTROL = { x: 5.7, y: 1.5, z: 2.2 };
/** The tools lie this far below the middle of the picture, and the work ends this far above it; 1 is its edge. */
const LOW = 0.78;
const HIGH = 0.62;
const USUAL_TOP = 5.5;

/** Fills the picture: the tools lie at its lower edge, and the work ends just below the captions. */
function gardenView(
  { camera, hero, heroScale }: MakerLayout,
  kind: MakerKind,
  aspect: number,
): PerspectiveView {
  const { flat, withoutTools, scales, top: usualTop = USUAL_TOP } = placeOf(kind);
  // On very wide screens some works are smaller.
  const top = scales ? (usualTop * heroScale) / scales[1] : usualTop;
  const { y, z, least } = flat ? OVER_BOARDS : GARDEN;
  const toTools = atan2(y - TOOLS.y, z - (withoutTools ? TOOLS.withoutAny : TOOLS.z));
  const toTop = atan2(y - top, z - hero[2]);
  const half = max(
    tan((toTools - toTop) / 2) / ((LOW + HIGH) / 2),
    CONTROL.x / aspect / hypot(y - CONTROL.y, z - CONTROL.z),
    tan((least * PI) / 360),
  );
  const down = toTools - atan(LOW * half);
  const [x, , far] = camera.target;
  return {
    ...camera,
    fov: (atan(half) * 360) / PI,
    position: [x, y, z],
    target: [x, y - (z - far) * tan(down), far],
    narrowest: 0,
  };
}
