// How a stroke looks: a fat round line, or a row of stamps.

import type { PaperPoint, Stroke } from './rules';

const FLOWER_HEART = '#ffd57c';
const STAMP = { leastHeight: 0.018, perWidth: 1.8 };

/** Paints the stroke over the whole canvas, from one of its points on. */
export function inkStroke(
  ink: CanvasRenderingContext2D,
  { color, width, tool, points }: Stroke,
  first = 0,
): void {
  const { canvas } = ink;
  const thickness = Math.max(1, width * canvas.height);
  const line = points.map(({ x, y }) => ({ x: x * canvas.width, y: y * canvas.height }));
  ink.fillStyle = ink.strokeStyle = `#${color.toString(16).padStart(6, '0')}`;
  if (tool && tool !== 'brush') {
    const size = Math.max(STAMP.leastHeight * canvas.height, STAMP.perWidth * thickness);
    for (const point of line.slice(first)) stamp(ink, tool, point, size);
    return;
  }
  if (first === 0) disc(ink, line[0], thickness / 2);
  // A new point also bends the piece before it.
  const start = Math.max(0, first - 2);
  ink.lineCap = ink.lineJoin = 'round';
  ink.lineWidth = thickness;
  ink.beginPath();
  ink.moveTo(line[start].x, line[start].y);
  for (let end = start + 1; end < line.length; end++) curveTo(ink, line, end);
  ink.stroke();
}

/**
 * Draws the line to its next point as a curve: a slow tablet sees a finger only a few times a second, and a circle
 * should still be round.
 */
function curveTo(ink: CanvasRenderingContext2D, line: readonly PaperPoint[], end: number): void {
  const [from, to] = [line[end - 1], line[end]];
  const [leaving, arriving] = [heading(line, end - 1), heading(line, end)];
  const reach = Math.hypot(to.x - from.x, to.y - from.y) / 3;
  ink.bezierCurveTo(
    from.x + reach * leaving.x,
    from.y + reach * leaving.y,
    to.x - reach * arriving.x,
    to.y - reach * arriving.y,
    to.x,
    to.y,
  );
}

/** The line's direction at one of its points: halfway between the pieces before and after it, but none at a corner. */
function heading(line: readonly PaperPoint[], index: number): PaperPoint {
  const [before, point, after] = [line[index - 1], line[index], line[index + 1]];
  if (!before) return direction(point, after);
  if (!after) return direction(before, point);
  const [into, out] = [direction(before, point), direction(point, after)];
  const bend = Math.min(1, 2 * Math.max(0, into.x * out.x + into.y * out.y)) / 2;
  return { x: bend * (into.x + out.x), y: bend * (into.y + out.y) };
}

function direction(from: PaperPoint, to: PaperPoint): PaperPoint {
  const length = Math.hypot(to.x - from.x, to.y - from.y) || 1;
  return { x: (to.x - from.x) / length, y: (to.y - from.y) / length };
}

function disc(ink: CanvasRenderingContext2D, { x, y }: PaperPoint, radius: number): void {
  ink.beginPath();
  ink.arc(x, y, radius, 0, 2 * Math.PI);
  ink.fill();
}

function stamp(
  ink: CanvasRenderingContext2D,
  tool: Stroke['tool'],
  { x, y }: PaperPoint,
  size: number,
): void {
  const around = (angle: number, distance: number) => ({
    x: x + distance * Math.cos(angle),
    y: y + distance * Math.sin(angle),
  });
  if (tool === 'star') {
    ink.beginPath();
    for (let corner = 0; corner < 10; corner++) {
      const point = around((corner * Math.PI) / 5 - Math.PI / 2, corner % 2 ? 0.43 * size : size);
      ink.lineTo(point.x, point.y);
    }
    ink.fill();
  } else if (tool === 'flower') {
    for (let petal = 0; petal < 5; petal++)
      disc(ink, around((petal * 2 * Math.PI) / 5, 0.6 * size), 0.43 * size);
    const color = ink.fillStyle;
    ink.fillStyle = FLOWER_HEART;
    disc(ink, { x, y }, 0.29 * size);
    ink.fillStyle = color;
  } else {
    disc(ink, { x, y }, 0.45 * size);
    disc(ink, { x: x + 0.7 * size, y: y - 0.7 * size }, 0.2 * size);
  }
}
