// The base scene of the six jungle games: it sets the camera, builds the jungle around the game and invites visitors.

import { Fog } from 'three';
import { WARM_SHADE } from '../../../activities/ActivityStage';
import { DRUMMED } from '../../../activities/kits/PlaybackTracker';
import type { ActivityId } from '../../../core/activityIds';
import { HabitatScene } from '../../habitat/HabitatScene';
import type { HabitatRules, Kind } from '../../habitat/rules';
import type { RoundState } from '../../rounds/rules';
import {
  brookWay,
  buildJungleScenery,
  framePicture,
  JungleKit,
  type JunglePlace,
  type JungleScenery,
  jungleVisitorSpots,
  playView,
} from './environment';

const SKY = 0xaedbe2;
const HAZE = { from: 32, to: 68 };
const OOPS = { frequency: 196, seconds: 0.18 };

export abstract class WildlifeActivity<State extends RoundState, Means extends Kind> extends HabitatScene<
  State,
  Means
> {
  /** The kit with which the game builds its things. */
  protected kit!: JungleKit;
  private scenery!: JungleScenery;
  private frame!: (age: number) => void;

  constructor(
    id: ActivityId,
    rules: HabitatRules<State, Means>,
    private readonly place: JunglePlace,
  ) {
    super(id, rules, SKY);
  }

  /** Builds the jungle around the game. */
  protected override enter(): void {
    const { stage, W, H, place } = this;
    stage.setPerspective(playView(place, W, H));
    stage.skyLight.groundColor.set(WARM_SHADE);
    if (place.hazy) stage.scene.fog = new Fog(SKY, HAZE.from, HAZE.to);
    const kit = new JungleKit();
    this.kit = kit;
    this.scenery = buildJungleScenery(stage.root, place, kit, brookWay(stage, place));
    this.frame = framePicture(stage, place, kit);
    const spots = () => jungleVisitorSpots(stage.root, place, stage.camera.position);
    this.invite(place.visitors, spots, kit.c.material);
  }

  /** It is chosen then, as by a tap: the next tap can still send it to a place. */
  protected override missed(means: Means): void {
    this.hand.choose(this.hand.thing(this.nameOf(means)));
  }

  protected override feedback(): void {
    const tone = () => this.sounds.sound(OOPS.frequency, OOPS.seconds, 'triangle');
    this.sounds.sample('growing-oops', tone, DRUMMED);
  }

  protected override live(dt: number): void {
    this.scenery.animate(this.age);
    this.frame(this.age);
    super.live(dt);
  }
}
