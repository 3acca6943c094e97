// The things that the child can press: each is a prop in the room with an invisible zone that follows it on the
// screen.

import type Phaser from 'phaser';
import type { Object3D } from 'three';
import type { ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { type Reach, reachOnScreen } from '../kits/reach';

const PROP_REACH: Reach = { width: 1.1, height: 1.1, least: [44, 44] };
export const FRAME_REACH: Reach = { width: 1.75, height: 1.43, least: [48, 48] };

export interface DrawingControl {
  id: string;
  root: Object3D;
  halo: Object3D;
  /** The point of the prop that the zone follows. */
  anchor: Object3D;
  zone: Phaser.GameObjects.Zone;
  reach: Reach;
  action(): void;
  /** Whether the halo shows; without it somebody else decides. */
  current?(): boolean;
}

export class DrawingControls {
  private readonly list: DrawingControl[] = [];

  constructor(private readonly scene: BaseActivity) {}

  add(control: Omit<DrawingControl, 'zone' | 'reach'>, reach = PROP_REACH): void {
    const zone = this.scene.add.zone(0, 0, ...reach.least).setName(control.id);
    zone.setInteractive({ useHandCursor: true });
    this.list.push({ ...control, zone, reach });
  }

  /** Lays the zones over their props; one that does not wholly show takes no input. */
  follow(): void {
    const { stage, W, H } = this.scene;
    for (const { anchor, zone, reach } of this.list) {
      const { x, y, visible } = stage.project(anchor);
      const { width, height } = reachOnScreen(stage, anchor, reach);
      zone.setPosition(x, y).setSize(width, height);
      const [left, top] = [x - width / 2, y - height / 2];
      zone.input!.enabled = visible && left >= 0 && left + width <= W && top >= 0 && top + height <= H;
    }
  }

  /** The nearest one whose zone lies under the finger; of two as near, the first made. */
  at({ x, y }: ScreenPoint): DrawingControl | undefined {
    const distance = ({ zone }: DrawingControl) => Math.hypot(zone.x - x, zone.y - y);
    const covers = ({ zone }: DrawingControl) =>
      Math.abs(zone.x - x) <= zone.width / 2 && Math.abs(zone.y - y) <= zone.height / 2;
    return this.list
      .filter(control => control.zone.input!.enabled && covers(control))
      .sort((a, b) => distance(a) - distance(b))[0];
  }

  updateHalos(): void {
    for (const { current, halo } of this.list) if (current) halo.visible = current();
  }

  scaleHalos(prefix: string, scale: number): void {
    for (const { id, halo } of this.list) if (id.startsWith(prefix)) halo.scale.setScalar(scale);
  }

  /** For outside inspection. */
  state() {
    return this.list.map(({ id, anchor, zone }) => ({
      id,
      ...this.scene.stage.project(anchor),
      width: zone.width,
      height: zone.height,
      enabled: zone.input!.enabled,
      proxy: { x: zone.x, y: zone.y },
    }));
  }
}
