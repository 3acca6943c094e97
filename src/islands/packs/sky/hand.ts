// What the child's finger does to the pieces of a sky game: taps, carrying, and turning wheels.

import { holdCaption } from '../../../activities/actionCaption';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  carryPoseAt,
  restoreCarry,
} from '../../../activities/kits/carry';
import { OnePress, type Press } from '../../../activities/kits/onePress';
import { SpinCounter } from '../../../activities/kits/spinCounter';
import { settings } from '../../../core/settings';
import { HomeGlide } from '../../rounds/HomeGlide';
import type { SkyActivity } from './SkyActivity';

export class SkyHand {
  private readonly press: OnePress<string>;
  private grip?: CarryGrip;
  /** Of the wheel in hand: its turns, how far it was turned before, and the taps that it has given. */
  private spin?: { counter: SpinCounter; before: number; taps: number };
  private readonly homeGlide: HomeGlide;

  constructor(private readonly scene: SkyActivity) {
    this.homeGlide = new HomeGlide(scene.stage);
    this.press = new OnePress<string>(scene, {
      find: point => (scene.ready ? scene.thingAt(point) : null),
      down: press => this.take(press),
      move: press => this.move(press),
      up: press => this.release(press),
      cancel: press => this.drop(press),
    });
  }

  get holding(): Press<string> | null {
    return this.press.current;
  }

  get carrying(): boolean {
    return Boolean(this.holding && this.grip);
  }

  cancel(): void {
    this.press.cancel();
  }

  private take({ target: key, start }: Press<string>): void {
    const { scene } = this;
    const node = scene.node(key)!;
    this.homeGlide.arrive();
    scene.answerPress(node);
    const { spin, carry } = node.options;
    if (carry) this.grip = beginCarry(scene.stage, node.object, start.x, start.y);
    if (!spin) return;
    const { x, y } = scene.stage.project(node.anchor);
    this.spin = { counter: new SpinCounter(x, y), before: scene.wheelAngles.get(key) ?? 0, taps: 0 };
  }

  private move({ target: key, last }: Press<string>): void {
    const { scene, spin } = this;
    if (!spin) return this.update();
    holdCaption();
    for (let steps = Math.abs(spin.counter.sample(last.x, last.y)); steps > 0; steps--) {
      // A tap may have built the wheel anew, or ended the round.
      const node = scene.node(key);
      if (!node || !scene.ready || (node.options.spin === 'once' && spin.taps > 0)) break;
      spin.taps++;
      scene.tapPiece(key);
    }
    this.turnWheel(key);
  }

  private turnWheel(key: string): void {
    if (!this.spin) return;
    const { before, counter } = this.spin;
    const node = this.scene.node(key);
    const angle = before - counter.angle;
    this.scene.wheelAngles.set(key, angle);
    if (node?.wheel) node.wheel.rotation[node.options.axis ?? 'z'] = angle;
  }

  /** Once a frame: what is carried hangs under the finger, what was let go comes home. */
  update(): void {
    const { scene, grip, holding } = this;
    const node = holding && scene.node(holding.target);
    if (node && grip && holding.moved) {
      const { x, y } = holding.last;
      applyCarryPose(node.object, carryPoseAt(scene.stage, x, y, grip));
    }
    this.homeGlide.update(scene.now);
  }

  private release(press: Press<string>): void {
    const { scene, spin, grip } = this;
    const { target: key, moved, last } = press;
    const node = scene.node(key);
    this.letGo(press);
    if (!node) return;
    const under = scene.thingAt(last);
    if (spin) {
      const meant = (!moved && under === key) || spin.counter.finish() !== 0;
      if (spin.taps === 0) meant ? scene.tapPiece(key) : scene.boing();
    } else if (moved && grip) {
      const target = scene.thingAt(last, key);
      scene.selected = '';
      if (target) scene.give(key, target);
      else scene.boing();
      if (scene.node(key) === node && !settings.reducedMotion)
        this.homeGlide.start(node.object, node.body, last, grip, scene.now);
    } else if (!moved && under === key) scene.tapPiece(key);
  }

  /** Taken away by a pause or another finger. */
  private drop(press: Press<string>): void {
    this.letGo(press);
    this.scene.selected = '';
  }

  private letGo({ target: key }: Press<string>): void {
    const node = this.scene.node(key);
    if (node && this.grip) restoreCarry(node.object, this.grip);
    this.grip = this.spin = undefined;
  }
}
