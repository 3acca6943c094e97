// How near a workshop is looked at, as far as what lies on the bench, the controls beside the work and the captions
// above it leave room.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { MakerKind } from '../kinds';
import type { MakerLayout } from '../layout';
import { placeOf } from '../place';

const { atan, atan2, hypot, max, PI, tan } = Math;

const WIDE = 1.3;
const VERY_WIDE = 1.7;
/** Indoors the controls beside the work reach so far to the side, as a part of their distance; and the smallest angle. */
const INDOOR_REACH = 0.56;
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

/** Where the camera stands in the gardens, and its narrowest view: around the work something of the place remains. */
interface Stand {
  y: number;
  z: number;
  least: number;
}
/** Low, so that the sky shows, and a little higher over works that lie flat. */
const GARDEN: Stand = { y: 5.2, z: 10.9, least: 36 };
const OVER_BOARDS: Stand = { y: 5.9, z: 10.8, least: 33 };
/** The row of tools, or in the marbles' run the button alone; and what stands farthest out beside the work. */
const TOOLS = { y: 1.1, z: 3.1, withoutAny: 2.2 };
const CONTROL = { x: 5.7, y: 1.5, z: 2.2 };
/** As parts of half the picture, from its middle: where the tools lie below it, and where the work ends above. */
const LOW = 0.78;
const HIGH = 0.62;
const USUAL_TOP = 5.5;

/** The tools lie at the lower edge, the work ends under the captions, and what lies between fills the screen. */
function gardenView({ camera, hero }: MakerLayout, kind: MakerKind, aspect: number): PerspectiveView {
  const { flat, withoutTools, top = USUAL_TOP } = placeOf(kind);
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
  };
}
