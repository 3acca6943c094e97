// The one scene of the eighteen makers' games. It keeps the round, shows it as a work that is built anew after every
// action, plays the little shows after a goal, keeps what the child has made, and gives the sticker. The games differ
// in their rules and their works alone.

import type { Input } from 'phaser';
import { Vector3 } from 'three';
import { showActionCaption } from '../../../activities/actionCaption';
import { BaseActivity } from '../../../activities/BaseActivity';
import { Bounces } from '../../../activities/kits/bounce';
import { type CarryPose, worldPose } from '../../../activities/kits/carry';
import { ControlZones } from '../../../activities/kits/controlZones';
import { layoutMatches } from '../../../activities/kits/focus';
import { HelpJiggle } from '../../../activities/kits/helpJiggle';
import { AvailabilityTracker, watchInterruptions } from '../../../activities/kits/interruptions';
import { ResultTimer } from '../../../activities/kits/resultTimer';
import { type ControlName, counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { readRecord, writeRecord } from '../../../core/savedRecord';
import { grantSticker, settings } from '../../../core/settings';
import { playNotYetTone, playOopsTone, playSound, playTone, type StopSound } from '../../../core/sound';
import { clamp01 } from '../../../world/kit/easing';
import { MAKER_CAPTIONS, MAKER_GAME_NAMES, MAKER_STEP_TEXTS, MAKER_UI_TEXTS } from './content';
import { MakerRings, middleOf, puff } from './cues';
import { MakerHand, type Workshop } from './hand';
import { cueTargets, makerHelpMove, meantInput } from './help';
import { MakerLife } from './life';
import {
  applyMakerAction,
  hasMoved,
  isUnchanged,
  type MakerAction,
  type MakerKind,
  type MakerState,
  marbleRampTargets,
  newMakerState,
  restoreMakerCreation,
  sameAction,
} from './rules';
import { buildMakerSetting, makerSky } from './setting';
import { earnsShow } from './shows';
import { buildMakerWork, type MakerInput, type MakerTransition, type MakerWork, workPlan } from './workbench';

/** Games that leave something to look at when the child comes back. */
const SAVED_MAKER_KINDS: readonly MakerKind[] = [
  'boat',
  'loom',
  'pottery',
  'print',
  'dye',
  'mosaic',
  'musicbox',
  'blocks',
  'puzzle',
  'robot',
  'kite',
];

/** All times are in ms of the page's clock. */
const SHOW_MS = { calm: 180, musicbox: 2200, other: 2600 };
const SHAKE = { ms: 500, angle: 0.012, beat: 40 };
const MEANT_MS = 1600;
const CAPTION_MS = 2200;
const ZONE = { least: [60, 60], most: [110, 110] } as const;
/** In layout pixels: a control whose middle is nearer to the edge cannot be pressed. */
const EDGE = { side: 22, top: 56 };
/** C, E, G and the high C, by the token on a peg. */
const NOTES = [262, 330, 392, 523];

const COUNTED_AS: Readonly<Record<MakerAction['type'], ControlName>> = {
  pick: 'select',
  place: 'place',
  turn: 'rotate',
  act: 'select',
  undo: 'undo',
  again: 'replay',
};

export class MakerActivity extends BaseActivity implements Workshop {
  state: MakerState;
  work!: MakerWork;
  controls!: ControlZones;
  readonly wheelAngles = new Map<string, number>();
  private hand!: MakerHand;
  private rings!: MakerRings;
  private bounces!: Bounces;
  private life!: MakerLife;
  private readonly availability = new AvailabilityTracker();
  private readonly helpJiggle = new HelpJiggle();
  private readonly playback = new ResultTimer();
  /** The work is done, and its sticker comes after the show. */
  private pendingAward = false;
  /** Shown in place of the state while a marble rolls: the run that was just won. */
  private resultState?: MakerState;
  private transition?: MakerTransition & { at: number };
  private shakeUntil = 0;
  private meantUntil = 0;
  private notesPlayed = 0;
  private stopNote?: StopSound;
  private restarting = false;

  constructor(private readonly kind: MakerKind) {
    super(`g-${kind}`);
    const stored = this.isSaved && restoreMakerCreation(readRecord(this.storage), kind, settings.stickers);
    this.state = stored ? stored.state : newMakerState(kind);
    if (stored) this.pendingAward = stored.pendingAward;
  }

  create(): void {
    this.setup(makerSky(this.kind), this.state.done && !this.pendingAward);
    const { stage, kind } = this;
    const { world } = buildMakerSetting(stage, kind);
    this.rings = new MakerRings(stage);
    this.bounces = new Bounces();
    this.controls = new ControlZones(this);
    this.hand = new MakerHand(this, this);
    this.playback.finish();
    this.showWork();
    this.life = new MakerLife(stage, world, kind, {
      voice: playTone,
      calm: () => settings.reducedMotion,
      playing: () => this.playback.active,
      controls: () => [...this.controls.state().filter(({ enabled }) => enabled), ...this.cornerButtons()],
      hero: () => this.work.hero,
    });
    this.input.on('pointerdown', this.greetVisitor, this);
    // A show that was cut short plays again.
    if (this.pendingAward || this.resultState) this.playShow();
    watchInterruptions(this, available => available || this.interrupt(), this.availability);
    this.onCleanup(() => this.leave());
    stage.animate((time, step) => this.tick(performance.now(), time, step));
    this.tick(performance.now(), 0, 0);
  }

  override restart(): void {
    this.restarting = true;
    super.restart();
    this.restarting = false;
  }

  /** A child who goes home during the last show has won all the same. */
  private leave(): void {
    this.interrupt();
    if (this.restarting || !this.pendingAward) return;
    this.pendingAward = false;
    grantSticker(this.sticker);
  }

  private interrupt(): void {
    this.hand.cancel();
    this.stopNote?.();
    this.stopNote = undefined;
  }

  /** Presses that the game has no use for. */
  private greetVisitor(pointer: Input.Pointer): void {
    const point = this.scenePoint(pointer);
    const busy = this.unavailable || this.hand.held || this.hand.placing;
    if (!busy && !this.controls.at(point)) this.life.tap(point);
  }

  private get sticker() {
    return `g-${this.kind}` as const;
  }

  private get isSaved(): boolean {
    return SAVED_MAKER_KINDS.includes(this.kind);
  }

  private get storage(): string {
    return `quillmere-maker-${this.kind}-v1`;
  }

  private get unavailable(): boolean {
    const { W, H } = this;
    const { width, height } = this.game.canvas;
    const density = Number(this.registry.get('pixelDensity')) || 1;
    return this.availability.unavailable || !layoutMatches(W, H, width, height, density);
  }

  get ready(): boolean {
    return !this.unavailable && !this.hand.placing && !this.playback.active;
  }

  // The round

  apply(action: MakerAction): boolean {
    if (this.unavailable || this.playback.active) return false;
    const before = this.state;
    const after = applyMakerAction(before, action);
    const mistaken = after.mistakes > before.mistakes;
    const unchanged = isUnchanged(before, after);
    this.state = after;
    count(action, before, after);
    if (action.type === 'again') this.completed = this.pendingAward = false;
    if (after.done && !before.done) {
      this.pendingAward = true;
      if (this.isSaved) writeRecord(this.storage, after);
    }
    if (after.kind === 'marble' && after.step > before.step) {
      this.resultState = { ...before, cells: marbleRampTargets(before.round + before.step) };
    }
    const now = performance.now();
    this.shakeUntil = mistaken ? now + SHAKE.ms : 0;
    this.meantUntil = mistaken ? now + MEANT_MS : 0;
    if (mistaken) this.answer(() => playSound('growing-oops', playOopsTone, { vary: true }));
    else if (unchanged) this.refuse();
    else this.cue('makers-tick', 440 + 65 * after.phase, 0.12);

    const control = this.work.inputs.find(input => !input.tool && sameAction(input.action, action));
    const zone = control && this.controls.get(control.name)?.zone;
    const spot = zone && { x: zone.x, y: zone.y };
    this.showWork(before);
    if (spot && after !== before && !mistaken && !settings.reducedMotion) puff(this, spot.x, spot.y);
    if (earnsShow(before, after, action)) this.playShow();
    return !mistaken && !unchanged;
  }

  private playShow(): void {
    const { calm, musicbox, other } = SHOW_MS;
    const ms = this.kind === 'musicbox' ? musicbox : settings.reducedMotion ? calm : other;
    this.playback.start(performance.now(), ms);
    this.notesPlayed = 0;
    if (!this.unavailable) this.cue('makers-whirr', 660, 0.18);
  }

  /** One sound at a time answers the child. */
  private answer(play: () => StopSound | undefined): void {
    this.stopNote?.();
    this.stopNote = play();
  }

  private cue(effect: 'makers-tick' | 'makers-whirr', frequency: number, seconds: number): void {
    this.answer(() => playSound(effect, () => playTone(frequency, seconds), { vary: true }));
  }

  // The work

  private showWork(previous?: MakerState): void {
    const { stage, kind, state, resultState, controls, hand } = this;
    if (this.work) {
      for (const { name } of this.work.inputs) controls.remove(name);
      stage.remove(this.work.root);
    }
    hand.changeWork();
    this.work = buildMakerWork(stage, resultState ?? state, resultState ? undefined : previous);
    const { transition, inputs } = this.work;
    const shown = transition && !settings.reducedMotion && !(transition.shownByHand && hand.isTurning);
    this.transition = shown ? { ...transition, at: performance.now() } : undefined;
    for (const input of inputs) {
      const size = 2 * input.radius;
      const there = () => this.ready && this.isInReach(input);
      controls.add(input.name, middleOf(input), { width: size, height: size, ...ZONE }, { there });
    }
    const steps = this.words(MAKER_STEP_TEXTS[kind]);
    const text = state.done
      ? this.words(MAKER_UI_TEXTS).reward
      : steps[Math.min(state.phase, steps.length - 1)];
    this.describe(`${this.words(MAKER_GAME_NAMES[kind])}. ${text}`);
  }

  private isInReach(input: MakerInput): boolean {
    const { x, y } = this.stage.project(middleOf(input));
    return x >= EDGE.side && x <= this.W - EDGE.side && y >= EDGE.top && y <= this.H - EDGE.side;
  }

  // What the hand reports

  begin({ object, tool, words, gesture, action }: MakerInput): void {
    this.helpJiggle.settle(object);
    if (tool) this.state = applyMakerAction(this.state, action);
    else if (words) showActionCaption(MAKER_CAPTIONS[words], gesture, CAPTION_MS);
  }

  use({ name, action }: MakerInput): void {
    const { done, phase } = this.state;
    if (name.endsWith('-creation') && (done || phase > 0)) this.playShow();
    else this.apply(action);
  }

  refuse(): void {
    this.answer(playNotYetTone);
  }

  renew(chosen?: MakerInput): void {
    this.showWork();
    const tool = this.work.inputs.find(({ name }) => name === chosen?.name);
    if (tool) this.bounces.start(tool.object, this.stage.elapsed);
  }

  landing(place: number): CarryPose | undefined {
    const seat = workPlan(this.kind).landing?.(this.state, place);
    if (!seat) return;
    const { hero } = this.work;
    return { ...worldPose(hero), position: hero.localToWorld(new Vector3(...seat)) };
  }

  // Every frame

  private tick(now: number, time: number, step: number): void {
    const { playback, hand, work, controls } = this;
    const calm = settings.reducedMotion;
    if (this.unavailable) playback.pause(now);
    else {
      playback.resume(now);
      this.life.update(step);
      hand.update(now, step);
      this.bounces.update(time, calm);
      this.point(now, time);
      const left = this.shakeUntil - now;
      this.work.root.rotation.z = left > 0 && !calm ? SHAKE.angle * Math.sin(left / SHAKE.beat) : 0;
      this.play(now);
      if (!calm) work.idle?.(time, step, playback.active);
      if (this.pendingAward && !playback.active) {
        this.pendingAward = false;
        this.win(this.sticker);
      }
    }
    controls.follow();
    this.helpJiggle.update(() => this.work.inputs, time, calm);
  }

  /** The show, or else how the last action came about. */
  private play(now: number): void {
    const { playback, transition, work } = this;
    if (!playback.active) {
      if (!transition) return;
      const part = clamp01((now - transition.at) / transition.duration);
      transition.play(part);
      if (part === 1) this.transition = undefined;
      return;
    }
    const part = playback.progress(now);
    work.perform?.(settings.reducedMotion ? 1 : part);
    if (this.kind === 'musicbox') this.playTune(part);
    if (part < 1) return;
    playback.finish();
    const { resultState } = this;
    if (!resultState) return;
    this.resultState = undefined;
    this.showWork(resultState);
  }

  /** A note for each token, one after the other. */
  private playTune(part: number): void {
    const { cells } = this.state;
    const next = this.notesPlayed;
    if (next >= cells.length || next > part * cells.length) return;
    this.answer(() => playTone(NOTES[cells[next] % NOTES.length], 0.22));
    this.notesPlayed++;
  }

  private point(now: number, time: number): void {
    const { work, state, hand, rings, ready } = this;
    const calm = settings.reducedMotion;
    const { held, waiting } = hand;
    const next = ready ? cueTargets(work.inputs, state, held, waiting) : [];
    rings.showNext(next, time, calm);
    const meant = ready && !held && now < this.meantUntil ? meantInput(work.inputs, state) : undefined;
    rings.showMeant(meant, now, calm);
  }

  // For the help

  override helpMove(): HelpMove | null {
    return this.ready && !this.hand.held ? makerHelpMove(this.work.inputs, this.state) : null;
  }

  override helpWobble(names: readonly string[], next: readonly string[] = []): void {
    this.helpJiggle.want(names, next);
  }

  override getState() {
    const { state, resultState, playback, controls, hand, pendingAward, completed, work } = this;
    const zones = controls.state();
    return {
      ...structuredClone(state),
      completed,
      pendingAward,
      displayedStep: (resultState ?? state).step,
      ready: this.ready,
      unavailable: this.unavailable,
      playing: playback.active,
      placing: hand.placing,
      held: hand.held?.name ?? null,
      visitor: this.life.visitor,
      inputs: work.inputs.map(({ name, action, tool }, i) => ({
        ...zones[i],
        name,
        action: { ...action },
        tool,
      })),
      memory: { ...this.stage.renderer.info.memory },
    };
  }
}

function count(action: MakerAction, before: MakerState, after: MakerState): void {
  counters.action(COUNTED_AS[action.type]);
  if (action.type === 'again') counters.replay();
  else if (after.mistakes > before.mistakes) counters.retry();
  else if (action.type !== 'undo' && hasMoved(before, after)) counters.progress();
}
