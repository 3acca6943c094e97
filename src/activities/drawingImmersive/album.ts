// The child's four sheets: the one on the easel, the pictures that hang, and the way back through the last changes.

import {
  copyStrokes,
  type DrawingSheet,
  fitStrokes,
  loadGallery,
  type Stroke,
  sanitizeDrawing,
  saveGallery,
} from './rules';

const UNDO_STEPS = 16;

export class Album {
  private readonly gallery = loadGallery();
  private history: Stroke[][] = [];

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

  get undoSteps(): number {
    return this.history.length;
  }

  get hungPictures(): number {
    return this.sheets.filter(({ hung, strokes }) => hung && strokes.length > 0).length;
  }

  /** The first sheet that is neither painted nor hung, or -1. */
  get emptySheet(): number {
    return this.sheets.findIndex(({ hung, strokes }) => !hung && strokes.length === 0);
  }

  remember(): void {
    this.history = [...this.history.slice(1 - UNDO_STEPS), copyStrokes(this.sheet.strokes)];
  }

  /** Whether there was anything to take back. */
  undo(): boolean {
    const before = this.history.pop();
    if (before) this.sheet.strokes = before;
    return before !== undefined;
  }

  /** Puts another sheet on the easel; undo never crosses sheets. */
  select(index: number): void {
    this.persist();
    this.gallery.active = index;
    this.history = [];
    this.persist();
  }

  /** Saves; new paint stays, the oldest goes when the sheet is full, and an emptied picture is taken down. */
  persist(): void {
    const { sheet } = this;
    sheet.strokes = sanitizeDrawing(fitStrokes(sheet.strokes));
    if (sheet.strokes.length === 0) sheet.hung = false;
    saveGallery(this.gallery);
  }
}
