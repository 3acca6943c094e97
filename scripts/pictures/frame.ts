// Fits a picture into a round button, so that all pictures look equally large, are centred and don't touch the rim.
import { Resvg } from '@resvg/resvg-js';
import { type Point, sheet } from './paint';

/** The greatest width of a picture, and of the circle around it. Its sheet is 256 wide. */
const WIDEST = 228;
const WIDEST_CIRCLE = 242;
/** How far shapes may reach beyond their sheet. */
const SPARE = 64;
const SIDE = 256 + 2 * SPARE;

/** The leftmost and rightmost painted points of each row. */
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
  // Finds the centre of the smallest circle by ever smaller steps towards the farthest point.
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
