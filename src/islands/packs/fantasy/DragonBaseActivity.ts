// What the dragon games have in common besides their props: the child's hand and the one that guides it, what a move
// sounds like, and the life of the valley.

import { type Object3D, Vector3 } from 'three';
import { type CaptionIcon, showActionCaption } from '../../../activities/actionCaption';
import type { Answer } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import type { PlaybackTracker } from '../../../activities/kits/playback';
import type { VisitorController, VisitorKind, VisitorSpot } from '../../../activities/visitors/controller';
import { sceneVisitors } from '../../../activities/visitors/sceneVisitors';
import { counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { settings } from '../../../core/settings';
import { playTapSound, playTone, type SoundName } from '../../../core/sound';
import type { TextMap } from '../../../i18n';
import type { DragonKind } from './dragonGames';
import { GuideHand } from './GuideHand';
import { type DragonProp, PropScene } from './PropScene';
import { dragonCameraPose } from './views';

/** In layout pixels. */
const SLOP = 7;
/** A dragon is petted where nothing else is meant, also when it sits in a boat that wants to sail. */
const PET_DOUBT = 20;
const LONGEST_STEP = 0.1;

export abstract class DragonBaseActivity extends PropScene {
  private guideHand!: GuideHand;
  private visitors?: VisitorController;
  protected scenery?: { animate(seconds: number): void };
  /** Seconds of play that the valley has lived. */
  private lived = 0;
  private lastLife?: number;
  private guideNames: string[] = [];

  /** The child brings one prop to another, or taps one: then both are the same. */
  abstract accept(from: string, to: string): void;
  /** What the rules say to that. */
  protected abstract answer(from: string, to: string): Answer;
  protected abstract controlWords(name: string): [TextMap, CaptionIcon?] | undefined;
  /** Called when nothing moves and nobody presses. */
  protected atRest(): void {}
  protected idle(_seconds: number): void {}

  protected start(kind: DragonKind, background: number): void {
    this.setup(background);
    const { stage, W, H } = this;
    stage.setPerspective(dragonCameraPose(W, H, kind));
    this.prepareScene(
      {
        things: () => this.things(),
        ready: () => this.ready,
        pressed: ({ means }) => this.answerPress(this.nodes.get(means)!),
        tapped: ({ means }) => this.accept(means, means),
        brought: (thing, place) => this.accept(thing.means, place.means),
      },
      SLOP,
    );
    this.prepareProps();
    this.scenery = this.visitors = this.lastLife = undefined;
    this.guideHand = new GuideHand(stage, this.art.model('guide'));
    // After the hand, which has taken the press if it was for a prop.
    this.input.on('pointerdown', (pointer: Phaser.Input.Pointer) => {
      if (!this.unavailable && !this.hand.current) this.visitors?.tap(this.scenePoint(pointer));
    });
    this.startPlay();
  }

  get calm(): boolean {
    return settings.reducedMotion;
  }

  get ready(): boolean {
    return !this.unavailable && this.pendingAwards === 0;
  }

  protected override interrupt(): void {
    this.hand.cancel();
    super.interrupt();
  }

  protected advance(): void {
    this.live();
    if (!this.moving && !this.hand.current) this.atRest();
    this.glide();
  }

  protected override get moving(): boolean {
    return super.moving || this.hand.flying;
  }

  protected override shownByHand(name: string): boolean {
    return this.hand.brings(this.nameOf(name));
  }

  private things(): Thing<string>[] {
    const props = [...this.nodes.values()].filter(({ active }) => active);
    const loose = props.filter(({ carry }) => carry);
    const rightPlaces = props.filter(place =>
      loose.some(thing => thing !== place && this.answer(thing.name, place.name) === 'right'),
    );
    // A socket answers whatever is brought to it, a dragon only what it wants.
    const answers = (place: DragonProp) => !place.pet && rightPlaces.some(({ kind }) => kind === place.kind);
    return props.map(prop => ({
      name: this.nameOf(prop.name),
      object: prop.object,
      means: prop.name,
      doubt: prop.pet ? PET_DOUBT : 0,
      works: () => !prop.carry && !answers(prop),
      loose: () => prop.carry,
      takes: brought => {
        const answer = this.answer(brought, prop.name);
        return answer === 'right' || answers(prop) ? answer : undefined;
      },
    }));
  }

  protected override enliven(): void {
    super.enliven();
    const [from, to] = this.guides && !this.hand.current ? this.guided : [];
    this.guideHand.show(this.anchorOf(from), this.anchorOf(to));
  }

  protected override get won(): boolean {
    return this.pendingAwards > 0;
  }

  protected reward(): void {
    this.win();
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

  protected layOutAnew(): void {
    this.hand.cancel();
    this.placeAtOnce();
  }

  // Answers

  answerPress(prop: DragonProp): void {
    const { name, carry } = prop;
    counters.action(carry ? 'drag' : name === 'undo' || name === 'replay' ? name : 'select');
    playTapSound();
    this.arriveAtOnce();
    const [words, icon] = (!carry && this.controlWords(name)) || [];
    if (words) showActionCaption(words, icon);
  }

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
    return this.ready && !this.moving;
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
    this.visitors = sceneVisitors(this, { kinds, spots, sound });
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
    const press = this.hand.current;
    return {
      ...this.sceneState(),
      perspective: 'fov' in stage.camera,
      dragging: press && { name: this.hand.held?.means, moved: press.moved, carrying: this.hand.carrying },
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
          interactive: active && visible && this.ready,
          world: object.getWorldPosition(new Vector3()).toArray(),
          parent: parent?.name ?? null,
          matrix: object.matrix.toArray(),
          worldMatrix: object.matrixWorld.toArray(),
        };
      }),
    };
  }
}
