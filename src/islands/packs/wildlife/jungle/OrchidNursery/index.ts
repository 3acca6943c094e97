// The orchid nursery: for each pot the child plants a seedling, lowers a fan of leaves for shade, mists the soil, brings
// the butterfly, and puts the grown bloom into the basket. The finished garden is kept.

import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import type { CarryPose } from '../../../../../activities/kits/carry';
import { PoseTransfer } from '../../../../../activities/kits/poseTransfer';
import { translations } from '../../../../../i18n';
import type { ControlWords } from '../../../../habitat/OldHabitatScene';
import { forgetArrangement, restoreOrchids, saveOrchids } from '../../creations';
import { WildlifeActivity } from '../../OldWildlifeActivity';
import { NurseryDiorama } from './diorama';
import {
  applyOrchidAction,
  growOrchids,
  mistOrchid,
  newOrchidState,
  type OrchidAction,
  type OrchidState,
  orchidHint,
  POTS,
} from './rules';

const HARVEST_SECONDS = 0.45;
/** Moisture of one tap with the chosen can. */
const SHOWER = 0.8;
/** Diameters in layout pixels: so near to a thing the finger must let go. */
const REACH = { pot: 82, basket: 96, mist: 80 };
const POT_NAMES = POTS.map(pot => `pot-${pot}`);
const PLANT_NAMES = [...POT_NAMES, ...POTS.map(pot => `bloom-${pot}`)];

/** By the first word of its name: how large a control is, in layout pixels, and when it can be pressed. */
const CONTROLS: Readonly<
  Record<string, [size: number, enabled: (state: OrchidState, index: number) => boolean]>
> = {
  pot: [64, ({ harvested, done }, pot) => !harvested[pot] && !done],
  bloom: [54, ({ plants, harvested }, pot) => plants[pot] !== null && !harvested[pot]],
  shade: [52, ({ plants, harvested, done }, pot) => plants[pot] !== null && !harvested[pot] && !done],
  plant: [52, ({ stock, done }, kind) => stock[kind] && !done],
  mist: [52, ({ done }) => !done],
  basket: [68, ({ done }) => !done],
  butterfly: [52, ({ done }) => !done],
  again: [52, ({ done }) => done],
};

/** The kinds that hang under the finger. */
const CARRIED = ['plant', 'mist', 'butterfly', 'bloom'];

/** What a control's name says: "pot-1" is the pot of index 1. */
function read(id: string): { kind: string; index: number } {
  const [kind, index] = id.split('-');
  return { kind, index: Number(index) };
}

export class OrchidNursery extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['shade', [translations('islands.packs.wildlife.jungle.OrchidNursery.e7c0ff779172'), 'tap']],
    ['mist', [translations('islands.packs.wildlife.jungle.OrchidNursery.1b99be93678f'), 'tap']],
    ['basket', [translations('islands.packs.wildlife.jungle.OrchidNursery.f1e8cf47d8aa'), 'tap']],
    ['butterfly', [translations('islands.packs.wildlife.jungle.OrchidNursery.3886b17a8e5d'), 'tap']],
    ['again', [translations('islands.packs.wildlife.jungle.OrchidNursery.01733e5ae898'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.OrchidNursery.8224fd3de3aa');
  private state = newOrchidState();
  private art!: NurseryDiorama;
  /** The control that a tap has chosen, until the next one says what for. */
  private selected = '';
  /** The pot under the can in the hand, or -1. */
  private contact = -1;
  /** A bloom on its way to the basket. */
  private harvest?: { pot: number; transfer: PoseTransfer; elapsed: number };
  private savedCreation = false;

  constructor() {
    super('g-jungle-nursery');
    const garden = restoreOrchids();
    if (!garden) return;
    this.state = garden;
    this.savedCreation = true;
  }

  protected build(): void {
    const { stage, harvest } = this;
    const kit = this.enter('nursery');
    harvest?.transfer.rebuild(stage.camera, harvest.elapsed);
    this.art = new NurseryDiorama(stage.root, kit);
    this.draw();
    for (const [id, thing] of this.art.things) {
      const { kind, index } = read(id);
      const [size, enabled] = CONTROLS[kind];
      const waits = () => this.harvest !== undefined && (kind === 'bloom' || kind === 'again');
      this.addControl(id, thing, () => enabled(this.state, index) && !waits(), size);
    }
    this.guide();
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    if (CARRIED.includes(read(id).kind)) this.carry(this.art.things.get(id), point);
    else this.art.things.touch(id, this.age);
  }

  protected override holds(id: string): boolean {
    return id === 'mist';
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    if (id === 'again') this.startAgain();
    else if (!pose || !moved) this.tap(id);
    else if (!this.drop(id, point, pose)) this.art.things.fly(id, pose, this.age);
    this.draw();
    this.guide();
  }

  protected override cancelled(): void {
    this.contact = -1;
    this.selected = '';
    this.draw();
    this.guide();
  }

  /** Whether the thing has something to do there, and so does not come home at once. */
  private drop(id: string, point: ScreenPoint, pose: CarryPose): boolean {
    const { kind, index } = read(id);
    if (kind === 'bloom') return this.near('basket', point, REACH.basket) && this.harvestBloom(index, pose);
    const target = this.nearest(PLANT_NAMES, point, REACH.pot);
    if (kind === 'plant') this.selected = target ? '' : id;
    if (!target || kind === 'mist') return false;
    const pot = read(target).index;
    return kind === 'plant' ? this.plant(index, pot, pose) : this.pollinate(pot, pose);
  }

  private tap(id: string): void {
    const { kind, index } = read(id);
    const chosen = read(this.selected);
    if (kind === 'shade') this.act({ type: 'shade', pot: index });
    else if (kind === 'basket') {
      if (chosen.kind !== 'bloom') return;
      this.selected = '';
      this.harvestBloom(chosen.index);
    } else if (kind !== 'pot' && kind !== 'bloom') this.selected = id;
    else if (chosen.kind === 'plant') {
      this.selected = '';
      this.plant(chosen.index, index);
    } else if (chosen.kind === 'mist') this.water(index);
    else if (chosen.kind === 'butterfly') this.pollinate(index);
    else if (kind === 'bloom') this.selected = id;
  }

  // Steps of the game, each by a drop or by a tap. They tell whether they have worked.

  private act(action: OrchidAction): boolean {
    const { state } = this;
    this.state = applyOrchidAction(state, action);
    return this.state !== state && this.state.mistakes === state.mistakes;
  }

  private plant(kind: number, pot: number, from?: CarryPose): boolean {
    const planted = this.act({ type: 'plant', pot, kind });
    if (planted) this.art.plant(kind, pot, this.age, from);
    return planted;
  }

  private water(pot: number): void {
    const { state } = this;
    this.state = mistOrchid(state, pot, SHOWER);
    if (this.state !== state) this.art.send('mist', pot, this.age);
  }

  private pollinate(pot: number, from?: CarryPose): boolean {
    const welcome = this.act({ type: 'pollinate', pot });
    if (welcome) this.art.send('butterfly', pot, this.age, from);
    else if (!from) this.art.things.touch('butterfly', this.age);
    return welcome;
  }

  private harvestBloom(pot: number, from = this.art.bloomPose(pot)): boolean {
    const picked = this.act({ type: 'harvest', pot });
    if (picked) {
      this.savedCreation = saveOrchids(this.state);
      const transfer = new PoseTransfer(from, this.stage.camera, HARVEST_SECONDS);
      this.harvest = { pot, transfer, elapsed: 0 };
    }
    return picked;
  }

  private startAgain(): void {
    forgetArrangement('nursery');
    this.savedCreation = false;
    this.state = newOrchidState(this.state.round + 1);
    this.selected = '';
    this.harvest = undefined;
    this.completed = false;
  }

  // The nursery

  protected tick(dt: number): void {
    if (this.harvest) {
      this.harvest.elapsed += dt;
      if (this.harvest.elapsed >= HARVEST_SECONDS) this.harvest = undefined;
    }
    this.state = growOrchids(this.state, dt);
    this.mistByHolding(dt);
    this.draw();
    this.guide();
    if (this.isFinished) this.win();
  }

  /** The finger counts, not the can. */
  private mistByHolding(dt: number): void {
    const press = this.hand.current;
    const pouring = this.carrying && press?.target.id === 'mist';
    this.contact = POT_NAMES.indexOf((pouring && this.nearest(POT_NAMES, press.last, REACH.mist)) || '');
    this.state = mistOrchid(this.state, this.contact, dt);
  }

  /** The last bloom lies in the basket. */
  private get isFinished(): boolean {
    return this.state.done && !this.harvest;
  }

  private guide(): void {
    const { state, selected } = this;
    const hint = orchidHint(state);
    if (!hint) return this.cueAt(this.isFinished ? 'again' : '');
    const chosen = read(selected);
    if (chosen.kind === 'plant') return this.cueAt(`pot-${state.plants.indexOf(null)}`);
    if (chosen.kind === 'bloom' && state.growth[chosen.index] === 1) return this.cueAt('basket');
    const { pot, task } = hint;
    const bloom = `bloom-${pot}`;
    if (task === 'plant') this.cueAt(`plant-${state.stock.indexOf(true)}`, `pot-${pot}`, 'drag');
    else if (task === 'shade') this.cueAt(`shade-${pot}`);
    else if (task === 'mist' && selected === 'mist') this.cueAt(`pot-${pot}`);
    else if (task === 'mist') this.cueAt('mist', `pot-${pot}`, 'scrub');
    else if (task === 'pollinate' && selected === 'butterfly') this.cueAt(bloom);
    else if (task === 'pollinate') this.cueAt('butterfly', bloom, 'drag');
    else if (task === 'harvest') this.cueAt(bloom, 'basket', 'drag');
    else this.cueAt('');
  }

  private draw(): void {
    const { age, state, selected, contact, harvest, art } = this;
    const picked = harvest && {
      pot: harvest.pot,
      pose: harvest.transfer.sample(art.basketPose(harvest.pot), harvest.elapsed, this.stage.camera),
    };
    art.draw(state, { age, carried: this.held?.object, selected, contact, picked });
  }

  protected gameplaySample() {
    const { round, plants, moisture, pollinated, harvested, mistakes } = this.state;
    const steps = [
      ...plants.map(plant => plant !== null),
      ...moisture.map(Math.floor),
      ...pollinated,
      ...harvested,
    ].map(Number);
    return { round, steps, mistakes, complete: this.isFinished };
  }

  override getState() {
    const { state, selected, savedCreation, harvest } = this;
    return {
      ...structuredClone(state),
      ...this.runtimeState(),
      selected,
      savedCreation,
      harvest: harvest && { pot: harvest.pot, elapsed: harvest.elapsed },
    };
  }
}
