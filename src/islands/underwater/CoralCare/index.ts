// Looking after the reef: the child clears each bed, plants a coral on it and feeds it, until a sea creature moves in.

import type { Object3D } from 'three';
import type { ScreenPoint } from '../../../activities/ActivityStage';
import type { CarryPose } from '../../../activities/kits/carry';
import { playTone } from '../../../core/sound';
import { translations } from '../../../i18n';
import { type ControlWords, LONG_AGO, numberIn } from '../../habitat/OldHabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { ARRIVAL_SECONDS, type BedTimes, CoralDiorama, type Toss } from './diorama';
import {
  BEDS,
  type CoralState,
  clearCoralDebris,
  coralGoal,
  coralHint,
  feedCoral,
  newCoralState,
  plantCoral,
  residentOf,
} from './rules';

/** Diameters in layout pixels. */
const DROP = { bed: 85, basket: 90 };
const FEEDING_SECONDS = 0.65;
const BED_NAMES = BEDS.map(bed => `bed-${bed}`);
const GREETINGS = ['map-fish', 'crab-claws', 'underwater-bubbles'] as const;

const untouched = (): BedTimes[] => BEDS.map(() => ({ planted: LONG_AGO, fed: LONG_AGO, arrival: -1 }));

export class CoralCare extends UnderwaterScene {
  protected readonly controlWords: ControlWords = new Map([
    ['food', [translations('islands.underwater.CoralCare.6285107399dc')]],
    ['again', [translations('islands.underwater.CoralCare.84908961c4b8'), 'again']],
  ]);
  private state = newCoralState();
  private times = untouched();
  private readonly tosses = new Map<number, Toss>();
  private art!: CoralDiorama;
  /** What a tap has chosen, until the next one says where it goes. */
  private selected = '';
  private carried?: Object3D;
  /** The bed that the held food is over, and for how long. */
  private feeding = { bed: '', seconds: 0 };

  constructor() {
    super('g-underwater-coral');
  }

  protected build(): void {
    this.enter('coral');
    this.selected = '';
    this.carried = undefined;
    this.tosses.clear();
    this.stopFeeding();
    this.art = new CoralDiorama(this.stage);
    const { beds, litter, pots, basket, food, again } = this.art;
    const caring = () => this.state.phase === 'care';
    for (const [index, bed] of beds.entries()) this.addControl(`bed-${index}`, bed, caring, 70);
    litter.forEach((piece, bed) => {
      this.addControl(`debris-${bed}`, piece, () => caring() && this.state.debris.includes(bed), 62);
    });
    for (const [kind, pot] of pots.entries()) this.addControl(`pot-${kind}`, pot, caring, 58);
    this.addControl('basket', basket, undefined, 70);
    this.addControl('food', food, caring, 65);
    this.addControl('again', again, () => this.state.phase === 'done', 64);
    this.guide();
    this.draw();
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    const [kind] = id.split('-');
    const { litter, pots, food } = this.art;
    const thing = { debris: litter[numberIn(id)], pot: pots[numberIn(id)], food }[kind];
    if (!thing) return;
    this.selected = id;
    this.carried = thing;
    this.stopFeeding();
    this.carry(thing, point);
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    this.carried = undefined;
    const chosen = this.selected;
    if (pose && !moved && this.pointToGoal(id)) return;
    this.selected = '';
    this.stopFeeding();
    if (pose) this.drop(id, point, pose);
    else if (id === 'basket' && chosen.startsWith('debris')) this.clear(numberIn(chosen));
    else if (id.startsWith('bed')) this.use(chosen, numberIn(id));
    else if (id === 'again') this.startAgain();
    this.guide();
    this.draw();
  }

  /** A tapped thing stays chosen, and the ring moves to where it can go. */
  private pointToGoal(id: string): boolean {
    const goal = coralGoal(this.state, id);
    if (goal) this.cueAt(goal);
    return goal !== '';
  }

  private drop(id: string, point: ScreenPoint, pose: CarryPose): void {
    if (id.startsWith('debris')) {
      if (this.near('basket', point, DROP.basket)) this.clear(numberIn(id), pose);
      return;
    }
    const bed = this.nearest(BED_NAMES, point, DROP.bed);
    if (!bed) return;
    const before = this.state;
    this.use(id, numberIn(bed));
    if (id === 'food' && this.state !== before) this.sounds.sound(620, 0.18, 'sine');
  }

  // Steps of the game

  private clear(bed: number, pose?: CarryPose): void {
    const next = clearCoralDebris(this.state, bed);
    if (next === this.state) return;
    this.state = next;
    const from = (pose?.position ?? this.art.litter[bed].position).toArray();
    this.tosses.set(bed, { from, at: this.age });
  }

  /** Plants what a pot holds, or feeds. */
  private use(chosen: string, bed: number): void {
    const before = this.state;
    if (chosen.startsWith('pot')) this.state = plantCoral(before, bed, numberIn(chosen));
    if (chosen === 'food') this.state = feedCoral(before, bed);
    if (this.state.plants !== before.plants) this.times[bed].planted = this.age;
    if (this.state.fed === before.fed) return;
    this.times[bed].fed = this.age;
    this.times[bed].arrival = 0;
  }

  protected override get won(): boolean {
    return this.state.phase !== 'care';
  }

  private startAgain(): void {
    this.state = newCoralState(this.state.round + 1);
    this.times = untouched();
    this.tosses.clear();
    this.completed = false;
  }

  protected tick(dt: number): void {
    if (this.hand?.current?.target.id === 'food' && this.carried) this.feedByHolding(dt);
    const welcoming = this.state.phase === 'welcome';
    for (const time of this.times) {
      if (time.arrival >= 0) time.arrival = Math.min(ARRIVAL_SECONDS, time.arrival + dt);
    }
    if (welcoming) {
      const elapsed = this.state.elapsed + dt;
      const phase = elapsed >= ARRIVAL_SECONDS ? 'done' : 'welcome';
      this.state = { ...this.state, elapsed, phase };
      if (phase === 'done') {
        this.win();
        this.guide();
      }
    }
    this.draw();
  }

  /** Held over a coral for a moment, the food is eaten without letting go. */
  private feedByHolding(dt: number): void {
    const { last } = this.hand.current!;
    const bed = this.nearest(BED_NAMES, last, DROP.bed) ?? '';
    if (bed !== this.feeding.bed) {
      this.feeding = { bed, seconds: 0 };
      return;
    }
    if (!bed) return;
    this.feeding.seconds += dt;
    if (this.feeding.seconds < FEEDING_SECONDS) return;
    const before = this.state;
    this.use('food', numberIn(bed));
    if (this.state === before) return;
    this.greet(residentOf(this.state, numberIn(bed)));
    this.guide();
  }

  private stopFeeding(): void {
    this.feeding = { bed: '', seconds: 0 };
  }

  private greet(kind: number): void {
    this.sounds.sample(GREETINGS[kind], () => playTone(620, 0.18), { vary: true });
    if (kind === 1)
      this.sounds.after(420, () => this.sounds.sample('crab-scuttle', undefined, { vary: true }));
  }

  protected override cancelled(): void {
    this.carried = undefined;
    this.selected = '';
    this.stopFeeding();
    this.guide();
  }

  private guide(): void {
    this.showStep(coralHint(this.state));
  }

  private draw(): void {
    this.art.draw(this.state, this.age, this.times, this.tosses, this.carried);
  }

  protected gameplaySample() {
    const { round, debris, plants, fed, mistakes, phase } = this.state;
    const steps = [3 - debris.length, ...plants.map(plant => Number(plant !== null)), ...fed.map(Number)];
    return { round, steps, mistakes, complete: phase === 'done' };
  }

  override getState() {
    const { state, selected, times, feeding } = this;
    const game: CoralState = structuredClone(state);
    return {
      ...game,
      selected,
      residentArrival: times.map(({ arrival }) => arrival),
      residentKinds: BEDS.map(bed => residentOf(state, bed)),
      feeding: { ...feeding },
      ...this.runtimeState(),
    };
  }
}
