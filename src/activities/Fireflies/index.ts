// Bringing fireflies home: the child carries each to a lantern flower of its own shape, or taps one and then the
// other. When all six lanterns glow, they sing, and the sticker comes.

import { Vector3 } from 'three';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { settings } from '../../core/settings';
import { translations } from '../../i18n';
import type { ScreenPoint } from '../ActivityStage';
import { showActionCaption } from '../actionCaption';
import { BaseActivity } from '../BaseActivity';
import { inviteCritters } from '../critters/invite';
import { beginCarry, type CarryGrip, carryPoseAt } from '../kits/carry';
import type { ControlZones } from '../kits/controlZones';
import { type AvailabilityTracker, watchInterruptions } from '../kits/interruptions';
import { OnePress, type Press } from '../kits/onePress';
import { groveControls } from './controls';
import { firefliesAmbience, firefliesCritterSpots } from './critters';
import { GroveArt } from './diorama';
import { groveCamera } from './layout';
import {
  deliverFirefly,
  type FireflyDelivery,
  firefliesHelpMove,
  LISTEN_NAME,
  lanternName,
  nearestDrop,
  newLanternRound,
  nextLantern,
  REPLAY_NAME,
} from './rules';
import { Song } from './song';
import { LanternVoices } from './voices';

export * from './layout';
export * from './rules';

const BACKGROUND = 0x172a46;
const SLOP = 7;
const WIN_DELAY_MS = 750;
/** How far from the edges of the screen a carried firefly stays. */
const MARGIN = { side: 12, top: 32 };
/** How near to a lantern a firefly must be dropped, as a part of its zone. */
const DROP_REACH = 0.55;
const GROUND = 'ground';

const STATUS = translations('activities.Fireflies.ebc6832d74cd');
const PLAY_AGAIN = translations('activities.Fireflies.b021fc6a0fa3');
const SING = translations('activities.Fireflies.302571b91b57');

const now = () => performance.now();

export class Fireflies extends BaseActivity {
  private round = 0;
  private lanterns = newLanternRound(0);
  private mistakes = 0;
  private lastResult: FireflyDelivery['result'] | 'arrival' | 'selected' | 'replay' = 'arrival';

  private art!: GroveArt;
  private voices!: LanternVoices;
  private song!: Song;
  private controls!: ControlZones;
  private hand!: OnePress<string>;
  private attention!: AvailabilityTracker;
  private status!: HTMLElement;
  private moveCritters!: (step: number) => void;
  /** The kind of the chosen firefly, or -1. */
  private selected = -1;
  private grip: CarryGrip | null = null;
  /** When the win is due, or 0. */
  private finishAt = 0;

  constructor() {
    super('fireflies');
  }

  create(): void {
    this.setup(BACKGROUND);
    const { stage, W, H } = this;
    const { pattern } = this.lanterns;
    stage.setPerspective(groveCamera(W, H));
    this.art = new GroveArt(stage, pattern, W, H);
    this.selected = -1;
    this.grip = null;
    this.finishAt = this.won && !this.completed ? now() + WIN_DELAY_MS : 0;
    this.status = this.makeStatus();
    this.say(this.completed ? 'done' : 'start');
    this.voices = new LanternVoices();
    this.song = new Song(pattern, this.voices, this.art);
    this.onCleanup(() => this.song.stop());
    this.controls = groveControls(this, this.art, {
      available: () => !this.attention?.unavailable,
      won: () => this.completed,
    });
    this.showProgress();
    this.listen();
    this.moveCritters = inviteCritters(this, {
      spots: firefliesCritterSpots(stage, this.art),
      ambience: firefliesAmbience(stage),
      blocked: () => this.attention.unavailable || this.hand.current !== null || this.selected >= 0,
    });
    stage.animate((_time, step) => this.advance(step));
  }

  private listen(): void {
    this.hand = new OnePress(this, {
      slop: SLOP,
      find: point => this.find(point),
      down: press => this.begin(press),
      move: press => this.carry(press),
      up: press => this.end(press),
      cancel: () => this.forget(),
    });
    this.attention = watchInterruptions(this, available => {
      if (!available) {
        this.cancel();
        this.song.stop();
      } else if (this.finishAt) this.finishAt = now() + WIN_DELAY_MS;
    });
  }

  protected override get won(): boolean {
    return nextLantern(this.lanterns.lit) < 0;
  }

  // Every frame

  private advance(step: number): void {
    const press = this.hand.current;
    if (press) this.carry(press);
    this.controls.follow();
    if (this.attention.unavailable) return;
    this.finish();
    if (this.song.advance()) this.say('done');
    this.voices.sync();
    this.moveCritters(step);
  }

  private finish(): void {
    if (!this.finishAt || now() < this.finishAt || !this.art.settled) return;
    this.finishAt = 0;
    this.cancel();
    this.win();
    this.sing();
  }

  // The child's finger

  /** A press beside everything puts the chosen firefly out of mind, unless another finger holds it. */
  private find(point: ScreenPoint): string | null {
    if (this.attention.unavailable) return null;
    return this.controls.at(point)?.name ?? (this.hand.current ? null : GROUND);
  }

  /** False when the press was all. */
  private begin({ target, start }: Press<string>): boolean {
    const [, thing, number] = target.split('-');
    switch (thing) {
      case 'replay':
        showActionCaption(PLAY_AGAIN, 'again');
        return true;
      case 'listen':
        showActionCaption(SING, 'tap');
        return true;
      case 'source':
        this.take(Number(number), start);
        return true;
      case 'lantern':
        if (this.completed) return false;
        if (this.selected >= 0) return true;
        this.art.flash(nextLantern(this.lanterns.lit));
        return false;
      default:
        this.choose(-1);
        return false;
    }
  }

  private take(kind: number, { x, y }: ScreenPoint): void {
    this.selected = kind;
    this.art.hold(kind);
    this.grip = beginCarry(this.stage, this.art.sources[kind].root, x, y);
    this.say('selected');
  }

  private carry({ last }: Press<string>): void {
    if (!this.grip) return;
    const x = Math.min(this.W - MARGIN.side, Math.max(MARGIN.side, last.x));
    const y = Math.min(this.H - MARGIN.side, Math.max(MARGIN.top, last.y));
    this.art.moveHeld(carryPoseAt(this.stage, x, y, this.grip));
  }

  private end({ target, moved, last }: Press<string>): void {
    if (target === REPLAY_NAME || target === LISTEN_NAME) {
      if (moved || this.controls.at(last)?.name !== target) return;
      if (target === REPLAY_NAME) this.replay();
      else this.sing();
      return;
    }
    const { root } = this.art.sources[this.selected];
    const [from, scale] = [root.position.clone(), root.scale.x];
    const carried = this.grip !== null;
    this.letGo();
    if (carried && !moved) this.lastResult = 'selected';
    else this.deliver(this.selected, this.lanternAt(last), from, scale);
  }

  private letGo(): void {
    if (!this.grip) return;
    this.grip = null;
    this.art.release();
  }

  private cancel(): void {
    this.hand.cancel();
    this.forget();
  }

  private forget(): void {
    this.letGo();
    this.choose(-1);
  }

  private choose(kind: number): void {
    this.selected = kind;
    this.art.select(kind);
  }

  private lanternAt({ x, y }: ScreenPoint): number {
    const targets = this.lanterns.lit.map((_, index) => {
      const { zone } = this.controls.get(lanternName(index))!;
      return { x: zone.x, y: zone.y, radius: zone.input!.enabled ? DROP_REACH * zone.width : -1 };
    });
    return nearestDrop(targets, x, y);
  }

  // Steps of the game

  private deliver(kind: number, flower: number, from: Vector3, scale: number): void {
    const { art } = this;
    const { pattern } = this.lanterns;
    const { lit, result } = deliverFirefly(pattern, this.lanterns.lit, flower, kind);
    this.lastResult = result;
    if (result !== 'accepted') {
      art.flyHome(kind, from, scale);
      if (result === 'outside') return;
      counters.retry();
      this.mistakes++;
      this.say(result);
      art.flash(flower);
      art.flash(nextLantern(lit));
      return;
    }
    counters.action('place');
    counters.progress();
    this.lanterns = { pattern, lit };
    this.choose(-1);
    this.showProgress();
    art.accept(flower, from, scale);
    this.voices.note(kind);
    this.say('start');
    if (this.won) this.finishAt = now() + WIN_DELAY_MS;
  }

  private showProgress(): void {
    const { pattern, lit } = this.lanterns;
    this.art.progress(lit);
    pattern.forEach((kind, index) => {
      const active = index === nextLantern(lit);
      this.controls.get(lanternName(index))!.zone.setData({ kind, lit: lit[index], active });
    });
  }

  private sing(): void {
    if (this.song.start()) this.say('listen');
  }

  private replay(): void {
    counters.replay();
    this.round++;
    this.lanterns = newLanternRound(this.round);
    this.completed = false;
    this.lastResult = 'replay';
    this.restart();
  }

  private say(text: 'start' | 'selected' | 'kind' | 'order' | 'listen' | 'done'): void {
    this.status.textContent = this.words(STATUS)[text];
  }

  // For the shell

  override helpMove(): HelpMove | null {
    return firefliesHelpMove(this.lanterns, this.selected, this.completed);
  }

  override getState() {
    const { art, attention, grip, selected } = this;
    const press = this.hand.current;
    return {
      unavailable: attention.unavailable,
      unavailableContexts: attention.lostContexts,
      round: this.round,
      pattern: [...this.lanterns.pattern],
      lit: [...this.lanterns.lit],
      selected,
      drag: press && { pointer: press.pointer, kind: grip ? selected : -1, moved: press.moved },
      singing: this.song.singing,
      songPosition: this.song.position,
      completed: this.completed,
      mistakes: this.mistakes,
      lastResult: this.lastResult,
      perspective: 'isPerspectiveCamera' in this.stage.camera,
      volume: settings.volume,
      reducedMotion: settings.reducedMotion,
      interactions: this.controls.state(),
      world: {
        flowers: art.flowers.map(({ anchor }) => anchor.getWorldPosition(new Vector3()).toArray()),
        sources: art.sources.map(({ root }) => root.position.toArray()),
        wings: art.sources.map(({ wings }) => wings.map(({ rotation }) => rotation.y)),
        friends: art.flowers.map(({ friend: { root } }) => ({
          visible: root.visible,
          position: root.position.toArray(),
        })),
      },
    };
  }
}
