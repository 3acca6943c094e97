// What the games under the sea and in the jungle stand on. A game has its rules and its diorama; this scene has the
// child's hand on its things, time that pauses, the visitor, the ring of the next step, the captions and the counting.

import type { Input } from 'phaser';
import type { Material, Mesh } from 'three';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import type { Answer } from '../../activities/hand/answer';
import { type Gesture, Hand, type Thing } from '../../activities/hand/Hand';
import type { Flight } from '../../activities/hand/ShownPoses';
import { type CarryPose, worldPose } from '../../activities/kits/carry';
import { groundThings } from '../../activities/kits/contactShadows';
import type { Press } from '../../activities/kits/onePress';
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
import type { NextStep } from './NextStep';

const JINGLE = [523.25, 659.25, 783.99];
const CONFETTI = { colour: 0xffd36c, dots: 16 };
const OOPS = { frequency: 196, seconds: 0.18 };
/** In seconds of play: so long before the start that nothing of it shows any more. */
export const LONG_AGO = -9;

/** What a thing is to the rules: its kind, and which one of them. */
export type Kind = readonly unknown[];

/** A thing of a game. Its name is made of the game's and its id. */
export interface Plaything<Means extends Kind> extends Omit<Thing<Means>, 'name' | 'takes'> {
  /** Told where it is not simply what the thing means, such as "plank-2". */
  id?: string;
  /** The caption of a press. */
  words?: readonly [text: TextMap, icon?: CaptionIcon];
}

type NamedThing<Means extends Kind> = Thing<Means> & Plaything<Means> & { id: string };

export abstract class HabitatScene<Means extends Kind> extends BaseActivity {
  readonly sounds = new PlaybackTracker();
  /** Seconds played, without the pauses. */
  age = 0;
  protected hand!: Hand<Means, NamedThing<Means>>;
  protected visitors?: VisitorController;
  /** What the status line says first; unless a game has its own, it is what the help says. */
  protected readonly goal?: TextMap;
  private things: NamedThing<Means>[] = [];
  /** Play time at the last step, in ms. */
  private stepped = 0;
  private readonly gameplay = new GameplayObserver(counters);
  private readonly cueSize = new CueSizer();
  private next: NextStep & { gesture?: HelpGesture } = { from: '' };
  private cue!: Mesh;
  private status!: HTMLElement;

  constructor(
    id: ActivityId,
    private readonly background: number,
  ) {
    super(id);
  }

  // What a game fills in

  /** Looks at the place, sets up what is there around the game, and lets its visitors come. */
  protected abstract enter(): void;
  /** Builds the diorama and adds its things. */
  protected abstract build(): void;
  /** The seconds played since the last call, 0 after a move: the rules go on, the diorama and the next step follow. */
  protected abstract tick(dt: number): void;
  /** A finger is laid on a thing that does something now. */
  protected pressed(_means: Means): void {}
  protected abstract tapped(means: Means): void;
  /** What comes of bringing a thing to a place, by a dry run of the rules. */
  protected answer(_thing: Means, _place: Means): Answer {
    return undefined;
  }
  /** A thing was brought to a place that answers. `from` is where it was let go; a tap brings it from its place. */
  protected abstract brought(means: Means, place: Means, from?: CarryPose): void;
  protected abstract gameplaySample(): GameplaySample;
  /** What a finger does to a thing that it neither taps nor carries. */
  protected gesture(_means: Means, _press: Press<string>): Gesture | undefined {
    return undefined;
  }
  /** Play has stopped: another window, a hidden page, a lost picture. */
  protected interrupt(): void {}

  create(): void {
    this.setup(this.background);
    const { playTime } = this;
    this.things = [];
    this.visitors = undefined;
    this.sounds.stop();
    this.stepped = playTime.now;
    this.status = this.makeStatus();
    this.hand = new Hand<Means, NamedThing<Means>>(this, {
      things: () => this.things,
      ready: () => !playTime.paused,
      pressed: thing => this.explain(thing),
      gesture: ({ means }, press) => this.gesture(means, press),
      tapped: ({ means }) => this.play(() => this.tapped(means)),
      brought: (thing, place, from) => this.play(() => this.brought(thing.means, place.means, from)),
      chose: () => this.play(() => {}),
    });
    this.enter();
    this.build();
    this.tick(0);
    this.announce(this.words(this.goal ?? (translations(HELP_GOALS.get(this.id)!) as TextMap)));
    this.trackGameplay();
    this.cue = makeCueRing();
    this.stage.root.add(this.cue);
    // After the hand, which has taken the press if it was for a thing.
    this.input.on('pointerdown', this.greetVisitor, this);
    playTime.onPause(() => {
      this.sounds.stop();
      this.interrupt();
      this.tick(0);
    });
    this.onCleanup(() => this.sounds.stop());
    this.stage.animate(() => {
      const { now } = playTime;
      const dt = (now - this.stepped) / 1000;
      this.stepped = now;
      this.age += dt;
      this.live(dt);
      this.showCue();
    });
  }

  protected live(dt: number): void {
    this.tick(dt);
    this.trackGameplay();
    // A show may end in the very frame in which play stops: then the joy comes when it goes on.
    if (this.gameplaySample().complete && !this.playTime.paused) this.win();
    this.visitors?.update(dt);
  }

  private trackGameplay(): void {
    this.gameplay.observe(this.gameplaySample());
  }

  // Things and moves

  addThing(plaything: Plaything<Means>): void {
    const { means, id = means.join('-') } = plaything;
    const takes = (brought: Means) => this.answer(brought, means);
    this.things.push({ ...plaything, id, name: this.nameOf(id), takes });
    groundThings(this.stage, plaything.object);
  }

  protected nameOf(id: string): string {
    return `${this.id}-${id}`;
  }

  private explain({ id, means, words }: NamedThing<Means>): void {
    countControlPress(id);
    if (words) showActionCaption(...words);
    this.pressed(means);
  }

  /** A step of the game, by the child's hand. A mistake is heard. */
  protected play(step: () => void): void {
    const { mistakes } = this.gameplaySample();
    step();
    this.tick(0);
    this.trackGameplay();
    if (this.gameplaySample().mistakes <= mistakes) return;
    const tone = () => this.sounds.sound(OOPS.frequency, OOPS.seconds, 'triangle');
    this.sounds.sample('growing-oops', tone);
  }

  /**
   * Call it before the game poses a thing elsewhere: it is seen on its way there. What the finger has brought glides by
   * itself, unless it is told from where.
   */
  protected flyFrom(id: string, way: Omit<Flight, 'from'>, from?: CarryPose): void {
    const name = this.nameOf(id);
    const thing = this.hand.thing(name);
    if (!thing || (!from && this.hand.brings(name))) return;
    this.hand.fly(name, { from: from ?? worldPose(thing.object), ...way });
  }

  private greetVisitor(pointer: Input.Pointer): void {
    if (!this.playTime.paused && !this.hand.current) this.visitors?.tap(this.scenePoint(pointer));
  }

  // The next step

  /** What the rules advise; nothing while there is only to watch. */
  protected showStep(step: NextStep | null, gesture?: HelpGesture): void {
    this.next = { from: '', ...step, gesture };
  }

  private find(id: string | undefined): Thing<Means> | undefined {
    const thing = id ? this.hand.thing(this.nameOf(id)) : undefined;
    return thing && visibleInTree(thing.object) ? thing : undefined;
  }

  private showCue(): void {
    const { cue, hand, stage } = this;
    const thing = this.find(this.next.from);
    cue.visible = thing !== undefined && !hand.current && !hand.flies(thing.name);
    if (thing) this.cueSize.place(cue, thing, stage, this.age, settings.reducedMotion);
  }

  override helpMove(): HelpMove | null {
    const { from, to, gesture } = this.next;
    if (!from || this.hand.carrying) return null;
    const goal = this.find(to)?.name;
    return {
      from: this.nameOf(from),
      ...(goal && { to: goal }),
      gesture: gesture ?? (goal ? 'drag' : 'tap'),
    };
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
    this.visitors = sceneVisitors(this, { kinds, spots, sound, material });
  }

  protected override celebrate(): void {
    this.hand.cancel();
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
    const { hand, playTime, sounds } = this;
    const { current } = hand;
    return {
      ...this.facts(),
      controls: hand.state(),
      age: this.age,
      paused: playTime.paused,
      owner: current && { id: current.pointer, control: current.target, moved: current.moved },
      carrying: hand.carrying,
      selected: hand.chosen?.name.slice(this.nameOf('').length) ?? '',
      cue: this.next.from,
      visitor: this.visitors?.state(),
      completed: this.completed,
      audio: { voices: sounds.activeVoiceCount, pending: sounds.pendingCount },
    };
  }
}
