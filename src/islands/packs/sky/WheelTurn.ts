// A finger that turns a wheel. Each half turn counts as a tap on the wheel, or only the first one does.

import { holdCaption } from '../../../activities/actionCaption';
import type { Gesture } from '../../../activities/hand/Hand';
import { SpinCounter } from '../../../activities/kits/SpinCounter';
import type { ScreenPoint } from '../../../core/screenPoint';
import type { SkyActivity } from './SkyActivity';

export class WheelTurn implements Gesture {
  private readonly counter: SpinCounter;
  private taps = 0;

  constructor(
    private readonly scene: SkyActivity,
    private readonly name: string,
  ) {
    const { x, y } = scene.stage.project(scene.node(name)!.anchor);
    this.counter = new SpinCounter(x, y);
  }

  move({ x, y }: ScreenPoint): void {
    const { scene, name, counter } = this;
    holdCaption();
    const before = counter.angle;
    for (let steps = Math.abs(counter.sample(x, y)); steps > 0; steps--) {
      // A tap may have ended the round.
      if (!scene.ready || (scene.node(name)?.options.spin === 'once' && this.taps > 0)) break;
      this.taps++;
      scene.tap(name);
    }
    // Added to the present angle, since the wheel may also turn by itself.
    scene.turnWheel(name, (scene.wheelAngles.get(name) ?? 0) + before - counter.angle);
  }

  /** A second beginning would turn the wheel once more. */
  goesOn(): boolean {
    return true;
  }

  /** A short push does what a tap does. */
  lift(): void {
    if (this.taps === 0) this.scene.tap(this.name);
  }
}
