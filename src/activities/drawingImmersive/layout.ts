// Where everything in the painter's room stands on a screen of a given shape, and from where it is seen.

import type { Point } from '../../world/kit/drawn';
import type { PerspectiveView } from '../ActivityStage';
import { SHEETS } from './rules';

const WIDE_ABOVE = 1.25;
const TALL_ABOVE = 1.7;
/**
 * The rows on the table are spread out on screens that are more than this many times as tall as wide. Others show too
 * little of the table.
 */
const SPREAD_ROWS_ABOVE = 2.1;
const FIELD_OF_VIEW = 42;
const SQUARE_EASEL_SCALE = 1.15;
/** The easel leans back by this many radians. */
export const EASEL_LEAN = 0.06;
const POTS = 6;
const TOOLS = 6;
const ACTIONS = 3;
const TABLE_TOP = 3.05;
const WALL_Z = -4.55;

export interface DrawingLayout {
  wide: boolean;
  camera: PerspectiveView;
  easel: { x: number; y: number; scale: number };
  frames: Point[];
  starShelf: Point;
  pots: Point[];
  /** On the wall the pots are larger, since they are seen from farther away than on the table. */
  potScale: number;
  tools: Point[];
  actions: Point[];
}

export function drawingLayout(W: number, H: number): DrawingLayout {
  const aspect = W / H;
  const wide = aspect > WIDE_ABOVE;
  const shownHeight = wide ? Math.max(10.5, 21.8 / aspect) : Math.max(17.5, 9.5 / aspect);
  const distance = shownHeight / (2 * Math.tan((FIELD_OF_VIEW / 2) * (Math.PI / 180)));
  const look = wide ? 5.5 : 6.2;
  const camera: PerspectiveView = {
    fov: FIELD_OF_VIEW,
    far: 160,
    position: [0, look + distance / 4, distance],
    target: [0, look, 0],
    shadowSpan: 24,
    narrowest: 0,
  };
  return { wide, camera, ...(wide ? wideRoom() : uprightRoom(H / W)) };
}

function row(count: number, place: (index: number) => Point): Point[] {
  return Array.from({ length: count }, (_, index) => place(index));
}

function wideRoom(): Omit<DrawingLayout, 'wide' | 'camera'> {
  return {
    easel: { x: -4.2, y: 5.5, scale: 1 },
    frames: row(SHEETS, i => [1.6 + 2.05 * i, 9, WALL_Z]),
    starShelf: [4.65, 10.6, WALL_Z],
    pots: row(POTS, n => [2.15 + 2.3 * (n % 3), n < 3 ? 6.45 : 4.75, -2]),
    potScale: 1.4,
    tools: row(TOOLS, n => [0.95 + 1.45 * n, TABLE_TOP, 0.8]),
    actions: row(ACTIONS, e => [2.6 + 1.9 * e, TABLE_TOP, 4.5]),
  };
}

function uprightRoom(heightToWidth: number): Omit<DrawingLayout, 'wide' | 'camera'> {
  const rows =
    heightToWidth > SPREAD_ROWS_ABOVE
      ? { pots: 4, tools: 7.2, actions: 10.2 }
      : { pots: 2.8, tools: 5.3, actions: 7.7 };
  return {
    easel: { x: 0, y: 7, scale: heightToWidth > TALL_ABOVE ? 1 : SQUARE_EASEL_SCALE },
    frames: row(SHEETS, i => [(i - 1.5) * 2.15, 12, WALL_Z]),
    starShelf: [0, 14.3, WALL_Z],
    pots: row(POTS, n => [(n - 2.5) * 1.12, TABLE_TOP, rows.pots]),
    potScale: 1,
    tools: row(TOOLS, n => [(n - 2.5) * 1.04, TABLE_TOP, rows.tools]),
    actions: row(ACTIONS, e => [(e - 1) * 1.9, TABLE_TOP, rows.actions]),
  };
}
