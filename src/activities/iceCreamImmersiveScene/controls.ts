// What on the counter answers a press: an invisible zone follows each anchor of the picture.

import type { ProjectedPoint, ScreenPoint } from '../ActivityStage';
import type { BaseActivity } from '../BaseActivity';
import { ControlZones, type Reach } from '../kits/controlZones';
import type { ParlourArt } from './diorama';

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

const zoneName = (anchor: string) => `icecream-${anchor === 'dessert' ? 'cone' : anchor}`;

export class ParlourControls {
  readonly zones: ControlZones;
  private readonly anchors = new Map<string, string>();

  constructor(scene: BaseActivity, { anchors, layout }: ParlourArt) {
    this.zones = new ControlZones(scene);
    const { size } = layout.tubs;
    for (const [anchor, point] of anchors) {
      const name = zoneName(anchor);
      const room = REACH[anchor.split('-')[0]] ?? reach(1.85 * size, 1.9 * size);
      // On small screens the friend's zone reaches over the bowl; what stands on the counter takes the press.
      this.zones.add(name, point, room, { behind: anchor === 'customer' });
      this.anchors.set(name, anchor);
    }
  }

  /** The anchor that a press there means. */
  at(point: ScreenPoint): string | undefined {
    return this.anchors.get(this.zones.at(point)?.name ?? '');
  }

  onScreen(anchor: string): ProjectedPoint {
    return this.zones.onScreen(zoneName(anchor));
  }

  /** In layout pixels; endless to what cannot be seen. */
  distance(anchor: string, point: ScreenPoint): number {
    const { x, y, visible } = this.onScreen(anchor);
    return visible ? Math.hypot(x - point.x, y - point.y) : Number.POSITIVE_INFINITY;
  }

  near(anchor: string, point: ScreenPoint, radius: number): boolean {
    return this.distance(anchor, point) <= radius;
  }
}
