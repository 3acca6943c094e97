// Painting in the cottage: pick a paint and a tool, paint on the easel with one finger, hang the picture up.
// Three hung pictures earn the sticker. The sheets outlive the visit.

import type { Mesh, Object3D } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { pickText, type TextMap } from '../../i18n';
import type { Point } from '../../world/kit/drawn';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { type Gesture, Hand, type Thing } from '../hand/Hand';
import type { Press } from '../hand/OnePress';
import { PlayTime } from '../kits/PlayTime';
import { Album } from './album';
import { drawingAmbience, drawingCritterSpots } from './critters';
import { Easel } from './easel';
import { Gallery } from './gallery';
import { type DrawingLayout, drawingLayout } from './layout';
import { Paintbox } from './paintbox';
import { makeSizeBeads, makeToolProp, type PropKind } from './props';
import { makeCottageRoom } from './room';
import { copyStrokes, DRAWING_TOOLS } from './rules';
import { BACK_TO_PAINTING, CAPTIONS, type Caption, HINTS } from './texts';

const BACKGROUND = 0xb4dce0;
const PICTURES_FOR_STICKER = 3;
const TOOL_CUE_SECONDS = 2.2;
const HANG_CAPTION_MS = 900;
const PAPER = 'drawing-paper';

/** The paper, or a prop that does something at once. */
interface DrawingControl extends Thing<undefined> {
  action?(): void;
  /** Only a clean tap uses it, since a thumb may come to rest on it. */
  changesPicture?: boolean;
  halo?: Object3D;
  /** Whether the halo shows now. */
  current?(): boolean;
}

export class Drawing extends BaseActivity {
  override readonly playTime = new PlayTime({ needsFocus: false });
  protected override readonly jingleDelay = 600;
  private readonly album = new Album();
  private readonly paintbox = new Paintbox();
  private feedback = 'arrival';

  private easel!: Easel;
  private gallery!: Gallery;
  private things!: DrawingControl[];
  private sizeBeads!: Mesh[];
  private status!: HTMLElement;
  private hand!: Hand<undefined, DrawingControl>;
  private moveCritters!: (step: number) => void;
  private toolCueUntil!: number;

  constructor() {
    super('drawing');
  }

  create(): void {
    this.setup(BACKGROUND);
    this.album.refresh();
    this.toolCueUntil = TOOL_CUE_SECONDS;

    const layout = drawingLayout(this.W, this.H);
    this.stage.setPerspective(layout.camera);
    makeCottageRoom(this.stage, layout.wide);
    this.easel = new Easel(this.stage, layout.easel, this.album, this.paintbox);
    const { paper } = this.easel;
    this.things = [this.thing(PAPER, paper.mesh, { last: true, toy: true, stiff: true })];
    this.makeGallery(layout);
    this.makeTools(layout);
    this.status = this.makeStatus();
    this.hint(HINTS.start);
    this.showAlbum();
    this.easel.syncView();

    this.hand = new Hand<undefined, DrawingControl>(this, {
      things: () => this.things,
      gesture: (thing, press) => (thing.action ? this.pick(thing, press) : this.paint(press)),
      tapped: thing => this.use(thing),
    });
    this.moveCritters = inviteCritters(this, {
      spots: drawingCritterSpots(this.stage),
      ambience: drawingAmbience(this.stage),
      hand: this.hand,
    });
    this.stage.animate((elapsed, step) => this.updateWorld(elapsed, step));
    this.onCleanup(() => {
      this.hand.cancel();
      this.album.persist();
      this.easel.dispose();
      this.gallery.dispose();
    });
  }

  // Building

  private makeGallery(layout: DrawingLayout): void {
    this.gallery = new Gallery(this.stage, layout);
    this.gallery.frames.forEach(({ root }, index) => {
      const action = () => this.selectSheet(index);
      this.things.push(this.thing(`drawing-sheet-${index}`, root, { action, changesPicture: true }));
    });
  }

  private makeTools({ pots, potScale, tools, actions }: DrawingLayout): void {
    const { album, paintbox } = this;
    pots.forEach((position, pot) => {
      const current = () => !paintbox.erasing && paintbox.selected === pot;
      const pick = () => this.selectPaint(pot);
      const prop = this.control(`drawing-color-${pot}`, 'color', position, pick, { current }, pot);
      prop.scale.setScalar(potScale);
    });
    DRAWING_TOOLS.forEach((tool, index) => {
      const current = () => paintbox.held === tool;
      this.control(`drawing-tool-${tool}`, tool, tools[index], () => this.selectTool(index), { current });
    });
    const tray = this.control('drawing-size', 'size', tools[4], () => this.changeSize());
    this.sizeBeads = makeSizeBeads(this.stage, tray);
    const erasing = () => paintbox.erasing;
    const changed = () => album.undoSteps > 0;
    const painted = () => album.painted;
    const changesPicture = true;
    this.control('drawing-erase', 'erase', tools[5], () => this.switchEraser(), { current: erasing });
    this.control('drawing-undo', 'undo', actions[0], () => this.undo(), {
      current: changed,
      changesPicture,
      toy: true,
    });
    this.control('drawing-clear', 'clear', actions[1], () => this.clear(), { changesPicture });
    this.control('drawing-hang', 'hang', actions[2], () => this.hang(), { current: painted, changesPicture });
  }

  /** Makes a prop that can be pressed. Its halo shows while `current` is true. */
  private control(
    id: string,
    kind: PropKind,
    position: Point,
    action: () => void,
    more?: Pick<DrawingControl, 'current' | 'changesPicture' | 'toy'>,
    color?: number,
  ) {
    const { root, halo } = makeToolProp(this.stage, position, kind, color);
    this.things.push(this.thing(id, root, { halo, action, ...more }));
    return root;
  }

  private thing(name: string, object: Object3D, more: Partial<DrawingControl>): DrawingControl {
    return { name, object, means: undefined, button: more.action !== undefined, works: () => true, ...more };
  }

  // The finger

  private paint(press: Press): Gesture {
    this.touchPaper(press.start);
    return this.stroke(press);
  }

  /** Paints and tools are chosen as soon as they are touched, since many children drag them to the paper. */
  private pick(thing: DrawingControl, press: Press): Gesture | undefined {
    if (thing.changesPicture) return;
    const { erasing } = this.paintbox;
    this.use(thing);
    return this.stroke(press, erasing);
  }

  /** A stroke that begins where the finger reaches the paper. `wasErasing`: before the finger came. */
  private stroke(press: Press, wasErasing = this.paintbox.erasing): Gesture {
    const { easel } = this;
    return {
      plays: () => easel.busy,
      move: to => {
        if (easel.busy) return easel.move(to);
        if (easel.paper.pointOnPaper(to)) this.reachPaper(press);
        else if (press.moved) easel.bringTool(to);
      },
      lift: () => this.finish(),
      lose: gaveWay => (gaveWay ? this.takeBack(press, wasErasing) : this.cancel()),
    };
  }

  /** The finger comes from a tool. From now on its touch is for the paper, and so are the pats after it. */
  private reachPaper({ id, last }: Press): void {
    this.pats.setTap(id, { target: PAPER, when: performance.now() });
    this.touchPaper(last);
  }

  private touchPaper(at: ScreenPoint): void {
    // There is nothing to rub out on a clean sheet.
    if (!this.album.painted) this.paintbox.erasing = false;
    this.easel.begin(at);
    counters.action(this.paintbox.erasing ? 'erase' : 'draw');
    this.feedback = this.paintbox.erasing ? 'erasing' : 'painting';
  }

  private use({ name, action }: DrawingControl): void {
    const caption = this.caption(name);
    // Shown for a shorter time, since it covers the picture that now hangs there.
    const shown = name === 'drawing-hang' && this.album.painted ? HANG_CAPTION_MS : undefined;
    if (caption) showActionCaption(caption.text, caption.icon, shown);
    action!();
    this.updateControls();
  }

  protected override captionOf(name: string): string | undefined {
    const caption = this.caption(name);
    return caption && pickText(caption.text);
  }

  /** The words for a control. If it can't be used yet, they tell why. */
  private caption(name: string): Caption | undefined {
    const { album, paintbox } = this;
    if (name === 'drawing-erase' && paintbox.erasing) return BACK_TO_PAINTING;
    if (name === 'drawing-hang' && !album.painted) return { text: HINTS.nothingToHang, icon: 'rub' };
    if (name === 'drawing-undo' && album.undoSteps === 0) return { text: this.nothingToUndo, icon: 'rub' };
    return CAPTIONS.get(name);
  }

  private cancel(): void {
    if (this.easel.busy) this.feedback = 'cancelled';
    this.finish();
  }

  /** Takes back what a finger did that only rested: a palm's paint, or a thumb's choice of the eraser. */
  private takeBack({ isTap }: Press, wasErasing: boolean): void {
    if (!isTap) this.paintbox.erasing &&= wasErasing;
    if (this.easel.busy) this.album.undo();
    this.easel.lift();
    this.showAlbum();
  }

  private finish(): void {
    const { busy } = this.easel;
    const painted = this.easel.lift();
    if (!busy) return;
    if (painted && this.feedback !== 'cancelled') counters.progress();
    this.album.persist();
    this.showAlbum();
  }

  // What the controls do

  private selectPaint(pot: number): void {
    this.paintbox.takePaint(pot);
    this.feedback = 'color';
    playSound('drawing-color', () => playTone(350 + 60 * pot, 0.07), { vary: true, gap: 60 });
  }

  private selectTool(index: number): void {
    this.paintbox.takeTool(index);
    this.feedback = this.paintbox.tool;
  }

  private changeSize(): void {
    this.paintbox.changeSize();
    this.feedback = 'size';
  }

  private switchEraser(): void {
    this.paintbox.erasing = !this.paintbox.erasing;
    this.feedback = 'erase';
  }

  /** What to say if nothing can be undone. A painted sheet may be from an earlier visit, whose strokes stay. */
  private get nothingToUndo(): TextMap {
    return this.album.painted ? HINTS.start : HINTS.nothingToUndo;
  }

  private undo(): void {
    counters.action('undo');
    if (!this.album.undo()) return this.hint(this.nothingToUndo);
    this.feedback = 'undo';
    this.showAlbum();
  }

  private clear(): void {
    counters.action('reset');
    if (!this.album.clear()) return;
    this.feedback = 'clear';
    this.showAlbum();
  }

  /**
   * "Hang your picture up" makes many children tap a frame. So the picture is hung first, and then only a clean sheet takes
   * its place, or they would paint over an older picture.
   */
  private selectSheet(index: number): void {
    const { album } = this;
    if (album.advice === 'hang') {
      this.hang();
      if (album.sheets[index].strokes.length > 0) return;
    }
    album.select(index);
    this.feedback = 'sheet';
    this.showAlbum();
  }

  private hang(): void {
    counters.action('save');
    if (!this.album.painted) {
      this.feedback = 'empty-picture';
      this.paintbox.erasing = false;
      this.toolCueUntil = this.stage.elapsed + TOOL_CUE_SECONDS;
      return this.hint(HINTS.nothingToHang);
    }
    counters.progress();
    this.album.hang();
    this.feedback = 'hung';
    const pictures = this.album.hungPictures;
    playSound('drawing-save', () => playTone(520 + 90 * pictures, 0.16));
    if (pictures >= PICTURES_FOR_STICKER && !this.completed) {
      this.win();
      this.feedback = 'reward';
    }
    this.album.takeNextSheet();
    this.showAlbum();
  }

  // The picture

  /** Shows the sheets as they are now. */
  private showAlbum(): void {
    if (!this.album.painted) this.paintbox.erasing = false;
    this.easel.renderInk();
    this.gallery.updateGallery(this.album);
    this.updateControls();
  }

  private updateControls(): void {
    for (const { current, halo } of this.things) if (current) halo!.visible = current();
    this.sizeBeads.forEach((bead, size) => {
      bead.visible = size === this.paintbox.sizeIndex;
    });
  }

  private updateWorld(elapsed: number, step: number): void {
    this.easel.syncView();
    const lively = !settings.reducedMotion;
    this.moveCritters(step);
    const { painted, sheet } = this.album;
    const toolCue = lively && !painted && !this.easel.busy && elapsed < this.toolCueUntil;
    this.scaleHalos('drawing-tool-', toolCue ? 1 + 0.05 * (1 + Math.sin(5 * elapsed)) : 1);
    const hangCue = lively && painted && !sheet.hung;
    this.scaleHalos('drawing-hang', hangCue ? 1 + 0.055 * Math.sin(2 * elapsed) : 1);
  }

  private scaleHalos(prefix: string, scale: number): void {
    for (const { name, halo } of this.things) if (name.startsWith(prefix)) halo?.scale.setScalar(scale);
  }

  private hint(text: TextMap): void {
    this.status.textContent = pickText(text);
  }

  // For the shell

  override helpMove(): HelpMove {
    const { advice } = this.album;
    if (typeof advice === 'number') return { from: `drawing-sheet-${advice}` };
    if (advice === 'hang' && !this.completed) return { from: 'drawing-hang' };
    return { from: this.easel.paper.projectPaper({ x: 0.5, y: 0.5 }), gesture: 'scrub' };
  }

  protected override instructionFor({ gesture }: HelpMove): string {
    return pickText(gesture === 'scrub' ? HINTS.start : HINTS.nothingToHang);
  }

  override report() {
    const { completed, feedback, album, easel, paintbox, stage } = this;
    const { memory, ...facts } = this.facts();
    const [_paper, ...controls] = this.hand.state();
    return {
      ...facts,
      key: 'drawing',
      completed,
      feedback,
      strokes: copyStrokes(album.sheet.strokes),
      sheets: album.sheets.map(({ hung, strokes }) => ({ hung, strokes: copyStrokes(strokes) })),
      sheetIndex: album.active,
      selected: paintbox.selected,
      tool: paintbox.tool,
      erasing: paintbox.erasing,
      size: paintbox.sizeIndex,
      history: album.undoSteps,
      pointer: easel.busy ? facts.dragOwner : null,
      ...easel.state(),
      controls: controls.map(control => {
        const { name: id, x, y, interactive: enabled } = control;
        return { ...control, id, enabled, proxy: { x, y } };
      }),
      camera: { perspective: true, position: stage.camera.position.toArray() },
      resources: { paintingTextures: 1 + this.gallery.frames.length, ...memory },
    };
  }
}
