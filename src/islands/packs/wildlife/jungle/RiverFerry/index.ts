// A raft that carries friends down the river: the child seats those who are awake, steers for the clear branch, and
// rings the bell.

import { MathUtils, Vector3 } from 'three';
import type { Gesture } from '../../../../../activities/hand/Hand';
import { translations } from '../../../../../i18n';
import { LONG_AGO } from '../../../../habitat/HabitatScene';
import { WildlifeActivity } from '../../WildlifeActivity';
import { FerryDiorama } from './diorama';
import { place } from './place';
import {
  BRANCHES,
  blockedRoute,
  chooseRoute,
  type FerryState,
  type FerryThing,
  FRIENDS,
  ferryFamilies,
  ferryRules,
  SEATS,
} from './rules';

export { riverRoute } from './route';

const SEAT_THREE = translations('islands.packs.wildlife.jungle.RiverFerry.964734fbc4c6');
const SLIDE = translations('islands.packs.wildlife.jungle.RiverFerry.19903429a21a');
const RING = translations('islands.packs.wildlife.jungle.RiverFerry.4420ee2635ea');
const THIS_WAY = translations('islands.packs.wildlife.jungle.RiverFerry.35abc277f367');
const AGAIN = translations('islands.packs.wildlife.jungle.RiverFerry.71a75916cc92');

/** The middle of a friend, above its feet. */
const MIDDLE = new Vector3(0, 0.45, 0);
const HOP = { ms: 320, hop: 0.3 };
/** How far the finger slides until the tiller is all the way over, in layout pixels. */
const TILLER_REACH = 80;
const NOBODY = -1;

export class RiverFerry extends WildlifeActivity<FerryState, FerryThing> {
  protected override readonly goal = SEAT_THREE;
  private rung = LONG_AGO;

  private art!: FerryDiorama;

  constructor() {
    super('g-jungle-ferry', ferryRules, place);
  }

  protected build(): void {
    this.art = new FerryDiorama(this.stage.root, this.kit);
    const { raft, friends, signs, bell, again } = this.art;
    const boarding = () => this.state.phase === 'board';
    for (const seat of SEATS) {
      const place = () => raft.seatPlace(seat).add(MIDDLE);
      this.addControl({ object: raft.seats[seat], means: ['seat', seat], seat: place, enabled: boarding });
    }
    for (const friend of FRIENDS) {
      const loose = () => boarding() && !this.state.seats.includes(friend);
      this.addControl({ object: friends[friend].monkey, means: ['friend', friend], loose, enabled: loose });
    }
    for (const branch of BRANCHES)
      this.addControl({ object: signs[branch], means: ['route', branch], words: [THIS_WAY] });
    this.addControl({ object: raft.tiller, means: ['tiller'], words: [SLIDE, 'slide'] });
    this.addControl({ object: bell, means: ['launch'], enabled: boarding, words: [RING] });
    this.addControl({ object: again, means: ['again'], words: [AGAIN, 'again'] });
  }

  // The child's moves

  protected override tapped(thing: FerryThing): void {
    const [kind, number] = thing;
    const friend = kind === 'seat' ? this.state.seats[number] : null;
    if (kind === 'launch') this.rung = this.age;
    else if (kind === 'friend') this.flyFrom(thing, HOP);
    else if (friend !== null) this.flyFrom(['friend', friend], HOP);
    super.tapped(thing);
  }

  protected override brought(friend: FerryThing, seat: FerryThing): void {
    this.flyFrom(friend, HOP);
    super.brought(friend, seat);
  }

  /** The tiller follows the finger wherever it slides, and chooses the branch on release. */
  protected override gesture([thing]: FerryThing): Gesture | undefined {
    if (thing !== 'tiller') return;
    return {
      lift: ({ moved, start, last }) =>
        this.act(() => {
          if (moved) this.go(chooseRoute(this.state, Number(last.x >= start.x)));
          else super.tapped(['tiller']);
          if (this.state.route !== null) this.hand.touch(this.nameOf(['route', this.state.route]));
        }),
    };
  }

  protected tick(): void {
    const { carrying, chosen, current, held } = this.hand;
    const slide =
      current && held?.means[0] === 'tiller'
        ? MathUtils.clamp((current.last.x - current.start.x) / TILLER_REACH, -1, 1)
        : undefined;
    const carried = carrying ? held?.object : undefined;
    this.art.draw(this.state, this.age, { carried, chosen: chosen?.object, slide, rung: this.rung });
  }

  override report() {
    const { state } = this;
    const { group } = this.art.raft;
    return {
      ...super.report(),
      families: ferryFamilies(state.round),
      blocked: blockedRoute(state.round),
      selected: this.hand.chosen?.means[1] ?? NOBODY,
      boat: { position: group.position.toArray(), heading: group.rotation.y },
      occupants: FRIENDS.map(friend => ({
        friend,
        parent: state.seats.indexOf(friend) >= state.unloaded ? 'raft' : 'shore',
        position: this.art.friends[friend].monkey.position.toArray(),
      })),
    };
  }
}
