// What the child should do next: in pictures at the top of the garden, and in words for screen readers.

import type { GameObjects } from 'phaser';
import { Vector3 } from 'three';
import type { HelpMove } from '../../core/gameHelp';
import { translations } from '../../i18n';
import type { Point } from '../../world/kit/drawn';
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

/** On a narrow screen the pictures stand beside the sun's cloud, and below the page's buttons. */
const BESIDE_CLOUD = { x: 65, y: 88 };
/** From the cloud's middle to its right edge, in world units. */
const CLOUD_REACH = 1.53;

function rightOf({ stage, W }: BaseActivity, [x, y, z]: Point): number {
  const edge = new Vector3(x + CLOUD_REACH, y, z).project(stage.camera);
  return ((edge.x + 1) * W) / 2 + BESIDE_CLOUD.x;
}

export class GardenHints {
  private readonly careCue: GameObjects.Graphics;
  private readonly status: HTMLElement;
  private statusTime = 0;

  /** `cloud` is where the sun's cloud hangs. */
  constructor(
    private readonly scene: BaseActivity,
    cloud: Point,
  ) {
    const { W, H } = scene;
    const low = H < LOW_SCREEN;
    const beside = rightOf(scene, cloud);
    this.careCue = scene.add.graphics(
      beside > W / 2 ? { x: beside, y: BESIDE_CLOUD.y } : { x: W / 2, y: low ? 55 : 82 },
    );
    this.careCue
      .setDepth(DEPTH)
      .setScale(low ? 0.9 : 1.1)
      .setVisible(false);
    this.status = scene.makeStatus();
  }

  /** Where a caption covers the pictures at first, they stay longer by its time. */
  show(hint: GardenHint, flower: number, tool: GardenTool, captionMs = 0): void {
    this.say(hint);
    drawCareCue(this.careCue, hint, flower, tool);
    this.statusTime = SECONDS + captionMs / 1000;
  }

  /** Changes only the words. */
  say(hint: GardenHint): void {
    this.status.textContent = this.scene.words(TEXTS)[hint];
  }

  /** The words for a move. */
  about({ from }: HelpMove): string {
    return this.scene.words(TEXTS)[OF_MOVE[`${from}`.split('-')[1]]];
  }

  /** The pictures stay for a while, and fade in their last second. */
  advance(step: number): void {
    this.statusTime = Math.max(0, this.statusTime - step);
    this.careCue.setAlpha(Math.min(1, this.statusTime)).setVisible(this.statusTime > 0);
  }
}
