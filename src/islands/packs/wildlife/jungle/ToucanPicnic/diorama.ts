// The picnic: wrapped fruit on its boards, three bowls and a knife on the cloth, and the toucans behind.

import type { Group, Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import type { JungleKit } from '../../environment';
import { hover } from '../movements';
import { FruitBoard, onBoard } from './board';
import { Bowl } from './bowl';
import { Changes } from './changes';
import { Guest } from './guest';
import { GUESTS, MEAL_SECONDS, PIECES, type PicnicState, picnicRequests } from './rules';
import { KNIFE, layTheTable, SERVING_BENCH } from './table';

const BOWLS = { y: 1.68, z: 2.8, apart: 1.7 };
/** Seconds from the start of a meal until the food begins to shrink. */
const FIRST_BITE = 0.35;
const LONG = 99;

export class PicnicDiorama {
  readonly boards: readonly FruitBoard[];
  /** The two pieces of each fruit. */
  readonly pieces: readonly (readonly Group[])[];
  readonly bowls: readonly Bowl[];
  readonly knife: Group;
  readonly guests: readonly Guest[];
  readonly again: Group;
  private readonly changes = new Changes();

  constructor(root: Object3D, kit: JungleKit) {
    layTheTable(root, kit);
    this.boards = GUESTS.map(fruit => new FruitBoard(root, kit, fruit));
    this.pieces = GUESTS.map(fruit => PIECES.map(() => kit.fruit(fruit, true)));
    this.bowls = GUESTS.map(guest => new Bowl(kit, guest));
    this.knife = kit.knife();
    this.knife.rotation.x = KNIFE.lean;
    this.guests = GUESTS.map(guest => new Guest(root, kit, guest));
    this.again = kit.replay();
    this.again.position.set(2.3, SERVING_BENCH.top, BOWLS.z);
    root.add(...this.pieces.flat(), ...this.bowls.map(bowl => bowl.root), this.knife, this.again);
  }

  /** `chosen` is the thing that a tap has chosen, `declined` the last toucan that refused what it was offered. */
  draw(state: PicnicState, age: number, chosen?: Object3D, declined?: { bird: number; at: number }): void {
    const { opened, cut, available, bowls, eating, elapsed, served, round, done } = state;
    const since = (thing: string, value: unknown) => this.changes.since(thing, value, age);
    const put = (thing: Object3D, [x, y, z]: Point) =>
      thing.position.set(x, thing === chosen ? y + hover(age, 0.1) : y, z);
    const requests = picnicRequests(round);
    put(this.knife, KNIFE.at);
    for (const index of GUESTS) {
      const open = since(`open-${index}`, opened[index]);
      this.boards[index].draw(opened[index] ? open : undefined, cut[index]);
      for (const [piece, thing] of this.pieces[index].entries()) {
        thing.visible = available[index][piece];
        put(thing, onBoard(index, piece));
      }
      const eats = eating === index;
      const guest = this.guests[index];
      const bowl = this.bowls[index];
      const fruits = bowls[index];
      const bites = eats ? (elapsed - FIRST_BITE) / (MEAL_SECONDS - FIRST_BITE) : 0;
      bowl.draw(fruits, place => since(`helping-${index}-${place}`, fruits[place]), 1 - Math.max(0, bites));
      const home: Point = [(index - 1) * BOWLS.apart, BOWLS.y, BOWLS.z];
      put(bowl.root, eats || served[index] ? guest.bowlPlace : home);
      const happy = since(`served-${index}`, served[index]);
      guest.draw({
        age,
        eating: eats ? elapsed : undefined,
        wishes: eats || served[index] ? undefined : requests[index],
        sinceServed: served[index] ? happy : LONG,
        sinceRefusal: declined?.bird === index ? age - declined.at : LONG,
      });
    }
    this.again.visible = done;
  }
}
