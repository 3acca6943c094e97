// The easel, and the one finger that paints or rubs out on its paper.

import type { ScreenPoint } from '../../core/screenPoint';
import type { ActivityStage } from '../ActivityStage';
import type { Album } from './album';
import { HeldTool } from './heldTool';
import type { DrawingLayout } from './layout';
import type { Paintbox } from './paintbox';
import { disposePaintingSurface, drawStrokes, extendStroke, type PaintingSurface } from './paper';
import { PaperView } from './paperView';
import { makeEasel } from './room';
import { MOST_POINTS_A_STROKE, type PaperPoint, paperDistance, pointSpacing, type Stroke } from './rules';

interface PaintingHand {
  screen: ScreenPoint;
  point: PaperPoint;
  /** Null while erasing. */
  stroke: Stroke | null;
}

export class Easel {
  readonly paper: PaperView;
  private readonly surface: PaintingSurface;
  private readonly heldTool: HeldTool;
  private hand: PaintingHand | null = null;

  constructor(
    stage: ActivityStage,
    { x, y, scale }: DrawingLayout['easel'],
    private readonly album: Album,
    private readonly paintbox: Paintbox,
  ) {
    const { root, surface } = makeEasel(stage, x, y);
    root.scale.setScalar(scale);
    this.surface = surface;
    this.paper = new PaperView(stage, surface.mesh);
    this.heldTool = new HeldTool(stage);
  }

  get busy(): boolean {
    return this.hand !== null;
  }

  begin(screen: ScreenPoint): void {
    const point = this.paper.pointOnPaper(screen);
    if (!point) return;
    this.album.remember();
    const stroke = this.paintbox.erasing ? null : this.paintbox.newStroke(point);
    this.hand = { screen, point, stroke };
    this.bringTool(screen);
    if (!stroke) this.erase(point);
    else if (this.album.add(stroke)) this.renderInk();
    else extendStroke(this.surface, stroke);
  }

  /** Shows the tool under the finger, also while the finger is still on its way to the paper. */
  bringTool(screen: ScreenPoint): void {
    this.heldTool.paperGrip(this.surface.mesh);
    this.heldTool.showCursor(this.paintbox, screen);
  }

  /** Returns false if the stroke ends here, because the finger has left the paper or the stroke is long enough. */
  move(screen: ScreenPoint): boolean {
    const { hand } = this;
    const point = this.paper.pointOnPaper(screen);
    if (!hand || !point) return false;
    hand.screen = screen;
    hand.point = point;
    this.heldTool.showCursor(this.paintbox, screen);
    const { stroke } = hand;
    if (!stroke) {
      this.erase(point);
      return true;
    }
    const { points } = stroke;
    if (paperDistance(points[points.length - 1], point) < pointSpacing(stroke)) return true;
    if (points.length === MOST_POINTS_A_STROKE) return false;
    points.push(point);
    extendStroke(this.surface, stroke);
    return true;
  }

  /** Ends the stroke. Returns true if the finger has painted. */
  lift(): boolean {
    const painted = Boolean(this.hand?.stroke);
    this.hand = null;
    this.heldTool.hide();
    return painted;
  }

  renderInk(): void {
    drawStrokes(this.surface, this.album.sheet.strokes);
  }

  /** Call this once a frame. It follows the camera with the paper's bounds and the tool. */
  syncView(): void {
    this.paper.updatePaperBounds();
    const { hand } = this;
    if (!hand) return;
    hand.point = this.paper.pointOnPaper(hand.screen) ?? hand.point;
    this.heldTool.heldPose(hand.screen);
  }

  dispose(): void {
    disposePaintingSurface(this.surface);
  }

  /** For outside inspection. */
  state() {
    const { hand } = this;
    return {
      pointerPoint: hand?.point ?? null,
      pointerScreen: hand?.screen ?? null,
      held: hand && this.heldTool.state(),
      canvas: this.paper.state(),
    };
  }

  private erase(point: PaperPoint): void {
    if (this.album.erase(point)) this.renderInk();
  }
}
