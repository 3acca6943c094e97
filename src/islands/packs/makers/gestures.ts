// What a finger can do with the workshops' wheels and levers besides tapping them: turn and pull.

import { holdCaption } from '../../../activities/actionCaption';
import type { Gesture } from '../../../activities/hand/Hand';
import type { Press } from '../../../activities/hand/OnePress';
import { SpinCounter } from '../../../activities/kits/SpinCounter';
import type { ScreenPoint } from '../../../core/screenPoint';
import { clamp01 } from '../../../world/kit/easing';
import type { MakerActivity } from './MakerActivity';
import type { MakerInput } from './workbench';
import type { SpinFeel } from './workbench/controls';

const { abs } = Math;

/** A finger that has moved down so far has pulled a lever all the way, in layout pixels. */
const LEVER_WAY = 70;

/** Turns a wheel: each step of the turn sends the wheel's action, after which the work is built anew. */
export class MakerSpin implements Gesture {
  private readonly counter: SpinCounter;
  /** How far the wheel was turned when the finger came down. */
  private readonly start: number;

  constructor(
    private readonly shop: MakerActivity,
    private readonly name: string,
    private readonly feel: SpinFeel,
    { start: { x, y } }: Press,
  ) {
    const hub = shop.stage.project(feel.hub);
    this.counter = new SpinCounter(hub.x, hub.y, feel.step);
    this.counter.sample(x, y);
    this.start = shop.springs.at(name);
  }

  /** False once turning on would do nothing more. */
  move({ x, y }: ScreenPoint): boolean {
    holdCaption();
    const steps = this.counter.sample(x, y);
    return steps === 0 || this.wind(steps);
  }

  go(): void {
    const { counter, feel, name, shop, start } = this;
    shop.springs.bend(name, feel.free ? start - counter.angle : -counter.residual);
  }

  /** A push without a turn does what a tap does. A turn that was too short does nothing. */
  lift(): void {
    const { counter, feel, name, shop } = this;
    const half = counter.finish();
    if (half !== 0) this.wind(half);
    else if (counter.fired > 0) return;
    else if (counter.turning) shop.refused();
    // After a tap the wheel turns on from where it stood.
    else if (this.act() && !feel.free) shop.springs.bend(name, feel.step);
  }

  private wind(steps: number): boolean {
    const [forwards, backwards] = this.feel.turns ?? [1, 1];
    for (let left = abs(steps); left > 0; left--) {
      const wasWanted = this.isWanted;
      for (let count = steps > 0 ? forwards : backwards; count > 0; count--) if (!this.act()) return false;
      // The wheel stops where it is right: the finger usually turns on, and would turn it past that place.
      if (wasWanted && !this.isWanted) return false;
    }
    return true;
  }

  private get input(): MakerInput | undefined {
    const input = this.shop.work.inputs.find(({ name }) => name === this.name);
    return input?.feel?.way === 'turn' ? input : undefined;
  }

  private get isWanted(): boolean {
    const { input, shop } = this;
    return input !== undefined && shop.leadsOn(input, true);
  }

  /** Sends the wheel's action. Returns whether it was right. */
  private act(): boolean {
    const { feel, input, name, shop } = this;
    if (!input || !shop.ready() || !shop.apply(input.means)) return false;
    if (!feel.free) shop.springs.bend(name, 0);
    return true;
  }
}

/** Pulls a lever, which follows the finger down. It acts when the finger lifts, whichever way that has moved. */
export class Pull implements Gesture {
  constructor(
    private readonly shop: MakerActivity,
    private readonly input: MakerInput,
    private readonly press: Press,
  ) {}

  go(): void {
    const { last, start } = this.press;
    this.shop.springs.bend(this.input.name, clamp01((last.y - start.y) / LEVER_WAY));
  }

  lift(): void {
    this.shop.tapped(this.input);
  }
}
