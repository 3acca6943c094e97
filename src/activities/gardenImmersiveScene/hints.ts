// What the child should do next: in pictures at the top of the garden, and in words for screen readers.

import type { GameObjects } from 'phaser';
import type { HelpMove } from '../../core/gameHelp';
import { translations } from '../../i18n';
import type { BaseActivity } from '../BaseActivity';
import { drawCareCue, type GardenHint, type GardenTool } from './careCue';

const TEXTS = translations('activities.gardenImmersiveScene.e253c5db17d5');
/** The hint for each move, by the thing that the move begins with. */
const OF_MOVE: Readonly<Record<string, GardenHint>> = {
  seed: 'seed',
  can: 'water',
  cloud: 'sun',
  pest: 'pest',
  bed: 'harvest',
  basket: 'selected',
};
const LOW_SCREEN = 450;
const SECONDS = 4;
const DEPTH = 20;

export class GardenHints {
  private readonly careCue: GameObjects.Graphics;
  private readonly status: HTMLElement;
  private statusTime = 0;

  constructor(private readonly scene: BaseActivity) {
    const { W, H } = scene;
    const low = H < LOW_SCREEN;
    this.careCue = scene.add
      .graphics({ x: W / 2, y: low ? 55 : 82 })
      .setDepth(DEPTH)
      .setScale(low ? 0.9 : 1.1)
      .setVisible(false);
    this.status = scene.makeStatus();
    // Outside tools find it by this.
    this.status.classList.add('garden-assistive-status');
  }

  /** Where a caption covers the pictures at first, they stay longer by its time. */
  show(hint: GardenHint, flower: number, tool: GardenTool, captionMs = 0): void {
    this.say(hint);
    drawCareCue(this.careCue, hint, flower, tool);
    this.statusTime = SECONDS + captionMs / 1000;
  }

  /** Changes only the words. */
  say(hint: GardenHint): void {
    this.status.textContent = this.inWords(hint);
  }

  inWords(hint: GardenHint): string {
    return this.scene.words(TEXTS)[hint];
  }

  of({ from }: HelpMove): GardenHint {
    return OF_MOVE[`${from}`.split('-')[1]];
  }

  /** The pictures stay for a while, and fade in their last second. */
  advance(step: number): void {
    this.statusTime = Math.max(0, this.statusTime - step);
    this.careCue.setAlpha(Math.min(1, this.statusTime)).setVisible(this.statusTime > 0);
  }
}
