// A rope bridge with three gaps: the child fits a plank into each, knocks in its pegs, and calls the monkey across with
// a banana.

import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { WildlifeActivity } from '../../WildlifeActivity';
import { BridgeDiorama } from './diorama';
import { place } from './place';
import {
  type BridgeState,
  type BridgeThing,
  bridgeGapSizes,
  bridgeRules,
  canBuild,
  ENDS,
  GAPS,
} from './rules';

const FIT_THE_PLANKS = translations('islands.packs.wildlife.jungle.MonkeyBridges.ae3e899888f3');
const CALL = translations('islands.packs.wildlife.jungle.MonkeyBridges.55ea5f8c03ea');
const TAKE_THE_MALLET = translations('islands.packs.wildlife.jungle.MonkeyBridges.4dc84b7104e7');
const KNOCK = translations('islands.packs.wildlife.jungle.MonkeyBridges.11f223dea4ae');
const BUILD_AGAIN = translations('islands.packs.wildlife.jungle.MonkeyBridges.97d8f1996c08');

/** The radius of a gap, in the world. */
const GAP_ROOM = 0.55;

const longAgo = () => ({
  placed: GAPS.map(() => LONG_AGO),
  fastened: GAPS.map(() => LONG_AGO),
  called: LONG_AGO,
  puzzled: LONG_AGO,
});

export class MonkeyBridges extends WildlifeActivity<BridgeState, BridgeThing> {
  protected override readonly goal = FIT_THE_PLANKS;
  private times = longAgo();

  private art!: BridgeDiorama;

  constructor() {
    super('g-jungle-bridges', bridgeRules, place);
  }

  protected build(): void {
    this.art = new BridgeDiorama(this.stage.root, this.kit);
    const { gaps, pegs, planks, banana, monkey, family, mallet, again } = this.art;
    const building = () => canBuild(this.state);
    for (const gap of GAPS) {
      const open = () => building() && this.state.planks[gap] === null;
      this.addControl({ object: gaps[gap], room: GAP_ROOM, means: ['gap', gap], enabled: open });
      for (const end of ENDS) {
        this.addControl({ object: pegs[gap][end], means: ['fasten', gap, end], words: [KNOCK] });
      }
    }
    for (const [plank, object] of planks.entries()) {
      const loose = () => building() && !this.state.planks.includes(plank);
      this.addControl({ object, means: ['plank', plank], loose });
    }
    this.addControl({ object: banana, means: ['guide'], also: [monkey, ...family], words: [CALL] });
    this.addControl({ object: mallet, means: ['mallet'], loose: building, words: [TAKE_THE_MALLET] });
    this.addControl({ object: again, means: ['again'], words: [BUILD_AGAIN, 'again'] });
  }

  // The child's moves

  protected override tapped(thing: BridgeThing): void {
    super.tapped(thing);
    if (thing[0] === 'guide') this.times.called = this.age;
  }

  /** One knock has fastened both ends: the second peg needs none. */
  protected override refused(thing: BridgeThing): void {
    if (thing[0] !== 'fasten') super.refused(thing);
  }

  protected override begun(): void {
    this.times = longAgo();
  }

  protected override changed({ planks, fastened, phase, mistakes }: BridgeState): void {
    const { state, times, age } = this;
    const stops = phase === 'cross' && state.phase === 'wait';
    if (stops || (canBuild(state) && state.mistakes > mistakes)) times.puzzled = age;
    if (stops) this.tellNext();
    for (const gap of GAPS) {
      if (state.planks[gap] !== planks[gap]) times.placed[gap] = age;
      if (state.fastened[gap] === fastened[gap]) continue;
      times.fastened[gap] = age;
      const knocks = () => {
        this.sounds.sound(260, 0.09, 'triangle');
        this.sounds.after(110, () => this.sounds.sound(300, 0.09, 'triangle'));
      };
      this.sounds.sample('wildlife-monkey', knocks, { vary: true, gap: 400 });
    }
  }

  /** The monkey, and its family that waits at the far end. */
  override get signs() {
    return [this.art.monkey, ...this.art.family];
  }

  protected tick(): void {
    // A plank only drops into its gap, and gets its pegs, when its flight is over.
    for (const [gap, plank] of this.state.planks.entries()) {
      if (plank !== null && this.hand.flies(this.nameOf(['plank', plank]))) this.times.placed[gap] = this.age;
    }
    this.art.draw(this.state, this.age, this.times, this.hand.chosen?.object);
  }

  override report() {
    return { ...super.report(), gapSizes: bridgeGapSizes(this.state.round) };
  }
}
