// The one scene of the six orchard games. It keeps the round, shows it as a work that is built anew after every move,
// plays the little shows after a goal, and gives the sticker. The games differ in their rules and their works alone.

import type { Input } from 'phaser';
import type { Object3D } from 'three';
import { type CaptionIcon, showActionCaption } from '../../../activities/actionCaption';
import type { AmbientDirector } from '../../../activities/ambient/director';
import { BaseActivity } from '../../../activities/BaseActivity';
import { Bounces } from '../../../activities/kits/bounce';
import { ControlZones } from '../../../activities/kits/controlZones';
import { layoutMatches } from '../../../activities/kits/focus';
import { HelpJiggle } from '../../../activities/kits/helpJiggle';
import { AvailabilityTracker, watchInterruptions } from '../../../activities/kits/interruptions';
import { ResultTimer } from '../../../activities/kits/resultTimer';
import { type ControlName, counters } from '../../../core/counters';
import type { HelpGesture, HelpMove } from '../../../core/gameHelp';
import { readRecord, writeRecord } from '../../../core/savedRecord';
import { settings } from '../../../core/settings';
import {
  playNotYetTone,
  playOopsTone,
  playSound,
  playTapSound,
  playTone,
  type SoundName,
  type StopSound,
} from '../../../core/sound';
import { translations } from '../../../i18n';
import { clamp01 } from '../../../world/kit/easing';
import { orchardVisitors } from './ambience';
import { objectsNamed } from './ambience/life';
import { ORCHARD_CAPTIONS, ORCHARD_GAME_NAMES, ORCHARD_STEP_TEXTS } from './content';
import { OrchardHand, type Workbench } from './hand';
import { earnsResult } from './results';
import { MoveRings, type Pointed } from './rings';
import {
  applyOrchardAction,
  fromOrchardReplay,
  isGoodMove,
  newOrchardState,
  type OrchardAction,
  type OrchardKind,
  type OrchardState,
  orchardHint,
  toOrchardReplay,
} from './rules';
import { orchardAgainSign, orchardScenery } from './scenery';
import { type OrchardInput, type OrchardWork, sceneKey, type WorkBuilder } from './work/orchardWork';

const SKY = 0xc5e3df;
/** Times are in ms of the page's clock. */
const SETTLE_MS = 320;
/** After these moves something in the work finds its place: a gate swings, the watering can goes back. */
const SETTLING: readonly OrchardAction['type'][] = ['gate', 'water'];
const SHAKE = { ms: 500, angle: 0.012, beat: 40 };
const MEANT_MS = 1600;
const JOY = { height: 0.28, hops: 3 };
const RESULT_MS = { calm: 180, drive: 1800, other: 1600 };
/** In layout pixels: a control whose middle is nearer to the edge cannot be pressed. */
const EDGE = { side: 22, top: 56 };
const ZONE = { least: [60, 60], most: [110, 110] } as const;

const NOW_TAP_ITS_PLACE = translations('islands.packs.growing.scene.749f5cefdc28');

/** What a press on a control counts as. */
const COUNTED_AS: Readonly<Record<OrchardAction['type'], ControlName>> = {
  twist: 'rotate',
  drop: 'place',
  gate: 'rotate',
  pump: 'water',
  scrub: 'erase',
  press: 'confirm',
  tap: 'tap',
  dig: 'plant',
  cover: 'plant',
  water: 'water',
  stake: 'build',
  unload: 'remove',
  steer: 'steer',
  brake: 'brake',
  again: 'replay',
};

/** What work sounds like while it is being done, and after how many ms it may sound again. */
const HEARD: Partial<Record<OrchardAction['type'], readonly [SoundName, number]>> = {
  twist: ['makers-tick', 60],
  gate: ['makers-tick', 60],
  press: ['makers-tick', 60],
  scrub: ['icecream-stir', 700],
  dig: ['icecream-scoop', 700],
  cover: ['icecream-scoop', 700],
  pump: ['garden-water', 1700],
  water: ['garden-water', 1700],
  tap: ['garden-water', 1700],
};

export class OrchardActivity extends BaseActivity implements Workbench {
  state: OrchardState;
  work!: OrchardWork;
  controls!: ControlZones;
  private hand!: OrchardHand;
  private rings!: MoveRings;
  private bounces!: Bounces;
  private visitors!: AmbientDirector;
  private friends: readonly Object3D[] = [];
  private readonly availability = new AvailabilityTracker();
  private readonly helpJiggle = new HelpJiggle();
  private readonly playback = new ResultTimer();
  /** The round is won, and its sticker comes after the result. */
  private pendingAward: boolean;
  /** The state before the move whose result plays. */
  private resultFrom?: OrchardState;
  /** The state before the move after which things find their place, and when that was. */
  private settling?: { from: OrchardState; at: number };
  private shakeUntil = 0;
  private meant?: { name: string; until: number };
  private spoilt = false;
  private stopNote?: StopSound;

  constructor(
    private readonly kind: OrchardKind,
    private readonly build: WorkBuilder,
  ) {
    super(sceneKey(kind));
    this.state = fromOrchardReplay(readRecord(this.storage), kind) ?? newOrchardState(kind);
    this.pendingAward = this.state.done && !settings.stickers.includes(sceneKey(kind));
  }

  create(): void {
    this.setup(SKY, this.state.done && !this.pendingAward);
    const { stage, kind } = this;
    const calm = () => settings.reducedMotion;
    const village = orchardScenery(stage, kind, calm);
    const { life } = village.userData;
    this.friends = objectsNamed(village, 'orchard-neighbour');
    this.rings = new MoveRings(stage);
    this.bounces = new Bounces();
    this.controls = new ControlZones(this);
    this.hand = new OrchardHand(this, this);
    this.meant = undefined;
    this.showWork();
    const blocked = () =>
      this.controls.state().flatMap(({ enabled, x, y, width }) => (enabled ? [{ x, y, r: width / 2 }] : []));
    const paused = () => this.unavailable;
    this.visitors = orchardVisitors(stage, life, { blocked, paused, calm, play: playTone });
    this.input.on('pointerdown', this.greetVisitor, this);
    // A result that was cut short plays again.
    if (this.pendingAward || this.resultFrom) this.playResult();
    watchInterruptions(this, available => available || this.interrupt(), this.availability);
    this.onCleanup(() => this.interrupt());
    stage.animate(time => {
      this.tick(performance.now());
      this.bounces.update(time, calm());
      this.helpJiggle.update(() => this.helped, time, calm());
    });
    this.tick(performance.now());
  }

  private get unavailable(): boolean {
    const { W, H } = this;
    const { width, height } = this.game.canvas;
    const density = Number(this.registry.get('pixelDensity')) || 1;
    return this.availability.unavailable || !layoutMatches(W, H, width, height, density);
  }

  get ready(): boolean {
    return !this.unavailable && !this.hand.delivering && !this.playback.active;
  }

  private interrupt(): void {
    this.hand.cancel();
    this.stopNote?.();
  }

  private greetVisitor(pointer: Input.Pointer): void {
    const { x, y } = this.scenePoint(pointer);
    if (!this.unavailable && !this.hand.holding && !this.hand.delivering) this.visitors.tap(x, y);
  }

  // The round

  apply(action: OrchardAction): void {
    if (this.unavailable) return;
    const before = this.state;
    const after = applyOrchardAction(before, action);
    const now = performance.now();
    const changed = after !== before;
    const mistaken = after.mistakes > before.mistakes;
    this.state = after;
    if (changed) count(action, mistaken);
    if (action.type === 'again') this.completed = this.pendingAward = false;
    if (after.done && !before.done) this.pendingAward = true;
    writeRecord(this.storage, toOrchardReplay(after));

    this.settling = changed && SETTLING.includes(action.type) ? { from: before, at: now } : undefined;
    this.resultFrom = earnsResult(before, after) ? before : undefined;
    this.shakeUntil = mistaken ? now + SHAKE.ms : 0;
    this.redraw();
    const name = mistaken && this.meantBy(action)?.object.name;
    this.meant = name ? { name, until: now + MEANT_MS } : undefined;
    if (mistaken) this.answer(() => playSound('growing-oops', playOopsTone, { vary: true }));
    else if (changed)
      this.answer(() => playSound('growing-success', () => playTone(480, 0.12), { vary: true }));
    else this.answer(playNotYetTone);
    if (this.resultFrom) this.playResult();
  }

  private get storage(): string {
    return `quillmere-orchard-${this.kind}-v1`;
  }

  private playResult(): void {
    const { calm, drive, other } = RESULT_MS;
    const ms = settings.reducedMotion ? calm : this.kind === 'market' ? drive : other;
    this.playback.start(performance.now(), ms);
  }

  /** One sound at a time answers the child. */
  private answer(play: () => StopSound | undefined): void {
    this.stopNote?.();
    this.stopNote = play();
  }

  // The work

  private redraw(): void {
    const { inputs, root } = this.work;
    for (const { object } of inputs) this.controls.remove(object.name);
    this.showWork();
    // Last, so that what both works show stays ready to be drawn.
    this.stage.remove(root);
  }

  private showWork(): void {
    const { stage, state, kind } = this;
    const work = this.build(stage, state, this.settling?.from ?? this.resultFrom);
    this.work = work;
    this.spoilt = false;
    if (state.done) {
      work.add('again', orchardAgainSign(work.kit, work.root, kind), 'tap', { type: 'again' }, 0.45);
    }
    for (const { object, radius } of work.inputs) {
      const there = () => this.ready && this.inReach(object);
      this.controls.add(object.name, object, { width: 2 * radius, height: 2 * radius, ...ZONE }, { there });
    }
    const steps = this.words(ORCHARD_STEP_TEXTS[kind]);
    const step = steps[Math.min(state.phase, steps.length - 1)];
    this.describe(`${this.words(ORCHARD_GAME_NAMES[kind])}. ${step}`);
  }

  private inReach(object: Object3D): boolean {
    const { x, y } = this.stage.project(object);
    return x >= EDGE.side && x <= this.W - EDGE.side && y >= EDGE.top && y <= this.H - EDGE.side;
  }

  // Every frame

  private tick(now: number): void {
    const { playback, hand } = this;
    if (this.unavailable) playback.pause(now);
    else {
      playback.resume(now);
      hand.update(now);
      if (this.spoilt && !hand.holding && !hand.delivering) this.redraw();
      if (!settings.reducedMotion) this.work.idle?.(now / 1000);
      this.settle(now);
      this.perform(now);
      this.point(now);
      const left = this.shakeUntil - now;
      const shakes = left > 0 && !settings.reducedMotion;
      this.work.root.rotation.z = shakes ? SHAKE.angle * Math.sin(left / SHAKE.beat) : 0;
      if (this.pendingAward && !playback.active && !hand.delivering) {
        this.pendingAward = false;
        this.win(sceneKey(this.kind));
      }
    }
    this.controls.follow();
  }

  private settle(now: number): void {
    if (!this.settling) return;
    const part = settings.reducedMotion ? 1 : clamp01((now - this.settling.at) / SETTLE_MS);
    this.work.settle?.(part);
    if (part === 1) this.settling = undefined;
  }

  private perform(now: number): void {
    const { playback } = this;
    if (!playback.active) return;
    const part = settings.reducedMotion ? 1 : playback.progress(now);
    this.work.perform?.(part);
    this.rejoice(part);
    if (part < 1) return;
    playback.finish();
    this.resultFrom = undefined;
  }

  /** The neighbours hop for joy. */
  private rejoice(part: number): void {
    const { state, resultFrom = state } = this;
    const glad = state.mistakes === resultFrom.mistakes;
    for (const friend of this.friends) {
      friend.position.y = glad ? JOY.height * Math.abs(Math.sin(JOY.hops * Math.PI * part)) : 0;
    }
  }

  private point(now: number): void {
    const { hand, work, meant } = this;
    const { chosen } = hand;
    const pointed: Pointed = {};
    if (meant && now >= meant.until) this.meant = undefined;
    if (this.ready && !hand.holding) {
      pointed.meant = work.inputs.find(({ object }) => object.name === this.meant?.name);
      if (!hand.flying) {
        pointed.chosen = chosen;
        // Once a tap has chosen something, its place is next.
        pointed.next = chosen ? this.placeFor(chosen.action) : this.next;
      }
    }
    this.rings.show(pointed, now, settings.reducedMotion);
  }

  // What the hand reports

  begin(input: OrchardInput): void {
    const { object, gesture, action } = input;
    counters.action(COUNTED_AS[action.type]);
    this.helpJiggle.settle(object);
    this.explain(input);
    if (!HEARD[action.type]) playTapSound();
    if (gesture !== 'drag') this.bounces.start(object, this.stage.elapsed);
  }

  goOn({ action }: OrchardInput): void {
    const [name, gap] = HEARD[action.type] ?? [];
    const stop = name && playSound(name, () => playTone(420, 0.08), { vary: true, gap });
    if (!stop) return;
    this.stopNote?.();
    this.stopNote = stop;
  }

  refuse(input: OrchardInput): void {
    this.answer(playNotYetTone);
    this.explain(input);
  }

  choose(input: OrchardInput | undefined): void {
    if (!input) return;
    showActionCaption(NOW_TAP_ITS_PLACE);
    this.answer(() => playTone(560, 0.08));
  }

  spoil(): void {
    this.spoilt = true;
  }

  /** Things that are carried, and their places, need no words. */
  private explain({ id, gesture, wheel, action }: OrchardInput): void {
    const text = ORCHARD_CAPTIONS.get(id.replace(/-\d+$/, ''));
    if (!text || gesture === 'drag' || gesture === 'target') return;
    const icons: Partial<Record<string, CaptionIcon>> = { scrub: 'rub', hold: 'hold', turn: 'turn' };
    const icon = action.type === 'again' ? 'again' : (icons[gesture] ?? (wheel ? 'turn' : 'tap'));
    showActionCaption(text, icon);
  }

  // For the help

  /** What a move begins with. */
  private sourceOf({ type, i }: OrchardAction): OrchardInput | undefined {
    const { inputs } = this.work;
    const begins = ({ gesture, action }: OrchardInput) => gesture !== 'target' && action.type === type;
    return inputs.find(input => begins(input) && (i === undefined || input.action.i === i));
  }

  /** Where a carried thing may go now. */
  private placeFor({ type, i, target }: OrchardAction): OrchardInput | undefined {
    if (type !== 'drop') return;
    const takes = ({ gesture, action }: OrchardInput) =>
      gesture === 'target' && action.type === 'drop' && isGoodMove(this.state, { ...action, i });
    const places = this.work.inputs.filter(takes);
    return places.find(({ action }) => action.target === target) ?? places[0];
  }

  private get next(): OrchardInput | undefined {
    const hint = orchardHint(this.state);
    return hint && this.sourceOf(hint);
  }

  /** After a mistake: where the thing would have been right, else the right thing. */
  private meantBy(action: OrchardAction): OrchardInput | undefined {
    return this.placeFor(action) ?? this.next;
  }

  override helpMove(): HelpMove | null {
    const hint = orchardHint(this.state);
    const source = this.next;
    if (!hint || !source || !this.ready || this.hand.holding) return null;
    const { object, gesture, wheel } = source;
    if (gesture !== 'drag')
      return { from: object.name, gesture: wheel && gesture === 'tap' ? 'turn' : (gesture as HelpGesture) };
    const place = this.placeFor(hint);
    return place ? { from: object.name, to: place.object.name } : null;
  }

  private get helped() {
    return this.work.inputs.map(({ object }) => ({ name: object.name, object }));
  }

  override helpWobble(names: readonly string[], next: readonly string[] = []): void {
    this.helpJiggle.want(names, next);
  }

  override getState() {
    const { state, hand, playback, pendingAward, completed, controls, work } = this;
    return {
      ...state,
      completed,
      pendingAward,
      ready: this.ready,
      unavailable: this.unavailable,
      playing: playback.active,
      flying: hand.flying,
      holding: hand.holding,
      chosen: hand.chosen?.id ?? null,
      inputs: work.inputs.map(({ id, gesture, action, object }) => ({
        id,
        gesture,
        action: { ...action },
        ...controls.onScreen(object.name),
      })),
      memory: { ...this.stage.renderer.info.memory },
    };
  }
}

function count({ type }: OrchardAction, mistaken: boolean): void {
  if (type === 'again') counters.replay();
  else if (mistaken) counters.retry();
  else if (type !== 'gate' && type !== 'unload') counters.progress();
}
