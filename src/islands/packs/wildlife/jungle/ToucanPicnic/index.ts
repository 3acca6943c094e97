// A picnic for three toucans: the child unwraps and cuts the fruit, fills each bowl as its toucan's card shows, and
// serves it.

import { Vector3 } from 'three';
import type { Answer } from '../../../../../activities/hand/answer';
import { type ObjectPose, worldPoseSnapshot } from '../../../../../activities/kits/carry';
import { errandTo } from '../../../../../activities/kits/errand';
import { translations } from '../../../../../i18n';
import type { ThingMove } from '../../../../habitat/rules';
import { WildlifeActivity } from '../../WildlifeActivity';
import { PicnicDiorama } from './diorama';
import { place } from './place';
import {
  declines,
  GUESTS,
  isFull,
  isWaiting,
  type PicnicState,
  type PicnicThing,
  picnicRequests,
  picnicRules,
} from './rules';

const SHARE = translations('islands.packs.wildlife.jungle.ToucanPicnic.fe38abd6a1d1');
const OPEN = translations('islands.packs.wildlife.jungle.ToucanPicnic.63a24edcb820');
const CUT = translations('islands.packs.wildlife.jungle.ToucanPicnic.d9c9f5ccd672');
const AGAIN = translations('islands.packs.wildlife.jungle.ToucanPicnic.c46cdec47fd5');

const GLIDE = { ms: 320 };
/** From a fruit to the knife that cuts it. */
const OVER_FRUIT = new Vector3(0, 0.45, 0.45);
const DONE_WELL = { frequency: 523, seconds: 0.12, gap: 300 };
const REFUSED = { frequency: 196, seconds: 0.18 };

export class ToucanPicnic extends WildlifeActivity<PicnicState, PicnicThing> {
  protected override readonly goal = SHARE;
  /** The last toucan that refused what it was offered, and when. */
  private declined?: { bird: number; at: number };

  private art!: PicnicDiorama;

  constructor() {
    super('g-jungle-picnic', picnicRules, place);
  }

  protected build(): void {
    this.art = new PicnicDiorama(this.stage.root, this.kit);
    const { boards, pieces, bowls, guests, knife, again } = this.art;
    for (const index of GUESTS) {
      const whole = () => !this.state.cut[index];
      this.addControl({
        object: boards[index].fruit,
        means: ['fruit', index],
        enabled: whole,
        words: [OPEN],
      });
      for (const [piece, object] of pieces[index].entries())
        this.addControl({
          object,
          means: ['portion', index, piece],
          loose: () => this.state.available[index][piece],
        });
      const waiting = () => isWaiting(this.state, index);
      const full = () => waiting() && isFull(this.state, index);
      this.addControl({ object: bowls[index].root, means: ['bowl', index], loose: full, enabled: waiting });
      const seat = () => new Vector3(...guests[index].bowlPlace);
      const hungry = () => !this.state.served[index];
      this.addControl({ object: guests[index].toucan, means: ['bird', index], seat, enabled: hungry });
    }
    this.addControl({
      object: knife,
      means: ['divider'],
      loose: () => this.state.cut.includes(false),
      tool: true,
      enabled: () => !this.state.done,
      words: [CUT],
    });
    this.addControl({ object: again, means: ['again'], words: [AGAIN, 'again'] });
  }

  // The child's moves

  protected override tapped(fruit: PicnicThing): void {
    super.tapped(fruit);
    this.chirp();
  }

  protected override answer(thing: PicnicThing, place: PicnicThing): Answer {
    return super.answer(thing, place) ?? (declines(this.state, place, thing) ? 'wrong' : undefined);
  }

  protected override brought(thing: PicnicThing, place: PicnicThing, from?: ObjectPose): void {
    const before = this.state;
    super.brought(thing, place);
    const refused = this.state === before;
    if (refused) this.sounds.sound(REFUSED.frequency, REFUSED.seconds, 'triangle');
    if (refused || this.state.mistakes > before.mistakes)
      this.declined = { bird: Number(place[1]), at: this.age };
    else if (place[0] === 'bird') this.flyFrom(thing, GLIDE);
    else this.chirp();
    if (place[0] === 'fruit') this.part(place[1], !from);
  }

  /** The two pieces of a fruit slide apart under the knife, which two taps have `sent` there. */
  private part(fruit: number, sent: boolean): void {
    const { boards, pieces } = this.art;
    const from = worldPoseSnapshot(boards[fruit].fruit);
    const { position } = from;
    // They wait for a knife that has still to come.
    const way = sent ? { via: [position], ms: 2 * GLIDE.ms } : GLIDE;
    for (const piece of pieces[fruit].keys()) this.flyFrom(['portion', fruit, piece], way, from);
    if (sent) this.flyFrom(['divider'], errandTo(position.clone().add(OVER_FRUIT)));
  }

  private chirp(): void {
    const tone = () => this.sounds.sound(DONE_WELL.frequency, DONE_WELL.seconds, 'sine');
    this.sounds.sample('wildlife-parrot', tone, { vary: true, gap: DONE_WELL.gap });
  }

  override get signs() {
    return this.art.guests.flatMap(({ toucan, card }) => (card.visible ? [toucan, card] : toucan));
  }

  /** While a toucan eats, the ring shows it. */
  protected override get next(): ThingMove<PicnicThing> | undefined {
    const { eating } = this.state;
    return eating === null ? super.next : { to: ['bird', eating] };
  }

  protected tick(): void {
    this.art.draw(this.state, this.age, this.hand.chosen?.object, this.declined);
  }

  override report() {
    return { ...super.report(), requests: picnicRequests(this.state.round) };
  }
}
