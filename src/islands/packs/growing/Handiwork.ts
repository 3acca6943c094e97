// The gestures of the orchard games other than tapping and carrying: the finger turns, rubs or holds a thing, and the
// work shows how far that has come. The move is made when the finger lifts.

import { holdCaption } from '../../../activities/actionCaption';
import type { Gesture } from '../../../activities/hand/Hand';
import type { Press } from '../../../activities/hand/OnePress';
import { SpinCounter } from '../../../activities/kits/SpinCounter';
import { apart, type ScreenPoint } from '../../../core/screenPoint';
import { shortWay } from '../../../world/kit/modulo';
import type { OrchardActivity } from './OrchardActivity';
import type { OrchardInput } from './orchardWork';

const { PI, abs, hypot, max } = Math;

/** A finger nearer to the thing's middle than this has no direction, in layout pixels. */
const DEAD_RADIUS = 8;
/** How far a finger must rub to complete a part, in layout pixels. */
const FULL_RUB = 160;
const HALF_CIRCLE = PI;
const TWO_TURNS = 4 * PI;
/** How far a thing must be pulled to come off, in layout pixels. */
const FIRM_PULL = 48;
/** A wheel turned by less than this, in radians, was only a trembling finger. */
const TREMBLE = 0.5;
/** A finger that is down for longer than this, in ms, does more than tap. */
const LONGEST_TAP = 600;
/** A gesture must complete at least this much to be a move. */
const LEAST_AMOUNT = 0.03;
/** How many times a gesture is heard until it completes its part. */
const STEPS = 8;

export class Handiwork implements Gesture {
  holds: boolean;
  private readonly centre: ScreenPoint;
  /** Counts how far the finger has turned the wheel, if the thing has one. */
  private readonly spin?: SpinCounter;
  private wheelRest: number;
  private began: number;
  private readonly start: ScreenPoint;
  private at: ScreenPoint;
  private rubbed = 0;
  private turned = 0;
  private angle?: number;
  private heard = 0;

  constructor(
    private readonly scene: OrchardActivity,
    private input: OrchardInput,
    { start }: Press,
  ) {
    const { gesture, object, wheel } = input;
    // Whoever holds a pump in vain leaves the other hand free to open the gate.
    this.holds = gesture === 'hold' && scene.hasEffect(input);
    this.centre = scene.stage.project(object);
    if (wheel) {
      const { x, y } = scene.stage.project(wheel);
      this.spin = new SpinCounter(x, y);
    }
    this.wheelRest = wheel?.rotation.z ?? 0;
    this.began = scene.now;
    this.start = this.at = start;
  }

  move(to: ScreenPoint): void {
    holdCaption();
    this.rubbed += apart(to, this.at);
    this.at = to;
    this.spin?.sample(to.x, to.y);
    if (this.pulled >= 1 && this.scene.pullOff(this.input)) return;
    const [dx, dy] = [to.x - this.centre.x, to.y - this.centre.y];
    if (hypot(dx, dy) <= DEAD_RADIUS) return;
    const angle = Math.atan2(dy, dx);
    if (this.angle !== undefined) this.turned += abs(shortWay(angle - this.angle));
    this.angle = angle;
  }

  go(): void {
    this.changeOver();
    const { amount, input, scene, wheelAngle, wheelRest } = this;
    const { gesture, wheel } = input;
    scene.work.preview?.(input, amount);
    if (gesture === 'tap' && wheel) wheel.rotation.z = wheelRest - wheelAngle;
    // The preview has turned the wheel by the right amount. Only the direction follows the finger.
    if (gesture === 'hold' && wheel && wheelAngle > TREMBLE) wheel.rotation.z *= -1;
    if (this.heard > STEPS * amount || this.heard > STEPS) return;
    this.heard++;
    scene.goOn(input);
  }

  /** Who does more than tap the thing means what it does while it is held. */
  private changeOver(): void {
    const { began, scene } = this;
    const { held } = this.input;
    const taps = scene.now - began < LONGEST_TAP && abs(this.wheelAngle) < TREMBLE;
    if (!held || taps || !scene.hasEffect(held)) return;
    this.lose();
    this.input = held;
    this.wheelRest = held.wheel?.rotation.z ?? 0;
    this.began = scene.now;
    this.holds = true;
  }

  lift(): void {
    const { amount, input, scene } = this;
    this.lose();
    const counted = max(0, amount - input.preparation);
    // A thing that works by a tap also works by a push.
    const counts = input.gesture === 'tap' || (counted > 0 && amount > LEAST_AMOUNT);
    if (counts) scene.apply({ ...input.means, amount: counted });
    else if (!scene.pats.follows) scene.refused(input);
  }

  /** Shows the work as it was before the gesture. */
  lose(): void {
    const { input, scene, wheelRest } = this;
    scene.work.preview?.(input, 0);
    if (input.wheel) input.wheel.rotation.z = wheelRest;
  }

  /** How far the gesture is. 1 completes a part of the work, and it may go on beyond that. */
  get amount(): number {
    const { began, input, pulled, rubbed, scene, turned, wheelAngle } = this;
    switch (input.gesture) {
      case 'turn':
        return max(turned / HALF_CIRCLE, pulled);
      case 'scrub':
        return rubbed / FULL_RUB;
      case 'hold':
        return max((scene.now - began) / 1000 / input.duration, abs(wheelAngle) / TWO_TURNS);
      default:
        return 0;
    }
  }

  private get pulled(): number {
    const { at, input, start } = this;
    return input.comesOff ? apart(at, start) / FIRM_PULL : 0;
  }

  /** How far the finger has turned the wheel clockwise, in radians. */
  private get wheelAngle(): number {
    return this.spin?.angle ?? 0;
  }
}
