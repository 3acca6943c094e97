// A rope bridge with three gaps: the child fits a plank into each, knocks in its pegs, and calls the monkey across with
// a banana.

import { type Answer, answerOf } from '../../../../../activities/hand/answer';
import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { WildlifeActivity } from '../../WildlifeActivity';
import { BridgeDiorama } from './diorama';
import { place } from './place';
import {
  advanceBridge,
  type BridgeState,
  type BridgeThing,
  bridgeGapSizes,
  bridgeHint,
  bringTo,
  callMonkey,
  canBuild,
  crossesWhole,
  ENDS,
  fastenPlank,
  GAPS,
  newBridgeState,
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

export class MonkeyBridges extends WildlifeActivity<BridgeThing> {
  protected override readonly goal = FIT_THE_PLANKS;
  private state = newBridgeState();
  private times = longAgo();
  private art!: BridgeDiorama;

  constructor() {
    super('g-jungle-bridges', place);
  }

  protected build(): void {
    this.art = new BridgeDiorama(this.stage.root, this.kit);
    const { gaps, pegs, planks, banana, mallet, again } = this.art;
    const building = () => canBuild(this.state);
    for (const gap of GAPS) {
      this.addThing({ object: gaps[gap], room: GAP_ROOM, means: ['gap', gap] });
      for (const end of ENDS) {
        const loose = () => fastenPlank(this.state, gap) !== this.state;
        const object = pegs[gap][end];
        this.addThing({
          id: `fasten-${gap}-${end}`,
          object,
          means: ['peg', gap],
          works: loose,
          words: [KNOCK],
        });
      }
    }
    for (const [plank, object] of planks.entries()) {
      const loose = () => building() && !this.state.planks.includes(plank);
      this.addThing({ object, means: ['plank', plank], loose });
    }
    this.addThing({ id: 'guide', object: banana, means: ['banana'], works: building, words: [CALL] });
    this.addThing({ object: mallet, means: ['mallet'], loose: building, words: [TAKE_THE_MALLET] });
    const done = () => this.state.phase === 'done';
    this.addThing({ object: again, means: ['again'], works: done, words: [BUILD_AGAIN, 'again'] });
  }

  // The child's moves

  protected tapped([thing, gap]: BridgeThing): void {
    if (thing === 'again') this.startAgain();
    else if (thing === 'banana') {
      this.state = callMonkey(this.state);
      this.times.called = this.age;
    } else if (thing === 'peg') this.go(fastenPlank(this.state, gap));
  }

  protected override answer(thing: BridgeThing, place: BridgeThing): Answer {
    return answerOf(this.state, bringTo(this.state, thing, place));
  }

  protected brought(thing: BridgeThing, place: BridgeThing): void {
    this.go(bringTo(this.state, thing, place));
  }

  /** Shows what has become of the planks. */
  private go(next: BridgeState): void {
    const before = this.state;
    this.state = next;
    if (next.mistakes > before.mistakes) this.times.puzzled = this.age;
    for (const gap of GAPS) {
      if (next.planks[gap] !== before.planks[gap]) this.times.placed[gap] = this.age;
      if (next.fastened[gap] === before.fastened[gap]) continue;
      this.times.fastened[gap] = this.age;
      const knocks = () => {
        this.sounds.sound(260, 0.09, 'triangle');
        this.sounds.after(110, () => this.sounds.sound(300, 0.09, 'triangle'));
      };
      this.sounds.sample('wildlife-monkey', knocks, { vary: true, gap: 400 });
    }
  }

  protected override get won(): boolean {
    return crossesWhole(this.state);
  }

  private startAgain(): void {
    this.state = newBridgeState(this.state.round + 1);
    this.times = longAgo();
    this.completed = false;
  }

  protected tick(dt: number): void {
    const { phase } = this.state;
    const { chosen } = this.hand;
    this.state = advanceBridge(this.state, dt);
    if (phase === 'cross' && this.state.phase === 'wait') this.times.puzzled = this.age;
    this.art.draw(this.state, this.age, this.times, chosen?.object);
    this.showStep(bridgeHint(this.state, chosen?.means));
  }

  protected gameplaySample() {
    const { round, planks, fastened, mistakes, phase } = this.state;
    const steps = [...planks.map(plank => Number(plank !== null)), ...fastened.flat().map(Number)];
    return { round, steps, mistakes, complete: phase === 'done' };
  }

  override report() {
    const state: BridgeState = structuredClone(this.state);
    return { ...state, gapSizes: bridgeGapSizes(state.round), ...this.runtimeState() };
  }
}
