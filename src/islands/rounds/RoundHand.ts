// The child's finger on the things of a round: it takes one, carries it where it can be carried, and lets it go. What a
// tap or a drop does is the family's business.

import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  carryPoseAt,
  restoreCarry,
} from '../../activities/kits/carry';
import { OnePress, type Press } from '../../activities/kits/onePress';
import { settings } from '../../core/settings';
import { HomeGlide } from './HomeGlide';
import type { RoundScene, RoundThing } from './RoundScene';

export abstract class RoundHand<Scene extends RoundScene> {
  private readonly press: OnePress<string>;
  private readonly homeGlide: HomeGlide;
  private grip?: CarryGrip;

  constructor(
    protected readonly scene: Scene,
    slop?: number,
  ) {
    this.homeGlide = new HomeGlide(scene.stage);
    this.press = new OnePress<string>(scene, {
      slop,
      find: point => (scene.ready ? scene.thingAt(point) : null),
      down: press => {
        this.homeGlide.arrive();
        this.take(press);
      },
      move: press => this.move(press),
      up: press => this.release(press),
      cancel: press => {
        this.letGo(press);
        scene.selected = '';
      },
    });
  }

  /** A press begins; `carry` lets the finger take the thing along. */
  protected abstract take(press: Press<string>): void;
  protected move(_press: Press<string>): void {}
  /** A press ends that carried nothing anywhere; perhaps it has left the thing. */
  protected abstract tap(press: Press<string>, isOver: boolean): void;
  /** A thing was dropped on another, or on nothing. Returns what glides home now. */
  protected abstract drop(name: string, target: string | undefined): RoundThing | undefined;

  get holding(): Press<string> | null {
    return this.press.current;
  }

  get carrying(): boolean {
    return Boolean(this.holding && this.grip);
  }

  cancel(): void {
    this.press.cancel();
  }

  protected carry({ object }: RoundThing, { start }: Press<string>): void {
    this.grip = beginCarry(this.scene.stage, object, start.x, start.y);
  }

  /** Once a frame: what is carried hangs under the finger, what was let go comes home. */
  update(): void {
    const { scene, grip, holding } = this;
    const thing = holding?.moved && scene.node(holding.target);
    if (thing && grip) {
      const { x, y } = holding.last;
      applyCarryPose(thing.object, carryPoseAt(scene.stage, x, y, grip));
    }
    this.homeGlide.update(scene.now);
  }

  private release(press: Press<string>): void {
    const { scene, grip } = this;
    const { target: name, moved, last } = press;
    if (!this.letGo(press)) return;
    // What rides on it is no longer under the finger either.
    scene.zones.follow();
    if (!moved || !grip) return this.tap(press, scene.thingAt(last) === name);
    const target = scene.thingAt(last, name);
    scene.selected = '';
    const left = this.drop(name, target);
    if (left && !settings.reducedMotion) this.homeGlide.start(left.object, left.body, last, grip, scene.now);
  }

  /** What was held is back at its place. */
  private letGo({ target }: Press<string>): RoundThing | undefined {
    const { scene, grip } = this;
    const thing = scene.node(target);
    if (thing && grip) restoreCarry(thing.object, grip);
    this.grip = undefined;
    return thing;
  }
}
