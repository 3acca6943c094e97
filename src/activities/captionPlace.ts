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
  const hidden = ({ x, y }: ScreenPoint, clear: number) =>
    seen.reduce((sum, rect) => sum + overlap({ ...usual, x, y }, rect, clear), 0);
  if (hidden(present, CLEAR.staying) === 0) return present;
  const { x, y, width, height } = usual;
  const tried: ScreenPoint[] = [{ x, y }];
  for (let top = EDGE; top + height < LOWEST * room.height; top += STEP.y)
    for (let aside = 0; aside <= (room.width - width) / 2 - EDGE; aside += STEP.x)
      for (const side of [-1, 1]) tried.push({ x: x + side * aside, y: top + height / 2 });
  const far = (place: ScreenPoint) => hypot(place.x - x, place.y - y);
  return tried
    .map(place => ({ place, hides: hidden(place, CLEAR.moving) }))
    .reduce((best, next) =>
      next.hides < best.hides || (next.hides === best.hides && far(next.place) < far(best.place))
        ? next
        : best,
    ).place;
}

/** The area in which one hides the other. */
function overlap(one: ControlRect, other: ControlRect, clear: number): number {
  const along = (from: number, to: number, length: number) => max(0, length / 2 + clear - abs(from - to));
  return (
    min(one.width, along(one.x, other.x, one.width + other.width)) *
    min(one.height, along(one.y, other.y, one.height + other.height))
  );
}
