// The one press that plays. A child's hand brings other fingers along: while one finger plays, the rest of the
// hand changes nothing, and a finger that only rests gives way to the one that comes to play.

import type Phaser from 'phaser';
import type { ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';

/** How far a press may travel and still be a tap, in layout pixels, unless the game says otherwise. */
export const TOUCH_SLOP = 14;
/** A finger that has not moved for so long rests; a shorter press was a tap. */
const REST_MS = 600;

export interface Press<Target> {
  /** The finger that owns it. */
  pointer: number;
  /** What it pressed. */
  target: Target;
  /** In layout pixels. */
  start: ScreenPoint;
  last: ScreenPoint;
  /** How far from its start it has ever been. */
  travel: number;
  /** Whether it has gone too far to be a tap. */
  moved: boolean;
  /** In ms of the page's clock. */
  began: number;
  /** The finger only rested, and another one came to play. */
  gaveWay?: boolean;
}

export interface PressHooks<Target> {
  slop?: number;
  /** What a press there means; with nothing, the finger stays free. It changes nothing. */
  find(point: ScreenPoint): Target | null | undefined;
  /** False when that was all, so that the finger is free again. */
  down(press: Press<Target>): unknown;
  /** False ends the press here, as if the finger had lifted. */
  move?(press: Press<Target>): unknown;
  /** The finger lifts on the game. The press has ended already. */
  up(press: Press<Target>): void;
  /** Taken away by a call, a dialog, a lost window or another finger, or lifted beside the game. */
  cancel(press: Press<Target>): void;
  /** Whether a press plays although it stands still, as one that holds something down. */
  holds?(press: Press<Target>): boolean;
}

export class OnePress<Target> {
  private press: Press<Target> | null = null;
  /** The latest other finger on the same thing: whichever moves first has it. */
  private second?: { pointer: number; start: ScreenPoint };
  private readonly slop: number;
  private over = false;

  /** Listens until the scene's cleanup, which cancels a press that is still down. */
  constructor(
    private readonly scene: BaseActivity,
    private readonly hooks: PressHooks<Target>,
  ) {
    this.slop = hooks.slop ?? TOUCH_SLOP;
    scene.input.on('pointerdown', this.down, this);
    scene.input.on('pointermove', this.move, this);
    scene.input.on('pointerup', this.up, this);
    scene.input.on('pointerupoutside', this.up, this);
    scene.onCleanup(() => {
      this.over = true;
      this.cancel();
    });
  }

  get current(): Press<Target> | null {
    return this.press;
  }

  cancel(): void {
    const press = this.end();
    if (press) this.hooks.cancel(press);
  }

  private end(): Press<Target> | null {
    const { press } = this;
    this.press = null;
    this.second = undefined;
    return press;
  }

  private down(pointer: Phaser.Input.Pointer): void {
    const point = this.scene.scenePoint(pointer);
    if (this.press?.pointer === pointer.id) this.cancel();
    if (!this.press || this.giveWay(pointer.id, point)) this.begin(pointer.id, point);
  }

  private begin(pointer: number, start: ScreenPoint): void {
    // Only now, since the other finger's tap may have changed what there is to press, or ended the scene.
    if (this.over) return;
    const target = this.hooks.find(start);
    if (target === null || target === undefined) return;
    const began = performance.now();
    this.press = { pointer, target, start, last: start, travel: 0, moved: false, began };
    if (this.hooks.down(this.press) === false) this.press = null;
  }

  /** A finger that plays keeps its press. A quick one that has not moved was a tap, and counts as one. */
  private giveWay(pointer: number, point: ScreenPoint): boolean {
    const press = this.press!;
    const target = this.hooks.find(point);
    if (target === null || target === undefined || this.plays(press)) return false;
    if (performance.now() - press.began > REST_MS) this.yield(press);
    else if (press.target === target) {
      this.second = { pointer, start: point };
      return false;
    } else this.hooks.up(this.end()!);
    return true;
  }

  private plays(press: Press<Target>): boolean {
    return press.moved || (this.hooks.holds?.(press) ?? false);
  }

  private yield(press: Press<Target>): void {
    press.gaveWay = true;
    this.cancel();
  }

  private takeOver(pointer: Phaser.Input.Pointer): void {
    const { press, second } = this;
    if (!press || second?.pointer !== pointer.id || this.plays(press)) return;
    const { x, y } = this.scene.scenePoint(pointer);
    if (Math.hypot(x - second.start.x, y - second.start.y) <= this.slop) return;
    this.yield(press);
    this.begin(pointer.id, second.start);
  }

  private move(pointer: Phaser.Input.Pointer): void {
    this.takeOver(pointer);
    const { press } = this;
    if (press?.pointer !== pointer.id) return;
    if (!pointer.isDown) return this.cancel();
    this.follow(press, pointer);
    if (this.hooks.move?.(press) === false) this.hooks.up(this.end()!);
  }

  private up(pointer: Phaser.Input.Pointer): void {
    if (this.second?.pointer === pointer.id) this.second = undefined;
    const { press } = this;
    if (press?.pointer !== pointer.id) return;
    if (pointer.wasCanceled) return this.cancel();
    this.follow(press, pointer);
    const { x, y } = press.last;
    const { W, H } = this.scene;
    if (x < 0 || x > W || y < 0 || y > H) return this.cancel();
    this.end();
    this.hooks.up(press);
  }

  private follow(press: Press<Target>, pointer: Phaser.Input.Pointer): void {
    press.last = this.scene.scenePoint(pointer);
    press.travel = Math.max(
      press.travel,
      Math.hypot(press.last.x - press.start.x, press.last.y - press.start.y),
    );
    press.moved = press.travel > this.slop;
  }
}
