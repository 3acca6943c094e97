// What an animal keeps clear of on the screen: the edges, the header, the help button and every control.

/** A rectangle of the screen by its centre, in layout pixels. */
export interface ControlRect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where a ball in the world stands on the screen, in layout pixels. */
export interface ScreenSpot {
  x: number;
  y: number;
  visible: boolean;
  radius: number;
}

/** What the header, the help button and the edges take of the screen. */
export const EDGE = { side: 8, top: 72, bottom: 24, corner: 88, control: 4, leastRadius: 14 };

/** Whether a visitor of this margin shows here, clear of the header, the help button and every control. */
export function spotOnScreen(
  { x, y, visible }: Pick<ScreenSpot, 'x' | 'y' | 'visible'>,
  margin: number,
  W: number,
  H: number,
  rects: readonly ControlRect[],
  pad: number,
): boolean {
  if (!visible || !Number.isFinite(x) || !Number.isFinite(y)) return false;
  if (x < margin + EDGE.side || x > W - margin - EDGE.side) return false;
  if (y < margin + EDGE.top || y > H - margin - EDGE.bottom) return false;
  if (x > W - EDGE.corner - margin && y > H - EDGE.corner - margin) return false;
  return !rects.some(rect => insideRect(x, y, rect, margin + pad));
}

/** Controls and the child's own play come first; not a number is never near. */
export function critterTapAllowed(
  overControl: boolean,
  blocked: boolean,
  distance: number,
  reach: number,
): boolean {
  return !overControl && !blocked && distance <= reach;
}

function insideRect(x: number, y: number, rect: ControlRect, padding: number): boolean {
  return (
    Math.abs(x - rect.x) <= rect.width / 2 + padding && Math.abs(y - rect.y) <= rect.height / 2 + padding
  );
}
