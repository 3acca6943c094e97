// What the dragon games have in common besides their props: the finger, the hand that guides it, what a move sounds
// like, and the life of the valley.

import { type Object3D, Vector3 } from 'three';
import { type CaptionIcon, showActionCaption } from '../../../activities/actionCaption';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  carryPoseAt,
  restoreCarry,
} from '../../../activities/kits/carry';
import { OnePress, type Press } from '../../../activities/kits/onePress';
import type { PlaybackTracker } from '../../../activities/kits/playback';
import type { VisitorController, VisitorKind, VisitorSpot } from '../../../activities/visitors/controller';
import { sceneVisitors } from '../../../activities/visitors/sceneVisitors';
import { counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { settings } from '../../../core/settings';
import { playNotYetTone, playTapSound, playTone, type SoundName } from '../../../core/sound';
import type { TextMap } from '../../../i18n';
import { HomeGlide } from '../../rounds/HomeGlide';
import type { DragonKind } from './dragonGames';
import { GuideHand } from './GuideHand';
import { type DragonProp, PropScene } from './PropScene';
import { dragonCameraPose } from './views';

const SLOP = 7;
const LONGEST_STEP = 0.1;
/** Visitors keep so far from each prop, in layout pixels. */
const PROP_REACH = 33;
const BUTTONS = ['undo', 'replay'];
const ONLOOKERS = ['mother', 'teacher', 'friend', 'captain'];
/** A drop on them is a drop on nothing. */
const NO_TARGETS = [...BUTTONS, ...ONLOOKERS];

export abstract class DragonBaseActivity extends PropScene {
  private press!: OnePress<string>;
  private grip?: CarryGrip;
  private homeGlide!: HomeGlide;
  private guideHand!: GuideHand;
  private visitors?: VisitorController;
  protected scenery?: { animate(seconds: number): void };
  /** Seconds of play that the valley has lived. */
  private lived = 0;
  private lastLife?: number;
  private guideNames: string[] = [];

  protected abstract accept(from: string, to: string): void;
  protected abstract controlWords(name: string): [TextMap, CaptionIcon?] | undefined;
  /** Called when nothing moves and nobody presses. */
  protected ready(): void {}
  protected idle(_seconds: number): void {}

  protected start(background: number): void {
    this.setup(background, this.completed);
    const { stage, W, H } = this;
    stage.setPerspective(dragonCameraPose(W, H, this.id.replace('g-dragon-', '') as DragonKind));
    this.prepareProps();
    this.scenery = this.visitors = this.lastLife = undefined;
    this.homeGlide = new HomeGlide(stage);
    this.guideHand = new GuideHand(stage, this.art.model('guide'));
    this.press = new OnePress<string>(this, {
      slop: SLOP,
      find: point => (this.takesPress() ? this.thingAt(point) : null),
      down: press => this.take(press),
      up: press => this.release(press),
      cancel: press => {
        this.letGo(press);
        this.selected = '';
      },
    });
    // After the press, which has taken it if it was for a prop.
    this.input.on('pointerdown', (pointer: Phaser.Input.Pointer) => {
      if (!this.unavailable && !this.press.current) this.visitors?.tap(this.scenePoint(pointer));
    });
    this.startPlay();
  }

  protected get calm(): boolean {
    return settings.reducedMotion;
  }

  protected takesPress(): boolean {
    return !this.unavailable && this.pendingAwards === 0;
  }

  protected override interrupt(): void {
    this.press.cancel();
    this.selected = '';
    super.interrupt();
  }

  protected advance(): void {
    this.live();
    if (!this.moving && !this.press.current) this.ready();
    this.glide();
    this.followFinger();
  }

  protected override enliven(): void {
    super.enliven();
    const [from, to] = this.guides && !this.press.current ? this.guided : [];
    this.guideHand.show(this.anchorOf(from), this.anchorOf(to));
  }

  protected reward(): void {
    this.win(this.id);
  }

  private live(): void {
    const { now } = this;
    const step = Math.min(LONGEST_STEP, (now - (this.lastLife ?? now)) / 1000);
    this.lastLife = now;
    this.lived += step;
    this.scenery?.animate(this.lived);
    if (!this.calm) this.idle(this.lived);
    this.visitors?.update(step);
  }

  // The finger

  private take({ target: name, start }: Press<string>): void {
    const node = this.nodes.get(name)!;
    counters.action(node.carry ? 'drag' : BUTTONS.includes(name) ? (name as 'undo' | 'replay') : 'select');
    playTapSound();
    this.arriveAtOnce();
    this.homeGlide.arrive();
    this.helpJiggle.settle(node.body);
    node.touchedAt = this.now;
    if (node.carry) {
      this.grip = beginCarry(this.stage, node.object, start.x, start.y);
      return;
    }
    const [words, icon] = this.controlWords(name) ?? [];
    if (words) showActionCaption(words, icon);
  }

  /** Once a frame: what is carried hangs under the finger, what was let go comes home. */
  private followFinger(): void {
    const { grip, stage } = this;
    const press = this.press.current;
    const node = press?.moved && this.nodes.get(press.target);
    if (node && grip) applyCarryPose(node.object, carryPoseAt(stage, press.last.x, press.last.y, grip));
    this.homeGlide.update(this.now);
  }

  private release(press: Press<string>): void {
    const { target: name, moved, last } = press;
    const { grip } = this;
    const node = this.letGo(press);
    if (!node) return;
    this.zones.follow();
    const dragged = moved && grip;
    const target = this.thingAt(last, dragged ? name : '');
    if (dragged) {
      this.selected = '';
      if (target && !NO_TARGETS.includes(target)) this.accept(name, target);
      else playNotYetTone();
      const left = this.nodes.get(name);
      if (left && !this.calm) this.homeGlide.start(left.object, left.body, last, grip, this.now);
    } else if (target !== name) return;
    else if (moved) this.accept(name, name);
    else if (node.carry) this.selected = name;
    else {
      const from = ONLOOKERS.includes(name) ? name : this.selected || name;
      this.selected = '';
      this.accept(from, name);
    }
  }

  private letGo({ target }: Press<string>): DragonProp | undefined {
    const node = this.nodes.get(target);
    if (node && this.grip) restoreCarry(node.object, this.grip);
    this.grip = undefined;
    return node;
  }

  protected layOutAnew(): void {
    this.press.cancel();
    this.placeAtOnce();
  }

  // Answers

  protected feedbackTone(frequency = 520, effect: SoundName = 'fantasy-sparkle'): void {
    if (!this.unavailable) this.playback.sample(effect, () => playTone(frequency, 0.12));
  }

  protected sparkle(name: string): void {
    const node = this.nodes.get(name);
    if (node) this.glitter(node.anchor);
  }

  protected pet(name: string): void {
    const node = this.nodes.get(name);
    if (!node || this.unavailable) return;
    this.petProp(node);
    this.feedbackTone(660, 'fantasy-dragon-puff');
  }

  // Help

  /** The next move: a prop to tap, or a prop and where it goes; nothing while there is only to watch. */
  protected guide(...names: [first?: string, second?: string]): void {
    this.guideNames = names.filter(name => name !== undefined);
  }

  /** When the first prop is chosen already, only the second is left to tap. */
  private get guided(): readonly string[] {
    const [first, second] = this.guideNames;
    return second && this.selected === first ? [second] : this.guideNames;
  }

  private get guides(): boolean {
    return this.takesPress() && !this.moving;
  }

  override helpMove(): HelpMove | null {
    const [first, second] = this.guided;
    if (!first || !this.guides) return null;
    return { from: this.nameOf(first), ...(second && { to: this.nameOf(second) }) };
  }

  private anchorOf(name = ''): Object3D | undefined {
    return this.nodes.get(name)?.anchor;
  }

  // Visitors

  protected invite(kinds: readonly VisitorKind[], spots: () => readonly VisitorSpot[]): void {
    const sound: PlaybackTracker['sound'] = (...tone) => {
      if (!this.unavailable) this.playback.sound(...tone);
    };
    const props = () => [...this.nodes.values()].map(({ anchor }) => ({ thing: anchor, radius: PROP_REACH }));
    this.visitors = sceneVisitors(this, { kinds, spots, sound }, props);
  }

  // For outside inspection

  forceVisitor(kind?: VisitorKind): boolean {
    return this.visitors?.summon(kind) ?? false;
  }

  visitorState() {
    return this.visitors?.state() ?? null;
  }

  visitorScreen() {
    return this.visitors?.screen() ?? null;
  }

  protected snapshot() {
    const { stage } = this;
    const press = this.press.current;
    return {
      ...this.sceneState(),
      perspective: 'fov' in stage.camera,
      dragging: press && { name: press.target, moved: press.moved, carrying: Boolean(this.grip) },
      guide: [...this.guided],
      visitor: this.visitorState(),
      objects: [...this.nodes.values()].map(({ name, object, anchor, active }) => {
        const parent = [...this.nodes.values()].find(node => node.object === object.parent);
        object.updateWorldMatrix(true, false);
        const { x, y, visible } = stage.project(anchor);
        return {
          name,
          x,
          y,
          visible,
          interactive: active && visible && this.takesPress(),
          world: object.getWorldPosition(new Vector3()).toArray(),
          parent: parent?.name ?? null,
          matrix: object.matrix.toArray(),
          worldMatrix: object.matrixWorld.toArray(),
        };
      }),
    };
  }
}
