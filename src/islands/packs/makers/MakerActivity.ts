// The scene that all eighteen makers' games share. It keeps the state of the round, builds the work anew after every
// action, plays the shows, stores what the child has made, and gives the sticker. The games differ only in their rules
// and their works.

import { type Object3D, Vector3 } from 'three';
import { showActionCaption } from '../../../activities/actionCaption';
import { takenIn } from '../../../activities/guests/Room';
import { leadsOn } from '../../../activities/hand/answer';
import type { Gesture } from '../../../activities/hand/Hand';
import type { Press } from '../../../activities/hand/OnePress';
import { type ObjectPose, seenPose, worldPoseSnapshot } from '../../../activities/kits/carry';
import { errandFrom } from '../../../activities/kits/errand';
import { type ControlName, counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { SavedRecord } from '../../../core/savedRecord';
import type { ScreenPoint } from '../../../core/screenPoint';
import { settings } from '../../../core/settings';
import { playRewardChime, playSound, playTone, quietForTune } from '../../../core/sound';
import { clamp01 } from '../../../world/kit/easing';
import { middleOf } from '../../../world/kit/middleOf';
import { objectsNamed } from '../../../world/kit/objectsNamed';
import { WorkScene } from '../../workshop/WorkScene';
import {
  MAKER_CAPTIONS,
  MAKER_GAME_NAMES,
  MAKER_STEP_TEXTS,
  MAKER_UI_TEXTS,
  SHARED_CAPTIONS,
} from './content';
import { MakerRings, poof } from './cues';
import { MakerSpin, Pull } from './gestures';
import { cueTargets, makerHelpMove, nextPlace } from './help';
import type { MakerKind } from './kinds';
import { MakerLife } from './life';
import {
  applyMakerAction,
  earnsShow,
  hasMoved,
  isRightMove,
  isUnchanged,
  MAKER_MOVES,
  type MakerAction,
  type MakerState,
  newMakerState,
  restoreMakerCreation,
  rulesOf,
  SAVED_MAKER_KINDS,
  sameAction,
} from './rules';
import { buildMakerSetting, makerSky } from './setting';
import { buildMakerWork, type MakerInput, type MakerTransition, type MakerWork } from './workbench';
import { ControlSprings } from './workbench/ControlSprings';

/** All times are in ms of play. */
const LANDING_MS = 300;
/** What is left of a transition plays in this time once the child takes the next piece. */
const HURRIED_MS = 400;
const SHOW_MS = { calm: 180, tune: 2200, other: 2600 };
const MEANT_MS = 1600;
/** How long a run that was won is cheered before the next one begins. */
const CHEER_MS = 800;
/** How far before its work a tool is seen there, as a part of the way to the camera. */
const BEFORE_WORK = 0.1;
const CAPTION_MS = 2200;

/** The name under which the hand shows a piece on its way to the work. */
const ARRIVED = 'arrived';

const COUNTED_AS: Readonly<Record<MakerAction['type'], ControlName>> = {
  pick: 'select',
  place: 'place',
  turn: 'rotate',
  act: 'select',
  undo: 'undo',
  again: 'replay',
};

/** The transition of the last action, as it plays. */
interface StepAnimation extends MakerTransition {
  /** When it began. */
  at: number;
  /** Where a piece arrives: the place as it looked before, which stays in the picture until the piece is there. */
  place?: Object3D;
}

export class MakerActivity extends WorkScene<MakerAction, MakerInput> {
  state: MakerState;
  private readonly kept: SavedRecord<unknown>;
  /** The run that was just won: it is shown in place of the new state while the show lasts. */
  private resultState?: MakerState;
  /** Until when that run is cheered, once its show is over. */
  private cheeredUntil?: number;
  /** Until when the right thing is marked after a mistake. */
  private meantUntil = 0;
  readonly springs = new ControlSprings();

  work!: MakerWork;
  private rings!: MakerRings;
  private life!: MakerLife;
  private stepAnim?: StepAnimation;
  /** How many notes of the show's tune have sounded. */
  private songIndex = 0;
  /** The sound at the start of the show is still to be played: it waits while nobody can play. */
  private whirrs = false;
  /** Returns whether the tune may begin. */
  private quiet = quietForTune();

  constructor(private readonly kind: MakerKind) {
    super(`g-${kind}`);
    this.kept = new SavedRecord(`quillmere-maker-${kind}-v1`);
    const stored = this.isSaved && restoreMakerCreation(this.kept.load(), kind, settings.stickers);
    this.state = stored ? stored.state : newMakerState(kind);
    if (stored) this.completed = !stored.pendingAward;
  }

  create(): void {
    this.setup(makerSky(this.kind));
    const { stage, kind } = this;
    const { world } = buildMakerSetting(stage, kind);
    this.rings = new MakerRings(stage);
    this.renderWork();
    this.life = new MakerLife(stage, world, kind, {
      voice: playTone,
      calm: () => settings.reducedMotion,
      playing: () => this.showing,
      taken: () => takenIn(this),
      hero: () => this.work.hero,
    });
    // A show that was cut short plays again.
    if (this.pendingAward || this.resultState) this.playCreation();
    else {
      this.endShow();
      // A finished work stands as its show has left it.
      if (this.state.done) this.work.perform?.(1);
    }
    this.startPlay();
  }

  protected override get won(): boolean {
    return this.pendingAward && !this.isSaved;
  }

  override pressBeside(at: ScreenPoint): void {
    if (!this.life.tap(at)) super.pressBeside(at);
  }

  private get isSaved(): boolean {
    return SAVED_MAKER_KINDS.includes(this.kind);
  }

  // The round

  /** Applies an action to the state. Returns whether it was right and has changed something. */
  apply(action: MakerAction): boolean {
    const before = this.state;
    const after = applyMakerAction(before, action);
    const mistaken = after.mistakes > before.mistakes;
    const unchanged = isUnchanged(before, after);
    this.state = after;
    count(action, before, after);
    if (action.type === 'again') this.completed = false;
    if (after.done && !before.done && this.isSaved) this.kept.save(after);
    if (after.step > before.step) this.resultState = rulesOf(after.kind).wonRun?.(before);
    this.shake(mistaken);
    this.meantUntil = mistaken ? this.now + MEANT_MS : 0;
    if (unchanged) this.refused();
    else if (!mistaken) this.cue('makers-tick', 440 + 65 * after.phase, 0.12);

    const place = this.work.inputs.find(({ means }) => sameAction(means, action));
    const spot = this.hand.targets().find(({ name }) => name === place?.name);
    if (spot && after !== before && !mistaken && !settings.reducedMotion) poof(this, spot.x, spot.y);
    this.renderWork(before, place?.object);
    if (earnsShow(before, after, action)) this.playCreation();
    // The finger may still turn the wheel: the help would wait for it.
    if (mistaken || unchanged) this.tellNext(makerHelpMove(this.work.inputs, after));
    return !mistaken && !unchanged;
  }

  private playCreation(): void {
    const { calm, tune, other } = SHOW_MS;
    this.startShow(this.work.notes ? tune : settings.reducedMotion ? calm : other);
    this.songIndex = 0;
    this.cheeredUntil = undefined;
    this.quiet = quietForTune();
    this.whirrs = true;
    this.whirr();
  }

  private whirr(): void {
    if (!this.whirrs || this.unavailable) return;
    this.whirrs = false;
    this.cue('makers-whirr', 660, 0.18);
  }

  private cue(effect: 'makers-tick' | 'makers-whirr', frequency: number, seconds: number): void {
    this.answer(() => playSound(effect, () => playTone(frequency, seconds), { vary: true }));
  }

  // The work

  /** Captions keep clear of these. During a show that includes the moving parts. */
  override get signs(): readonly Object3D[] {
    const { signs, movers } = this.work;
    return this.showing ? [...signs, ...movers] : signs;
  }

  /** With the `previous` state, the work shows the change that the last action has made at this `place`. */
  private renderWork(previous?: MakerState, place?: Object3D): void {
    const { stage, kind, state, resultState } = this;
    const last = this.work?.root.removeFromParent();
    this.work = buildMakerWork(stage, resultState ?? state, resultState ? undefined : previous);
    const { root, transition } = this.work;
    const shown = transition && !settings.reducedMotion && !(transition.shownByHand && this.hand.current);
    this.stepAnim = shown ? { ...transition, at: this.now } : undefined;
    // A picture may be drawn before the next `everyFrame`: it must show the start of the transition.
    this.stepAnim?.play(0);
    if (place && this.stepAnim?.arrived) {
      root.attach(place);
      this.stepAnim.place = place;
    }
    if (last) {
      // A wheel that has done its work stays where the child has left it. The springs pose all others.
      const left = objectsNamed(last, 'crank-wheel');
      for (const [i, wheel] of objectsNamed(root, 'crank-wheel').entries())
        if (left[i]) wheel.rotation.copy(left[i].rotation);
      // Last, so that materials and shapes that the new work also uses stay loaded.
      stage.remove(last);
    }
    const text = state.done ? this.words(MAKER_UI_TEXTS).reward : this.instructionFor();
    this.describe(`${this.words(MAKER_GAME_NAMES[kind])}. ${text}`);
  }

  protected override instructionFor(): string {
    const steps = this.words(MAKER_STEP_TEXTS[this.kind]);
    return steps[Math.min(this.state.phase, steps.length - 1)];
  }

  protected override get workpiece(): Object3D {
    return this.work.hero;
  }

  // The child's hand

  pressed(input: MakerInput): void {
    const { words, gesture, means } = input;
    if (means.type === 'pick') this.take(means);
    else if (words && !this.refuses(input)) showActionCaption(MAKER_CAPTIONS[words], gesture, CAPTION_MS);
  }

  /** Whether a press here does nothing yet, or would be a mistake. Then other words answer it. */
  private refuses({ means, creation }: MakerInput): boolean {
    const { state } = this;
    if (creation && (state.done || state.phase > 0)) return false;
    const after = applyMakerAction(state, means);
    return after.mistakes > state.mistakes || isUnchanged(state, after);
  }

  /**
   * Says what comes next, if an input is given: `apply` does that for itself, and a turn that was only too short needs no
   * words.
   */
  override refused(input?: MakerInput): void {
    super.refused();
    if (input && !input.button) this.tellNext(makerHelpMove(this.work.inputs, this.state));
  }

  private take(piece: MakerAction): void {
    this.hurry();
    this.state = applyMakerAction(this.state, piece);
    this.work.takeInHand(this.state.selected);
  }

  /** The place for a piece may still be on its way, such as a carriage: what is left of the transition plays quickly. */
  private hurry(): void {
    const { stepAnim, now } = this;
    if (!stepAnim) return;
    const part = clamp01((now - stepAnim.at) / stepAnim.duration);
    stepAnim.duration = Math.min(stepAnim.duration, HURRIED_MS / (1 - part));
    stepAnim.at = now - part * stepAnim.duration;
  }

  gesture(input: MakerInput, press: Press): Gesture | undefined {
    const { name, feel } = input;
    if (feel?.way === 'turn') return new MakerSpin(this, name, feel, press);
    return feel?.way === 'pull' ? new Pull(this, input, press) : undefined;
  }

  /** A tapped place takes the piece that is in hand. A tapped empty tray takes its own piece back from the work. */
  tapped(input: MakerInput): void {
    const { state, work } = this;
    const { type, i } = input.means;
    const isNext = !state.done && isRightMove(state, input.means);
    // A work that is tapped while it still moves, such as an engine on its way, only hurries, unless the tap sends it off.
    if (input.creation && this.stepAnim && !(isNext && type === 'act')) return this.hurry();
    if (input.creation && (state.done || state.phase > 0) && !isNext) return this.playCreation();
    const wanted = type === 'place' ? state.selected : type === 'undo' ? i : undefined;
    const piece = wanted !== undefined && work.inputs.find(isPiece(wanted));
    if (piece) this.brought(piece, input);
    else this.apply(input.means);
  }

  /**
   * Each piece is laid by a tap of its own; a signal needs no piece. The work itself is tried by a hand that only pats
   * there once the child has seen what came before (`again`).
   */
  leadsOn({ means, creation }: MakerInput, again: boolean): boolean {
    const laysPiece = means.type === 'place' && MAKER_MOVES.next(this.state)?.pick !== undefined;
    return (again || !creation) && !laysPiece && leadsOn(MAKER_MOVES, this.state, { action: means }, again);
  }

  /** A piece comes to a place: from where the finger let it go, or by two taps from its tray. */
  brought(piece: MakerInput, place: MakerInput, letGo?: ObjectPose): void {
    const { hand, stage } = this;
    const { object, means } = piece;
    this.take(means);
    const from = letGo ?? seenPose(stage, object);
    if (place.takes?.(means) === 'right') {
      if (place.ghost) return this.fit(piece, place, from);
      if (piece.comesHome && !letGo && !settings.reducedMotion) return this.employ(piece, place, from);
    }
    const others = this.work.inputs.filter(input => input.installed && input !== piece);
    const before = others.map(other => [other.name, seenPose(stage, other.object)] as const);
    this.apply(place.means);
    // The other pieces on the work make room for this one, or close the gap that it has left.
    for (const [other, from] of before) hand.fly(other, { from, ms: LANDING_MS });
    // A tool is no part of the work: the hand brings it home.
    if (!piece.comesHome) this.seenComing(piece, from, letGo !== undefined);
  }

  /** A piece flies into the picture of itself, and is part of the work from then on. */
  private fit({ name }: MakerInput, place: MakerInput, from: ObjectPose): void {
    const { hand } = this;
    const then = (seen: ObjectPose, left: number) => {
      this.apply(place.means);
      const object = this.stepAnim?.arrived;
      if (object && left > 0) hand.fly(ARRIVED, { object, from: seen, ms: left });
    };
    hand.fly(name, { from, to: worldPoseSnapshot(place.object), ms: LANDING_MS, then });
  }

  /** A tool that two taps have sent does its work once it is there, and then comes home. */
  private employ({ name }: MakerInput, place: MakerInput, from: ObjectPose): void {
    const { hand, stage, state } = this;
    const work = middleOf(place.object).lerp(stage.camera.position, BEFORE_WORK);
    const then = (seen: ObjectPose) => {
      this.apply(place.means);
      // In the next phase its name belongs to another piece.
      if (this.state.phase === state.phase) hand.fly(name, { from: seen, ...errandFrom(work) });
    };
    hand.fly(name, { from, to: { ...from, position: work }, ms: LANDING_MS, then });
  }

  /** After its move a piece is part of the new work, or back in its tray. It is seen on its way there. */
  private seenComing({ name, installed, means }: MakerInput, from: ObjectPose, isCarried: boolean): void {
    const { hand, stepAnim, work, showing } = this;
    const landed = installed && isCarried && showing ? work.carriedThere?.() : undefined;
    // Only its landing is left to show, so the child can soon carry it on.
    if (landed) this.startShow(LANDING_MS);
    const arrived = stepAnim?.arrived ?? landed;
    if (arrived) {
      // What has the name of the piece by now, such as the next one in its tray, does not come from the finger.
      const other = hand.thing(name);
      if (other) hand.fly(name, { from: worldPoseSnapshot(other.object), ms: 1 });
      hand.fly(ARRIVED, { object: arrived, from, ms: LANDING_MS });
    } else if (installed) {
      const inTray = work.inputs.find(input => !input.installed && sameAction(input.means, means));
      if (inTray) hand.fly(inTray.name, { from, ms: LANDING_MS });
    }
  }

  // Every frame

  protected everyFrame(time: number, step: number): void {
    const { work } = this;
    this.life.update(step);
    const { held } = this.hand;
    if (held?.feel?.way === 'press') this.springs.bend(held.name, 1);
    this.springs.poseControls(work.inputs, step);
    this.point(time);
    this.moveWork();
    work.carried?.(this.hand.carrying || this.hand.flying);
    if (!settings.reducedMotion) this.work.idle?.(time, step, this.showing);
  }

  /** Moves the work: through its show, or else through the transition of the last action. */
  private moveWork(): void {
    const { stepAnim, work } = this;
    if (!this.showing) {
      if (stepAnim) this.playTransition(stepAnim);
      return;
    }
    this.whirr();
    const part = this.shown;
    work.perform?.(settings.reducedMotion ? 1 : part);
    if (work.notes) this.playTune(work.notes, part);
    if (part < 1 || this.cheers()) return;
    this.endShow();
    const { resultState } = this;
    if (!resultState) return;
    this.resultState = undefined;
    this.renderWork(resultState);
  }

  /** Cheers a run that was won, unless the sticker does. Returns whether that still lasts. */
  private cheers(): boolean {
    if (!this.resultState || this.state.done) return false;
    if (this.cheeredUntil === undefined) {
      this.cheeredUntil = this.now + CHEER_MS;
      this.answer(() => playSound('growing-success', playRewardChime));
      this.popAt(this.work.movers.at(-1)!);
    }
    return this.now < this.cheeredUntil;
  }

  /** A transition waits for the piece that is still on its way. */
  private playTransition(transition: StepAnimation): void {
    const { duration, arrival = 0, place } = transition;
    const isComing = this.hand.flies(ARRIVED);
    if (isComing) transition.at = this.now - arrival * duration;
    if (place) place.visible = isComing;
    const part = clamp01((this.now - transition.at) / duration);
    transition.play(part);
    if (part === 1) this.stepAnim = undefined;
  }

  private playTune(notes: readonly number[], part: number): void {
    // While somebody speaks, the show waits at its beginning.
    if (!this.quiet()) return this.startShow(SHOW_MS.tune);
    const next = this.songIndex;
    if (next >= notes.length || next > part * notes.length) return;
    this.answer(() => playTone(notes[next], 0.22));
    this.songIndex++;
  }

  private point(time: number): void {
    const { work, state, hand, rings, now } = this;
    const calm = settings.reducedMotion;
    const { held, chosen, plays } = hand;
    const ready = this.ready();
    const tool = held?.loose?.() ? held : chosen;
    const next = ready ? cueTargets(work.inputs, state, plays ? held : undefined, tool) : [];
    // A ring would surround the empty tray of a tool that is still on its way home.
    const there = next.filter(({ name }) => !hand.flies(name));
    rings.updateCue(there, time, calm);
    const meant = ready && !plays && now < this.meantUntil ? nextPlace(work.inputs, state) : undefined;
    rings.updatePulse(meant, now, calm);
  }

  // For the help

  override helpMove(): HelpMove | null {
    return this.ready() && !this.hand.plays ? makerHelpMove(this.work.inputs, this.state) : null;
  }

  protected override captionOf(thing: string): string | undefined {
    const words = this.hand.thing(thing)?.words;
    return words && !SHARED_CAPTIONS.has(words) ? this.words(MAKER_CAPTIONS[words]) : undefined;
  }

  override report() {
    const { state, resultState, life, hand, stage, showing, shown, unavailable } = this;
    const told = this.sceneState();
    return {
      ...state,
      ...told,
      displayedStep: (resultState ?? state).step,
      resultQueued: showing && unavailable && shown === 0,
      placing: hand.delivering,
      camera: { perspective: told.perspective, quaternion: stage.camera.quaternion.toArray() },
      visitor: life.visitor,
    };
  }

  protected factsOf({ means, object }: MakerInput) {
    const scale = object.getWorldScale(new Vector3()).toArray();
    return { action: means, tool: means.type === 'pick', scale };
  }
}

const isPiece =
  (i: number) =>
  ({ means }: MakerInput) =>
    sameAction(means, { type: 'pick', i });

function count(action: MakerAction, before: MakerState, after: MakerState): void {
  counters.action(COUNTED_AS[action.type]);
  if (action.type === 'again') counters.replay();
  else if (after.mistakes > before.mistakes) counters.retry();
  else if (action.type !== 'undo' && hasMoved(before, after)) counters.progress();
}
