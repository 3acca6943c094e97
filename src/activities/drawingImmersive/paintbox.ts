// What the child holds: a paint, a tool, a size, or the eraser. A stroke keeps what was chosen when it began.

import { BRUSH_WIDTHS, DRAWING_PALETTE, DRAWING_TOOLS, type PaperPoint, type Stroke } from './rules';

export class Paintbox {
  selected = 1;
  toolIndex = 0;
  sizeIndex = 1;
  erasing = false;

  get color(): number {
    return DRAWING_PALETTE[this.selected];
  }

  get tool() {
    return DRAWING_TOOLS[this.toolIndex];
  }

  get held() {
    return this.erasing ? 'erase' : this.tool;
  }

  takePaint(pot: number): void {
    this.selected = pot;
    this.erasing = false;
  }

  takeTool(index: number): void {
    this.toolIndex = index;
    this.erasing = false;
  }

  changeSize(): void {
    this.sizeIndex = (this.sizeIndex + 1) % BRUSH_WIDTHS.length;
  }

  newStroke(start: PaperPoint): Stroke {
    return { color: this.color, width: BRUSH_WIDTHS[this.sizeIndex], points: [start], tool: this.tool };
  }
}
