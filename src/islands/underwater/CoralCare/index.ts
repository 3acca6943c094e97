// Looking after the reef: the child clears each bed, plants a coral on it and feeds it, until a sea creature moves in.

import type { ObjectPose } from '../../../activities/kits/carry';
import { errandTo, SECONDS_TO_WORK } from '../../../activities/kits/errand';
import { translations } from '../../../i18n';
import { LONG_AGO } from '../../habitat/HabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { type BedTimes, CoralDiorama, IN_THE_BASKET } from './diorama';
import { place } from './place';
import { ARRIVAL_SECONDS, BEDS, type CoralState, type CoralThing, coralRules, residentOf } from './rules';

const FEED = translations('islands.underwater.CoralCare.6285107399dc');
const CARE_AGAIN = translations('islands.underwater.CoralCare.84908961c4b8');
const FEEDING_SECONDS = 0.65;
const NONE = -1;
const TOSS = { ms: 450, hop: 0.6 };
/** In Hz and seconds. */
const FED = [620, 0.18] as const;
const GREETINGS = ['map-fish', 'crab-claws', 'underwater-bubbles'] as const;

const untouched = (): BedTimes[] => BEDS.map(() => ({ planted: LONG_AGO, fed: LONG_AGO, arrival: -1 }));

export class CoralCare extends UnderwaterScene<CoralState, CoralThing> {
  private times = untouched();
  /** The bed under the food in the child's hand, and for how long the food has been there. */
  private feeding = { bed: NONE, seconds: 0 };

  private art!: CoralDiorama;

  constructor() {
    super('g-underwater-coral', coralRules, place);
  }

  protected build(): void {
    this.art = new CoralDiorama(this.stage);
    const { beds, litter, pots, basket, food, again } = this.art;
    const caring = () => this.state.phase === 'care';
    for (const [bed, object] of beds.entries()) {
      this.addControl({ object, means: ['bed', bed], enabled: caring });
    }
    for (const [bed, object] of litter.entries()) {
      const loose = () => caring() && this.state.debris.includes(bed);
      this.addControl({ object, means: ['debris', bed], loose });
    }
    for (const [kind, object] of pots.entries())
      this.addControl({ object, means: ['pot', kind], loose: caring });
    this.addControl({ object: basket, means: ['basket'], enabled: () => true });
    this.addControl({ object: food, means: ['food'], loose: caring, words: [FEED] });
    this.addControl({ object: again, means: ['again'], words: [CARE_AGAIN, 'again'] });
  }

  // The child's moves

  protected override brought(thing: CoralThing, place: CoralThing, from?: ObjectPose): void {
    super.brought(thing, place);
    if (thing[0] === 'debris') this.flyFrom(thing, { ...TOSS, to: IN_THE_BASKET }, from);
    else if (!from && place[0] === 'bed') {
      this.flyFrom(thing, errandTo(this.art.workplace(place[1])));
      // The coral grows once the pot or the food is there.
      this.times[place[1]][thing[0] === 'pot' ? 'planted' : 'fed'] += SECONDS_TO_WORK;
    } else if (thing[0] === 'food') this.sounds.sound(...FED);
  }

  protected override begun(): void {
    this.times = untouched();
  }

  protected override changed({ plants, fed }: CoralState): void {
    for (const bed of BEDS) {
      const time = this.times[bed];
      if (this.state.plants[bed] !== plants[bed]) time.planted = this.age;
      if (this.state.fed[bed] !== fed[bed]) Object.assign(time, { fed: this.age, arrival: 0 });
    }
  }

  private greet(kind: number): void {
    this.sounds.sample(GREETINGS[kind], () => this.sounds.sound(...FED), { vary: true });
    if (kind === 1)
      this.sounds.after(420, () => this.sounds.sample('crab-scuttle', undefined, { vary: true }));
  }

  protected tick(dt: number): void {
    this.feedByHolding(dt);
    for (const time of this.times) {
      if (time.arrival >= 0) time.arrival = Math.min(ARRIVAL_SECONDS, time.arrival + dt);
    }
    this.art.draw(this.state, this.age, this.times, bed => this.hand.flies(this.nameOf(['debris', bed])));
  }

  /** Food that is held over a coral for a moment is eaten, though the child does not let go. Its resident is heard. */
  private feedByHolding(dt: number): void {
    if (dt === 0) return;
    const { held, over } = this.hand;
    const [, bed = NONE] = (held?.means[0] === 'food' && over?.means) || [];
    if (bed !== this.feeding.bed) this.feeding = { bed, seconds: 0 };
    if (bed === NONE) return;
    this.feeding.seconds += dt;
    if (this.feeding.seconds < FEEDING_SECONDS) return;
    this.act(() => super.brought(['food'], ['bed', bed]));
    this.hand.worked();
    this.greet(residentOf(this.state, bed));
  }

  override report() {
    const { state, times, feeding } = this;
    return {
      ...super.report(),
      residentArrival: times.map(({ arrival }) => arrival),
      residentKinds: BEDS.map(bed => residentOf(state, bed)),
      feedAt: feeding.bed,
      feedFor: feeding.seconds,
    };
  }
}
