// The nursery: three pots on a terrace, a butterfly on its branch, and before them a bench with seedlings, a watering
// can and a basket.

import { Box3, Group, type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { applyCarryPose, type CarryPose, worldPose } from '../../../../../activities/kits/carry';
import { Landings } from '../../../../../activities/kits/landings';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import { Playthings } from '../../../../habitat/Playthings';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { hover } from '../gestures';
import { BENCH, buildFurniture } from './furniture';
import { OrchidPot } from './OrchidPot';
import { MISTED, type OrchidState, POTS } from './rules';

const { sin } = Math;

/** The feet of the plants. */
const POT_PLACES: readonly Point[] = [
  [-1.5, 0.54, -2],
  [1.5, 0.54, -2],
  [0, 0.54, -0.8],
];
const SEEDLING = { apart: 1.6, y: 0.8635, scale: 0.65 };
const MIST: Point = [-1.85, 0.72, 5.5];
const BASKET: Point = [1.85, 0.21, 5.5];
/** In the basket the blooms stand side by side. */
const PICKED = { scale: 0.75, apart: 0.25, floor: 0.1 };
const BUTTERFLY = { at: [2.4, 2.15, -1], scale: 1 } as const;
const PLANTING_SECONDS = 0.42;
const DROPS = 10;
const DROP_RADIUS = 0.035;
/** How the can is held to pour, and where its spout is. */
const POUR = { lean: -0.6, at: new Vector3(-0.62, 0.55, 0), spout: new Vector3(0.5, 0.42, 0) };
/** From the foot of a plant to where the can and the butterfly do their work. */
const ABOVE: Readonly<Record<'mist' | 'butterfly', Vector3>> = {
  mist: new Vector3(-0.1, 0.75, 0.35),
  butterfly: new Vector3(0.12, 0.75, 0.25),
};

/** What happens at this moment. */
export interface Moment {
  age: number;
  carried?: Object3D;
  /** The control that a tap has chosen. */
  selected: string;
  /** The pot under the can in the hand, or -1. */
  contact: number;
  /** A bloom on its way to the basket. */
  picked?: { pot: number; pose: CarryPose };
}

export class NurseryDiorama {
  readonly things: Playthings;
  private readonly pots: readonly OrchidPot[];
  private readonly blooms: readonly Group[];
  /** From the basket's foot to the middle of a bloom in it. */
  private readonly lift: number;
  private readonly wings: readonly Group[];
  private readonly drops: readonly Mesh[];
  /** Plants on their way from the bench. */
  private readonly planting = new Landings(PLANTING_SECONDS);
  /** The pot over which the can pours on its errand. */
  private watered = 0;
  /** The last picture. */
  private shown?: { state: OrchidState; age: number };

  constructor(root: Object3D, kit: JungleKit) {
    const things = new Playthings(root);
    this.things = things;
    buildFurniture(kit, root, MIST, BASKET);
    const flowers = POTS.map(kind => kit.flower(kind));
    this.blooms = flowers.map(({ bloom }) => bloom);
    for (const bloom of this.blooms) {
      bloom.removeFromParent();
      bloom.position.set(0, 0, 0);
    }
    this.lift = PICKED.floor - PICKED.scale * new Box3().setFromObject(this.blooms[0]).min.y;
    this.pots = POTS.map(pot => {
      const stem = flowers[pot].root;
      // Its tip leans, and the bloom sits over the foot.
      stem.position.x = 0.08;
      return new OrchidPot(kit, root, pot, POT_PLACES[pot], stem);
    });
    for (const [pot, { body, bloom, shade }] of this.pots.entries()) {
      things.add(`pot-${pot}`, body);
      things.add(`bloom-${pot}`, bloom);
      things.add(`shade-${pot}`, shade);
    }
    for (const kind of POTS) {
      const at: Point = [(kind - 1) * SEEDLING.apart, SEEDLING.y, BENCH.z];
      things.make(`plant-${kind}`, at, seedling(kit, kind));
    }
    things.make('mist', MIST, kit.token('water'));
    things.make('basket', BASKET, kit.basket(root, 0, 0, 0));
    const butterfly = kit.animal('butterfly', 0xe0ae63);
    butterfly.scale.setScalar(BUTTERFLY.scale);
    this.wings = (butterfly.userData.rig as AnimalRig).wings;
    things.make('butterfly', BUTTERFLY.at, butterfly);
    things.make('again', [0, BENCH.top, BENCH.z], kit.replay());
    this.drops = Array.from({ length: DROPS }, (_, k) =>
      withoutShadows(ball(kit.c, root, k % 3 ? 0xa9d7d1 : 0xe8fbff, [0, 0, 0], DROP_RADIUS)),
    );
  }

  // What the child does

  /** The seedling flies into its pot from where it was. */
  plant(kind: number, pot: number, age: number, from = worldPose(this.things.get(`plant-${kind}`))): void {
    from.scale.multiplyScalar(SEEDLING.scale);
    this.planting.start(this.pots[pot].plant, from, age);
  }

  /** The can or the butterfly goes to a pot, does its work there and comes home. */
  send(id: 'mist' | 'butterfly', pot: number, age: number, from = worldPose(this.things.get(id))): void {
    const there = worldPose(this.pots[pot].place);
    there.position.add(ABOVE[id]);
    if (id === 'mist') this.watered = pot;
    this.things.fly(id, from, age, there, there);
  }

  bloomPose(pot: number): CarryPose {
    return worldPose(this.pots[pot].bloom);
  }

  basketPose(pot: number): CarryPose {
    const [x, y, z] = BASKET;
    const position = new Vector3(x + PICKED.apart * (pot - 1), y + this.lift, z + (pot === 1 ? -0.12 : 0.13));
    return { position, quaternion: new Quaternion(), scale: new Vector3().setScalar(PICKED.scale) };
  }

  // The picture

  draw(state: OrchidState, moment: Moment): void {
    const { things } = this;
    const { age, carried, selected, picked } = moment;
    const before = this.shown;
    const seconds = before ? age - before.age : Number.POSITIVE_INFINITY;
    this.shown = { state, age };
    for (const pot of POTS) {
      this.pots[pot].draw(state, seconds);
      this.drawBloom(pot, state, moment);
      things.get(`plant-${pot}`).visible = state.stock[pot];
      if (before) this.cheer(pot, before.state, state, age);
    }
    things.get('again').visible = state.done && !picked;
    for (const { plant, place } of this.pots) this.planting.settle(plant, worldPose(place), age);
    things.update(age);
    if (selected && !carried && !things.leg(selected, age))
      things.model(selected).position.y += hover(age, 0.08);
    this.wings.forEach((wing, index) => {
      wing.rotation.y = (index ? 1 : -1) * 0.3 * sin(10 * age);
    });
    this.pour(age, moment.contact);
  }

  private drawBloom(
    pot: number,
    { plants, harvested, growth }: OrchidState,
    { carried, picked }: Moment,
  ): void {
    const { bloom } = this.pots[pot];
    const kind = plants[pot];
    if (kind === null || carried === bloom) return;
    if (this.blooms[kind].parent !== bloom.children[0]) bloom.children[0].add(this.blooms[kind]);
    if (picked?.pot === pot) applyCarryPose(bloom, picked.pose, { facing: true });
    else if (harvested[pot]) applyCarryPose(bloom, this.basketPose(pot), { facing: true });
    else this.pots[pot].putBloomOnStem(growth[pot]);
  }

  /** What has just gone well in a pot is seen. */
  private cheer(pot: number, before: OrchidState, now: OrchidState, age: number): void {
    const begins = (is: (state: OrchidState) => boolean) => is(now) && !is(before);
    if (begins(({ moisture }) => moisture[pot] >= MISTED)) this.things.touch(`pot-${pot}`, age);
    if (begins(({ pollinated }) => pollinated[pot]) || begins(({ growth }) => growth[pot] === 1))
      this.things.touch(`bloom-${pot}`, age);
    if (begins(({ harvested }) => harvested[pot])) this.things.touch('basket', age);
  }

  /** Over the pot under the hand that holds the can, or over the one to which it was sent. */
  private pour(age: number, contact: number): void {
    const pot = contact < 0 && this.things.leg('mist', age) === 2 ? this.watered : contact;
    const [can] = this.things.model('mist').children;
    can.position.set(0, 0, 0);
    can.rotation.z = 0;
    for (const drop of this.drops) drop.visible = pot >= 0;
    if (pot < 0) return;
    can.position.copy(POUR.at);
    can.rotation.z = POUR.lean;
    const { position: from, scale } = worldPose(can);
    can.localToWorld(from.copy(POUR.spout));
    const foot = new Vector3(...POT_PLACES[pot]);
    this.drops.forEach((drop, k) => {
      const way = (2 * age + k / DROPS) % 1;
      drop.position.lerpVectors(from, foot, way);
      drop.position.x += 0.14 * way * sin(2.4 * k);
      drop.scale.setScalar(DROP_RADIUS * (scale.x + (1 - scale.x) * way));
    });
  }
}

/** On a ball of soil. */
function seedling(kit: JungleKit, kind: number): Group {
  const { root } = kit.flower(kind);
  root.scale.setScalar(SEEDLING.scale);
  const seedling = new Group();
  seedling.add(root);
  ball(kit.c, seedling, 0x6d5138, [0, -0.02, 0], 0.2, 0.13, 0.2);
  for (const side of [-1, 1]) ball(kit.c, seedling, 0x7d6146, [0.13 * side, -0.05, 0.09], 0.09, 0.07, 0.09);
  return kit.merge(seedling);
}
