// A dragon game: it turns the child's moves into steps of the rules, remembers them for undo, and shows the state that
// comes of it, with a hand that leads to the next move. Each game arranges its own props.

import { MathUtils, Vector3 } from 'three';
import type { ScreenPoint } from '../../../activities/ActivityStage';
import { type Answer, answerOf } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import { sceneVisitors } from '../../../activities/visitors/sceneVisitors';
import type { VisitorController, VisitorKind } from '../../../activities/visitors/VisitorController';
import { counters } from '../../../core/counters';
import { settings } from '../../../core/settings';
import type { SoundName } from '../../../core/sound';
import { translations } from '../../../i18n';
import { RoundScene } from '../../rounds/RoundScene';
import { type DragonProp, DragonProps, type OfDragonProp } from './DragonProps';
import type { DragonGameKind } from './dragonGames';
import { joyAfter, liveOn } from './dragonLife';
import { USUAL_COLOURS } from './dragonPlace';
import { GuideHand } from './GuideHand';
import { GLIDER_HEAD } from './kit';
import { placeOf } from './places';
import { applyDragonMove, type DragonState, newDragonState, nextDragonMove } from './rules';
import { addDragonEnvironment } from './scenery/environment';
import { dragonAmbientLife, dragonVisitorSpots } from './scenery/life';
import { dragonCameraPose, poseAlong, roundButtons, viewFor } from './views';

/** In layout pixels. */
const SLOP = 7;
const ARRIVAL_MS = 260;
const LONGEST_STEP = 0.1;
/** How long the child takes to where the work has led, in seconds. */
const JOURNEY = 2.2;
const MOST_REMEMBERED = 20;
const UNDO_COLOUR = 0xa56a90;
const REPLAY_COLOUR = 0x6a9998;
const BUTTON = { lean: 0.45, lift: 0.26 };

const UNDO = translations('islands.packs.fantasy.dragons.675036bd3758');
const PLAY_AGAIN = translations('islands.packs.fantasy.dragons.b021fc6a0fa3');
const TRY_MATCHING = translations('islands.packs.fantasy.dragons.8f91106008a6');
const MADE_IT = translations('islands.packs.fantasy.dragons.3394b6069d61');

export abstract class DragonActivity extends RoundScene<OfDragonProp> {
  protected state: DragonState;
  protected props!: DragonProps;
  private history: DragonState[] = [];
  private guideHand!: GuideHand;
  private scenery!: { animate(seconds: number): void };
  private visitors!: VisitorController;
  /** Seconds of play that the valley has lived. */
  private lived = 0;
  private lastLife?: number;
  /** How far the child has come along to there: from 0 to 1, or to -1 where it is on the left. */
  private way = 0;
  /** When the round was finished, by that clock. */
  private happySince?: number;
  private petReactions = 0;

  constructor(readonly gameKind: DragonGameKind) {
    super(`g-dragon-${gameKind}`);
    this.state = newDragonState(gameKind);
  }

  /** Names the props of the present state. */
  protected abstract arrange(): void;
  /** Where the child looks on: at the work (0), or where it has led to, on the left (-1) or the right (1). */
  protected get away(): -1 | 0 | 1 {
    return this.state.done ? 1 : 0;
  }
  /** Called when nothing moves and nobody presses. */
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
        brought: ({ name, means }, place, from) => {
          this.accept(means, place.means);
          const prop = this.node(means);
          // At its place nobody can touch it any more, and still it is seen on its way there.
          if (from && prop && !prop.active)
            this.hand.fly(name, { object: prop.object, from, ms: ARRIVAL_MS });
        },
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

  // Props

  /** Names a prop that is there now. */
  protected prop(...prop: Parameters<DragonProps['prop']>): DragonProp {
    return this.props.prop(...prop);
  }

  /** A new round stands there at once. */
  private prepareRound(): void {
    this.hand.cancel();
    this.comeAlong(JOURNEY);
    this.redraw(true);
  }

  /** Shows the present state, with `anew` as if nothing had been there before. */
  protected redraw(anew = false): void {
    const { state } = this;
    this.props.draw(() => {
      this.drawButtons();
      this.arrange();
    }, anew);
    this.next = this.nextMove();
    if (state.done) this.say(MADE_IT);
    this.faceChild();
  }

  /** Dragons look at the child; a glider turns its head to do so. */
  private faceChild(): void {
    const { x, z } = this.stage.camera.position;
    for (const { kind, object, model, place } of this.props.all) {
      const toChild = Math.atan2(x - place.x, z - place.z);
      if (kind === 'dragon') model.rotation.y = toChild;
      if (kind === 'glider') model.getObjectByName(GLIDER_HEAD)!.rotation.y = toChild - object.rotation.y;
    }
  }

  private drawButtons(): void {
    const { W, H, gameKind, away } = this;
    const { scale, spot } = roundButtons(viewFor(W, H, placeOf(gameKind).views), away);
    const undo = { color: UNDO_COLOUR, scale, words: UNDO, icon: 'undo' } as const;
    const replay = { color: REPLAY_COLOUR, scale, words: PLAY_AGAIN, icon: 'again' } as const;
    const buttons = [this.prop('replay', 'replay', spot(1), replay)];
    if (this.canUndo) buttons.push(this.prop('undo', 'undo', spot(-1), undo));
    // They lean back, so that their signs face the child.
    for (const { object, body } of buttons) {
      object.rotation.x = BUTTON.lean;
      body.position.y = BUTTON.lift;
    }
  }

  private things(): Thing<string>[] {
    // What is idle does not pass a finger on to its neighbour, unless it is a part of that.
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
      button: prop.name === 'undo' || prop.name === 'replay',
      // A dragon may sit in a boat that wants to sail.
      last: prop.pet,
      toy: prop.pet,
      works: () => prop.active && !prop.carry && !answers(prop),
      loose: () => prop.active && prop.carry,
      takes: brought => {
        const answer = prop.active ? this.answer(brought, prop.name) : undefined;
        return answer === 'right' || (prop.active && answers(prop)) ? answer : undefined;
      },
      seat: brought => standingOn(prop, this.node(brought)!),
    }));
  }

  // The child's moves

  private pressProp({ name, carry, words, icon }: DragonProp): void {
    this.props.travel(true);
    const action = name === 'undo' || name === 'replay' ? name : 'select';
    if (carry) this.answerPress('drag');
    else this.answerPress(action, words, icon);
  }

  override pressBeside({ x, y }: ScreenPoint): void {
    this.visitors.tap({ x, y });
  }

  /** The child brings one prop to another, or taps one: then both are the same. */
  accept(from: string, to: string): void {
    if (this.unavailable) return;
    const prop = this.node(to);
    if (to === 'replay') this.replay();
    else if (to === 'undo') this.undo();
    else if (from === to && prop?.pet) {
      this.petReactions++;
      this.props.pet(prop);
      this.feedbackTone(660, 'fantasy-dragon-puff');
    } else this.move(from, to);
  }

  /** What the rules say to that. */
  private answer(from: string, to: string): Answer {
    return answerOf(this.state, applyDragonMove(this.state, from, to));
  }

  private replay(): void {
    counters.replay();
    this.say();
    this.state = newDragonState(this.gameKind, this.state.round + 1);
    this.history = [];
    this.prepareRound();
  }

  private get canUndo(): boolean {
    return !this.state.done && this.history.length > 0;
  }

  private undo(): void {
    if (!this.canUndo) return;
    this.say();
    this.state = this.history.pop()!;
    this.redraw();
  }

  private move(from: string, to: string): void {
    const before = this.state;
    const after = applyDragonMove(before, from, to);
    const helped = after.mistakes === before.mistakes;
    if (helped) {
      this.history = [...this.history, before].slice(-MOST_REMEMBERED);
      this.feedbackTone();
      this.say();
      const place = this.node(to);
      if (place) this.glitter(place.anchor);
    } else {
      this.feedbackTone(240, 'growing-oops');
      this.say(TRY_MATCHING);
    }
    if (!before.done) helped ? counters.progress() : counters.retry();
    this.state = after;
    this.redraw();
    if (after.done) this.rewardRound();
  }

  protected feedbackTone(frequency = 520, effect: SoundName = 'fantasy-sparkle'): void {
    this.note(frequency, 0.12, effect);
  }

  protected get round(): number {
    return this.state.round;
  }

  protected override get won(): boolean {
    return this.pendingAwards > 0;
  }

  protected reward(): void {
    this.win();
  }

  // Life

  protected override advance(): void {
    this.live();
    if (!this.moving && !this.hand.current) this.atRest();
    super.advance();
  }

  private live(): void {
    const { now } = this;
    const step = Math.min(LONGEST_STEP, (now - (this.lastLife ?? now)) / 1000);
    this.lastLife = now;
    this.lived += step;
    this.comeAlong(step);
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
      const { object, home, pettedAt = Number.NEGATIVE_INFINITY } = dragon;
      if (object.parent === this.stage.root) object.position.y = home.y + hop;
      liveOn(dragon, seconds, (this.now - pettedAt) / 1000);
    }
  }

  private get dragons(): DragonProp[] {
    return this.props.all.filter(({ kind }) => kind === 'dragon');
  }

  // Help

  /** The next right move: a prop to tap, or one to bring and its place. None while there is only to watch. */
  protected nextMove(): readonly string[] {
    return this.state.done ? ['replay'] : nextDragonMove(this.state);
  }

  /** While the help is open, its own hand points. */
  protected point(): void {
    const shows = this.ready && !this.moving && !this.hand.current && !this.hand.helpJiggle.active;
    const [from, to] = (shows ? this.nextNow : []).map(name => this.node(name)?.anchor);
    this.guideHand.show(from, to);
  }

  override helpMove() {
    return this.moving ? null : super.helpMove();
  }

  /** What is carried has no words. */
  protected override captionOf(thing: string): string | undefined {
    const words = this.node(this.hand.thing(thing)?.means ?? '')?.words;
    return words && this.words(words);
  }

  // For outside inspection

  forceVisitor(kind?: VisitorKind): boolean {
    return this.visitors.summon(kind);
  }

  visitorState() {
    return this.visitors.state();
  }

  visitorScreen() {
    return this.visitors.screen();
  }

  /** What is there, whatever the round. */
  snapshot() {
    return this.stage.asDrawn(() => structuredClone(this.seen()));
  }

  override report() {
    return { ...this.seen(), ...this.state, petReactions: this.petReactions };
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

/** Where the middle of a prop is seen when it stands on another. */
function standingOn({ object: place }: DragonProp, { object, anchor }: DragonProp): Vector3 {
  const [middle, foot, seat] = [anchor, object, place].map(part => part.getWorldPosition(new Vector3()));
  return seat.add(middle).sub(foot);
}
