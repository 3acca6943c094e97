// The scene of the four games on the sea floor.

import { nearView } from '../../activities/kits/nearView';
import type { ActivityId } from '../../core/activityIds';
import { HabitatScene, type Kind } from '../habitat/HabitatScene';
import { buildReefScenery, type ReefScenery } from './reef/scenery';
import { type ReefKind, underwaterCameraView, underwaterVisitorSpots } from './viewpoints';

const DEEP_WATER = 0x257b8c;
/** The part of a wide view that the game needs, and how much higher it lies. */
const NEAR: Record<ReefKind, readonly [part: number, up: number]> = {
  orchestra: [0.84, -0.3],
  pearls: [0.8, 0.5],
  tides: [0.82, -1.3],
  coral: [0.74, -0.85],
};

export abstract class UnderwaterScene<Means extends Kind> extends HabitatScene<Means> {
  private scenery!: ReefScenery;

  constructor(id: ActivityId) {
    super(id, DEEP_WATER);
  }

  /** Grows the reef around the game, looks at it and lets its visitors come. */
  protected enter(kind: ReefKind): void {
    const { W, H } = this;
    this.stage.setPerspective(nearView(underwaterCameraView(kind, W, H), W / H, ...NEAR[kind]));
    this.scenery = buildReefScenery(this.stage, kind);
    const spots = underwaterVisitorSpots(kind);
    this.makeVisitors(['crab', 'puffer'], () => spots);
  }

  protected override live(dt: number): void {
    this.scenery.animate(this.age);
    super.live(dt);
  }
}
