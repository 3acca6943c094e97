// The base of the six dragon games: the valley with its life and its guests, the dragons that can be petted, how a move
// sounds, and the hand that shows the next one. Each game arranges its own props.

import { MathUtils, type Object3D, Vector3 } from 'three';
import type { Answer } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import { type ObjectPose, poseOver, worldPoseSnapshot } from '../../../activities/kits/carry';
import { sceneVisitors } from '../../../activities/visitors/sceneVisitors';
import type { VisitorController, VisitorKind } from '../../../activities/visitors/VisitorController';
import { counters } from '../../../core/counters';
import type { ScreenPoint } from '../../../core/screenPoint';
import { settings } from '../../../core/settings';
import type { SoundName } from '../../../core/sound';
import { translations } from '../../../i18n';
import { objectsNamed } from '../../../world/kit/objectsNamed';
import { isRoundButton, RoundScene } from '../../rounds/RoundScene';
import type { Move } from '../../rounds/rules';
import { ARRIVAL_MS, type DragonProp, DragonProps, type OfDragonProp } from './DragonProps';
import type { DragonGameKind } from './dragonGames';
import { joyAfter, liveOn } from './dragonLife';
import { USUAL_COLOURS } from './dragonPlace';
import { GuideHand } from './GuideHand';
import { GLIDER_HEAD } from './kit';
import { placeOf } from './places';
import { type DragonState, dragonMove, dragonRules } from './rules';
import { addDragonEnvironment } from './scenery/environment';
import { dragonAmbientLife, dragonVisitorSpots } from './scenery/life';
import { dragonCameraPose, poseAlong, roundButtons, viewFor } from './views';

/** How far a finger may slip in a tap, in layout pixels. */
const SLOP = 7;
const TO_WORK_MS = 420;
const LONGEST_STEP = 0.1;
/** How long the child's way to the finished work takes, in seconds. */
const JOURNEY = 2.2;
const UNDO_COLOUR = 0xa56a90;
const REPLAY_COLOUR = 0x6a9998;
const BUTTON = { lean: 0.45, lift: 0.26 };
/** How far a glider turns its head at most, in radians. */
const LOOK_BACK = 1.9;

const UNDO = translations('islands.packs.fantasy.dragons.675036bd3758');
const PLAY_AGAIN = translations('islands.packs.fantasy.dragons.b021fc6a0fa3');
const TRY_MATCHING = translations('islands.packs.fantasy.dragons.8f91106008a6');
const MADE_IT = translations('islands.packs.fantasy.dragons.3394b6069d61');

export abstract class DragonActivity extends RoundScene<OfDragonProp, DragonState> {
  protected props!: DragonProps;
  private guideHand!: GuideHand;
  private scenery!: { animate(seconds: number): void };
  private visitors!: VisitorController;
  /** How long the valley has lived, in seconds of play. */
  private lived = 0;
  private lastLife?: number;
  /** How far the child has come on its way to the finished work: from 0 to 1, or to -1 if that is on the left. */
  private way = 0;
  /** When the round was finished, as a time of `lived`. */
  private happySince?: number;
  private petReactions = 0;

  constructor(readonly gameKind: DragonGameKind) {
    super(`g-dragon-${gameKind}`, dragonRules(gameKind));
  }

  protected get state(): DragonState {
    return this.roundState;
  }

  /** Names the props of the present state. */
  protected abstract arrange(): void;
  /**
   * Where the child stands, or is going: at the workplace (0), or at the finished work on the left (-1) or the right
   * (1).
   */
  protected get away(): -1 | 0 | 1 {
    return 0;
  }
  /** Called every frame in which nothing moves and nobody presses. */
  protected atRest(): void {}

  create(): void {
    const { gameKind } = this;
    const place = placeOf(gameKind);
    this.setup(place.colours?.air ?? USUAL_COLOURS.air);
    const { stage, W, H, playback } = this;
    stage.setPerspective(dragonCameraPose(W, H, place.views));
    const environment = addDragonEnvironment(stage, gameKind);
    this.scenery = dragonAmbientLife(environment, gameKind, stage, () => settings.reducedMotion);
    this.lastLife = undefined;
    this.way = 0;
    this.comeAlong(JOURNEY);
    this.prepareScene(
      {
        things: () => this.things(),
        ready: () => this.ready,
        pressed: ({ means }) => this.pressProp(this.node(means)!),
        tapped: ({ means }) => this.accept(means, means),
        leadsOn: ({ means }, again) => this.leadsOn(means, again),
        brought: (thing, place, from) => this.bring(thing, place.means, from),
        refused: thing => this.refused(thing),
      },
      SLOP,
    );
    this.props = new DragonProps(this);
    this.guideHand = new GuideHand(stage, this.props.art.model('guide'));
    this.redraw();
    this.visitors = sceneVisitors(this, {
      kinds: place.visitors,
      spots: () => dragonVisitorSpots(gameKind),
      sound: (...tone) => this.unavailable || playback.sound(...tone),
    });
    this.startPlay();
  }

  /** The dragons' eyes, since no text may lie on a face. */
  override get signs(): readonly Object3D[] {
    return this.props.all.flatMap(({ model }) => objectsNamed(model, 'fantasy-eye'));
  }

  // Props

  /** Names a prop that is there now. */
  protected prop(...prop: Parameters<DragonProps['prop']>): DragonProp {
    return this.props.prop(...prop);
  }

  /** The props of a new round stand in their places at once. */
  protected redraw(isNewRound = false): void {
    if (isNewRound) this.comeAlong(JOURNEY);
    this.props.draw(
      () => {
        this.drawButtons();
        this.arrange();
      },
      () => !isNewRound,
    );
    this.next = this.findNext();
    this.say(this.state.done ? MADE_IT : undefined);
    this.faceChild();
  }

  /** Dragons look at the child; a glider looks back over its shoulder. */
  private faceChild(): void {
    const { x, z } = this.stage.camera.position;
    for (const { kind, object, model, place } of this.props.all) {
      const toChild = Math.atan2(x - place.x, z - place.z);
      if (kind === 'dragon') model.rotation.y = toChild;
      if (kind === 'glider')
        model.getObjectByName(GLIDER_HEAD)!.rotation.y = overShoulder(toChild - object.rotation.y - Math.PI);
    }
  }

  /**
   * The two round buttons: they come to the finished work only when the child has arrived there, and go home before the child
   * does, so that they are never in the boat's way.
   */
  private drawButtons(): void {
    const { W, H, gameKind, way, away } = this;
    const view = viewFor(W, H, placeOf(gameKind).views);
    const again = roundButtons(view, away && Math.trunc(way));
    const undo = view.there?.undoStays ? roundButtons(view, 0) : again;
    const buttons = [
      this.prop('undo', 'undo', undo.spot(-1), {
        color: UNDO_COLOUR,
        scale: undo.scale,
        words: UNDO,
        icon: 'undo',
        active: !this.state.done,
        tap: () => this.undo(),
      }),
      this.prop('replay', 'replay', again.spot(1), {
        color: REPLAY_COLOUR,
        scale: again.scale,
        words: PLAY_AGAIN,
        icon: 'again',
        tap: () => this.replay(),
      }),
    ];
    // They lean back, so that their signs face the child.
    for (const { object, body } of buttons) {
      object.rotation.x = BUTTON.lean;
      body.position.y = BUTTON.lift;
    }
  }

  private things(): Thing<string>[] {
    // A press on an idle prop does not mean its neighbour, unless the prop is a part of that one.
    const { root } = this.stage;
    const props = this.props.all.filter(
      ({ active, apart, object }) => active || (apart && object.parent === root),
    );
    const loose = props.filter(({ active, carry }) => active && carry);
    const rightPlaces = props.filter(
      place =>
        place.active &&
        loose.some(thing => thing !== place && this.answer(thing.name, place.name) === 'right'),
    );
    // A socket answers whatever is brought to it, a dragon only what it wants.
    const answers = (place: DragonProp) => !place.pet && rightPlaces.some(({ kind }) => kind === place.kind);
    return props.map(prop => ({
      name: this.nameOf(prop.name),
      object: prop.object,
      room: prop.room,
      means: prop.name,
      button: isRoundButton(prop.name),
      // A dragon may sit in a boat that wants to sail. A press there means the boat.
      last: prop.pet,
      toy: prop.pet || prop.name === 'undo',
      works: () => prop.active && !answers(prop) && (!prop.carry || this.wantsTap(prop)),
      loose: () => prop.active && prop.carry,
      arrives: prop.kind === 'glider',
      takes: brought => {
        const answer = prop.active ? this.answer(brought, prop.name) : undefined;
        return answer === 'right' || (prop.active && answers(prop)) ? answer : undefined;
      },
      also: prop.also ? [this.node(prop.also)!.object] : undefined,
      seat: brought => standingOn(prop, this.node(brought)!),
    }));
  }

  // The child's moves

  /** Whether a tap on it is the next move, though it can be carried, too: a glider that is ready to fly. */
  private wantsTap({ name }: DragonProp): boolean {
    return this.answer(name, name) === 'right';
  }

  private pressProp(prop: DragonProp): void {
    const { name, carry, words, icon, tap } = prop;
    // Other words answer a mistake.
    const isWrong = !tap && this.answer(name, name) === 'wrong';
    if (carry && !this.wantsTap(prop)) this.answerPress('drag');
    else this.answerPress(isRoundButton(name) ? name : 'select', isWrong ? undefined : words, icon);
  }

  override pressBeside({ x, y }: ScreenPoint): void {
    this.visitors.tap({ x, y });
  }

  /** `from` is where the finger let the prop go; two taps give none. */
  private bring(thing: Thing<string>, to: string, from?: ObjectPose): void {
    const { name, means } = thing;
    const { object, tool } = this.node(means)!;
    const isRight = this.answer(means, to) === 'right';
    if (isRight && tool && !from) {
      // Two taps carry a tool to its work as a finger would.
      const there = poseOver(this.stage, object, this.node(to)!.anchor);
      const then = (seen: ObjectPose) => this.bring(thing, to, seen);
      return this.hand.fly(name, { from: worldPoseSnapshot(object), to: there, ms: TO_WORK_MS, then });
    }
    this.accept(means, to);
    const prop = this.node(means);
    // The hand shows by itself only the way of a prop that can still be touched at its goal.
    if (isRight && from && prop) this.hand.fly(name, { object: prop.object, from, ms: ARRIVAL_MS });
  }

  /** The child brings one prop to another, or taps one: then both names are the same. */
  accept(from: string, to: string): void {
    const place = this.node(to);
    if (from === to && place?.tap) return place.tap();
    if (from === to && place?.pet) return this.pet(place);
    // Before the move, since that may take the place away.
    if (place && this.answer(from, to) !== 'wrong') this.glitter(place.anchor);
    this.apply(this.moveOf(to, from), from === to);
  }

  protected override bringInPassing(thing: string, place: string): void {
    this.accept(thing, place);
  }

  private pet(dragon: DragonProp): void {
    this.petReactions++;
    this.props.pet(dragon);
    this.feedbackTone(660, 'fantasy-dragon-puff');
  }

  protected moveOf(to: string, brought = to): Move {
    return dragonMove(brought, to);
  }

  /** What the rules would answer if one prop were brought to the other. */
  private answer(from: string, to: string): Answer {
    return this.judge(this.moveOf(to, from));
  }

  protected right(_move: Move): void {
    this.feedbackTone();
    counters.progress();
  }

  protected wrong(): void {
    this.feedbackTone(240, 'growing-oops');
    this.say(TRY_MATCHING);
    counters.retry();
  }

  /** Once the round is done, a touch only makes a sound. */
  protected early(): void {
    this.feedbackTone();
  }

  protected feedbackTone(frequency = 520, effect: SoundName = 'fantasy-sparkle'): void {
    this.note(frequency, 0.12, effect);
  }

  protected reward(): void {
    this.win();
  }

  // Life

  protected override everyFrame(): void {
    this.live();
    if (!this.moving && !this.hand.current) this.atRest();
    super.everyFrame();
  }

  private live(): void {
    const { now } = this;
    const step = Math.min(LONGEST_STEP, (now - (this.lastLife ?? now)) / 1000);
    this.lastLife = now;
    this.lived += step;
    const { way } = this;
    this.comeAlong(step);
    if (this.way !== way && this.way === this.away) this.redraw();
    this.faceChild();
    this.scenery.animate(this.lived);
    if (!settings.reducedMotion) this.idle(this.lived);
    this.visitors.update(step);
  }

  private comeAlong(seconds: number): void {
    const { W, H, stage, gameKind, way, away } = this;
    const part = settings.reducedMotion ? 1 : seconds / JOURNEY;
    this.way = MathUtils.clamp(away, way - part, way + part);
    if (this.way === way) return;
    stage.setCameraPose(...poseAlong(viewFor(W, H, placeOf(gameKind).views), this.way));
  }

  private idle(seconds: number): void {
    this.happySince = this.state.done ? (this.happySince ?? seconds) : undefined;
    const hop = this.happySince === undefined ? 0 : joyAfter(seconds - this.happySince);
    for (const dragon of this.dragons) {
      const { object, home } = dragon;
      if (object.parent === this.stage.root) object.position.y = home.y + hop;
      liveOn(dragon, seconds);
    }
  }

  private get dragons(): DragonProp[] {
    return this.props.all.filter(({ kind }) => kind === 'dragon');
  }

  // Help

  protected thingsOf({ bring, to }: Move): string[] {
    return bring ? [bring, to] : [to];
  }

  /** While the help is open, its own hand points. */
  protected point(): void {
    const shows = this.helpMove() && !this.hand.plays && !this.hand.helpJiggle.active;
    const [from, to] = (shows ? this.nextNow : []).map(name => this.node(name)?.anchor);
    this.guideHand.show(from, to);
  }

  /** Nothing is shown while the child is on its way, since everything moves in the picture then. */
  override helpMove() {
    return this.moving || this.way !== this.away ? null : super.helpMove();
  }

  /** Props that are carried have no caption. */
  protected override captionOf(thing: string): string | undefined {
    const words = this.node(this.hand.thing(thing)?.means ?? '')?.words;
    return words && this.words(words);
  }

  protected override instructionFor(): string {
    return this.goalInWords;
  }

  // For outside inspection: the game itself calls none of these

  forceVisitor(kind?: VisitorKind): boolean {
    return this.visitors.summon(kind);
  }

  visitorState() {
    return this.visitors.state();
  }

  visitorScreen() {
    return this.visitors.screen();
  }

  /** What can be seen, without the state of the round. */
  snapshot() {
    return this.stage.asDrawn(() => structuredClone(this.seen()));
  }

  override report() {
    const { before: _, ...state } = this.state;
    return { ...this.seen(), ...state, petReactions: this.petReactions };
  }

  private seen() {
    const { stage, hand, props } = this;
    const press = hand.current;
    return {
      ...this.sceneState(),
      dragging: press && { name: hand.held?.means, moved: press.moved, carrying: hand.carrying },
      guide: [...this.next],
      visitor: this.visitorState(),
      objects: props.all.map(({ name, object, anchor, active }) => {
        object.updateWorldMatrix(true, false);
        const { x, y, visible } = stage.project(anchor);
        return {
          name,
          x,
          y,
          visible,
          interactive: active && visible && this.ready,
          world: object.getWorldPosition(new Vector3()).toArray(),
          parent: props.all.find(prop => prop.object === object.parent)?.name ?? null,
          matrix: object.matrix.toArray(),
          worldMatrix: object.matrixWorld.toArray(),
        };
      }),
    };
  }
}

/**
 * How far a neck turns to look at something that lies at this angle from straight ahead. On its way from one shoulder to
 * the other, the head looks ahead.
 */
function overShoulder(angle: number): number {
  const side = Math.sin(angle);
  return Math.sign(side) * Math.min(Math.acos(Math.cos(angle)), LOOK_BACK, 5 * Math.abs(side));
}

/** Where the middle of a prop is seen when it stands on another. */
function standingOn({ object: place }: DragonProp, { object, anchor }: DragonProp): Vector3 {
  const [middle, foot, seat] = [anchor, object, place].map(part => part.getWorldPosition(new Vector3()));
  return seat.add(middle).sub(foot);
}
