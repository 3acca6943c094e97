// What a painting is made of, the limits that bound it, and how the sheets are kept between visits. Points lie
// on the paper from 0 to 1; widths are fractions of its height.

import { byEntry, byField } from '../../core/joins';
import { fieldsOf, isIndexBelow, SavedRecord } from '../../core/savedRecord';

export const DRAWING_PALETTE = [0x4c496e, 0xf27579, 0xffbc58, 0x6bb99c, 0x65a9d6, 0xa78ad6] as const;
export const DRAWING_TOOLS = ['brush', 'star', 'flower', 'dots'] as const;
export type DrawingTool = (typeof DRAWING_TOOLS)[number];

/** In world units. */
export const PAPER_SIZE = { width: 7.2, height: 5.4 };
export const PAPER_ASPECT = PAPER_SIZE.width / PAPER_SIZE.height;
export const BRUSH_WIDTHS = [0.012, 0.028, 0.05] as const;
export const ERASER_RADIUS = 0.065;
export const SHEETS = 4;

export const MOST_STROKES = 100;
export const MOST_POINTS_A_STROKE = 500;
const MOST_POINTS_A_SHEET = 6000;
const STORED_WIDTH = { least: 0.006, most: 0.08, missing: 0.018 };
const BRUSH_SPACING = 0.003;
const STAMP_SPACING = 0.045;
const STAMP_SPACING_PER_WIDTH = 3.6;

export interface PaperPoint {
  x: number;
  y: number;
}

export interface Stroke {
  color: number;
  width: number;
  points: PaperPoint[];
  /** A stroke without it is painted with the brush. */
  tool?: DrawingTool;
}

export interface DrawingSheet {
  strokes: Stroke[];
  hung: boolean;
}

export interface DrawingGallery {
  sheets: DrawingSheet[];
  /** The sheet on the easel. */
  active: number;
}

function isPaperPoint(value: unknown): value is PaperPoint {
  const { x, y } = fieldsOf<PaperPoint>(value);
  return [x, y].every(part => typeof part === 'number' && part >= 0 && part <= 1);
}

/** A fresh, valid list of strokes from anything that was stored. */
export function sanitizeDrawing(value: unknown): Stroke[] {
  if (!Array.isArray(value)) return [];
  const strokes: Stroke[] = [];
  let budget = MOST_POINTS_A_SHEET;
  for (const entry of value.slice(-MOST_STROKES)) {
    const { color, width, points, tool } = fieldsOf<Stroke>(entry);
    if (!(DRAWING_PALETTE as readonly unknown[]).includes(color) || !Array.isArray(points)) continue;
    const kept = points
      .filter(isPaperPoint)
      .slice(0, Math.min(MOST_POINTS_A_STROKE, budget))
      .map(({ x, y }) => ({ x, y }));
    budget -= kept.length;
    if (kept.length === 0) continue;
    const stroke: Stroke = { color: color as number, width: storedWidth(width), points: kept };
    if ((DRAWING_TOOLS as readonly unknown[]).includes(tool)) stroke.tool = tool as DrawingTool;
    strokes.push(stroke);
  }
  return strokes;
}

function storedWidth(width: unknown): number {
  const { least, most, missing } = STORED_WIDTH;
  return typeof width === 'number' && Number.isFinite(width)
    ? Math.min(most, Math.max(least, width))
    : missing;
}

/** Drops the oldest strokes until the rest keeps within a sheet's limits, so that new paint always stays. */
export function fitStrokes(strokes: readonly Stroke[]): Stroke[] {
  let budget = MOST_POINTS_A_SHEET;
  let first = strokes.length;
  while (first > 0 && strokes.length - first < MOST_STROKES && strokes[first - 1].points.length <= budget) {
    first--;
    budget -= strokes[first].points.length;
  }
  return strokes.slice(first);
}

export function sanitizeGallery(value: unknown): DrawingGallery {
  const { sheets, active } = fieldsOf<DrawingGallery>(value);
  const stored: unknown[] = Array.isArray(sheets) ? sheets : [];
  return {
    sheets: Array.from({ length: SHEETS }, (_, index) => {
      const { strokes, hung } = fieldsOf<DrawingSheet>(stored[index]);
      const painted = sanitizeDrawing(strokes);
      return { strokes: painted, hung: hung === true && painted.length > 0 };
    }),
    active: isIndexBelow(active, SHEETS) ? active : 0,
  };
}

export function copyStrokes(strokes: readonly Stroke[]): Stroke[] {
  return strokes.map(stroke => ({ ...stroke, points: stroke.points.map(point => ({ ...point })) }));
}

/** Whether the stroke passes within the radius of the point; `aspect` stretches x into paper heights. */
export function strokeTouches(stroke: Stroke, point: PaperPoint, radius: number, aspect = 1): boolean {
  const { points } = stroke;
  return points.some((end, index) => {
    const start = points[index - 1] ?? end;
    const along = { x: (end.x - start.x) * aspect, y: end.y - start.y };
    const to = { x: (point.x - start.x) * aspect, y: point.y - start.y };
    const length = along.x ** 2 + along.y ** 2;
    const part = length === 0 ? 0 : Math.min(1, Math.max(0, (to.x * along.x + to.y * along.y) / length));
    return Math.hypot(to.x - along.x * part, to.y - along.y * part) <= radius;
  });
}

/** How far the finger must go before the stroke gets its next point; a stamp prints at each of them. */
export function pointSpacing({ tool, width }: Stroke): number {
  if (!tool || tool === 'brush') return BRUSH_SPACING;
  return Math.max(STAMP_SPACING, STAMP_SPACING_PER_WIDTH * width);
}

export function paperDistance(a: PaperPoint, b: PaperPoint): number {
  return Math.hypot((a.x - b.x) * PAPER_ASPECT, a.y - b.y);
}

/** Keeps what was painted in another window, even on the same sheet. */
const joinSheets = byField({}, byField({ strokes: byEntry(sanitizeDrawing, fitStrokes) }));

/** The single picture that older releases kept. */
const lonePicture = new SavedRecord('quillmere-drawing-v1', { read: sanitizeDrawing });
const keptGallery = new SavedRecord('quillmere-art-gallery-v1', {
  read(stored) {
    const gallery = sanitizeGallery(stored);
    const picture = lonePicture.load();
    if (stored === undefined) gallery.sheets[0].strokes = picture;
    return gallery;
  },
  join: byField({ sheets: joinSheets }),
});

export const loadGallery = () => keptGallery.load();
export const isGalleryOutdated = () => keptGallery.outdated;

export function saveGallery(gallery: DrawingGallery): void {
  keptGallery.save(gallery);
  lonePicture.save(gallery.sheets[gallery.active].strokes);
}
