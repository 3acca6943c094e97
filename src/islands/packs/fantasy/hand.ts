// What the child's finger does to the props of a dragon game.

import type { Press } from '../../../activities/kits/onePress';
import { playNotYetTone } from '../../../core/sound';
import { RoundHand } from '../../rounds/RoundHand';
import type { DragonBaseActivity } from './DragonBaseActivity';
import type { DragonProp } from './PropScene';

const SLOP = 7;
const ONLOOKERS = ['mother', 'teacher', 'friend', 'captain'];
/** A drop on them is a drop on nothing. */
const NO_TARGETS = ['undo', 'replay', ...ONLOOKERS];

export class DragonHand extends RoundHand<DragonBaseActivity> {
  constructor(scene: DragonBaseActivity) {
    super(scene, SLOP);
  }

  protected take(press: Press<string>): void {
    const prop = this.scene.node(press.target)!;
    this.scene.answerPress(prop);
    if (prop.carry) this.carry(prop, press);
  }

  /** A prop that can be carried is chosen; any other is given what was chosen before. */
  protected tap({ target: name, moved }: Press<string>, isOver: boolean): void {
    const { scene } = this;
    if (!isOver) return;
    if (moved) return scene.accept(name, name);
    const { carry } = scene.node(name)!;
    const chosen = scene.selected;
    scene.selected = carry ? name : '';
    if (!carry) scene.accept(ONLOOKERS.includes(name) ? name : chosen || name, name);
  }

  protected drop(name: string, target: string | undefined): DragonProp | undefined {
    const { scene } = this;
    if (target && !NO_TARGETS.includes(target)) scene.accept(name, target);
    else playNotYetTone();
    return scene.node(name);
  }
}
