// The scene of the four games on the sea floor.

import { nearView } from '../../activities/kits/nearView';
import type { ActivityId } from '../../core/activityIds';
import { HabitatScene } from '../habitat/HabitatScene';
import type { HabitatRules, Kind } from '../habitat/rules';
import type { RoundState } from '../rounds/rules';
import type { ReefPlace } from './reef/place';
import { buildReefScenery, type ReefScenery } from './reef/scenery';
import { underwaterCameraView, underwaterVisitorSpots } from './viewpoints';

const DEEP_WATER = 0x257b8c;

export abstract class UnderwaterScene<State extends RoundState, Means extends Kind> extends HabitatScene<
  State,
  Means
> {
  private scenery!: ReefScenery;

  constructor(
    id: ActivityId,
    rules: HabitatRules<State, Means>,
    private readonly place: ReefPlace,
  ) {
    super(id, rules, DEEP_WATER);
  }

  /** Builds the reef around the game. */
  protected override enter(): void {
    const { W, H, place } = this;
    this.stage.setPerspective(nearView(underwaterCameraView(place, W, H), W / H, ...place.near));
    this.scenery = buildReefScenery(this.stage, place);
    const spots = underwaterVisitorSpots(place);
    this.invite(['crab', 'puffer'], () => spots);
  }

  protected override live(dt: number): void {
    this.scenery.animate(this.age);
    super.live(dt);
  }
}
