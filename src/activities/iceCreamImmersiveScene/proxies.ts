// The hit zones of the counter: an invisible one follows each anchor of the 3D picture over the screen.

import type Phaser from 'phaser';
import type { ProjectedPoint, ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { type Reach, reachOnScreen } from '../kits/reach';
import type { ParlourArt } from './diorama';

/**
 * Lays a Phaser zone over each anchor of the 3D scene, so that a press on the flat screen reaches
 * a thing in the picture. The zones are made once, from the anchors present at construction, and
 * start at the corner of the screen. project() then moves them, fits their size and switches them
 * on or off, so it has to run again whenever the camera or an anchor has moved.
 */
const reach = (width: number, height: number, least: Reach['least'] = [48, 48]): Reach => ({
  width,
  height,
  least,
});
const REACH: Record<string, Reach> = {
  topping: reach(1.25, 1.2),
  wash: reach(1.4, 1.1),
  undo: reach(1.6, 1),
  serve: reach(1.2, 0.5),
  bowl: reach(2.3, 1.6, [72, 66]),
  stir: reach(0.6, 0.6),
  vessel: reach(1.25, 1.4),
  dessert: reach(1, 1.1, [72, 76]),
  customer: reach(2.1, 2.8, [70, 90]),
  order: reach(2.7, 1.3),
};

/**
 * The dessert is called icecream-cone even when it is in a cup; the help moves in rules.ts rely on
 * that name.
 */
const zoneName = (anchor: string) => `icecream-${anchor === 'dessert' ? 'cone' : anchor}`;

export class AnchorProxies {
  private readonly zones = new Map<string, Phaser.GameObjects.Zone>();

  constructor(
    private readonly scene: BaseActivity,
    private readonly art: ParlourArt,
    onPress: (anchor: string, pointer: Phaser.Input.Pointer) => void,
  ) {
    for (const anchor of art.anchors.keys()) {
      const zone = scene.add.zone(0, 0, ...this.reach(anchor).least).setName(zoneName(anchor));
      zone.setInteractive({ useHandCursor: true });
      zone.on('pointerdown', (pointer: Phaser.Input.Pointer) => onPress(anchor, pointer));
      // On small screens the friend's zone reaches over the bowl; what stands on the counter takes the press.
      if (anchor === 'customer') zone.setDepth(-1);
      this.zones.set(anchor, zone);
    }
  }

  private reach(anchor: string): Reach {
    const { size } = this.art.places.tubs;
    // The part before the first dash picks the entry, so topping-cherry uses topping. Flavours
    // have none and take a size that shrinks with the tubs: 0.925 by 0.95 at size 0.5.
    return REACH[anchor.split('-')[0]] ?? reach(1.85 * size, 1.9 * size);
  }

  anchorOnScreen(anchor: string): ProjectedPoint {
    return this.scene.stage.project(this.art.anchors.get(anchor)!);
  }

  /**
   * Projects afresh instead of reading the zone; a hidden anchor is never near.
   */
  near(anchor: string, point: ScreenPoint, radius: number): boolean {
    const { x, y, visible } = this.anchorOnScreen(anchor);
    return visible && Math.hypot(x - point.x, y - point.y) <= radius;
  }

  project(): void {
    for (const [anchor, zone] of this.zones) {
      const { x, y, visible } = this.anchorOnScreen(anchor);
      const { width, height } = reachOnScreen(
        this.scene.stage,
        this.art.anchors.get(anchor)!,
        this.reach(anchor),
      );
      zone.setPosition(x, y).setSize(width, height);
      // A hidden anchor must not catch presses.
      zone.input!.enabled = visible;
    }
  }

  setData(anchor: string, data: Record<string, unknown>): void {
    this.zones.get(anchor)?.setData(data);
  }

  /**
   * Reports the zones as the last project() left them.
   */
  getState() {
    return [...this.zones.values()].map(({ name, x, y, width, height, input }) => ({
      name,
      x,
      y,
      width,
      height,
      visible: input!.enabled,
    }));
  }
}
