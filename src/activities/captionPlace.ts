// Finds the caption's place: the usual one, or the nearest to it where the caption hides nothing that the child must
// see now. Pure, in layout pixels.

import { apart, type ScreenPoint } from '../core/screenPoint';
import type { ControlRect } from './ActivityStage';

const { abs, max, min } = Math;

const EDGE = 8;
/**
 * The gap that a caption looks for when it moves, and the smaller one at which it need not move yet. It may even reach a
 * little into something before it leaves the upper part.
 */
const CLEAR = { moving: 10, staying: 2, above: -16 };
/** The distances between the places that are tried. */
const STEP = { x: 16, y: 6 };
/** How far down a caption may reach, as a part of the screen's height. */
const LOWEST = 0.6;

/**
 * `present` is where the caption stands now: it stays there as long as it hides nothing. Only a caption that would hide
 * something in the upper part goes down farther, to `lowest`.
 */
export function captionPlace(
  usual: ControlRect,
  room: { width: number; height: number },
  seen: readonly ControlRect[],
  present: ScreenPoint = usual,
  lowest = LOWEST,
): ScreenPoint {
  const { x, y, width, height } = usual;
  const hidden = (place: ScreenPoint, clear: number) =>
    seen.reduce((sum, rect) => sum + overlap(usual, place, rect, clear), 0);
  if (hidden(present, CLEAR.staying) === 0) return present;
  let best = { place: { x, y }, far: 0, hides: hidden(usual, CLEAR.moving) };
  const attempt = (place: ScreenPoint) => {
    const far = apart(place, usual);
    if (best.hides === 0 && far >= best.far) return;
    const hides = hidden(place, CLEAR.moving);
    if (hides < best.hides || (hides === best.hides && far < best.far)) best = { place, far, hides };
  };
  const search = (highest: number, bottom: number) => {
    for (let top = highest; top + height < bottom; top += STEP.y)
      for (let aside = 0; aside <= (room.width - width) / 2 - EDGE; aside += STEP.x)
        for (const side of [-1, 1]) attempt({ x: x + side * aside, y: top + height / 2 });
  };
  const middle = LOWEST * room.height;
  search(EDGE, middle);
  if (hidden(best.place, CLEAR.above) > 0) search(middle - height, lowest * room.height);
  return best.place;
}

/** How much of `other`, with a margin of `clear`, a caption of this size covers at this place. */
function overlap({ width, height }: ControlRect, { x, y }: ScreenPoint, other: ControlRect, clear: number) {
  const along = (from: number, to: number, length: number) => max(0, length / 2 + clear - abs(from - to));
  const shared = min(width, along(x, other.x, width + other.width));
  return shared && shared * min(height, along(y, other.y, height + other.height));
}
