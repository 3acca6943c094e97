// What the child's finger does to the pieces of a sky game: taps, carrying, and turning wheels.

import { holdCaption } from '../../../activities/actionCaption';
import type { Press } from '../../../activities/kits/onePress';
import { SpinCounter } from '../../../activities/kits/spinCounter';
import { RoundHand } from '../../rounds/RoundHand';
import type { SkyNode } from './Pieces';
import type { SkyActivity } from './SkyActivity';

export class SkyHand extends RoundHand<SkyActivity> {
  /** Of the wheel in hand: its turns, how far it was turned before, and the taps that it has given. */
  private spin?: { counter: SpinCounter; before: number; taps: number };

  protected take(press: Press<string>): void {
    const { scene } = this;
    const { target: key } = press;
    const node = scene.node(key)!;
    scene.answerPress(node);
    if (node.options.carry) this.carry(node, press);
    this.spin = undefined;
    if (!node.options.spin) return;
    const { x, y } = scene.stage.project(node.anchor);
    this.spin = { counter: new SpinCounter(x, y), before: scene.wheelAngles.get(key) ?? 0, taps: 0 };
  }

  protected override move({ target: key, last }: Press<string>): void {
    const { scene, spin } = this;
    if (!spin) return;
    holdCaption();
    for (let steps = Math.abs(spin.counter.sample(last.x, last.y)); steps > 0; steps--) {
      // A tap may have built the wheel anew, or ended the round.
      const node = scene.node(key);
      if (!node || !scene.ready || (node.options.spin === 'once' && spin.taps > 0)) break;
      spin.taps++;
      scene.tapPiece(key);
    }
    this.turnWheel(key, spin.before - spin.counter.angle);
  }

  private turnWheel(key: string, angle: number): void {
    const { scene } = this;
    const node = scene.node(key);
    scene.wheelAngles.set(key, angle);
    if (node?.wheel) node.wheel.rotation[node.options.axis ?? 'z'] = angle;
  }

  protected tap({ target: key, moved }: Press<string>, isOver: boolean): void {
    const { scene, spin } = this;
    const tapped = !moved && isOver;
    if (!spin) {
      if (tapped) scene.tapPiece(key);
    } else if (spin.taps === 0) {
      if (tapped || spin.counter.finish() !== 0) scene.tapPiece(key);
      else scene.boing();
    }
  }

  protected drop(key: string, target: string | undefined): SkyNode | undefined {
    const { scene } = this;
    const node = scene.node(key);
    if (target) scene.give(key, target);
    else scene.boing();
    // A move that was right has built the pieces anew.
    return scene.node(key) === node ? node : undefined;
  }
}
