// Where the caption stands: at its usual place, or else as near to it as it hides nothing that the child must see now.
// Pure, in layout pixels.

import type { ControlRect, ScreenPoint } from './ActivityStage';

const { abs, hypot, max, min } = Math;

const EDGE = 8;
/** How far it keeps away from what it makes room for, and how near that may come before it moves again. */
const CLEAR = { moving: 10, staying: 2 };
/** The places that are tried lie so far apart, and no lower than this part of the screen. */
const STEP = { x: 16, y: 6 };
const LOWEST = 0.6;

/** `present` is where it stands already: there it stays as long as it may. */
export function captionPlace(
  usual: ControlRect,
  room: { width: number; height: number },
  seen: readonly ControlRect[],
  present: ScreenPoint = usual,
): ScreenPoint {
  const { x, y, width, height } = usual;
  const hidden = (place: ScreenPoint, clear: number) =>
    seen.reduce((sum, rect) => sum + overlap(usual, place, rect, clear), 0);
  if (hidden(present, CLEAR.staying) === 0) return present;
  let best = { place: { x, y }, far: 0, hides: hidden(usual, CLEAR.moving) };
  const attempt = (place: ScreenPoint) => {
    const far = hypot(place.x - x, place.y - y);
    if (best.hides === 0 && far >= best.far) return;
    const hides = hidden(place, CLEAR.moving);
    if (hides < best.hides || (hides === best.hides && far < best.far)) best = { place, far, hides };
  };
  for (let top = EDGE; top + height < LOWEST * room.height; top += STEP.y)
    for (let aside = 0; aside <= (room.width - width) / 2 - EDGE; aside += STEP.x)
      for (const side of [-1, 1]) attempt({ x: x + side * aside, y: top + height / 2 });
  return best.place;
}

/** The area in which a thing of this size at this place hides the other. */
function overlap({ width, height }: ControlRect, { x, y }: ScreenPoint, other: ControlRect, clear: number) {
  const along = (from: number, to: number, length: number) => max(0, length / 2 + clear - abs(from - to));
  const shared = min(width, along(x, other.x, width + other.width));
  return shared && shared * min(height, along(y, other.y, height + other.height));
}
