// Finds the one press that plays. A child's hand brings other fingers along: a thumb that holds the tablet, or the heel
// of the hand that rests on the glass. The first finger that does more than rest plays, and keeps all others out.

import type Phaser from 'phaser';
import { PAT } from '../../core/Pats';
import { apart, type ScreenPoint } from '../../core/screenPoint';
import type { BaseActivity } from '../BaseActivity';
import { aim, isIdlePat, type PatHooks } from './patting';

/** How far a press may travel and still be a tap, in layout pixels, unless the game says otherwise. */
export const TOUCH_SLOP = 14;
/** A finger that has been still for this long is resting; a shorter press is a tap. */
const REST_MS = 600;
/** A finger that moves less than this counts as still, in layout pixels. */
const TREMBLE = 4;

export interface Press {
  /** The id of the finger. */
  pointer: number;
  /** The name of the thing that it pressed. */
  target: string;
  /** In layout pixels. */
  start: ScreenPoint;
  last: ScreenPoint;
  /** The farthest that the finger has been from its start. */
  travel: number;
  /** Whether it has gone too far to be a tap. */
  moved: boolean;
  /** Whether the press was cancelled since its finger only rested and another one came to play. */
  gaveWay?: boolean;
}

/** What a press can do. Until it does so, another finger may play instead. */
export type PressKind =
  /** It plays once the finger has moved, such as one that carries a thing. */
  | 'drag'
  /** It plays from the start, such as one that holds a pump down. */
  | 'hold'
  /** It does something only when the finger lifts. */
  | 'tap'
  /** Its work was done as soon as the finger came down. */
  | 'done';

export interface PressHooks extends PatHooks {
  slop?: number;
  /** Returning false ends the press at once, without `up`, and the finger is free again. */
  down(press: Press): unknown;
  /** Returning false ends the press, as if the finger had lifted. */
  move?(press: Press): unknown;
  /** The finger has lifted on the game. The press is over already. */
  up(press: Press): void;
  /**
   * The press was broken off: by a call, a dialog, a lost window or another finger, or since the finger lifted beside
   * the game.
   */
  cancel(press: Press): void;
  kindOf(press: Press): PressKind;
}

/** A pat that does nothing. It becomes a press of its own once the finger moves away or stays down. */
interface IdlePat {
  pointer: number;
  start: ScreenPoint;
  since: number;
}

/**
 * A second finger, which waits beside the one that has the press. It gets the press if it does more than rest while the
 * first one only rests.
 */
interface Waiting {
  pointer: number;
  target: string;
  start: ScreenPoint;
  /** When the finger came down; minus infinity for one that has already given way. */
  since: number;
}

export class OnePress {
  private press: Press | null = null;
  /** Where the press's finger was when it last moved, and since when it has been still. */
  private still = { at: { x: 0, y: 0 }, since: 0 };
  private waiting?: Waiting;
  private idlePat?: IdlePat;
  private readonly slop: number;
  private ended = false;

  /** Listens until the scene's cleanup, which cancels a press that is still down. */
  constructor(
    private readonly scene: BaseActivity,
    private readonly hooks: PressHooks,
  ) {
    this.slop = hooks.slop ?? TOUCH_SLOP;
    scene.input.on('pointerdown', this.down, this);
    scene.input.on('pointermove', this.move, this);
    scene.input.on('pointerup', this.up, this);
    scene.input.on('pointerupoutside', this.up, this);
    scene.onCleanup(() => {
      this.ended = true;
      this.cancel();
    });
  }

  get current(): Press | null {
    return this.press;
  }

  /** Whether a finger is patting where pats do nothing. */
  get patted(): boolean {
    return this.idlePat !== undefined;
  }

  /** Whether the press is only a finger that has been resting for a while on something that needs a tap. */
  get idle(): boolean {
    return this.press !== null && this.hooks.kindOf(this.press) === 'tap' && this.rests(this.press);
  }

  cancel(): void {
    const press = this.end();
    if (press) this.hooks.cancel(press);
  }

  private begin(pointer: number, start: ScreenPoint): void {
    // Only now, since another finger's tap may just have changed what there is to press, or ended the scene.
    if (this.ended) return;
    const target = this.aim(pointer, start);
    if (target === undefined) return;
    this.still = { at: start, since: performance.now() };
    this.press = { pointer, target, start, last: start, travel: 0, moved: false };
    if (this.hooks.down(this.press) === false) this.press = null;
  }

  private aim(pointer: number, at: ScreenPoint): string | undefined {
    return aim(this.hooks, this.scene.pats, pointer, at);
  }

  private end(): Press | null {
    const { press } = this;
    this.press = null;
    this.waiting = this.idlePat = undefined;
    return press;
  }

  // Who plays

  private plays(press: Press): boolean {
    const kind = this.hooks.kindOf(press);
    return kind === 'hold' || (kind === 'drag' && press.moved);
  }

  /** Whether the finger only rests. So does a thumb that rolls on a button: its movement means nothing. */
  private rests(press: Press): boolean {
    if (this.plays(press)) return false;
    const isStill = performance.now() - this.still.since > REST_MS;
    return isStill || press.moved || this.hooks.kindOf(press) === 'done';
  }

  /** Call it every frame. A waiting finger gets the press as soon as the other one rests. */
  look(): void {
    const { press, waiting, idlePat } = this;
    if (idlePat && performance.now() - idlePat.since > PAT.ms) this.wake(idlePat);
    if (press && waiting && this.rests(press) && !this.hooks.isButton(waiting.target)) this.handOver(waiting);
  }

  /**
   * Gives the press to the waiting finger. The other one's press is cancelled, or counts as a tap if it has `tapped`.
   * If it may only have been slow to start a drag, it waits in its turn.
   */
  private handOver({ pointer, start }: Waiting, tapped = false): void {
    const waits = !tapped && this.hooks.kindOf(this.press!) === 'drag';
    const press = this.end()!;
    press.gaveWay = !tapped;
    if (tapped) this.hooks.up(press);
    else this.hooks.cancel(press);
    this.begin(pointer, start);
    if (this.press && waits) this.waiting = { ...press, start: press.last, since: Number.NEGATIVE_INFINITY };
  }

  private isQuick({ since }: Waiting): boolean {
    return performance.now() - since <= REST_MS;
  }

  // The fingers

  private down(pointer: Phaser.Input.Pointer): void {
    const start = this.scene.scenePoint(pointer);
    if (this.press?.pointer === pointer.id) this.cancel();
    if (isIdlePat(this.hooks, this.scene.pats, pointer.id, start))
      this.idlePat = { pointer: pointer.id, start, since: performance.now() };
    else this.play(pointer.id, start);
  }

  private play(pointer: number, start: ScreenPoint, since = performance.now()): void {
    const { press } = this;
    if (!press) return this.begin(pointer, start);
    const target = this.plays(press) ? undefined : this.aim(pointer, start);
    if (target === undefined) return;
    this.waiting = { pointer, target, start, since };
    this.look();
  }

  private wake({ pointer, start, since }: IdlePat): void {
    this.idlePat = undefined;
    this.play(pointer, start, since);
  }

  private move(pointer: Phaser.Input.Pointer): void {
    const { idlePat } = this;
    if (idlePat?.pointer === pointer.id) {
      if (apart(idlePat.start, this.scene.scenePoint(pointer)) <= this.slop) return;
      this.wake(idlePat);
    }
    if (this.waiting?.pointer === pointer.id) this.moveWaiting(this.waiting, pointer);
    const { press } = this;
    if (press?.pointer !== pointer.id) return;
    if (!pointer.isDown) return this.cancel();
    this.follow(press, pointer);
    if (this.plays(press)) this.waiting = undefined;
    if (this.hooks.move?.(press) === false) this.hooks.up(this.end()!);
  }

  /**
   * Gives the press to a waiting finger that moves. If the whole hand moves, the finger that was there first keeps it.
   */
  private moveWaiting(waiting: Waiting, pointer: Phaser.Input.Pointer): void {
    const way = apart(waiting.start, this.scene.scenePoint(pointer));
    if (way <= this.slop) return;
    this.waiting = undefined;
    if (!this.hooks.isButton(waiting.target) && this.press!.travel <= way / 2) this.handOver(waiting);
  }

  private up(pointer: Phaser.Input.Pointer): void {
    if (this.idlePat?.pointer === pointer.id) this.idlePat = undefined;
    if (this.waiting?.pointer === pointer.id) this.liftWaiting(this.waiting, pointer);
    const { press, waiting } = this;
    if (press?.pointer !== pointer.id) return;
    if (pointer.wasCanceled) return this.lose(press);
    this.follow(press, pointer);
    const { x, y } = press.last;
    const { W, H } = this.scene;
    if (x < 0 || x > W || y < 0 || y > H) return this.cancel();
    // Of two fingers that have taken a thing one may slip off: the other carries it on.
    const carries = this.hooks.kindOf(press) === 'drag' && !press.moved;
    if (carries && waiting?.target === press.target && this.isQuick(waiting)) {
      this.handOver(waiting);
      this.waiting = undefined;
      return;
    }
    this.end();
    this.hooks.up(press);
    if (!waiting || waiting.target === press.target || this.hooks.isButton(waiting.target)) return;
    if (this.isQuick(waiting)) this.begin(waiting.pointer, waiting.start);
  }

  /** The system has taken the finger away, so it has tapped nothing: the next touch is no pat. */
  private lose({ pointer }: Press): void {
    const touch = this.scene.pats.of(pointer);
    if (touch) touch.tap = undefined;
    this.cancel();
  }

  /**
   * Lets a waiting finger tap, if it lifts quickly and the other one does nothing. The other one may have tapped as
   * well.
   */
  private liftWaiting(waiting: Waiting, { wasCanceled }: Phaser.Input.Pointer): void {
    this.waiting = undefined;
    const press = this.press!;
    if (wasCanceled || waiting.target === press.target || !this.isQuick(waiting)) return;
    this.handOver(waiting, !this.rests(press) && !this.hooks.isButton(press.target));
  }

  private follow(press: Press, pointer: Phaser.Input.Pointer): void {
    press.last = this.scene.scenePoint(pointer);
    press.travel = Math.max(press.travel, apart(press.start, press.last));
    press.moved = press.travel > this.slop;
    if (apart(this.still.at, press.last) > TREMBLE) this.still = { at: press.last, since: performance.now() };
  }
}
