// The base of every activity: the scene's size, a 3D stage under the 2D scene, the cleanup at its end, a few 2D
// helpers, and the one way to win the sticker. The play itself belongs to the activities.
//
// A turned tablet or a change of language runs `create` again on the same object. In every scene it makes the fields
// anew that are declared with `!`. All others keep their values, unless `create` sets them.

import { type GameObjects, type Input, Scene, type Types } from 'phaser';
import type { Object3D } from 'three';
import type { ActivityId } from '../core/activityIds';
import { counters } from '../core/counters';
import type { HelpMove, HelpTarget } from '../core/gameHelp';
import { HELP_GOALS } from '../core/helpGuides';
import { Pats } from '../core/Pats';
import type { ScreenPoint } from '../core/screenPoint';
import { grantSticker, secureSticker, settings } from '../core/settings';
import { playRewardChime, playSound, playTapSound, type StopSound, silently } from '../core/sound';
import { pickText, type TextMap, translations } from '../i18n';
import { ActivityStage, type ControlRect } from './ActivityStage';
import { keepCaptionClear, showActionCaption } from './actionCaption';
import { type CleanupRegistry, cleanupRegistry } from './cleanupRegistry';
import type { Touchables } from './hand/Touchables';
import { fitsCanvas } from './kits/focus';
import { PlayTime } from './kits/PlayTime';
import { mustBeSeen } from './mustBeSeen';
import { PagePresses } from './PagePresses';

const EXTRA_POINTERS = 3;
const TEXT_MARGIN = 40;
const PRESS = { scale: 0.94, ms: 80 };
const CONFETTI = { reach: 85, smallest: 4, largest: 9, ms: 550, calmMs: 150 };
const GOLD = 0xffd36c;
/** How long a refused child isn't told again what the whole game is about. */
const GOAL_PAUSE_MS = 60_000;
/** After a longer frame, animations of the 2D library go on as if it had lasted no longer. */
const LONGEST_FRAME_MS = 250;

export abstract class BaseActivity extends Scene {
  /** Whether the child has the sticker for this end of the game. A game that can be won again resets it. */
  completed = false;
  /** How long the reward's jingle waits for the sound of the winning move, in ms. */
  protected readonly jingleDelay: number = 0;
  readonly playTime = new PlayTime();
  /** Tells which touches are pats. It outlives a restart, as the finger does. */
  readonly pats = new Pats();
  /** The scene's size in layout pixels. `setup` sets it. */
  W = 1000;
  H = 700;
  stage!: ActivityStage;
  cleanup!: CleanupRegistry;
  /** The things that the child can touch; set by the scene's `Hand`. */
  touchables?: Pick<
    Touchables<unknown>,
    'at' | 'current' | 'inHand' | 'seen' | 'targets' | 'thing' | 'helpJiggle'
  >;
  private pagePresses!: PagePresses;
  private labels!: GameObjects.Text[];
  private stopJingle?: StopSound;
  private goalToldAt = Number.NEGATIVE_INFINITY;

  /** `id` names both the scene and its sticker. */
  constructor(readonly id: ActivityId) {
    super(id);
  }

  /** A plain record of the game for tests and inspection. It tells where each thing is drawn now. */
  getState(): ReturnType<this['report']> {
    return this.stage.asDrawn(() => structuredClone(this.report())) as ReturnType<this['report']>;
  }

  /** What a game tells of itself in `getState`. */
  abstract report(): object;

  /** What `report` tells in every game. */
  protected facts() {
    const { W, H, stage, playTime, touchables } = this;
    const { geometries, textures } = stage.renderer.info.memory;
    return {
      W,
      H,
      perspective: 'isPerspectiveCamera' in stage.camera,
      memory: { geometries, textures },
      unavailable: playTime.paused,
      ...playTime.causes,
      layoutReady: fitsCanvas(this),
      dragOwner: touchables?.current?.id ?? null,
      nativeOwner: this.pagePresses.owner,
      cancellations: this.pagePresses.cancellations,
    };
  }

  helpMove?(): HelpMove | null | undefined;

  /**
   * The words that a waiting child hears about the next move: those of the thing to press or, failing that, of its
   * goal, or else what the game asks for. They never depend on what was said before, as the status line does.
   */
  helpSays(move: HelpMove): string | undefined {
    const { from, to } = move;
    const [chosen, ...places] = this.touchables?.inHand ?? [];
    // After a tap has chosen a thing, the next move starts at its goal. The chosen thing's words still come first.
    const brings = places.some(({ name }) => name === from) && chosen.name;
    const captions = [brings, from, to].map(thing =>
      typeof thing === 'string' ? this.captionOf(thing) : undefined,
    );
    return captions.find(Boolean) ?? this.instructionFor(move);
  }

  /**
   * Answers a move that was wrong or came too early with the words for the next one, or for the one that must come first.
   * Those of what was pressed would only ask for the same again. Don't call it while a tune plays.
   */
  protected tellNext(move = this.helpMove?.()): void {
    const words = move && this.helpSays(move);
    if (words) this.answerInWords(words);
  }

  /** Says what was wrong or missing. What the whole game is about is told only from time to time: it is long. */
  protected answerInWords(words: string): void {
    if (words === this.wholeGoal) {
      const now = performance.now();
      if (now - this.goalToldAt < GOAL_PAUSE_MS) return;
      this.goalToldAt = now;
    }
    showActionCaption(words);
  }

  /** The sentence for the whole game, if that is all that can be said of many moves. */
  protected get wholeGoal(): string | undefined {
    return undefined;
  }

  /** What the game is about, in the sentence that the help shows. */
  protected get goalInWords(): string {
    return this.words(translations(HELP_GOALS.get(this.id)!) as TextMap);
  }

  /** The words that a press on this thing shows and speaks. */
  protected captionOf(_thing: string): string | undefined {
    return undefined;
  }

  /** What the game asks for in its present state. */
  protected instructionFor(_move: HelpMove): string | undefined {
    return undefined;
  }

  /** Things that tell the child what is wanted, and for whom, such as an order. Captions never cover them. */
  get signs(): readonly Object3D[] {
    return [];
  }

  /** The things that the child can use now, and where they are seen. */
  helpTargets(): HelpTarget[] | undefined {
    return this.touchables?.targets();
  }

  /** Makes things wriggle for the help: the next ones the most. */
  helpWobble(names: readonly string[], nextNames?: readonly string[]): void {
    this.touchables?.helpJiggle.want(names, nextNames);
  }

  /**
   * Whether the child has done all that the sticker takes, and only a show is left before `win`. A child who leaves now
   * has won. Games that save their finished work leave this false: they play the show when they are opened again. It is
   * asked in every frame.
   */
  protected get won(): boolean {
    return false;
  }

  onCleanup(teardown: () => void): void {
    this.cleanup.add(teardown);
  }

  /** Call this first in `create`. */
  setup(background = 0xfff9ed): void {
    this.cleanup = cleanupRegistry(this.events);
    const { canvas } = this.game;
    this.measure();
    this.labels = [];
    this.cameras.main.setBackgroundColor('rgba(0,0,0,0)');
    this.input.addPointer(EXTRA_POINTERS);
    // The library times its animations by the device's clock: if that is set back, confetti would hang in the air.
    this.tweens.getDelta = () => Math.min(this.game.loop.rawDelta, LONGEST_FRAME_MS);
    const shell = canvas.closest<HTMLElement>('#activity-shell');
    if (shell) shell.style.background = `#${background.toString(16).padStart(6, '0')}`;

    const parent = canvas.parentElement;
    if (!parent) throw new Error('The game has no place on the page');
    const stage = new ActivityStage(
      this.W,
      this.H,
      parent,
      background,
      () => settings.lookAround && !settings.reducedMotion,
    );
    this.stage = stage;
    const render = (_time: number, step: number) => {
      stage.render(step);
      // The page may end while the last show still plays.
      if (!this.completed && this.won) secureSticker(this.id);
    };
    this.events.on('postupdate', render);
    this.observeGameplayInput();
    this.watchPats();
    this.pagePresses = new PagePresses(this);
    this.onCleanup(() => {
      this.events.off('postupdate', render);
      this.stopJingle?.();
      stage.dispose();
      this.input.removeAllListeners();
    });
    this.playTime.watch(this);
    this.onCleanup(keepCaptionClear(() => this.mustBeSeen()));
  }

  /** How many pixels of the canvas make one layout pixel. */
  private get density(): number {
    return Number(this.registry.get('pixelDensity')) || 1;
  }

  /** Takes the scene's size from its canvas. */
  private measure(): void {
    const { density } = this;
    const { width, height } = this.game.canvas;
    this.W = width / density;
    this.H = height / density;
    this.cameras.main.setZoom(density).centerOn(this.W / 2, this.H / 2);
  }

  /** Draws as finely as the window's new screen can show. The layout stays as it is, and the child plays on. */
  sharpen(): void {
    this.measure();
    this.stage.sharpen();
    for (const label of this.labels) if (label.scene) label.setResolution(this.density);
  }

  /** The child leaves the game. */
  leave(): void {
    try {
      // The cleanup comes first: moves that are still in flight count now, without a sound, and may win the game.
      silently(() => this.cleanup?.dispose());
    } finally {
      if (this.won && !this.completed) {
        this.completed = true;
        grantSticker(this.id);
      }
    }
  }

  /** Runs `create` again on this object; see the top of this file. */
  restart(): void {
    try {
      // At once, while the scene's 2D objects still exist: the 2D library restarts it only on its next frame.
      this.cleanup.dispose();
    } catch (error) {
      console.error(error);
    }
    this.scene.restart();
  }

  /** The parts of the screen that captions must not cover now. */
  mustBeSeen(): readonly ControlRect[] {
    return mustBeSeen(this);
  }

  /** Where the shell's buttons lie over the game: controls keep clear of them. */
  cornerButtons(): ControlRect[] {
    const canvas = this.game.canvas.getBoundingClientRect();
    return [...document.querySelectorAll('#game-header button, #game-help')].map(button => {
      const { left, top, width, height } = button.getBoundingClientRect();
      return { x: left - canvas.left + width / 2, y: top - canvas.top + height / 2, width, height };
    });
  }

  /** Counts the child's touches for the gameplay counters, and stops their clock while a canvas can't draw. */
  observeGameplayInput(): void {
    counters.start();
    const listens = () => this.input.enabled && this.game.input.enabled && !document.hidden;
    const count = (gesture: boolean) => (pointer: { isDown: boolean }) => {
      if (listens() && pointer.isDown) counters.input(gesture);
    };
    const onDown = count(true);
    const onMove = count(false);
    this.input.on('pointerdown', onDown);
    this.input.on('pointermove', onMove);

    const lost = new Set<EventTarget>();
    const onLost = ({ target }: Event) => {
      lost.add(target as EventTarget);
      counters.pause('graphics', true);
    };
    const onRestored = ({ target }: Event) => {
      lost.delete(target as EventTarget);
      if (lost.size === 0) counters.pause('graphics', false);
    };
    const canvases = [this.game.canvas, this.stage.renderer.domElement];
    for (const canvas of canvases) {
      canvas.addEventListener('webglcontextlost', onLost);
      canvas.addEventListener('webglcontextrestored', onRestored);
    }
    this.onCleanup(() => {
      this.input.off('pointerdown', onDown);
      this.input.off('pointermove', onMove);
      for (const canvas of canvases) {
        canvas.removeEventListener('webglcontextlost', onLost);
        canvas.removeEventListener('webglcontextrestored', onRestored);
      }
      counters.pause('graphics', false);
    });
  }

  /** Listens before any game does, so that the game can ask whether a touch is a pat. */
  private watchPats(): void {
    const { input, pats } = this;
    const up = (pointer: Input.Pointer) => {
      pats.up(pointer.id, this.scenePoint(pointer), pointer.upTime);
      if (pointer.wasCanceled) pats.forgetTap(pointer.id);
    };
    input.on('pointerdown', (pointer: Input.Pointer) => {
      const at = this.scenePoint(pointer);
      pats.down(pointer.id, at, pointer.downTime, this.touchables?.at(at)?.name);
    });
    input.on('pointermove', (pointer: Input.Pointer) => {
      if (pointer.isDown) pats.move(pointer.id, this.scenePoint(pointer), pointer.moveTime);
    });
    input.on('pointerup', up);
    input.on('pointerupoutside', up);
  }

  /** A press that is for none of the game's things; a guest may be there. Called by the hand, never in a pause. */
  pressBeside(_at: ScreenPoint): void {}

  /** A hidden paragraph; screen readers say what is written into it. */
  makeStatus(): HTMLElement {
    const status = document.createElement('p');
    status.className = 'visually-hidden';
    status.setAttribute('role', 'status');
    status.setAttribute('aria-live', 'polite');
    this.game.canvas.parentElement?.append(status);
    this.onCleanup(() => status.remove());
    return status;
  }

  /** What a screen reader says of the game's picture. */
  describe(text: string): void {
    const { canvas } = this.game;
    canvas.setAttribute('role', 'img');
    canvas.ariaLabel = text;
  }

  scenePoint(pointer: Input.Pointer): ScreenPoint {
    const { x, y } = this.cameras.main.getWorldPoint(pointer.x, pointer.y);
    return { x, y };
  }

  words<T = string>(texts: TextMap<T>): T {
    return pickText(texts);
  }

  /** A centred bold text. */
  label(x: number, y: number, text: string, size = 24, colour = '#36504c'): GameObjects.Text {
    const family = getComputedStyle(document.documentElement).getPropertyValue('--reading-font').trim();
    const label = this.add.text(x, y, text, {
      fontFamily: family || 'Nunito, sans-serif',
      fontSize: `${size}px`,
      fontStyle: 'bold',
      color: colour,
      align: 'center',
      rtl: document.documentElement.dir === 'rtl',
      resolution: this.density,
      wordWrap: { width: this.W - TEXT_MARGIN },
    });
    // Last, since a right-to-left text moves its own origin.
    label.setOrigin(0.5);
    redrawWithFont(label, text);
    this.labels.push(label);
    return label;
  }

  pictureButton(
    x: number,
    y: number,
    picture: string,
    onPress: () => void,
    size = 68,
  ): GameObjects.Container {
    const image = this.add.image(0, 0, picture).setDisplaySize(size, size);
    return this.pressable(this.add.container(x, y, [image]), image, onPress);
  }

  /** A button with a text, for outside tools: no game needs it. */
  button(
    x: number,
    y: number,
    text: string,
    onPress: () => void,
    fill = 0xffffff,
    width = 160,
    height = 68,
  ): GameObjects.Container {
    const radius = Math.min(23, height / 2);
    const shadow = this.add.rectangle(0, 5, width, height, 0x315c58, 0.12).setRounded(radius);
    const face = this.add.rectangle(0, 0, width, height, fill).setRounded(radius);
    face.setStrokeStyle(2, 0xffffff, 0.8);
    const label = this.label(0, 0, text, Math.min(22, width / 7));
    return this.pressable(this.add.container(x, y, [shadow, face, label]), face, onPress);
  }

  /** A burst of confetti. */
  pop(x: number, y: number, colour = GOLD, count = 12): void {
    for (let i = 0; i < count; i++) {
      const angle = (2 * Math.PI * i) / count;
      const spread = CONFETTI.largest - CONFETTI.smallest + 1;
      const dot = this.add.circle(x, y, CONFETTI.smallest + Math.floor(Math.random() * spread), colour);
      this.tweens.add({
        targets: dot,
        x: x + CONFETTI.reach * Math.cos(angle),
        y: y + CONFETTI.reach * Math.sin(angle),
        alpha: 0,
        scale: 0,
        duration: settings.reducedMotion ? CONFETTI.calmMs : CONFETTI.ms,
        onComplete: () => dot.destroy(),
      });
    }
  }

  /** A burst of confetti over a thing of the diorama. */
  popAt(thing: Object3D, colour?: number, count?: number): void {
    const { x, y } = this.stage.project(thing);
    this.pop(x, y, colour, count);
  }

  /**
   * Call it when the child plays again on the same stage: the new round can be won, and the last one's jingle ends. The
   * scene then lays the round out.
   */
  protected playAgain(): void {
    counters.replay();
    this.completed = false;
    this.stopJingle?.();
  }

  /** Grants the sticker and celebrates. Call it when the last show is over. */
  win(): void {
    if (this.completed) return;
    this.completed = true;
    grantSticker(this.id);
    this.celebrate();
  }

  protected celebrate(): void {
    this.stopJingle = playSound('reward-jingle', playRewardChime, { delay: this.jingleDelay });
    this.pop(this.W / 2, this.H / 2, GOLD, 24);
  }

  private pressable(
    container: GameObjects.Container,
    face: GameObjects.GameObject,
    onPress: () => void,
  ): GameObjects.Container {
    const press = (_pointer: Input.Pointer, _x: number, _y: number, event: Types.Input.EventData) => {
      playTapSound();
      // From 1, so that hurried presses don't shrink it for good.
      const scale = { from: 1, to: PRESS.scale };
      this.tweens.add({ targets: container, scale, duration: PRESS.ms, yoyo: true });
      // What lies behind the button must not hear the press, too.
      event.stopPropagation();
      onPress();
    };
    face.setInteractive({ useHandCursor: true }).on('pointerdown', press);
    return container;
  }
}

/** A canvas text is drawn only once: draws it again if its font arrives later. */
function redrawWithFont(label: GameObjects.Text, text: string): void {
  const { fontStyle, fontSize, fontFamily } = label.style;
  const font = `${fontStyle} ${fontSize} ${fontFamily}`;
  if (document.fonts.check(font, text)) return;
  document.fonts.load(font, text).then(
    () => {
      if (label.scene) label.updateText();
    },
    () => {},
  );
}
