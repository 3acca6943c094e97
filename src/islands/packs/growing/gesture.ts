// Measures what a finger does to the control that it holds: how far it has turned, rubbed or held it. Pure.

import type { ScreenPoint } from '../../../activities/ActivityStage';
import { SpinCounter } from '../../../activities/kits/spinCounter';
import type { OrchardInput } from './work/orchardWork';

const { PI, abs, hypot, max } = Math;

/** In layout pixels: a finger nearer to the middle has no direction. */
const DEAD_RADIUS = 8;
/** In layout pixels of rubbing. */
const FULL_RUB = 160;
const HALF_CIRCLE = PI;
const TWO_TURNS = 4 * PI;
/** A finger that trembles turns nothing. */
const TREMBLE = 0.5;

export class HeldGesture {
  /** Follows the input's wheel, if it has one. */
  readonly spin?: SpinCounter;
  private rubbed = 0;
  private turned = 0;
  private angle?: number;

  /** `at` is where the finger is. The centres are those of the object and of its wheel; the times are in ms. */
  constructor(
    private readonly input: Pick<OrchardInput, 'gesture' | 'duration'>,
    public at: ScreenPoint,
    private readonly centre: ScreenPoint,
    private readonly began: number,
    wheelCentre?: ScreenPoint,
  ) {
    if (wheelCentre) this.spin = new SpinCounter(wheelCentre.x, wheelCentre.y);
  }

  move(point: ScreenPoint): void {
    this.rubbed += hypot(point.x - this.at.x, point.y - this.at.y);
    this.at = point;
    this.spin?.sample(point.x, point.y);
    const [dx, dy] = [point.x - this.centre.x, point.y - this.centre.y];
    if (hypot(dx, dy) <= DEAD_RADIUS) return;
    const angle = Math.atan2(dy, dx);
    if (this.angle !== undefined) this.turned += abs(shortest(angle - this.angle));
    this.angle = angle;
  }

  /** What the gesture has done so far; 1 completes a part, and it may be more. */
  amount(now: number): number {
    switch (this.input.gesture) {
      case 'turn':
        return this.turned / HALF_CIRCLE;
      case 'scrub':
        return this.rubbed / FULL_RUB;
      case 'hold':
        return max((now - this.began) / 1000 / this.input.duration, abs(this.spin?.angle ?? 0) / TWO_TURNS);
      default:
        return 0;
    }
  }

  get turnsClockwise(): boolean {
    return this.spin !== undefined && this.spin.angle > TREMBLE;
  }

  /** Whether the wheel was turned clearly, a quarter turn or more. */
  get turnedWheel(): boolean {
    return abs(this.spin?.angle ?? 0) >= PI / 2;
  }
}

/** The same turn the short way round. */
function shortest(turn: number): number {
  return turn - 2 * PI * Math.round(turn / (2 * PI));
}
