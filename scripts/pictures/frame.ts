// Frames a picture for a round button: all look equally large, stand in the middle and clear the rim.
import { Resvg } from '@resvg/resvg-js';
import { type Point, sheet } from './paint';

/** The widest a picture may be, and the widest circle it may need, of the 256 of its sheet. */
const WIDEST = 228;
const WIDEST_CIRCLE = 242;
/** Shapes may be drawn this far beyond their sheet. */
const SPARE = 64;
const SIDE = 256 + 2 * SPARE;

/** The outermost covered points of each row. */
function edges(shapes: string): Point[] {
  const { pixels } = new Resvg(sheet(shapes, `${-SPARE} ${-SPARE} ${SIDE} ${SIDE}`), {
    fitTo: { mode: 'width', value: SIDE },
  }).render();
  const points: Point[] = [];
  for (let y = 0; y < SIDE; y += 1) {
    const row = Array.from({ length: SIDE }, (_, x) => pixels[(y * SIDE + x) * 4 + 3] > 127);
    const left = row.indexOf(true);
    if (left >= 0) points.push([left - SPARE, y - SPARE], [row.lastIndexOf(true) + 1 - SPARE, y - SPARE]);
  }
  return points;
}

/** The view box that centres the smallest circle around the shapes. */
export function frame(shapes: string): string {
  const points = edges(shapes);
  let [x, y, radius] = [128, 128, 0];
  // Steps that shrink towards the farthest point settle on the centre of the smallest circle.
  for (let step = 2; step < 1500; step += 1) {
    const distances = points.map(point => Math.hypot(point[0] - x, point[1] - y));
    radius = Math.max(...distances);
    const farthest = points[distances.indexOf(radius)];
    x += (farthest[0] - x) / step;
    y += (farthest[1] - y) / step;
  }
  const extent = [0, 1].map(axis => {
    const along = points.map(point => point[axis]);
    return Math.max(...along) - Math.min(...along);
  });
  const size = 256 * Math.max(Math.max(...extent) / WIDEST, (2 * radius) / WIDEST_CIRCLE);
  return `${x - size / 2} ${y - size / 2} ${size} ${size}`;
}
