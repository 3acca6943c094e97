/** A point of the page, the map or a game, in layout pixels. */
export interface ScreenPoint {
  x: number;
  y: number;
}

/** How far two points are from each other. */
export const apart = (a: ScreenPoint, b: ScreenPoint): number => Math.hypot(a.x - b.x, a.y - b.y);
