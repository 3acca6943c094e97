// The hit zones of the counter: an invisible one follows each anchor of the 3D picture over the screen.

import type Phaser from 'phaser';
import type { Object3D } from 'three';
import type { ProjectedPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import type { ScreenPoint } from './gesture';

const SIZE = [48, 48] as const;
const SIZES: Record<string, [width: number, height: number]> = {
  bowl: [72, 66],
  dessert: [72, 76],
  customer: [70, 90],
};

const zoneName = (anchor: string) => `icecream-${anchor === 'dessert' ? 'cone' : anchor}`;

export class AnchorProxies {
  private readonly zones = new Map<string, Phaser.GameObjects.Zone>();

  constructor(
    private readonly scene: BaseActivity,
    private readonly anchors: ReadonlyMap<string, Object3D>,
    onPress: (anchor: string, pointer: Phaser.Input.Pointer) => void,
  ) {
    for (const anchor of anchors.keys()) {
      const [width, height] = SIZES[anchor] ?? SIZE;
      const zone = scene.add.zone(0, 0, width, height).setName(zoneName(anchor));
      zone.setInteractive({ useHandCursor: true });
      zone.on('pointerdown', (pointer: Phaser.Input.Pointer) => onPress(anchor, pointer));
      // On small screens the friend's zone reaches over the bowl; what stands on the counter takes the press.
      if (anchor === 'customer') zone.setDepth(-1);
      this.zones.set(anchor, zone);
    }
  }

  anchorOnScreen(anchor: string): ProjectedPoint {
    return this.scene.stage.project(this.anchors.get(anchor)!);
  }

  near(anchor: string, point: ScreenPoint, radius: number): boolean {
    const { x, y, visible } = this.anchorOnScreen(anchor);
    return visible && Math.hypot(x - point.x, y - point.y) <= radius;
  }

  project(): void {
    for (const [anchor, zone] of this.zones) {
      const { x, y, visible } = this.anchorOnScreen(anchor);
      zone.setPosition(x, y);
      zone.input!.enabled = visible;
    }
  }

  setData(anchor: string, data: Record<string, unknown>): void {
    this.zones.get(anchor)?.setData(data);
  }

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
