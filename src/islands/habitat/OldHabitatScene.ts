// What the games under the sea and in the jungle stand on. A game has its rules and its diorama; this scene has the
// controls on 3D things, the one press and what it carries, time that pauses, the visitor, the ring of the next
// step, the captions and the counting.

import type { Input } from 'phaser';
import type { Material, Mesh, Object3D } from 'three';
import type { ScreenPoint } from '../../activities/ActivityStage';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  type CarryPose,
  carryPoseAt,
  restoreCarry,
} from '../../activities/kits/carry';
import { groundThings } from '../../activities/kits/contactShadows';
import { HelpJiggle } from '../../activities/kits/helpJiggle';
import { AvailabilityTracker, watchInterruptions } from '../../activities/kits/interruptions';
import { OnePress, type Press } from '../../activities/kits/onePress';
import { PlaybackTracker } from '../../activities/kits/playback';
import type { VisitorController, VisitorKind, VisitorSpot } from '../../activities/visitors/controller';
import { sceneVisitors } from '../../activities/visitors/sceneVisitors';
import type { ActivityId } from '../../core/activityIds';
import { countControlPress, counters } from '../../core/counters';
import type { HelpGesture, HelpMove } from '../../core/gameHelp';
import { HELP_GOALS } from '../../core/helpGuides';
import { settings } from '../../core/settings';
import { type TextMap, translations } from '../../i18n';
import { visibleInTree } from '../../world/kit/visibleInTree';
import { CueSizer, makeCueRing } from './cueRing';
import { GameplayObserver, type GameplaySample } from './GameplayObserver';
import { HabitatClock } from './HabitatClock';
import type { NextStep } from './NextStep';

const CONTROL_SIZE = 52;
/** Sizes are told for a phone, whose picture is no higher than this. On larger screens all grows with the picture. */
const PHONE_HEIGHT = { wide: 560, tall: 850 };
const JINGLE = [523.25, 659.25, 783.99];
const CONFETTI = { colour: 0xffd36c, dots: 16 };

export interface HabitatControl {
  id: string;
  object: Object3D;
  /** The point that stands for the thing on the screen. */
  focus: Object3D;
  enabled(): boolean;
  /** In layout pixels: the side of the square that answers a press. */
  size: number;
}

/** Captions by a control's id, or by the first word of it. */
export type ControlWords = ReadonlyMap<string, readonly [text: TextMap, icon?: CaptionIcon]>;

const always = () => true;

/** In seconds of play: so long before the start that nothing of it shows any more. */
export const LONG_AGO = -9;

/** The number in a control's id, such as 2 in "bed-2". */
export const numberIn = (id: string) => Number(id.split('-')[1]);

export abstract class HabitatScene extends BaseActivity {
  readonly sounds = new PlaybackTracker();
  /** Seconds played, without the pauses. */
  age = 0;
  protected controls: HabitatControl[] = [];
  protected visitors?: VisitorController;
  protected abstract readonly controlWords: ControlWords;
  /** What the status line says first; unless a game has its own, it is what the help says. */
  protected readonly goal?: TextMap;
  protected readonly clock = new HabitatClock();
  private readonly attention = new AvailabilityTracker();
  private readonly gameplay = new GameplayObserver(counters);
  private readonly jiggle = new HelpJiggle();
  private readonly cueSize = new CueSizer();
  private nextStep: { id: string; to: string; gesture?: HelpGesture } = { id: '', to: '' };
  private cue!: Mesh;
  private status!: HTMLElement;
  protected hand!: OnePress<HabitatControl>;
  protected held?: { object: Object3D; grip: CarryGrip };
  private finger: ScreenPoint = { x: 0, y: 0 };

  constructor(
    id: ActivityId,
    private readonly background: number,
  ) {
    super(id);
  }

  // What a game fills in

  /** Builds the diorama, adds the controls, sets the camera, invites the visitor and points at the first step. */
  protected abstract build(): void;
  /** Every frame, with the seconds played since the last one; 0 in a pause and after a move of the finger. */
  protected abstract tick(dt: number): void;
  protected abstract down(id: string, point: ScreenPoint): void;
  /** The end of a tap, or of a carry with the pose in which the thing was let go. */
  protected abstract up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void;
  protected abstract gameplaySample(): GameplaySample;
  protected move(_id: string, _point: ScreenPoint): void {}
  /** The press has ended without `up`. */
  protected cancelled(): void {}
  /** Play has stopped: another window, a hidden page, a lost picture. */
  protected interrupt(): void {}
  /** Whether a finger that stands still on this control is playing. */
  protected holds(_id: string): boolean {
    return false;
  }

  create(): void {
    this.setup(this.background);
    this.controls = [];
    this.held = undefined;
    this.visitors = undefined;
    this.sounds.stop();
    this.status = this.makeStatus();
    this.build();
    this.announce(this.words(this.goal ?? (translations(HELP_GOALS.get(this.id)!) as TextMap)));
    this.trackGameplay();
    this.cue = makeCueRing();
    this.stage.root.add(this.cue);
    this.input.on('pointerdown', this.greetVisitor, this);
    this.hand = new OnePress(this, {
      find: point => (this.clock.paused ? null : this.hit(point)),
      down: press => this.press(press),
      move: press => this.follow(press),
      up: press => this.lift(press),
      cancel: () => {
        this.restoreGrab();
        this.cancelled();
      },
      holds: ({ target }) => this.holds(target.id),
    });
    watchInterruptions(this, available => this.pause(!available), this.attention);
    this.onCleanup(() => {
      this.hand.cancel();
      this.sounds.stop();
    });
    this.stage.animate(() => {
      this.advance();
      const targets = () => this.controls.map(({ id, object }) => ({ name: this.nameOf(id), object }));
      this.jiggle.update(targets, performance.now() / 1000, settings.reducedMotion);
    });
  }

  private pause(paused: boolean): void {
    if (!paused) return this.clock.resume();
    this.clock.suspend();
    this.hand.cancel();
    this.sounds.stop();
    this.interrupt();
  }

  /** Brings the game up to now. */
  protected advance(): void {
    const dt = this.clock.step(performance.now());
    this.age += dt;
    this.followGrab();
    this.live(dt);
    this.syncCue();
  }

  protected live(dt: number): void {
    this.tick(dt);
    this.trackGameplay();
    this.visitors?.update(dt);
  }

  private trackGameplay(): void {
    this.gameplay.observe(this.gameplaySample());
  }

  // Controls

  addControl(id: string, object: Object3D, enabled: () => boolean = always, size = CONTROL_SIZE): Object3D {
    this.controls.push({ id, object, focus: object, enabled, size });
    groundThings(this.stage, object);
    return object;
  }

  protected nameOf(id: string): string {
    return `${this.id}-${id}`;
  }

  protected shown(control: HabitatControl) {
    const { x, y, visible } = this.stage.project(control.focus);
    return { x, y, visible: visible && visibleInTree(control.object) };
  }

  /** The nearest of the controls that can be pressed, each asked for its reach around its middle. */
  private pick(
    controls: readonly HabitatControl[],
    reaches: (control: HabitatControl, x: number, y: number) => boolean,
    point: ScreenPoint,
  ) {
    const growth = Math.max(1, this.H / PHONE_HEIGHT[this.W < this.H ? 'tall' : 'wide']);
    let best: { control: HabitatControl; distance: number } | undefined;
    for (const control of controls) {
      if (!control.enabled()) continue;
      const { x, y, visible } = this.shown(control);
      const distance = Math.hypot(x - point.x, y - point.y);
      const away = [x - point.x, y - point.y].map(pixels => Math.abs(pixels) / growth);
      if (!visible || !reaches(control, away[0], away[1])) continue;
      if (!best || distance < best.distance) best = { control, distance };
    }
    return best?.control;
  }

  hit(point: ScreenPoint): HabitatControl | undefined {
    return this.pick(this.controls, ({ size }, dx, dy) => Math.max(dx, dy) <= size / 2, point);
  }

  /** The nearest of these whose middle lies within half this size of the point. */
  nearest(ids: readonly string[], point: ScreenPoint, size: number): string | undefined {
    const controls = this.controls.filter(({ id }) => ids.includes(id));
    return this.pick(controls, (_, dx, dy) => Math.hypot(dx, dy) <= size / 2, point)?.id;
  }

  near(id: string, point: ScreenPoint, size: number): boolean {
    return this.nearest([id], point, size) === id;
  }

  // The press

  private greetVisitor(pointer: Input.Pointer): void {
    const point = this.scenePoint(pointer);
    if (!this.clock.paused && !this.hand.current && !this.hit(point)) this.visitors?.tap(point);
  }

  private press({ target: { id }, last }: Press<HabitatControl>): void {
    this.finger = last;
    countControlPress(id);
    const [text, icon] = this.controlWords.get(id) ?? this.controlWords.get(id.split('-')[0]) ?? [];
    if (text) showActionCaption(text, icon);
    this.play(() => this.down(id, last));
  }

  private follow({ target: { id }, last }: Press<HabitatControl>): void {
    this.finger = last;
    this.advance();
    this.move(id, last);
    this.followGrab();
    this.tick(0);
    this.syncCue();
  }

  private lift(press: Press<HabitatControl>): void {
    const { target, last, moved } = press;
    this.finger = last;
    this.advance();
    const { held } = this;
    const pose = held && this.releasePose(held.object);
    this.restoreGrab();
    if (!held && !this.counts(press)) return this.cancelled();
    this.play(() => this.up(target.id, last, moved, pose));
  }

  /** Whether a press that carries nothing ends as one: a tap stays where it began. */
  protected counts({ target: { id, size }, last, moved }: Press<HabitatControl>): boolean {
    return !moved && this.near(id, last, size);
  }

  protected abstract releasePose(object: Object3D): CarryPose;

  /** Runs what a press begins or ends. */
  protected play(step: () => void): void {
    step();
    this.trackGameplay();
  }

  cancel(): void {
    this.hand.cancel();
  }

  // Carrying

  /** From now on the thing hangs under the finger. Call it in `down`. */
  carry(object: Object3D, { x, y }: ScreenPoint): void {
    this.jiggle.settle(object);
    this.held = { object, grip: beginCarry(this.stage, object, x, y) };
    this.followGrab();
  }

  protected get carrying(): boolean {
    return this.held !== undefined;
  }

  private followGrab(): void {
    if (!this.held) return;
    const { object, grip } = this.held;
    applyCarryPose(object, carryPoseAt(this.stage, this.finger.x, this.finger.y, grip));
  }

  private restoreGrab(): void {
    if (this.held) restoreCarry(this.held.object, this.held.grip);
    this.held = undefined;
  }

  // The next step

  /** The control on which the next step begins, and the one on which it ends; an empty id shows nothing. */
  cueAt(id: string, to = '', gesture?: HelpGesture): void {
    this.nextStep = { id, to, gesture };
  }

  /** What the rules advise; nothing while there is only to watch. */
  protected showStep(step: NextStep | null): void {
    this.cueAt(step?.from ?? '', step?.to);
  }

  private syncCue(): void {
    const { cue, stage } = this;
    const control = this.controls.find(({ id }) => id === this.nextStep.id);
    cue.visible = control !== undefined && !this.held && this.shown(control).visible;
    if (!control) return;
    const ringed = { name: control.id, object: control.object };
    this.cueSize.place(cue, ringed, stage, this.age, settings.reducedMotion);
  }

  override helpMove(): HelpMove | null {
    const { id, to, gesture } = this.nextStep;
    if (!id) return null;
    const end = this.controls.find(control => control.id === to);
    const reachable = end?.enabled() && visibleInTree(end.object);
    return {
      from: this.nameOf(id),
      ...(reachable && { to: this.nameOf(to) }),
      gesture: gesture ?? (reachable ? 'drag' : 'tap'),
    };
  }

  override helpWobble(names: readonly string[], next: readonly string[] = []): void {
    this.jiggle.want(names, next);
  }

  // Words, visitors and joy

  announce(text: string): void {
    this.status.textContent = text;
  }

  protected makeVisitors(
    kinds: readonly VisitorKind[],
    spots: () => readonly VisitorSpot[],
    material?: (colour: number) => Material,
  ): void {
    const sound: PlaybackTracker['sound'] = (...tone) => this.sounds.sound(...tone);
    const controls = () => this.controls.map(({ focus, size }) => ({ thing: focus, radius: size / 2 }));
    this.visitors = sceneVisitors(this, { kinds, spots, sound, material }, controls);
  }

  /** May be called in every frame in which the round is finished; in a pause nobody would see the joy. */
  override win(): void {
    if (!this.clock.paused) super.win();
  }

  protected override celebrate(): void {
    this.cancel();
    const rising = () => {
      JINGLE.forEach((tone, index) => {
        this.sounds.after(110 * index, () => this.sounds.sound(tone, 0.28, 'sine'));
      });
    };
    this.sounds.sample('reward-jingle', rising);
    this.pop(this.W / 2, this.H / 2, CONFETTI.colour, CONFETTI.dots);
  }

  // For outside inspection

  forceVisitor(kind?: VisitorKind): boolean {
    return this.visitors?.summon(kind) ?? false;
  }

  protected runtimeState() {
    const { hand, held, visitors, sounds } = this;
    return {
      age: this.age,
      paused: this.clock.paused,
      suspendedBy: this.attention.blurred,
      lostContexts: this.attention.lostContexts,
      owner: hand.current && {
        id: hand.current.pointer,
        control: hand.current.target.id,
        moved: hand.current.moved,
      },
      held: held && { position: held.object.position.toArray(), scale: held.object.scale.toArray() },
      cue: this.nextStep.id,
      controls: this.controls.map(control => ({
        id: control.id,
        ...this.shown(control),
        enabled: control.enabled(),
        size: control.size,
      })),
      visitor: visitors?.state(),
      completed: this.completed,
      audio: { voices: sounds.activeVoiceCount, pending: sounds.pendingCount },
    };
  }
}
