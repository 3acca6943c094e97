// The child's four sheets: the one on the easel, the pictures that hang, and the last changes for undo.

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

  /** Returns true if the sheet was full and lost its oldest stroke. */
  add(stroke: Stroke): boolean {
    const { strokes } = this.sheet;
    strokes.push(stroke);
    if (strokes.length <= MOST_STROKES) return false;
    strokes.shift();
    return true;
  }

  /** Rubs out every stroke that passes this point, as a whole. Returns false if there is none. */
  erase(point: PaperPoint): boolean {
    const { sheet } = this;
    const left = sheet.strokes.filter(stroke => !strokeTouches(stroke, point, ERASER_RADIUS, PAPER_ASPECT));
    const erased = left.length < sheet.strokes.length;
    sheet.strokes = left;
    return erased;
  }

  /** Returns false if there is nothing to undo. */
  undo(): boolean {
    const before = this.history.pop();
    if (!before) return false;
    this.sheet.strokes = before;
    this.persist();
    return true;
  }

  /** Returns false if the sheet is clean already. */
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

  /**
   * What the child should do next. A number is the sheet to put on the easel: a picture that hangs shouldn't be painted
   * over.
   */
  get advice(): 'paint' | 'hang' | number {
    if (!this.painted) return 'paint';
    if (!this.sheet.hung) return 'hang';
    return this.nextSheet < 0 ? 'paint' : this.nextSheet;
  }

  persist(): void {
    this.tidy();
    saveGallery(this.gallery);
  }

  /**
   * Keeps the sheet within its limits, by dropping the oldest strokes, and takes down a picture that has become empty.
   */
  private tidy(): void {
    const { sheet } = this;
    sheet.strokes = sanitizeDrawing(fitStrokes(sheet.strokes));
    if (!this.painted) sheet.hung = false;
  }
}
