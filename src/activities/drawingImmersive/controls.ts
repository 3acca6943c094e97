// The things that the child can press: each is a prop in the room with an invisible zone that follows it on the
// screen.

import type Phaser from 'phaser';
import type { Object3D } from 'three';
import type { TextMap } from '../../i18n';
import type { CaptionIcon } from '../actionCaption';
import type { BaseActivity } from '../BaseActivity';
import type { ScreenPoint } from './paperView';

export interface DrawingControl {
  id: string;
  root: Object3D;
  halo: Object3D;
  /** The point of the prop that the zone follows. */
  anchor: Object3D;
  zone: Phaser.GameObjects.Zone;
  action(): void;
  caption?(): { text: TextMap; icon: CaptionIcon };
  /** Whether the halo shows; without it somebody else decides. */
  current?(): boolean;
}

export class DrawingControls {
  private readonly list: DrawingControl[] = [];

  constructor(private readonly scene: BaseActivity) {}

  add(control: Omit<DrawingControl, 'zone'>, size = 44): DrawingControl {
    const zone = this.scene.add.zone(0, 0, size, size).setName(control.id);
    zone.setInteractive({ useHandCursor: true });
    const whole = { ...control, zone };
    this.list.push(whole);
    return whole;
  }

  /** Moves the zones to their props; one that does not wholly show takes no input. */
  follow(): void {
    const { stage, W, H } = this.scene;
    for (const { anchor, zone } of this.list) {
      const { x, y, visible } = stage.project(anchor);
      const margin = zone.width / 2;
      zone.setPosition(x, y);
      zone.input!.enabled = visible && x >= margin && x <= W - margin && y >= margin && y <= H - margin;
    }
  }

  /** The nearest one whose zone lies under the finger; of two as near, the first made. */
  at({ x, y }: ScreenPoint): DrawingControl | undefined {
    const distance = ({ zone }: DrawingControl) => Math.hypot(zone.x - x, zone.y - y);
    return this.list
      .filter(({ zone }) => {
        const reach = zone.width / 2;
        return zone.input!.enabled && Math.abs(zone.x - x) <= reach && Math.abs(zone.y - y) <= reach;
      })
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
