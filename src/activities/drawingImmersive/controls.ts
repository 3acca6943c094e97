// The pots, tools and frames that the child can press. A halo shows which of them is the current one.

import type { Object3D } from 'three';
import type { BaseActivity } from '../BaseActivity';
import { ControlZones, type Reach } from '../kits/controlZones';

const PROP_REACH: Reach = { width: 1.1, height: 1.1, least: [44, 44] };
export const FRAME_REACH: Reach = { width: 1.75, height: 1.43, least: [48, 48] };

export interface DrawingControl {
  id: string;
  halo: Object3D;
  /** The point of the prop that the press zone follows. */
  anchor: Object3D;
  action(): void;
  /** Whether the halo shows; without it somebody else decides. */
  current?(): boolean;
}

export class DrawingControls {
  readonly zones: ControlZones;
  private readonly list = new Map<string, DrawingControl>();

  constructor(scene: BaseActivity) {
    this.zones = new ControlZones(scene);
  }

  add(control: DrawingControl, reach = PROP_REACH): void {
    this.zones.add(control.id, control.anchor, reach, { within: 'whole' });
    this.list.set(control.id, control);
  }

  at(point: { x: number; y: number }): DrawingControl | undefined {
    return this.list.get(this.zones.at(point)?.name ?? '');
  }

  updateHalos(): void {
    for (const { current, halo } of this.list.values()) if (current) halo.visible = current();
  }

  scaleHalos(prefix: string, scale: number): void {
    for (const [id, { halo }] of this.list) if (id.startsWith(prefix)) halo.scale.setScalar(scale);
  }
}
