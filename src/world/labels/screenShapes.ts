// Boxes and lines on the screen, in layout pixels: whether they meet, and how much of one lies inside the other.

/** A box by its top left corner. */
export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

export type Segment = readonly [x1: number, y1: number, x2: number, y2: number];

/** Whether two boxes overlap, or come nearer to each other than the gap. */
export function overlaps(a: Rect, b: Rect, gap: number): boolean {
  return a.x < b.x + b.w + gap && a.x + a.w + gap > b.x && a.y < b.y + b.h + gap && a.y + a.h + gap > b.y;
}

/** The share of a box that lies under another one, from 0 to 1. */
export function hiddenPart(box: Rect, cover: Rect): number {
  const wide = Math.min(cover.x + cover.w, box.x + box.w) - Math.max(cover.x, box.x);
  const high = Math.min(cover.y + cover.h, box.y + box.h) - Math.max(cover.y, box.y);
  return (Math.max(0, wide) * Math.max(0, high)) / (box.w * box.h);
}

/** How many pixels of a line lie inside a box. */
export function lengthInside([x1, y1, x2, y2]: Segment, { x, y, w, h }: Rect): number {
  const isBeside = Math.max(x1, x2) <= x || Math.min(x1, x2) >= x + w;
  if (isBeside || Math.max(y1, y2) <= y || Math.min(y1, y2) >= y + h) return 0;
  const [width, height] = [x2 - x1 || 1e-9, y2 - y1 || 1e-9];
  // Where the line, from 0 at its start to 1 at its end, passes the box's sides.
  const [left, right] = [(x - x1) / width, (x + w - x1) / width];
  const [top, bottom] = [(y - y1) / height, (y + h - y1) / height];
  const enters = Math.max(0, Math.min(left, right), Math.min(top, bottom));
  const leaves = Math.min(1, Math.max(left, right), Math.max(top, bottom));
  return Math.max(0, leaves - enters) * Math.hypot(width, height);
}

/** Whether two lines really cross; lines that only touch at an end or lie on each other don't. */
export function segmentsCross(a: Segment, b: Segment): boolean {
  // Most lines lie far apart, which is quicker to tell.
  if (isBeside(a, b) || isBeside(b, a)) return false;
  return turn(a, b[0], b[1]) * turn(a, b[2], b[3]) < 0 && turn(b, a[0], a[1]) * turn(b, a[2], a[3]) < 0;
}

/** Whether the first line ends left of the second, or above it. */
const isBeside = (a: Segment, b: Segment) =>
  Math.max(a[0], a[2]) <= Math.min(b[0], b[2]) || Math.max(a[1], a[3]) <= Math.min(b[1], b[3]);

/** On which side of a line a point lies: -1 or 1, and 0 on the line itself. */
const turn = ([px, py, qx, qy]: Segment, x: number, y: number) =>
  Math.sign((qx - px) * (y - py) - (qy - py) * (x - px));
