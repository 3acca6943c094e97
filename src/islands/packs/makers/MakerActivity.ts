// The one scene of the eighteen makers' games. It keeps the round, shows it as a work that is built anew after every
// action, plays the little shows after a goal, keeps what the child has made, and gives the sticker. The games differ
// in their rules and their works alone.

import type { Input } from 'phaser';
import { Vector3 } from 'three';
import type { ScreenPoint } from '../../../activities/ActivityStage';
import { showActionCaption } from '../../../activities/actionCaption';
import { type CarryPose, worldPose } from '../../../activities/kits/carry';
import { type ControlName, counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { readRecord, writeRecord } from '../../../core/savedRecord';
import { settings } from '../../../core/settings';
import { playNotYetTone, playSound, playTone } from '../../../core/sound';
import { clamp01 } from '../../../world/kit/easing';
import { WorkScene } from '../../workshop/WorkScene';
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
const MEANT_MS = 1600;
const CAPTION_MS = 2200;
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

export class MakerActivity extends WorkScene implements Workshop {
  state: MakerState;
  work!: MakerWork;
  readonly wheelAngles = new Map<string, number>();
  protected hand!: MakerHand;
  private rings!: MakerRings;
  private life!: MakerLife;
  /** Shown in place of the state while a marble rolls: the run that was just won. */
  private resultState?: MakerState;
  private transition?: MakerTransition & { at: number };
  private meantUntil = 0;
  private notesPlayed = 0;

  constructor(private readonly kind: MakerKind) {
    super(`g-${kind}`);
    const stored = this.isSaved && restoreMakerCreation(readRecord(this.storage), kind, settings.stickers);
    this.state = stored ? stored.state : newMakerState(kind);
    if (stored) this.completed = !stored.pendingAward;
  }

  create(): void {
    this.setup(makerSky(this.kind));
    const { stage, kind } = this;
    const { world } = buildMakerSetting(stage, kind);
    this.rings = new MakerRings(stage);
    this.prepareControls();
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
    this.startPlay();
  }

  protected override get won(): boolean {
    return this.pendingAward && !this.isSaved;
  }

  /** Presses that the game has no use for. */
  private greetVisitor(pointer: Input.Pointer): void {
    const point = this.scenePoint(pointer);
    const busy = this.unavailable || this.hand.held || this.hand.placing;
    if (!busy && !this.controls.at(point)) this.life.tap(point);
  }

  private get isSaved(): boolean {
    return SAVED_MAKER_KINDS.includes(this.kind);
  }

  private get storage(): string {
    return `quillmere-maker-${this.kind}-v1`;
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
    if (action.type === 'again') this.completed = false;
    if (after.done && !before.done && this.isSaved) writeRecord(this.storage, after);
    if (after.kind === 'marble' && after.step > before.step) {
      this.resultState = { ...before, cells: marbleRampTargets(before.round + before.step) };
    }
    this.shake(mistaken);
    this.meantUntil = mistaken ? performance.now() + MEANT_MS : 0;
    if (unchanged) this.refuse();
    else if (!mistaken) this.cue('makers-tick', 440 + 65 * after.phase, 0.12);

    const spot = this.spotOf(action);
    this.showWork(before);
    if (spot && after !== before && !mistaken && !settings.reducedMotion) puff(this, spot.x, spot.y);
    if (earnsShow(before, after, action)) this.playShow();
    return !mistaken && !unchanged;
  }

  /** Where the control of an action is now; the next work has controls of its own. */
  private spotOf(action: MakerAction): ScreenPoint | undefined {
    const control = this.work.inputs.find(input => !input.tool && sameAction(input.action, action));
    const zone = control && this.controls.get(control.name)?.zone;
    return zone && { x: zone.x, y: zone.y };
  }

  private playShow(): void {
    const { calm, musicbox, other } = SHOW_MS;
    const ms = this.kind === 'musicbox' ? musicbox : settings.reducedMotion ? calm : other;
    this.playback.start(performance.now(), ms);
    this.notesPlayed = 0;
    if (!this.unavailable) this.cue('makers-whirr', 660, 0.18);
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
    for (const input of inputs) this.addControl(input.name, middleOf(input), input.radius);
    const steps = this.words(MAKER_STEP_TEXTS[kind]);
    const text = state.done
      ? this.words(MAKER_UI_TEXTS).reward
      : steps[Math.min(state.phase, steps.length - 1)];
    this.describe(`${this.words(MAKER_GAME_NAMES[kind])}. ${text}`);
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

  protected advance(now: number, time: number, step: number): void {
    const { hand, work } = this;
    this.life.update(step);
    hand.update(now, step);
    this.point(now, time);
    this.play(now);
    if (!settings.reducedMotion) work.idle?.(time, step, this.playback.active);
  }

  protected get helped() {
    return this.work.inputs;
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

  override getState() {
    const { state, resultState, controls, hand, work } = this;
    const zones = controls.state();
    return {
      ...structuredClone(state),
      ...this.sceneState(),
      displayedStep: (resultState ?? state).step,
      placing: hand.placing,
      held: hand.held?.name ?? null,
      visitor: this.life.visitor,
      inputs: work.inputs.map(({ name, action, tool }, i) => ({
        ...zones[i],
        name,
        action: { ...action },
        tool,
      })),
    };
  }
}

function count(action: MakerAction, before: MakerState, after: MakerState): void {
  counters.action(COUNTED_AS[action.type]);
  if (action.type === 'again') counters.replay();
  else if (after.mistakes > before.mistakes) counters.retry();
  else if (action.type !== 'undo' && hasMoved(before, after)) counters.progress();
}
