// The child's four sheets: the one on the easel, the pictures that hang, and the way back through the last changes.

import {
  copyStrokes,
  type DrawingSheet,
  ERASER_RADIUS,
  fitStrokes,
  isGalleryOutdated,
  loadGallery,
  MOST_STROKES,
  PAPER_ASPECT,
  type PaperPoint,
  type Stroke,
  sanitizeDrawing,
  saveGallery,
  strokeTouches,
} from './rules';

const UNDO_STEPS = 16;

export class Album {
  private gallery = loadGallery();
  private history: Stroke[][] = [];

  /** Brings in what another window has painted meanwhile. */
  refresh(): void {
    if (!isGalleryOutdated()) return;
    this.gallery = loadGallery();
    this.history = [];
  }

  get sheets(): readonly DrawingSheet[] {
    return this.gallery.sheets;
  }

  /** The number of the sheet on the easel. */
  get active(): number {
    return this.gallery.active;
  }

  get sheet(): DrawingSheet {
    return this.sheets[this.active];
  }

  get painted(): boolean {
    return this.sheet.strokes.length > 0;
  }

  get undoSteps(): number {
    return this.history.length;
  }

  get hungPictures(): number {
    return this.sheets.filter(({ hung, strokes }) => hung && strokes.length > 0).length;
  }

  /** Keeps the sheet as it is now for `undo`. */
  remember(): void {
    this.history = [...this.history.slice(1 - UNDO_STEPS), copyStrokes(this.sheet.strokes)];
  }

  /** True when the sheet was full and let its oldest stroke go. */
  add(stroke: Stroke): boolean {
    const { strokes } = this.sheet;
    strokes.push(stroke);
    if (strokes.length <= MOST_STROKES) return false;
    strokes.shift();
    return true;
  }

  /** Rubs out the whole strokes that pass here; false when there are none. */
  erase(point: PaperPoint): boolean {
    const { sheet } = this;
    const left = sheet.strokes.filter(stroke => !strokeTouches(stroke, point, ERASER_RADIUS, PAPER_ASPECT));
    const erased = left.length < sheet.strokes.length;
    sheet.strokes = left;
    return erased;
  }

  /** False when there is nothing to take back. */
  undo(): boolean {
    const before = this.history.pop();
    if (!before) return false;
    this.sheet.strokes = before;
    this.persist();
    return true;
  }

  /** False when the sheet is clean already. */
  clear(): boolean {
    if (!this.painted) return false;
    this.remember();
    this.sheet.strokes = [];
    this.persist();
    return true;
  }

  /** Puts another sheet on the easel; undo never crosses sheets. */
  select(index: number): void {
    this.tidy();
    this.gallery.active = index;
    this.history = [];
    this.persist();
  }

  /** Hangs the picture on the easel. */
  hang(): void {
    this.sheet.hung = true;
    this.persist();
  }

  /** The first clean sheet; once all are painted, the first picture that does not hang yet, or -1. */
  private get nextSheet(): number {
    const clean = this.sheets.findIndex(({ strokes }) => strokes.length === 0);
    return clean < 0 ? this.sheets.findIndex(({ hung }) => !hung) : clean;
  }

  takeNextSheet(): void {
    if (this.nextSheet >= 0) this.select(this.nextSheet);
  }

  /** What the help advises, or which sheet to bring out: a picture that hangs is not to be painted over. */
  get advice(): 'paint' | 'hang' | number {
    if (!this.painted) return 'paint';
    if (!this.sheet.hung) return 'hang';
    return this.nextSheet < 0 ? 'paint' : this.nextSheet;
  }

  persist(): void {
    this.tidy();
    saveGallery(this.gallery);
  }

  /** New paint stays, the oldest goes when the sheet is full, and an emptied picture is taken down. */
  private tidy(): void {
    const { sheet } = this;
    sheet.strokes = sanitizeDrawing(fitStrokes(sheet.strokes));
    if (!this.painted) sheet.hung = false;
  }
}
