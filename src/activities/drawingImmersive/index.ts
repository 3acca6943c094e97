// Painting in the cottage: pick a paint and a tool, paint on the easel with one finger, hang the picture up.
// Three hung pictures earn the sticker. The sheets outlive the visit.

import type Phaser from 'phaser';
import type { Mesh } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { pickText, type TextMap, translations } from '../../i18n';
import { type CaptionIcon, showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import type { AmbientSet } from '../critters/ambience';
import { drawingAmbience, drawingCritterSpots } from '../critters/spots';
import { bindCritterTaps, CritterVisits, controlRects } from '../critters/visits';
import { Album } from './album';
import { type DrawingControl, DrawingControls } from './controls';
import { HeldTool } from './heldTool';
import { type DrawingLayout, drawingLayout } from './layout';
import { disposePaintingSurface, drawStrokes, extendStroke, type PaintingSurface } from './paper';
import { PaperView, type ScreenPoint } from './paperView';
import { makeSizeBeads, makeToolProp, type PropKind } from './props';
import {
  type GalleryFrame,
  makeCottageRoom,
  makeEasel,
  makeGalleryFrame,
  makeStarShelf,
  type StarShelf,
} from './room';
import {
  BRUSH_WIDTHS,
  copyStrokes,
  DRAWING_PALETTE,
  DRAWING_TOOLS,
  ERASER_RADIUS,
  MOST_POINTS_A_STROKE,
  MOST_STROKES,
  PAPER_ASPECT,
  type PaperPoint,
  paperDistance,
  pointSpacing,
  type Stroke,
  strokeTouches,
} from './rules';

const BACKGROUND = 0xb4dce0;
const ERASER_COLOR = 0x83b9ae;
const PICTURES_FOR_STICKER = 3;
const TOOL_CUE_SECONDS = 2.2;
const FRAME_ZONE = 48;

const TEXTS = {
  start: translations('activities.drawingImmersive.5312dbab86dc'),
  nothingToUndo: translations('activities.drawingImmersive.b45bd488acc7'),
  nothingToHang: translations('activities.drawingImmersive.03e52ce4753b'),
  brush: translations('activities.drawingImmersive.351724eb0189'),
  star: translations('activities.drawingImmersive.b59b2533f544'),
  flower: translations('activities.drawingImmersive.7b3a9a4cbff3'),
  dots: translations('activities.drawingImmersive.e80561279727'),
  size: translations('activities.drawingImmersive.d34a311a5c4a'),
  erase: translations('activities.drawingImmersive.c8c237f2e362'),
  paint: translations('activities.drawingImmersive.d52560c224b1'),
  undo: translations('activities.drawingImmersive.675036bd3758'),
  clear: translations('activities.drawingImmersive.8e87a13fa70c'),
  hang: translations('activities.drawingImmersive.91ebd033ddaf'),
};

/** The finger that paints. */
interface PaintingHand {
  pointer: number;
  screen: ScreenPoint;
  point: PaperPoint;
  /** Absent while erasing. */
  stroke: Stroke | null;
}

export class Drawing extends BaseActivity {
  private selected = 1;
  private toolIndex = 0;
  private sizeIndex = 1;
  private erasing = false;
  private feedback = 'arrival';
  /** Read from the storage once; a restart keeps the live sheets, also where the storage refuses writes. */
  private readonly album = new Album();

  private hand: PaintingHand | null = null;
  private controls!: DrawingControls;
  private frames: GalleryFrame[] = [];
  private sizeBeads: Mesh[] = [];
  private easel!: PaintingSurface;
  private starShelf!: StarShelf;
  private paper!: PaperView;
  private heldTool!: HeldTool;
  private status!: HTMLElement;
  private elapsed = 0;
  private toolCueUntil = TOOL_CUE_SECONDS;
  private unavailableContexts = new Set<HTMLCanvasElement>();
  private critters!: CritterVisits;
  private ambience!: AmbientSet;

  constructor() {
    super('drawing');
  }

  create(): void {
    const { completed } = this;
    this.setup(BACKGROUND);
    this.completed = completed;
    this.hand = null;
    this.controls = new DrawingControls(this);
    this.elapsed = 0;
    this.toolCueUntil = TOOL_CUE_SECONDS;
    this.unavailableContexts.clear();

    const layout = drawingLayout(this.W, this.H);
    this.stage.setPerspective(layout.camera);
    makeCottageRoom(this.stage, layout.wide);
    const easel = makeEasel(this.stage, layout.easel.x, layout.easel.y);
    easel.root.scale.setScalar(layout.easel.scale);
    this.easel = easel.surface;
    this.paper = new PaperView(this.stage, easel.surface.mesh);
    this.makeGallery(layout);
    this.makeTools(layout);
    this.heldTool = new HeldTool(this.stage);
    this.status = this.makeStatus();

    this.renderInk();
    this.updateControls();
    this.updateGallery();
    this.syncView();
    this.listen();
    this.inviteCritters();
    this.stage.animate((_, step) => this.advance(step));
    this.onCleanup(() => {
      this.finish();
      this.album.persist();
      this.status.remove();
      for (const surface of [this.easel, ...this.frames.map(frame => frame.surface)])
        disposePaintingSurface(surface);
    });
  }

  // Building

  private makeGallery(layout: DrawingLayout): void {
    this.frames = layout.frames.map((position, index) => {
      const frame = makeGalleryFrame(this.stage, position);
      const id = `drawing-sheet-${index}`;
      this.controls.add({ ...frame, id, action: () => this.selectSheet(index) }, FRAME_ZONE);
      return frame;
    });
    this.starShelf = makeStarShelf(this.stage, layout.starShelf);
  }

  private makeTools({ pots, tools, actions }: DrawingLayout): void {
    const prop = (
      id: string,
      kind: PropKind,
      position: [number, number, number],
      action: () => void,
      more: Partial<DrawingControl> = {},
      color = 0,
    ) => this.controls.add({ ...makeToolProp(this.stage, id, position, kind, color), action, ...more });
    const says = (text: TextMap, icon: CaptionIcon = 'tap') => ({ caption: () => ({ text, icon }) });

    pots.forEach((position, pot) => {
      const current = () => !this.erasing && this.selected === pot;
      prop(`drawing-color-${pot}`, 'color', position, () => this.selectPaint(pot), { current }, pot);
    });
    DRAWING_TOOLS.forEach((tool, index) => {
      prop(`drawing-tool-${tool}`, tool, tools[index], () => this.selectTool(index), {
        ...says(TEXTS[tool]),
        current: () => !this.erasing && this.toolIndex === index,
      });
    });
    const tray = prop('drawing-size', 'size', tools[4], () => this.changeSize(), says(TEXTS.size));
    this.sizeBeads = makeSizeBeads(this.stage, tray.root);
    prop('drawing-erase', 'erase', tools[5], () => this.switchEraser(), {
      caption: () => (this.erasing ? { text: TEXTS.paint, icon: 'tap' } : { text: TEXTS.erase, icon: 'rub' }),
      current: () => this.erasing,
    });
    prop('drawing-undo', 'undo', actions[0], () => this.undo(), {
      ...says(TEXTS.undo, 'undo'),
      current: () => this.album.undoSteps > 0,
    });
    prop('drawing-clear', 'clear', actions[1], () => this.clear(), says(TEXTS.clear));
    prop('drawing-hang', 'hang', actions[2], () => this.hang(), {
      ...says(TEXTS.hang),
      current: () => this.album.sheet.strokes.length > 0,
    });
  }

  private makeStatus(): HTMLElement {
    const status = document.createElement('p');
    status.className = 'visually-hidden';
    status.setAttribute('role', 'status');
    status.setAttribute('aria-live', 'polite');
    status.textContent = pickText(TEXTS.start);
    this.game.canvas.parentElement?.append(status);
    return status;
  }

  private listen(): void {
    this.input.on('pointerdown', this.begin, this);
    this.input.on('pointermove', this.move, this);
    this.input.on('pointerup', this.release, this);
    this.input.on('pointerupoutside', this.release, this);

    const cancel = () => this.cancel();
    const listeners = new AbortController();
    const { signal } = listeners;
    this.game.events.on('blur', cancel);
    window.addEventListener('blur', cancel, { signal });
    document.addEventListener('visibilitychange', () => document.hidden && this.cancel(), { signal });
    this.watchContexts(signal);
    this.onCleanup(() => {
      listeners.abort();
      this.game.events.off('blur', cancel);
    });
  }

  /** While a canvas has lost its picture, nobody paints on it. */
  private watchContexts(signal: AbortSignal): void {
    for (const canvas of [this.stage.renderer.domElement, this.game.canvas]) {
      const lost = () => {
        this.unavailableContexts.add(canvas);
        this.cancel();
      };
      canvas.addEventListener('webglcontextlost', lost, { signal });
      canvas.addEventListener('webglcontextrestored', () => this.unavailableContexts.delete(canvas), {
        signal,
      });
    }
  }

  private inviteCritters(): void {
    const host = {
      stage: this.stage,
      W: this.W,
      H: this.H,
      controls: () => {
        const { x, y, width, height } = this.paper.bounds;
        return [...controlRects(this), { x: x + width / 2, y: y + height / 2, width, height }];
      },
      blocked: () => this.hand !== null || this.unavailableContexts.size > 0,
      reducedMotion: () => settings.reducedMotion,
    };
    this.critters = new CritterVisits(host, drawingCritterSpots(this.stage));
    this.ambience = drawingAmbience(this.stage);
    bindCritterTaps(this, this.critters, (x, y) => this.paper.pointOnPaper({ x, y }) !== null);
    this.onCleanup(() => this.critters.dispose());
  }

  // Painting

  private begin(pointer: Phaser.Input.Pointer): void {
    if (this.hand || this.unavailableContexts.size > 0) return;
    const screen = this.scenePoint(pointer);
    const control = this.controls.at(screen);
    if (control) {
      const caption = control.caption?.();
      if (caption) showActionCaption(caption.text, caption.icon);
      control.action();
      this.updateControls();
      return;
    }
    const point = this.paper.pointOnPaper(screen);
    if (!point) return;
    counters.action(this.erasing ? 'erase' : 'draw');
    this.album.remember();
    this.feedback = this.erasing ? 'erasing' : 'painting';
    this.hand = { pointer: pointer.id, screen, point, stroke: null };
    this.heldTool.paperGrip(this.easel.mesh);
    if (this.erasing) this.erase(point);
    else this.hand.stroke = this.startStroke(point);
    this.showCursor();
  }

  private startStroke(point: PaperPoint): Stroke {
    const stroke: Stroke = {
      color: DRAWING_PALETTE[this.selected],
      width: BRUSH_WIDTHS[this.sizeIndex],
      points: [point],
      tool: DRAWING_TOOLS[this.toolIndex],
    };
    const { strokes } = this.album.sheet;
    strokes.push(stroke);
    if (strokes.length > MOST_STROKES) {
      strokes.shift();
      this.renderInk();
    } else {
      extendStroke(this.easel, stroke);
    }
    return stroke;
  }

  private move(pointer: Phaser.Input.Pointer): void {
    const { hand } = this;
    if (!hand || pointer.id !== hand.pointer || !pointer.isDown) return;
    hand.screen = this.scenePoint(pointer);
    const point = this.paper.pointOnPaper(hand.screen);
    if (!point) return this.finish();
    hand.point = point;
    this.showCursor();
    const { stroke } = hand;
    if (!stroke) return this.erase(point);
    if (paperDistance(stroke.points[stroke.points.length - 1], point) < pointSpacing(stroke)) return;
    if (stroke.points.length === MOST_POINTS_A_STROKE) return this.finish();
    stroke.points.push(point);
    extendStroke(this.easel, stroke);
  }

  private release(pointer: Phaser.Input.Pointer): void {
    if (pointer.id !== this.hand?.pointer) return;
    if (pointer.wasCanceled) this.feedback = 'cancelled';
    this.finish();
  }

  private cancel(): void {
    if (!this.hand) return;
    this.feedback = 'cancelled';
    this.finish();
  }

  private finish(): void {
    if (!this.hand) return;
    if (this.hand.stroke && this.feedback !== 'cancelled') counters.progress();
    this.hand = null;
    this.heldTool.hide();
    this.album.persist();
    // A full sheet has let its oldest strokes go.
    this.renderInk();
    this.updateGallery();
    this.updateControls();
  }

  private erase(point: PaperPoint): void {
    const left = this.album.sheet.strokes.filter(
      stroke => !strokeTouches(stroke, point, ERASER_RADIUS, PAPER_ASPECT),
    );
    if (left.length === this.album.sheet.strokes.length) return;
    this.album.sheet.strokes = left;
    this.renderInk();
  }

  // Controls

  private selectPaint(pot: number): void {
    this.selected = pot;
    this.erasing = false;
    this.feedback = 'color';
    playSound('drawing-color', () => playTone(350 + 60 * pot, 0.07), { vary: true, gap: 60 });
  }

  private selectTool(index: number): void {
    this.toolIndex = index;
    this.erasing = false;
    this.feedback = DRAWING_TOOLS[index];
  }

  private changeSize(): void {
    this.sizeIndex = (this.sizeIndex + 1) % BRUSH_WIDTHS.length;
    this.feedback = 'size';
  }

  private switchEraser(): void {
    this.erasing = !this.erasing;
    this.feedback = 'erase';
  }

  private undo(): void {
    counters.action('undo');
    if (!this.album.undo()) return this.hint(TEXTS.nothingToUndo);
    this.feedback = 'undo';
    this.showChange();
  }

  private clear(): void {
    counters.action('reset');
    if (this.album.sheet.strokes.length === 0) return;
    this.album.remember();
    this.feedback = 'clear';
    this.album.sheet.strokes = [];
    this.showChange();
  }

  private showChange(): void {
    this.album.persist();
    this.renderInk();
    this.updateGallery();
  }

  private selectSheet(index: number): void {
    this.album.select(index);
    this.feedback = 'sheet';
    this.renderInk();
    this.updateGallery();
    this.updateControls();
  }

  private hang(): void {
    counters.action('save');
    if (this.album.sheet.strokes.length === 0) {
      this.feedback = 'empty-picture';
      this.erasing = false;
      this.toolCueUntil = this.elapsed + TOOL_CUE_SECONDS;
      this.hint(TEXTS.nothingToHang);
      return;
    }
    counters.progress();
    this.album.sheet.hung = true;
    this.album.persist();
    this.updateGallery();
    this.feedback = 'hung';
    const pictures = this.album.hungPictures;
    playSound('drawing-save', () => playTone(520 + 90 * pictures, 0.16));
    if (pictures >= PICTURES_FOR_STICKER && !this.completed) {
      this.win('drawing');
      this.feedback = 'reward';
    }
    const { feedback } = this;
    const { emptySheet } = this.album;
    if (emptySheet >= 0) this.selectSheet(emptySheet);
    this.feedback = feedback;
  }

  // The picture

  private renderInk(): void {
    drawStrokes(this.easel, this.album.sheet.strokes);
  }

  private updateGallery(): void {
    this.frames.forEach((frame, index) => {
      const { hung, strokes } = this.album.sheets[index];
      drawStrokes(frame.surface, hung ? strokes : []);
      frame.halo.visible = index === this.album.active;
      frame.setHung(hung);
    });
    this.starShelf.light(this.album.hungPictures);
  }

  private updateControls(): void {
    this.controls.updateHalos();
    this.sizeBeads.forEach((bead, index) => {
      bead.visible = index === this.sizeIndex;
    });
    this.heldTool.choose(this.erasing ? 'erase' : DRAWING_TOOLS[this.toolIndex], this.sizeIndex);
  }

  private advance(step: number): void {
    this.syncView();
    this.elapsed += step;
    const lively = !settings.reducedMotion;
    this.critters.update(step);
    this.ambience.update(step, !lively);
    const { strokes, hung } = this.album.sheet;
    const toolCue = lively && strokes.length === 0 && !this.hand && this.elapsed < this.toolCueUntil;
    this.controls.scaleHalos('drawing-tool-', toolCue ? 1 + 0.05 * (1 + Math.sin(5 * this.elapsed)) : 1);
    const hangCue = lively && strokes.length > 0 && !hung;
    this.controls.scaleHalos('drawing-hang', hangCue ? 1 + 0.055 * Math.sin(2 * this.elapsed) : 1);
  }

  /** Keeps zones, paper and the held tool where the camera shows them. */
  private syncView(): void {
    this.controls.follow();
    this.paper.updateBounds();
    if (!this.hand) return;
    this.hand.point = this.paper.pointOnPaper(this.hand.screen) ?? this.hand.point;
    this.heldTool.heldPose(this.hand.screen);
  }

  private showCursor(): void {
    if (!this.hand) return;
    this.heldTool.show(this.erasing ? ERASER_COLOR : DRAWING_PALETTE[this.selected], this.hand.screen);
  }

  private scenePoint(pointer: Phaser.Input.Pointer): ScreenPoint {
    const { x, y } = this.cameras.main.getWorldPoint(pointer.x, pointer.y);
    return { x, y };
  }

  private hint(text: TextMap): void {
    this.status.textContent = pickText(text);
  }

  // For the shell

  override helpMove(): HelpMove {
    const { strokes, hung } = this.album.sheet;
    if (this.completed || strokes.length === 0 || hung) {
      return { from: this.paper.project({ x: 0.5, y: 0.5 }), gesture: 'scrub' };
    }
    return { from: 'drawing-hang' };
  }

  override getState() {
    const { W, H, completed, feedback, selected, erasing, hand } = this;
    const { info } = this.stage.renderer;
    return {
      key: 'drawing',
      W,
      H,
      completed,
      feedback,
      strokes: copyStrokes(this.album.sheet.strokes),
      sheets: this.album.sheets.map(({ hung, strokes }) => ({ hung, strokes: copyStrokes(strokes) })),
      sheetIndex: this.album.active,
      selected,
      tool: DRAWING_TOOLS[this.toolIndex],
      erasing,
      size: this.sizeIndex,
      history: this.album.undoSteps,
      pointer: hand?.pointer ?? null,
      pointerPoint: hand?.point ?? null,
      pointerScreen: hand?.screen ?? null,
      held: hand && this.heldTool.state(),
      controls: this.controls.state(),
      canvas: this.paper.state(),
      camera: { perspective: true, position: this.stage.camera.position.toArray() },
      resources: {
        paintingTextures: 1 + this.frames.length,
        geometries: info.memory.geometries,
        textures: info.memory.textures,
      },
    };
  }
}
