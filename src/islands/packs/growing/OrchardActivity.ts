// The scene of all six orchard games, which differ only in their rules and in their work: the 3D picture of the round.
// It stores the round, builds the work anew after every move, plays a little show after each goal, and gives the
// sticker.

import { type Object3D, Quaternion, Vector3 } from 'three';
import { type CaptionIcon, showActionCaption } from '../../../activities/actionCaption';
import type { AmbientDirector } from '../../../activities/ambient/AmbientDirector';
import { takenIn } from '../../../activities/guests/Room';
import type { Gesture } from '../../../activities/hand/Hand';
import type { Press } from '../../../activities/hand/OnePress';
import { type ObjectPose, worldPoseSnapshot } from '../../../activities/kits/carry';
import { type ControlName, counters } from '../../../core/counters';
import type { HelpMove } from '../../../core/gameHelp';
import { SavedRecord } from '../../../core/savedRecord';
import type { ScreenPoint } from '../../../core/screenPoint';
import { settings } from '../../../core/settings';
import { playNotYetTone, playSound, playTapSound, playTone, type SoundName } from '../../../core/sound';
import { type TextMap, translations } from '../../../i18n';
import { clamp01 } from '../../../world/kit/easing';
import { objectsNamed } from '../../../world/kit/objectsNamed';
import { WorkScene } from '../../workshop/WorkScene';
import { orchardVisitors } from './ambience';
import { ORCHARD_CAPTIONS, ORCHARD_GAME_NAMES, ORCHARD_STEP_TEXTS } from './content';
import { Handiwork } from './Handiwork';
import type { OrchardKind } from './kinds';
import { MoveRings, type Pointed } from './MoveRings';
import { type OrchardInput, type OrchardWork, sceneKey, type WorkBuilder } from './orchardWork';
import {
  applyOrchardAction,
  earnsResult,
  fromOrchardReplay,
  joinReplays,
  newOrchardState,
  type OrchardAction,
  type OrchardState,
  orchardHint,
  toOrchardReplay,
} from './rules';
import { orchardAgainSign, orchardScenery } from './scenery';

const SKY = 0xc5e3df;
/** Times are in ms of play. */
const DELIVERY_MS = { straight: 350, around: 700 };
/** A fruit that is taken off the cart hops back into its basket. */
const HOMEWARD = { ms: 500, hop: 0.8 };
/** Things that are nearer to each other than this are in the same place, in world units. */
const SAME_PLACE = 0.01;
/** Sparks where a carried thing arrives. */
const SPARK = { colour: 0xfff0a8, count: 7 };
const SETTLE_MS = 320;
/** After these moves something is still moving: a gate swings to its new position, the watering can goes back. */
const SETTLING: readonly OrchardAction['type'][] = ['gate', 'water'];
/** How long the right place is pointed out after a mistake. */
const MEANT_MS = 1600;
const JOY = { height: 0.28, hops: 3 };
const RESULT_MS = { calm: 180, usual: 1600 };

const NOW_TAP_ITS_PLACE = translations('islands.packs.growing.scene.749f5cefdc28');
/** A waiting child hears this of a gate, since its caption fits all three. */
const OPEN_THE_RIGHT_GATE = translations('core.helpGuides.8c6bfd8ab752');

/** What a press on a control counts as. */
const ORCHARD_COUNTER_ACTIONS: Readonly<Record<OrchardAction['type'], ControlName>> = {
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

/** The sound of a gesture while it goes on, and after how many ms it may sound again. */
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

export class OrchardActivity extends WorkScene<OrchardAction, OrchardInput> {
  state: OrchardState;
  private readonly kept: SavedRecord<unknown>;
  /** The state before the move whose show is playing. */
  private resultPrevious?: OrchardState;
  /** After a `SETTLING` move: the state before it, and when it was made. */
  private settling?: { from: OrchardState; at: number };
  /** The present or last gesture of the finger, unless it carried something. */
  private handiwork?: Handiwork;

  work!: OrchardWork;
  private rings!: MoveRings;
  private visitors!: AmbientDirector;
  /** The neighbours in the scenery. */
  private friends!: readonly Object3D[];
  /** The thing that is pointed out after a mistake, and until when. */
  private meant?: { name: string; until: number };

  constructor(
    private readonly kind: OrchardKind,
    private readonly build: WorkBuilder,
  ) {
    super(sceneKey(kind));
    this.kept = new SavedRecord(`quillmere-orchard-${kind}-v1`, { join: joinReplays });
    this.state = fromOrchardReplay(this.kept.load(), kind) ?? newOrchardState(kind);
    this.completed = this.state.done && settings.stickers.includes(this.id);
  }

  create(): void {
    this.setup(SKY);
    const { stage, kind } = this;
    const calm = () => settings.reducedMotion;
    const village = orchardScenery(stage, kind, calm);
    const { life } = village.userData;
    this.friends = objectsNamed(village, 'orchard-neighbour');
    this.rings = new MoveRings(stage);
    this.meant = undefined;
    this.renderWork();
    const fowl = objectsNamed(village, 'orchard-fowl');
    const taken = () => takenIn(this, ...fowl);
    const paused = () => this.unavailable;
    this.visitors = orchardVisitors(stage, life, { taken, paused, calm, play: playTone });
    // A show that was cut short starts again.
    if (this.pendingAward || this.resultPrevious) this.playResult();
    this.startPlay();
  }

  override pressBeside(at: ScreenPoint): void {
    if (!this.visitors.tap(at.x, at.y)) super.pressBeside(at);
  }

  // The round

  apply(action: OrchardAction): void {
    const before = this.state;
    const after = applyOrchardAction(before, action);
    const { now } = this;
    const changed = after !== before;
    const mistaken = after.mistakes > before.mistakes;
    this.state = after;
    if (changed) count(action, mistaken);
    if (action.type === 'again') this.completed = false;
    this.kept.save(toOrchardReplay(after));

    this.settling = changed && SETTLING.includes(action.type) ? { from: before, at: now } : undefined;
    this.resultPrevious = earnsResult(before, after) ? before : undefined;
    const { root } = this.work;
    this.renderWork();
    // The old work goes last, so that materials and shapes that the new one also uses stay loaded.
    this.stage.remove(root);
    this.shake(mistaken);
    const name = mistaken && this.nextPlace(action)?.name;
    this.meant = name ? { name, until: now + MEANT_MS } : undefined;
    if (!changed) this.answer(playNotYetTone);
    else if (!mistaken)
      this.answer(() => playSound('growing-success', () => playTone(480, 0.12), { vary: true }));
    if (mistaken || !changed) this.tellNext();
    if (this.resultPrevious) this.playResult();
  }

  private playResult(): void {
    const { calm, usual } = RESULT_MS;
    this.startShow(settings.reducedMotion ? calm : (this.work.performMs ?? usual));
    // What has just arrived, such as the bee, is looked for where the show begins.
    this.perform();
  }

  override get signs(): readonly Object3D[] {
    return this.work.signs;
  }

  private renderWork(): void {
    const { stage, state, kind } = this;
    const work = this.build(stage, state, this.settling?.from ?? this.resultPrevious);
    this.work = work;
    if (state.done) {
      work.add('again', orchardAgainSign(work.kit, work.root, kind), 'tap', { type: 'again' }, 0.45);
    }
    this.describe(`${this.words(ORCHARD_GAME_NAMES[kind])}. ${this.instructionFor()}`);
  }

  protected override instructionFor(): string {
    const steps = this.words(ORCHARD_STEP_TEXTS[this.kind]);
    return steps[Math.min(this.state.phase, steps.length - 1)];
  }

  // Every frame

  protected everyFrame(): void {
    if (!settings.reducedMotion) this.work.idle?.(this.now / 1000);
    this.settle();
    this.perform();
    this.updateMarks();
  }

  private settle(): void {
    if (!this.settling) return;
    const part = settings.reducedMotion ? 1 : clamp01((this.now - this.settling.at) / SETTLE_MS);
    this.work.settle?.(part);
    if (part === 1) this.settling = undefined;
  }

  private perform(): void {
    if (!this.showing) return;
    const part = this.shown;
    const seen = settings.reducedMotion ? 1 : part;
    this.work.perform?.(seen);
    this.rejoice(seen);
    if (part < 1) return;
    this.endShow();
    this.resultPrevious = undefined;
  }

  /** The neighbours hop for joy. */
  private rejoice(part: number): void {
    const { state, resultPrevious = state } = this;
    const glad = state.mistakes === resultPrevious.mistakes;
    for (const friend of this.friends) {
      friend.position.y = glad ? JOY.height * Math.abs(Math.sin(JOY.hops * Math.PI * part)) : 0;
    }
  }

  private updateMarks(): void {
    const { hand, meant, now } = this;
    const pointed: Pointed = {};
    if (meant && now >= meant.until) this.meant = undefined;
    if (this.ready() && !hand.plays) {
      pointed.meant = hand.thing(this.meant?.name);
      pointed.chosen = hand.chosen;
      if (!hand.flying) pointed.next = this.nextTouch;
    }
    this.rings.show(pointed, now, settings.reducedMotion);
  }

  // The child's hand

  pressed(input: OrchardInput): void {
    this.handiwork = undefined;
    const { type } = input.means;
    counters.action(ORCHARD_COUNTER_ACTIONS[type]);
    const after = this.after(input);
    // Other words answer what is wrong or too early.
    if (after !== this.state && after.mistakes <= this.state.mistakes) this.explain(input);
    if (!HEARD[type]) playTapSound();
  }

  gesture(input: OrchardInput, press: Press): Gesture | undefined {
    if (input.gesture === 'tap' && !input.wheel) return;
    this.handiwork = new Handiwork(this, input, press);
    return this.handiwork;
  }

  tapped({ means, object }: OrchardInput): void {
    const { type, i } = means;
    const fruit = type === 'unload' && this.sourceOf({ type: 'drop', i: this.state.slots[i!] });
    if (fruit) this.hand.fly(fruit.name, { from: worldPoseSnapshot(object), ...HOMEWARD });
    this.apply(means);
  }

  /** The sound of a gesture that has come a little further. */
  goOn({ means }: OrchardInput): void {
    const [name, gap] = HEARD[means.type] ?? [];
    const stop = name && playSound(name, () => playTone(420, 0.08), { vary: true, gap });
    if (stop) this.answer(() => stop);
  }

  /** A firm pull takes the thing off, and the finger carries it on. Returns false if it cannot come off now. */
  pullOff(input: OrchardInput): boolean {
    if (!this.hasEffect(input)) return false;
    this.apply({ ...input.means, amount: 1 });
    this.hand.takeAlong();
    return true;
  }

  /** Whether the thing's gesture would change anything now. */
  hasEffect(input: OrchardInput): boolean {
    return this.after(input) !== this.state;
  }

  private after({ means }: OrchardInput): OrchardState {
    return applyOrchardAction(this.state, { ...means, amount: 1 });
  }

  brought(thing: OrchardInput, place: OrchardInput, dropped?: ObjectPose): void {
    const { name, means, flies } = thing;
    const from = dropped ?? worldPoseSnapshot(thing.object);
    const action: OrchardAction = { ...place.means, i: means.i };
    if (place.takes?.(means) !== 'right') {
      // A thing that a tap has chosen stays chosen, until a tap finds the right place for it.
      this.apply(action);
      if (!dropped) this.hand.choose(this.hand.thing(name));
      return;
    }
    // After a mistake the work may still be shaking.
    this.work.root.rotation.z = 0;
    const { position, scale, via, hop } = this.work.landing!(thing, place);
    const to = { position, scale, quaternion: new Quaternion() };
    const ms = via ? DELIVERY_MS.around : DELIVERY_MS.straight;
    const then = () => {
      this.popAt(place.object, SPARK.colour, SPARK.count);
      this.apply(action);
    };
    const becomes = () => partAt(this.work.root, position);
    this.hand.fly(name, { from, to, via, hop: dropped ? 0 : hop, flies, ms, then, becomes });
  }

  chose(input?: OrchardInput): void {
    // After a mistake it only stays chosen.
    if (!input || this.meant) return;
    showActionCaption(NOW_TAP_ITS_PLACE);
    this.answer(() => playTone(560, 0.08));
  }

  /** The press has already said how a thing works that only wants another gesture. */
  override refused(input: OrchardInput): void {
    super.refused(input);
    if (!wordsOf(input) || !this.hasEffect(input)) this.tellNext();
  }

  /** Answers what was wrong or too early: the words for the next thing say nothing of the one that the child has in hand. */
  protected override tellNext(): void {
    showActionCaption(this.state.done ? ORCHARD_CAPTIONS.again : this.instructionFor());
  }

  private explain(input: OrchardInput): void {
    const { gesture, wheel, means } = input;
    const text = wordsOf(input);
    if (!text) return;
    const icons: Partial<Record<string, CaptionIcon>> = { scrub: 'rub', hold: 'hold', turn: 'turn' };
    const icon = means.type === 'again' ? 'again' : (icons[gesture] ?? (wheel ? 'turn' : 'tap'));
    showActionCaption(text, icon);
  }

  // For the help

  /** The thing to touch first for a move. */
  private sourceOf({ type, i }: OrchardAction): OrchardInput | undefined {
    return this.work.inputs.find(
      ({ gesture, means }) =>
        gesture !== 'target' && means.type === type && (i === undefined || means.i === i),
    );
  }

  /** The right place for what is being carried or has been chosen. */
  private placeFor(brought: OrchardAction): OrchardInput | undefined {
    const places = this.work.inputs.filter(({ takes }) => takes?.(brought) === 'right');
    return places.find(({ means }) => means.target === brought.target) ?? places[0];
  }

  private get nextSource(): OrchardInput | undefined {
    const hint = orchardHint(this.state);
    return hint && this.sourceOf(hint);
  }

  /** The thing to touch next. Once a tap has chosen something, that is its place. */
  private get nextTouch(): OrchardInput | undefined {
    const { chosen } = this.hand;
    return (chosen && this.placeFor(chosen.means)) ?? this.nextSource;
  }

  /** What to point out after a mistake: the right place for the thing, else the right thing to begin with. */
  private nextPlace(action: OrchardAction): OrchardInput | undefined {
    return this.placeFor(action) ?? this.nextSource;
  }

  override helpMove(): HelpMove | null {
    const next = this.nextTouch;
    if (!next || !this.ready() || this.hand.plays) return null;
    const { name, gesture, wheel } = next;
    if (gesture === 'target') return { from: name, gesture: 'tap' };
    if (gesture !== 'drag') return { from: name, gesture: wheel && gesture === 'tap' ? 'turn' : gesture };
    const place = this.placeFor(orchardHint(this.state)!);
    return place ? { from: name, to: place.name } : null;
  }

  protected override captionOf(thing: string): string | undefined {
    const input = this.hand.thing(thing);
    // "Turn this way" fits both signs. The step tells which one is meant.
    if (!input || input.means.type === 'steer') return;
    const words = input.means.type === 'gate' ? OPEN_THE_RIGHT_GATE : wordsOf(input);
    return words && this.words(words);
  }

  override report() {
    const { state, hand, handiwork } = this;
    return {
      ...state,
      ...this.sceneState(),
      delivering: hand.delivering,
      gestureAmount: hand.current && handiwork ? handiwork.amount : 0,
      flying: hand.flying,
      holding: hand.current !== null,
      chosen: hand.chosen?.id ?? null,
    };
  }

  protected factsOf({ id, gesture, means, duration, preparation }: OrchardInput) {
    return { id, gesture, action: means, duration, preparation };
  }
}

/** Things to carry, and the places for them, have no caption. */
const wordsOf = ({ id, gesture }: OrchardInput): TextMap | undefined =>
  gesture === 'target' || gesture === 'drag' ? undefined : ORCHARD_CAPTIONS[id.replace(/-\d+$/, '')];

/** The part of a work that stands at this point of the world. */
function partAt(work: Object3D, point: Vector3): Object3D | undefined {
  const parts: Object3D[] = [];
  work.traverse(part => parts.push(part));
  return parts.find(part => part.getWorldPosition(new Vector3()).distanceTo(point) < SAME_PLACE);
}

function count({ type }: OrchardAction, mistaken: boolean): void {
  if (type === 'again') counters.replay();
  else if (mistaken) counters.retry();
  else if (type !== 'gate' && type !== 'unload') counters.progress();
}
