// Finds the one press that plays. A child's hand brings other fingers along: a thumb that holds the tablet, or the heel
// of the hand that rests on the glass. So one finger has the press, and the others wait for it:
//
// - A finger that drags something or holds it down plays, and keeps all others out until it lifts.
// - Until then, a waiting finger gets the press if the first one only rests, or if it moves and the first one doesn't.
// - Who holds a thing meanwhile can carry it afterwards.
// - Quick taps count however they overlap.

import type Phaser from 'phaser';
import type { BaseActivity } from '../BaseActivity';
import { Finger } from './Finger';
import { aim, type PatHooks } from './patting';

/** The finger that has the press. */
export type Press = Finger;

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

export class OnePress {
  private press: Press | null = null;
  /** The other fingers that may still get the press, by their ids. */
  private readonly waiting = new Map<number, Finger>();

  /** Listens until the scene's cleanup, which cancels a press that is still down. */
  constructor(
    private readonly scene: BaseActivity,
    private readonly hooks: PressHooks,
  ) {
    scene.input.on('pointerdown', this.down, this);
    scene.input.on('pointermove', this.move, this);
    scene.input.on('pointerup', this.up, this);
    scene.input.on('pointerupoutside', this.up, this);
    scene.onCleanup(() => this.cancel());
  }

  get current(): Press | null {
    return this.press;
  }

  /** Whether a finger is patting where pats do nothing. */
  get patted(): boolean {
    return [...this.waiting.values()].some(({ isIdlePat }) => isIdlePat);
  }

  /** Whether the finger that has the press only rests on something that needs a tap, such as a thumb on a button. */
  get restsOnButton(): boolean {
    const { press } = this;
    return press !== null && this.hooks.kindOf(press) === 'tap' && this.does(press) === 'rests';
  }

  /** Whether the finger that has the press only rests, whatever lies under it. */
  get rests(): boolean {
    const { press } = this;
    return this.restsOnButton || (press?.isStill === true && this.does(press) === 'rests');
  }

  cancel(): void {
    const { press } = this;
    this.press = null;
    this.waiting.clear();
    if (press) this.hooks.cancel(press);
  }

  // Who plays

  /** What the finger does that has the press. While it "begins", it may still tap or drag. */
  private does(press: Press): 'plays' | 'begins' | 'rests' {
    const kind = this.hooks.kindOf(press);
    if (kind === 'hold' || (kind === 'drag' && press.moved && !press.mayBeThumb)) return 'plays';
    // A thumb that rolls on a button rests, too: its movement means nothing.
    return kind === 'done' || press.moved || press.isStill ? 'rests' : 'begins';
  }

  /** Whether the press is taken for as long as its finger is down. */
  private get isTaken(): boolean {
    return this.press !== null && this.does(this.press) === 'plays';
  }

  /** Call it every frame. Gives the press to a waiting finger whose turn has come. */
  look(): void {
    for (const finger of [...this.waiting.values()]) {
      if (this.isTaken) {
        // The rest of a hand moves along with the finger that plays. Who holds a thing quietly may carry it afterwards.
        if (!finger.gaveWay || finger.setsOff) this.waiting.delete(finger.pointer);
      } else if (this.isNext(finger)) this.wake(finger);
    }
  }

  /** Whether a waiting finger gets the press now. */
  private isNext(finger: Finger): boolean {
    const { press, hooks } = this;
    // Beside another finger, only a quick tap presses a button.
    if (press && hooks.isButton(finger.target)) return false;
    // Whoever carries a thing already is not forgotten while the game is busy.
    if (finger.gaveWay && !hooks.listens()) return false;
    const isFree = !press || this.does(press) === 'rests';
    // If the whole hand moves, the finger that was there first keeps the press.
    if (finger.setsOff) return isFree || press.travel <= finger.travel / 2;
    return isFree && !finger.gaveWay && !finger.isIdlePat;
  }

  private wake(finger: Finger): void {
    const { target, gaveWay } = finger;
    this.waiting.delete(finger.pointer);
    // There may be something else to press by now. Who gave way goes on with the same thing only.
    aim(this.hooks, this.scene.pats, finger);
    if (finger.target && (!gaveWay || finger.target === target)) this.begin(finger);
  }

  private begin(finger: Finger): void {
    if (this.press) {
      // It has tapped nothing, so the next touch there is no pat.
      this.scene.pats.forgetTap(this.press.pointer);
      this.interrupt(this.press);
    }
    finger.gaveWay = false;
    this.press = finger;
    if (this.hooks.down(finger) === false) this.press = null;
  }

  /** Ends the press of a finger that stays down, with a tap or without. */
  private interrupt(press: Press, taps = false): void {
    const { waiting, hooks } = this;
    // It may hold a thing that the child is going to carry.
    if (hooks.kindOf(press) === 'drag') waiting.set(press.pointer, press);
    press.gaveWay = true;
    this.press = null;
    if (taps) hooks.up(press);
    else hooks.cancel(press);
  }

  // The fingers

  private down(pointer: Phaser.Input.Pointer): void {
    const { scene, hooks } = this;
    // The game may not have heard that this finger lifted.
    if (this.press?.pointer === pointer.id) this.cancel();
    this.waiting.delete(pointer.id);
    if (this.isTaken) return;
    const finger = new Finger(pointer.id, scene.scenePoint(pointer), hooks.slop);
    aim(hooks, scene.pats, finger, scene.pats.follows);
    if (finger.isIdlePat || (finger.target && this.press)) this.waiting.set(pointer.id, finger);
    else if (finger.target) this.begin(finger);
    this.look();
  }

  private follow(pointer: Phaser.Input.Pointer): Finger | undefined {
    const finger = this.press?.pointer === pointer.id ? this.press : this.waiting.get(pointer.id);
    finger?.follow(this.scene.scenePoint(pointer));
    this.look();
    return finger;
  }

  private move(pointer: Phaser.Input.Pointer): void {
    const finger = this.follow(pointer);
    if (!finger || finger !== this.press) return;
    if (!pointer.isDown) this.cancel();
    else if (this.hooks.move?.(finger) === false) this.lift(finger);
  }

  private up(pointer: Phaser.Input.Pointer): void {
    const finger = this.follow(pointer);
    if (!finger) return;
    if (finger !== this.press) {
      const taps = finger.isTap && !finger.gaveWay && !pointer.wasCanceled;
      if (taps && finger.target !== this.press?.target) this.tapBeside(finger);
      this.waiting.delete(pointer.id);
    }
    // A tap has just got the press.
    if (finger !== this.press) return;
    const { x, y } = finger.last;
    const { W, H } = this.scene;
    if (pointer.wasCanceled || x < 0 || x > W || y < 0 || y > H) this.cancel();
    else this.lift(finger);
  }

  /** Gives the press to a waiting finger that taps. The first finger has tapped as well, unless it only rests. */
  private tapBeside(finger: Finger): void {
    const { press, hooks } = this;
    if (press && this.does(press) === 'begins' && !hooks.isButton(press.target)) this.interrupt(press, true);
    // That tap may have ended the scene.
    if (this.waiting.has(finger.pointer)) this.wake(finger);
  }

  private lift(press: Press): void {
    const { waiting, hooks } = this;
    const others = [...waiting.values()].filter(({ gaveWay }) => !gaveWay);
    const isHeld = others.some(({ isTap, target }) => isTap && target === press.target);
    if (isHeld && hooks.kindOf(press) === 'drag' && !press.moved) {
      // Who has taken a thing with two fingers may let one slip off: the other carries it on.
      this.interrupt(press);
      waiting.delete(press.pointer);
    } else {
      // A finger that is about to tap something else goes on. The others belong to this hand, or only rest.
      for (const { pointer, target, isTap } of others) {
        if (!isTap || target === press.target || hooks.isButton(target)) waiting.delete(pointer);
      }
      this.press = null;
      hooks.up(press);
    }
    this.look();
  }
}
