// The base scene of the games in the reef and the jungle. A game brings its rules and its diorama; this scene handles
// the child's touches, pauses, visitors, the ring around the next move, captions and the gameplay counters.

import type { Material, Mesh, Object3D } from 'three';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import { type Answer, answerOf, leadsOn } from '../../activities/hand/answer';
import { type Gesture, Hand, type Thing } from '../../activities/hand/Hand';
import type { Press } from '../../activities/hand/OnePress';
import type { Flight } from '../../activities/hand/ShownPoses';
import { isLoose, works } from '../../activities/hand/Touchables';
import { type ObjectPose, seenPose, worldPoseSnapshot } from '../../activities/kits/carry';
import { groundThings } from '../../activities/kits/contactShadows';
import { PlaybackTracker } from '../../activities/kits/PlaybackTracker';
import { sceneVisitors } from '../../activities/visitors/sceneVisitors';
import type {
  VisitorController,
  VisitorKind,
  VisitorSpot,
} from '../../activities/visitors/VisitorController';
import type { ActivityId } from '../../core/activityIds';
import { countControlPress, counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playNotYetTone } from '../../core/sound';
import type { TextMap } from '../../i18n';
import { visibleInTree } from '../../world/kit/visibleInTree';
import type { RoundState } from '../rounds/rules';
import { CueSizer, makeCueRing } from './cueRing';
import { GameplayObserver, type GameplaySample } from './GameplayObserver';
import type { HabitatRules, Kind, ThingMove } from './rules';

const JINGLE = [523.25, 659.25, 783.99];
const CONFETTI = { colour: 0xffd36c, dots: 16 };
/** A moment of play so long before the start that no animation shows it any more. In seconds. */
export const LONG_AGO = -9;

/** A thing that can be touched. */
interface HabitatControl<Means extends Kind> extends Omit<Thing<Means>, 'name' | 'takes'> {
  /** The caption that a press shows. */
  words?: readonly [text: TextMap, icon?: CaptionIcon];
  /** Whether the thing plays a part now, though a press may do nothing yet. By default: if a press does something. */
  enabled?(): boolean;
}

type NamedThing<Means extends Kind> = Thing<Means> & HabitatControl<Means>;

/** Such as "plank-2". */
const idOf = (thing?: Kind): string => thing?.join('-') ?? '';

const isUsable = <Means>(thing: Thing<Means>): boolean => works(thing) || isLoose(thing);

export abstract class HabitatScene<State extends RoundState, Means extends Kind> extends BaseActivity {
  readonly sounds = new PlaybackTracker();
  /** Seconds played, without the pauses. */
  age = 0;
  protected state: State;
  /** The first text of the status line. A game without one shows the goal that the help names. */
  protected readonly goal?: TextMap;
  private readonly gameplayProgress = new GameplayObserver(counters);
  private readonly cueSize = new CueSizer();

  protected hand!: Hand<Means, NamedThing<Means>>;
  protected visitors?: VisitorController;
  private controls: NamedThing<Means>[] = [];
  /** Whether the last press was on a thing whose turn has not come. */
  private outOfTurn = false;
  /** The child's last move, if it was refused: ring and help lead to what must come before it. */
  private refusedMove?: ThingMove<Means>;
  /** Play time at the last frame, in ms. */
  private stepped = 0;
  private cue!: Mesh;
  private status!: HTMLElement;

  constructor(
    id: ActivityId,
    protected readonly rules: HabitatRules<State, Means>,
    private readonly background: number,
  ) {
    super(id);
    this.state = rules.begin();
  }

  // What a game fills in

  /** Sets the camera, builds the scenery and invites the visitors. */
  protected abstract enter(): void;
  /** Builds the diorama and adds its controls. */
  protected abstract build(): void;
  /** Draws the present state. Called each frame with the seconds since the last one, and with 0 after every move. */
  protected abstract tick(dt: number): void;
  /** A finger came down on a thing that does something now. */
  protected pressed(_means: Means): void {}
  /** A tap on a thing that does something now. For "again" the scene itself starts the next round. */
  protected tapped(means: Means): void {
    this.go(this.after({ to: means }));
  }
  /** What would come of bringing a thing to a place, found by a dry run of the rules. */
  protected answer(thing: Means, place: Means): Answer {
    const move = { bring: thing, to: place };
    return answerOf(this.state, this.after(move)) ?? (this.missing(move) && 'early');
  }
  /** A thing was brought to a place that answers. `from` is where the finger let it go; two taps give none. */
  protected brought(thing: Means, place: Means, _from?: ObjectPose): void {
    this.go(this.after({ bring: thing, to: place }));
  }
  /** A press or a drop did nothing. Once all is done, what begins the next round stirs. */
  protected refused(means: Means): void {
    const thing = this.hand.thing(this.nameOf(means))!;
    // Else the press has said where it belongs.
    if (isLoose(thing) && thing.words && this.outOfTurn) this.tellNext();
    if (isLoose(thing) && (thing.tool || this.hand.hasPlace(thing.name))) return this.missed(means);
    playNotYetTone();
    if (this.newRound) this.hand.touch(this.nameOf(this.newRound.to));
    if (isUsable(thing)) return;
    if (thing.enabled?.()) countControlPress(idOf(means));
    this.tellMissing({ to: means });
  }
  /** A thing was let go beside its places. It comes home without a tone, since nothing was wrong. */
  protected missed(_means: Means): void {}
  /** The state has changed, by a move or with time: start the sounds and animations that belong to it. */
  protected changed(_before: State): void {}
  /** The child's move was a mistake. */
  protected feedback(): void {}
  /** A new round has begun: forget what belonged to the last one. */
  protected begun(_last: State): void {}
  /** What a finger does to a thing that is neither tapped nor carried. */
  protected gesture(_means: Means, _press: Press): Gesture | undefined {
    return undefined;
  }
  /** A pause begins: the window lost the focus, the page was hidden or the drawing surface was lost. */
  protected interrupt(): void {}

  create(): void {
    this.setup(this.background);
    const { playTime } = this;
    // What a tap has chosen stays chosen when the tablet is turned.
    const before: typeof this.hand | undefined = this.hand;
    const chosen = before?.chosen?.name;
    this.controls = [];
    this.outOfTurn = false;
    this.visitors = undefined;
    this.sounds.stop();
    this.stepped = playTime.now;
    this.status = this.makeStatus();
    this.hand = new Hand<Means, NamedThing<Means>>(this, {
      things: () => this.controls,
      pressed: thing => {
        this.explain(thing);
        this.pressed(thing.means);
      },
      gesture: ({ means }, press) => this.gesture(means, press),
      tapped: ({ means }) =>
        this.tryOut({ to: means }, () => (means[0] === 'again' ? this.startAgain() : this.tapped(means))),
      leadsOn: ({ means }, again) => leadsOn(this.rules, this.state, this.moveTo(means), again),
      brought: ({ means: bring }, { means: to }, from) => {
        if (this.answer(bring, to) !== 'early')
          return this.tryOut({ bring, to }, () => this.brought(bring, to, from));
        playNotYetTone();
        this.tellMissing({ bring, to });
      },
      chose: thing => {
        this.tick(0);
        if (thing && this.outOfTurn) this.tellNext();
      },
      refused: ({ means }) => this.refused(means),
    });
    this.enter();
    this.build();
    this.hand.choose(this.hand.thing(chosen));
    this.tick(0);
    this.announce(this.instructionFor());
    this.trackGameplay();
    this.cue = makeCueRing();
    this.stage.root.add(this.cue);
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
      this.syncCue();
    });
  }

  protected live(dt: number): void {
    if (dt > 0) this.advance(dt);
    this.tick(dt);
    this.trackGameplay();
    // The last show may end in the very frame in which a pause begins: then the sticker waits for its end.
    if (this.gameplaySample().complete && !this.playTime.paused) this.win();
    this.visitors?.update(dt);
  }

  /** Lets time pass in the rules. */
  protected advance(dt: number): void {
    this.go(this.rules.advance(this.state, dt));
  }

  /** Takes over a new state, and tells the game if it differs from the old one. */
  protected go(next: State): void {
    const before = this.state;
    if (next === before) return;
    this.state = next;
    this.changed(before);
  }

  protected override get won(): boolean {
    return (this.rules.won?.(this.state) ?? false) || this.gameplaySample().complete;
  }

  /** The state that a move leads to; the same one where it does nothing. */
  protected after(move: ThingMove<Means>): State {
    return this.rules.step(this.state, move);
  }

  /** The move that a tap on a thing makes: it brings there what a tap has chosen before, if the thing takes that. */
  private moveTo(to: Means): ThingMove<Means> {
    const bring = this.hand.chosen?.means;
    const answer = bring && this.answer(bring, to);
    return answer && answer !== 'early' ? { bring, to } : { to };
  }

  /** Whether a tap does something now, unless a game knows better. */
  private answersTap(means: Means): boolean {
    return means[0] === 'again' ? this.rules.finished(this.state) : this.after({ to: means }) !== this.state;
  }

  private startAgain(): void {
    const last = this.state;
    this.state = this.rules.begin(last);
    this.completed = false;
    this.begun(last);
  }

  protected gameplaySample(): GameplaySample {
    const { rules, state } = this;
    const { round, mistakes } = state;
    return { round, steps: rules.steps(state).map(Number), mistakes, complete: rules.finished(state) };
  }

  private trackGameplay(): void {
    this.gameplayProgress.observe(this.gameplaySample());
  }

  // Controls and moves

  addControl(control: HabitatControl<Means>): void {
    const { means } = control;
    const takes = (brought: Means) => this.answer(brought, means);
    const button = means[0] === 'again';
    const works = () => this.answersTap(means);
    this.controls.push({ works, button, ...control, name: this.nameOf(means), takes });
    groundThings(this.stage, control.object);
  }

  protected nameOf(thing: Means): string {
    return `${this.id}-${idOf(thing)}`;
  }

  /** Counts a press on a thing, and shows its caption, unless that would ask for a mistake. */
  private explain(thing: NamedThing<Means>): void {
    countControlPress(idOf(thing.means));
    this.outOfTurn = !this.isInTurn(thing);
    if (thing.words && !this.outOfTurn) showActionCaption(...thing.words);
  }

  /** False for a tool for which there is no work yet, and for what would be a mistake to tap. */
  private isInTurn(thing: NamedThing<Means>): boolean {
    if (!isLoose(thing)) return answerOf(this.state, this.after({ to: thing.means })) !== 'wrong';
    return this.controls.some(({ means }) => this.answer(thing.means, means) === 'right');
  }

  /** Makes a move. If it was a mistake, other words take the place of those that the press on the thing has said. */
  private tryOut(move: ThingMove<Means>, step: () => void): void {
    if (!this.act(step)) return;
    if (this.missing(move)) return this.tellMissing(move);
    // A monkey that was called too early first walks to the gap where it must stop. Its game says then what is missing.
    if (this.hand.thing(this.nameOf(move.bring ?? move.to))?.words) this.tellNext();
  }

  private missing(refused: ThingMove<Means>): ThingMove<Means> | undefined {
    return this.rules.missing?.(this.state, refused);
  }

  /** Answers a refused move: says what must come first, or next, and what that begins with stirs. */
  private tellMissing(refused: ThingMove<Means>): void {
    this.refusedMove = refused;
    const first = this.missing(refused) ?? this.next;
    const isInHand = first?.bring && idOf(first.bring) === idOf(refused.bring);
    if (first) this.hand.touch(this.nameOf(isInHand ? first.to : (first.bring ?? first.to)));
    this.tellNext(first && this.asHelp(first));
  }

  /** Makes a move of the child, redraws, and tells the game if it was a mistake. Returns whether it was. */
  protected act(step: () => void): boolean {
    this.refusedMove = undefined;
    const { mistakes } = this.state;
    step();
    this.tick(0);
    this.trackGameplay();
    const mistaken = this.state.mistakes > mistakes;
    if (mistaken) this.feedback();
    return mistaken;
  }

  /**
   * Shows a thing on its way to a new place, with calm motion too. Call it before the game poses the thing there. A
   * thing that the finger has brought glides by itself, so it is left alone unless `from` is given.
   */
  protected flyFrom(means: Means, way: Omit<Flight, 'from'>, from?: ObjectPose): void {
    const name = this.nameOf(means);
    const thing = this.hand.thing(name);
    if (!thing || (!from && this.hand.brings(name))) return;
    this.hand.fly(name, { from: from ?? seenPose(this.stage, thing.object), calm: true, ...way });
  }

  override pressBeside(at: ScreenPoint): void {
    this.visitors?.tap(at);
  }

  // The next right move

  /** For a thing that a tap has chosen, the next move is a tap on the place where it belongs. */
  protected get next(): ThingMove<Means> | undefined {
    const { refusedMove } = this;
    const missing = refusedMove && this.missing(refusedMove);
    const next = missing ?? this.rules.next(this.state) ?? this.newRound;
    const { chosen } = this.hand;
    if (!chosen) return next;
    if (next && idOf(next.bring) === idOf(chosen.means)) return { to: next.to };
    // A tool stays chosen when its work is done.
    if (chosen.tool) return next;
    const places = this.controls.filter(({ means }) => this.belongs(chosen.means, means));
    const place = places.find(({ means }) => idOf(means) === idOf(next?.to)) ?? places[0];
    return place ? { to: place.means } : next;
  }

  private get newRound(): ThingMove<Means> | undefined {
    const again = this.controls.find(({ means }) => means[0] === 'again');
    return again && this.rules.finished(this.state) ? { to: again.means } : undefined;
  }

  /** Whether the ring and the help send a chosen thing there. */
  protected belongs(thing: Means, place: Means): boolean {
    return this.answer(thing, place) === 'right';
  }

  private find(means?: Means): Thing<Means> | undefined {
    const thing = means && this.hand.thing(this.nameOf(means));
    return thing && visibleInTree(thing.object) ? thing : undefined;
  }

  private syncCue(): void {
    const { cue, hand, stage, next } = this;
    const thing = this.find(next?.bring ?? next?.to);
    cue.visible = thing !== undefined && !hand.plays && !hand.flies(thing.name);
    if (thing) this.cueSize.place(cue, thing, stage, this.age, settings.reducedMotion);
  }

  override helpMove(): HelpMove | null {
    const { hand, next } = this;
    return next && !(hand.carrying && hand.plays) ? this.asHelp(next) : null;
  }

  private asHelp({ bring, to, gesture }: ThingMove<Means>): HelpMove {
    const goal = bring && this.find(to)?.name;
    return {
      from: this.nameOf(bring ?? to),
      ...(goal && { to: goal }),
      gesture: gesture ?? (goal ? 'drag' : 'tap'),
    };
  }

  protected override captionOf(thing: string): string | undefined {
    const words = this.hand.thing(thing)?.words;
    return words && this.words(words[0]);
  }

  protected override get wholeGoal(): string {
    return this.instructionFor();
  }

  protected override instructionFor(): string {
    return this.goal ? this.words(this.goal) : this.goalInWords;
  }

  // Words, visitors and joy

  announce(text: string): void {
    this.status.textContent = text;
  }

  protected invite(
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
    this.sounds.sample('reward-jingle', rising, { delay: this.jingleDelay });
    this.pop(this.W / 2, this.H / 2, CONFETTI.colour, CONFETTI.dots);
  }

  // For outside inspection: the game itself calls none of these

  forceVisitor(kind?: VisitorKind): boolean {
    return this.visitors?.summon(kind) ?? false;
  }

  visitorState() {
    return this.visitors?.state();
  }

  visitorScreen() {
    return this.visitors?.screen();
  }

  /** The things that can be touched, by their short names. */
  snapshots() {
    return this.stage.asDrawn(() => this.tellControls());
  }

  /** What every game of the reef and the jungle reports. */
  runtimeState() {
    return this.stage.asDrawn(() => this.tellRuntime());
  }

  override report(): object {
    return { ...this.state, ...this.tellRuntime() };
  }

  private tellControls() {
    return this.hand.state().map((told, index) => {
      const control = this.controls[index];
      return { ...told, id: idOf(control.means), enabled: control.enabled?.() ?? isUsable(control) };
    });
  }

  private tellRuntime() {
    const { hand, playTime, sounds, next } = this;
    const { current, chosen } = hand;
    const { blurredSources, hidden, lostContexts } = playTime.causes;
    const suspendedBy = [
      ...blurredSources,
      ...(hidden ? ['hidden'] : []),
      ...(lostContexts > 0 ? ['context'] : []),
    ];
    return {
      ...this.facts(),
      age: this.age,
      paused: playTime.paused,
      suspendedBy: suspendedBy.sort(),
      foreground: {
        window: !blurredSources.includes('window'),
        game: !blurredSources.includes('game'),
        hidden,
        focused: document.hasFocus(),
        gameFocused: this.game.hasFocus,
      },
      owner: current && {
        id: current.id,
        control: this.shortName(current.target),
        moved: current.moved,
      },
      held: hand.carrying ? this.tellHeld(hand.held!.object) : null,
      carrying: hand.carrying,
      selected: idOf(chosen?.means),
      cue: idOf(next?.bring ?? next?.to),
      controls: this.tellControls(),
      visitor: this.visitorState(),
      completed: this.completed,
      audio: { voices: sounds.activeVoiceCount, pending: sounds.pendingCount },
    };
  }

  private shortName(name: string): string {
    return name.slice(`${this.id}-`.length);
  }

  private tellHeld(object: Object3D) {
    const { position, scale } = worldPoseSnapshot(object);
    const depth = -position.clone().applyMatrix4(this.stage.camera.matrixWorldInverse).z;
    return { depth, position: position.toArray(), scale: scale.toArray() };
  }
}
