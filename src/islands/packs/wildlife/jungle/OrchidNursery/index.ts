// The orchid nursery: for each pot the child plants a seedling, lowers a fan of leaves for shade, mists the soil,
// brings the butterfly, and puts the grown bloom into the basket. The finished garden is kept.

import { Vector3 } from 'three';
import type { Answer } from '../../../../../activities/hand/answer';
import type { ObjectPose } from '../../../../../activities/kits/carry';
import { errandTo, isAtWork } from '../../../../../activities/kits/errand';
import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { forgetArrangement } from '../../creations';
import { WildlifeActivity } from '../../WildlifeActivity';
import { restoreOrchids, saveOrchids } from './creation';
import { NurseryDiorama } from './diorama';
import { place } from './place';
import { MISTED, mistOrchid, type NurseryThing, type OrchidState, orchidRules, POTS } from './rules';

const PLANT = translations('islands.packs.wildlife.jungle.OrchidNursery.8224fd3de3aa');
const SHADE = translations('islands.packs.wildlife.jungle.OrchidNursery.e7c0ff779172');
const MIST = translations('islands.packs.wildlife.jungle.OrchidNursery.1b99be93678f');
const PICK = translations('islands.packs.wildlife.jungle.OrchidNursery.f1e8cf47d8aa');
const BUTTERFLY = translations('islands.packs.wildlife.jungle.OrchidNursery.3886b17a8e5d');
const AGAIN = translations('islands.packs.wildlife.jungle.OrchidNursery.01733e5ae898');

/** From the butterfly's feet to its middle. */
const BUTTERFLY_MIDDLE = new Vector3(0, 0.45, 0);
const PLANTING = { ms: 420, hop: 0.4 };
const HARVEST = { ms: 450, hop: 0.3 };

export class OrchidNursery extends WildlifeActivity<OrchidState, NurseryThing> {
  protected override readonly goal = PLANT;
  /** The pot that the can waters now. */
  private watered?: number;
  /** The pot to which the can was sent last, and when. */
  private sent = { pot: 0, at: LONG_AGO };
  /** The bloom that flies into the basket, and since when. */
  private picked = { pot: 0, at: LONG_AGO };
  private savedCreation = false;

  private art!: NurseryDiorama;

  constructor() {
    super('g-jungle-nursery', orchidRules, place);
    const garden = restoreOrchids();
    if (!garden) return;
    this.state = garden;
    this.savedCreation = true;
  }

  protected build(): void {
    this.art = new NurseryDiorama(this.stage.root, this.kit);
    const { pots, seedlings, can, basket, butterfly, again } = this.art;
    const playing = () => !this.state.done;
    for (const pot of POTS) {
      const { body, bloom, shade } = pots[pot];
      const grows = () => this.state.plants[pot] !== null && !this.state.harvested[pot];
      const seat = ([thing]: NurseryThing) =>
        thing === 'butterfly' ? this.art.workplace(thing, pot).add(BUTTERFLY_MIDDLE) : undefined;
      const enabled = () => !this.state.harvested[pot];
      this.addControl({ object: body, means: ['pot', pot], seat, enabled });
      this.addControl({ object: bloom, means: ['bloom', pot], loose: grows, seat });
      this.addControl({ object: shade, means: ['shade', pot], words: [SHADE] });
      this.addControl({ object: seedlings[pot], means: ['plant', pot], loose: () => this.state.stock[pot] });
    }
    this.addControl({ object: can, means: ['mist'], loose: playing, tool: true, words: [MIST] });
    this.addControl({
      object: butterfly,
      means: ['butterfly'],
      loose: playing,
      tool: true,
      words: [BUTTERFLY],
    });
    this.addControl({ object: basket, means: ['basket'], enabled: playing, words: [PICK] });
    const done = () => this.isFinished;
    this.addControl({ object: again, means: ['again'], works: done, words: [AGAIN, 'again'] });
    // Called after the hand has posed the can for this frame.
    this.stage.beforeDrawing(() => {
      if (this.watered !== undefined) this.art.pour(this.age, this.watered);
    });
  }

  // The child's moves

  protected override begun(): void {
    forgetArrangement('nursery');
    this.savedCreation = false;
  }

  /** "Tap to shade the plant": that works also if a tap has chosen the butterfly before, which stays chosen. */
  protected override answer(thing: NurseryThing, place: NurseryThing): Answer {
    const isChosen = thing[0] === 'butterfly' && !this.hand.carrying;
    const shades = place[0] !== 'shade' && this.after({ to: place }) !== this.state;
    return isChosen && shades ? 'early' : super.answer(thing, place);
  }

  /** The ring leads a chosen bloom to the basket, not to a bloom that lies there. */
  protected override belongs(thing: NurseryThing, place: NurseryThing): boolean {
    return (thing[0] !== 'bloom' || place[0] === 'basket') && super.belongs(thing, place);
  }

  protected override brought(thing: NurseryThing, place: NurseryThing, from?: ObjectPose): void {
    const { mistakes } = this.state;
    const [, pot = 0] = place;
    const dry = this.state.moisture[pot] < MISTED;
    super.brought(thing, place);
    if (this.state.mistakes > mistakes) return;
    if (thing[0] === 'plant') this.flyFrom(thing, { ...PLANTING, to: this.art.planted(pot) }, from);
    else if (thing[0] === 'bloom') {
      this.flyFrom(thing, HARVEST, from);
      this.picked = { pot: thing[1], at: this.age };
    } else if (thing[0] === 'butterfly' || (thing[0] === 'mist' && dry)) {
      this.flyFrom(thing, errandTo(this.art.workplace(thing[0], pot)), from);
      if (thing[0] === 'mist') this.sent = { pot, at: this.age };
    }
  }

  /** Of all things only a seedling is chosen by a slip. With a bud, a tap on the basket would then be a mistake. */
  protected override missed(thing: NurseryThing): void {
    if (thing[0] === 'plant') super.missed(thing);
  }

  /** Pots, blooms and the basket wriggle when something there has gone well. */
  protected override changed(before: OrchidState): void {
    const { state } = this;
    const touch = (...thing: NurseryThing) => this.hand.touch(this.nameOf(thing));
    for (const pot of POTS) {
      const begins = (is: (garden: OrchidState) => boolean) => is(state) && !is(before);
      if (begins(({ moisture }) => moisture[pot] >= MISTED)) touch('pot', pot);
      if (begins(({ pollinated }) => pollinated[pot]) || begins(({ growth }) => growth[pot] === 1))
        touch('bloom', pot);
      if (begins(({ harvested }) => harvested[pot])) touch('basket');
    }
    if (state.done && !before.done) this.savedCreation = saveOrchids(state);
  }

  // The nursery

  /** In a pause the can is back on its stand, where it must not hang tipped. */
  protected override interrupt(): void {
    this.art.settle();
  }

  /** The pot over which the can is held, or to which it was sent. */
  private findWatered(): number | undefined {
    const { held, over } = this.hand;
    if (held?.means[0] === 'mist') return over?.means[1];
    return isAtWork(this.age - this.sent.at) ? this.sent.pot : undefined;
  }

  protected tick(dt: number): void {
    const { chosen, carrying } = this.hand;
    this.watered = this.findWatered();
    if (carrying && this.watered !== undefined) {
      const { state } = this;
      this.go(mistOrchid(state, this.watered, dt));
      if (this.state !== state) this.hand.worked();
    }
    const flies = (kind: number) => this.hand.flies(this.nameOf(['plant', kind]));
    this.art.draw(this.state, this.age, flies, chosen?.object, this.watered);
    this.art.again.visible = this.isFinished;
  }

  /** Whether the last bloom has arrived in the basket. */
  private get isFinished(): boolean {
    return this.state.done && !this.hand.flying;
  }

  protected override gameplaySample() {
    return { ...super.gameplaySample(), complete: this.isFinished };
  }

  override report() {
    const { savedCreation, picked, age } = this;
    const flies = this.hand.flies(this.nameOf(['bloom', picked.pot]));
    const harvest = flies ? { pot: picked.pot, elapsed: age - picked.at } : null;
    return { ...super.report(), savedCreation, harvest };
  }
}
