// What the child's finger does to the props of a dragon game: taps and carrying.

import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  carryPoseAt,
  restoreCarry,
} from '../../../activities/kits/carry';
import { OnePress, type Press } from '../../../activities/kits/onePress';
import { playNotYetTone } from '../../../core/sound';
import { HomeGlide } from '../../rounds/HomeGlide';
import type { DragonBaseActivity } from './DragonBaseActivity';
import type { DragonProp } from './PropScene';

const SLOP = 7;
const ONLOOKERS = ['mother', 'teacher', 'friend', 'captain'];
/** A drop on them is a drop on nothing. */
const NO_TARGETS = ['undo', 'replay', ...ONLOOKERS];

export class DragonHand {
  private readonly press: OnePress<string>;
  private grip?: CarryGrip;
  private readonly homeGlide: HomeGlide;

  constructor(private readonly scene: DragonBaseActivity) {
    this.homeGlide = new HomeGlide(scene.stage);
    this.press = new OnePress<string>(scene, {
      slop: SLOP,
      find: point => (scene.takesPress() ? scene.thingAt(point) : null),
      down: press => this.take(press),
      up: press => this.release(press),
      cancel: press => this.drop(press),
    });
  }

  get holding(): Press<string> | null {
    return this.press.current;
  }

  get carrying(): boolean {
    return Boolean(this.grip);
  }

  cancel(): void {
    this.press.cancel();
  }

  private take({ target: name, start }: Press<string>): void {
    const { scene } = this;
    const prop = scene.node(name)!;
    this.homeGlide.arrive();
    scene.answerPress(prop);
    if (prop.carry) this.grip = beginCarry(scene.stage, prop.object, start.x, start.y);
  }

  /** Once a frame: what is carried hangs under the finger, what was let go comes home. */
  update(): void {
    const { scene, grip, holding } = this;
    const prop = holding?.moved && scene.node(holding.target);
    if (prop && grip) {
      const { x, y } = holding.last;
      applyCarryPose(prop.object, carryPoseAt(scene.stage, x, y, grip));
    }
    this.homeGlide.update(scene.now);
  }

  private release(press: Press<string>): void {
    const { scene, grip } = this;
    const { target: name, moved, last } = press;
    const prop = this.letGo(press);
    if (!prop) return;
    // What rides on it is back as well, and not under the finger any more.
    scene.zones.follow();
    const dragged = moved && grip;
    const under = scene.thingAt(last, dragged ? name : '');
    if (dragged) {
      scene.selected = '';
      if (under && !NO_TARGETS.includes(under)) scene.accept(name, under);
      else playNotYetTone();
      const left = scene.node(name);
      if (left && !scene.calm) this.homeGlide.start(left.object, left.body, last, grip, scene.now);
    } else if (under === name) this.tap(prop, moved);
  }

  /** Chooses a prop that can be carried, or brings what was chosen before. */
  private tap({ name, carry }: DragonProp, moved: boolean): void {
    const { scene } = this;
    if (moved) return scene.accept(name, name);
    const chosen = scene.selected;
    scene.selected = carry ? name : '';
    if (!carry) scene.accept(ONLOOKERS.includes(name) ? name : chosen || name, name);
  }

  /** Taken away by a pause or another finger. */
  private drop(press: Press<string>): void {
    this.letGo(press);
    this.scene.selected = '';
  }

  private letGo({ target }: Press<string>): DragonProp | undefined {
    const prop = this.scene.node(target);
    if (prop && this.grip) restoreCarry(prop.object, this.grip);
    this.grip = undefined;
    return prop;
  }
}
