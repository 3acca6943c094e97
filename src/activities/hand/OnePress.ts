// Finds the one press that plays. A child's hand brings other fingers along: a thumb that holds the tablet, or the heel
// of the hand that rests on the glass. So one finger has the press, and the others wait for it:
//
// - A finger that drags something or holds it down plays, and keeps all others out until it lifts.
// - Until then, a waiting finger gets the press if the first one only rests, or if it moves and the first one doesn't.
// - A finger that holds a loose thing while another plays can carry it afterwards.
// - What comes down together with a finger may be the heel of its hand. Once that finger has lifted, it can tap at most.
// - Quick taps on two things count however they overlap. With buttons they don't always, since the heel of the hand may
//   touch one.
//
// A cheap tablet also loses small, dry fingers on their way. One that is back at once goes on with its press.

import type Phaser from 'phaser';
import { apart } from '../../core/screenPoint';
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
  /** Nothing that the finger does now has an effect, such as after a press that worked at once. */
  | 'done';

export interface PressHooks extends PatHooks {
  /** How far a finger may travel and still tap, in layout pixels. */
  slop?: number;
  /** Brings the game up to date for a finger that comes down. Returning false ignores the finger until it lifts. */
  catchUp(): boolean;
  /** Returning false ends the press at once, without `up`, and the finger is free again. */
  down(press: Press): unknown;
  /** Returning false ends the press, as if the finger had lifted. */
  move?(press: Press): unknown;
  /** Whether the finger carries something, and whether that has come to its place. */
  carries(press: Press): 'on its way' | 'home' | undefined;
  /** Whether the next move begins with this target. */
  isNext(target: string): boolean;
  /** The finger has lifted on the game. The press is over already. */
  up(press: Press): void;
  /**
   * The press was broken off: by a call, a dialog, a lost window, or since the finger lifted beside the game. `gaveWay`:
   * by another finger, which plays now.
   */
  cancel(press: Press, gaveWay: boolean): void;
  kindOf(press: Press): PressKind;
  /** Whether the finger can carry this target. */
  isLoose(target: string): boolean;
  /** Lets the last thing arrive at once, since the child already goes on. */
  hurry(): void;
}

/** A finger that comes down so soon, in ms, and so near, in layout pixels, is the one that the tablet has just lost. */
const BACK = { ms: 130, reach: 120 };
/** Two fingers that hold the same thing are no farther apart, in layout pixels. The heel of the hand is. */
const SIDE_BY_SIDE = 80;

export class OnePress {
  private press: Press | null = null;
  /** The finger that has just let go what it carried. `lifted` is the event's time stamp, `heard` the page's clock. */
  private gone?: { finger: Press; lifted: number; heard: number };
  /** All fingers that are down, by their ids. */
  private readonly fingers = new Map<number, Finger>();
  /** Those that may still get the press. */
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
  get ignoresPat(): boolean {
    return [...this.waiting.values()].some(({ isIgnoredPat }) => isIgnoredPat);
  }

  /** Whether the finger that has the press only rests. */
  get rests(): boolean {
    return this.press !== null && this.does(this.press) === 'rests';
  }

  cancel(): void {
    const { press } = this;
    this.press = null;
    this.gone = undefined;
    this.fingers.clear();
    this.waiting.clear();
    if (press) this.hooks.cancel(press, false);
  }

  // Who plays

  /** What the finger does that has the press. While it "begins", it may still tap or drag. */
  private does(press: Press): 'plays' | 'begins' | 'rests' {
    const kind = this.hooks.kindOf(press);
    if (kind === 'hold' || (kind === 'drag' && press.moved && !press.mayBeThumb)) return 'plays';
    // A thumb that rolls on a button rests, too: its movement means nothing.
    const rolls = press.moved && this.hooks.isButton(press.target);
    return kind === 'done' || rolls || press.outlastsTap ? 'rests' : 'begins';
  }

  /** Gives the press to a waiting finger whose turn has come. Call it every frame. */
  passOn(): void {
    if (this.gone && performance.now() - this.gone.heard > BACK.ms) this.letGo();
    for (const finger of [...this.waiting.values()]) {
      const { press } = this;
      // The heel of a hand may slide to the next thing once its finger has lifted. From then on it can only tap.
      const isOut = press
        ? this.does(press) === 'plays' && !press.mayBeHeelOf(finger)
        : finger.waits === 'beside' && !finger.isTap;
      if (isOut) this.keepOut(finger);
      else if (this.isNext(finger)) this.wake(finger);
    }
  }

  /**
   * Another finger plays. One that holds a loose thing quietly may carry it afterwards. All others are out: they may be the
   * rest of a hand, which slides over the glass from one thing to the next.
   */
  private keepOut(finger: Finger): void {
    const holds = this.hooks.isLoose(finger.target) && finger.waits !== 'beside' && !finger.setsOff;
    if (holds) finger.waits = 'holds';
    else this.waiting.delete(finger.id);
    // It has tapped nothing, so the next touch there is no pat.
    if (finger.target !== this.press?.target) this.scene.pats.forgetTap(finger.id);
  }

  private isNext(finger: Finger): boolean {
    const { press, hooks } = this;
    // Beside another finger, only a quick tap presses a button.
    if (press && hooks.isButton(finger.target)) return false;
    if (finger.setsOff) hooks.hurry();
    // While the game is busy nothing can be found. Who holds a thing waits for that.
    if (finger.target && !hooks.listens()) return false;
    const isFree = !press || this.does(press) === 'rests';
    // If the whole hand moves, the finger that was there first keeps the press, unless it may be the heel.
    if (finger.setsOff) return isFree || press.mayBeHeelOf(finger) || press.travel <= finger.travel / 2;
    // A finger that lies still plays beside one that rests, but not when its own hand has just tapped.
    const mayLie = finger.waits === 'beside' ? press !== null : finger.waits !== 'holds';
    return isFree && mayLie && !finger.isIgnoredPat;
  }

  /** Lets a waiting finger press what lies under it. From now on it is no pat. */
  private wake(finger: Finger): void {
    const { target } = finger;
    this.waiting.delete(finger.id);
    // If something else lies there by now, the child hasn't meant that.
    aim(this.hooks, this.scene.pats, finger);
    if (finger.target && (!target || finger.target === target)) this.begin(finger);
  }

  private begin(finger: Finger): void {
    if (this.press) {
      // It has tapped nothing, so the next touch there is no pat.
      this.scene.pats.forgetTap(this.press.id);
      this.interrupt(this.press);
    }
    finger.waits = undefined;
    this.press = finger;
    if (this.hooks.down(finger) === false) this.press = null;
  }

  /** Breaks off the press of a finger that stays down. It may go on later, if it holds a thing or was about to tap one. */
  private interrupt(press: Press): void {
    const { hooks } = this;
    this.gone = undefined;
    // A finger that has lifted has no other turn, even if the tablet may have lost it.
    if (this.fingers.get(press.id) === press) this.waiting.set(press.id, press);
    if (this.does(press) === 'rests') this.keepOut(press);
    this.press = null;
    hooks.cancel(press, true);
  }

  // The fingers

  private down(pointer: Phaser.Input.Pointer): void {
    const { scene, hooks } = this;
    const { id } = pointer;
    if (this.comesBack(pointer)) return;
    // The game may not have heard that this finger lifted.
    if (this.press?.id === id) this.cancel();
    this.waiting.delete(id);
    if (!hooks.catchUp()) {
      // The pats after it mean nothing either.
      scene.pats.setTap(id, { button: true, when: performance.now() });
      return;
    }
    const finger = new Finger(id, scene.scenePoint(pointer), hooks.slop);
    this.fingers.set(id, finger);
    aim(hooks, scene.pats, finger, scene.pats.follows);
    if (this.press && !finger.waits && this.does(this.press) === 'begins') finger.waits = 'beside';
    // An ignored pat may still move or stay, which makes it a press.
    if (finger.isIgnoredPat || (finger.target && this.press)) this.waiting.set(id, finger);
    else if (finger.target) this.begin(finger);
    this.passOn();
  }

  /** Whether this is the finger that the tablet has just lost, which goes on as if it had never lifted. */
  private comesBack(pointer: Phaser.Input.Pointer): boolean {
    const { gone, hooks, scene } = this;
    if (!gone) return false;
    const { finger, lifted } = gone;
    const at = scene.scenePoint(pointer);
    const away = apart(finger.last, at);
    // Who pushes a wheel again and again comes down where each push begins.
    const isAnew = away > apart(finger.start, at);
    if (pointer.downTime - lifted > BACK.ms || away > BACK.reach || isAnew) {
      this.letGo();
      return false;
    }
    if (finger === this.press) {
      this.carryOn(finger, pointer.id);
      this.move(pointer);
      return true;
    }
    // What it carried has arrived. The rest of its way must not take that back, but may carry a bee on to the next flower.
    this.gone = undefined;
    hooks.hurry();
    return !hooks.isNext(finger.target);
  }

  /** The finger that has gone was not lost: it has lifted. */
  private letGo(): void {
    const { gone, press } = this;
    this.gone = undefined;
    if (press && press === gone?.finger) this.lift(press);
  }

  private follow(pointer: Phaser.Input.Pointer): Finger | undefined {
    const finger = this.fingers.get(pointer.id);
    finger?.follow(this.scene.scenePoint(pointer));
    this.passOn();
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
    this.fingers.delete(pointer.id);
    if (!finger) return;
    // A quick tap beside the finger that has the press takes it over.
    if (this.waiting.has(finger.id)) {
      if (finger.isTap && !pointer.wasCanceled && !this.isHeld(finger)) this.wake(finger);
      this.waiting.delete(finger.id);
    }
    if (finger !== this.press) return;
    const { x, y } = finger.last;
    const { W, H } = this.scene;
    if (pointer.wasCanceled || x < 0 || x > W || y < 0 || y > H) this.cancel();
    else {
      const mayBeLost = pointer.wasTouch && this.does(finger) === 'plays' && !this.otherHandHolds(finger);
      const carries = mayBeLost ? this.hooks.carries(finger) : undefined;
      this.gone = carries && { finger, lifted: pointer.upTime, heard: performance.now() };
      if (carries !== 'on its way') this.lift(finger);
      else this.handOver(finger);
    }
  }

  /** Whether the other hand holds something, too. A child who has let go may go on with that at once. */
  private otherHandHolds(press: Press): boolean {
    return [...this.waiting.values()].some(other => other.waits === 'holds' && !goAlong(press, other));
  }

  /** Children also hold a thing with two fingers. If one slips off on the way, the other carries it on. */
  private handOver(press: Press): void {
    const other = [...this.fingers.values()].find(finger => goAlong(press, finger));
    if (!other) return;
    press.goOnFrom(other.last);
    this.carryOn(press, other.id);
  }

  private carryOn(press: Press, id: number): void {
    press.id = id;
    this.fingers.set(id, press);
    this.waiting.delete(id);
    this.gone = undefined;
  }

  /** Whether the finger that has the press is using the same thing. Then both make one tap. */
  private isHeld({ target }: Finger): boolean {
    const { press } = this;
    return press?.target === target && this.does(press) !== 'rests';
  }

  private lift(press: Press): void {
    const { waiting, hooks } = this;
    const others = [...waiting.values()];
    const second = others.find(({ isTap, target }) => isTap && press.target === target);
    if (second && hooks.kindOf(press) === 'drag') {
      // Who has taken a thing with two fingers may let one slip off: the other carries it on.
      this.interrupt(press);
      // It has lifted, so it doesn't wait.
      waiting.delete(press.id);
      this.wake(second);
    } else {
      // A finger that is about to tap something else goes on. The others belong to this hand; it may touch a button, too.
      for (const finger of others) {
        const { isTap, target } = finger;
        if (!isTap || target === press.target || hooks.isButton(target)) this.keepOut(finger);
      }
      this.press = null;
      hooks.up(press);
    }
  }
}

/** Whether both fingers belong to one hand that has moved. */
const goAlong = (press: Press, { last, travel }: Finger): boolean =>
  apart(last, press.last) < SIDE_BY_SIDE && travel > press.travel / 2;
