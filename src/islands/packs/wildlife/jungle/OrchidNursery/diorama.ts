// The nursery: three pots on a terrace, a butterfly on its branch, and before them a bench with seedlings, a watering
// can and a basket.

import { Box3, Group, type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import { applyCarryPose, type ObjectPose, worldPoseSnapshot } from '../../../../../activities/kits/carry';
import { ball, type Point, turned } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { hover } from '../movements';
import { BENCH, buildFurniture } from './furniture';
import { OrchidPot } from './OrchidPot';
import { type OrchidState, POTS } from './rules';

const { min, sin } = Math;

/** Where the plant in each pot has its foot. */
const POT_PLACES: readonly Point[] = [
  [-1.5, 0.54, -2],
  [1.5, 0.54, -2],
  [0, 0.54, -0.8],
];
const SEEDLING = { apart: 1.6, y: 0.8635, scale: 0.65 };
/** The outline of a seedling's pot: [radius, height]. */
const CLAY_POT = [
  [0, -0.15],
  [0.14, -0.15],
  [0.18, 0],
  [0.22, 0],
  [0.22, 0.08],
  [0.17, 0.08],
  [0.16, 0.03],
] as const;
const MIST: Point = [-1.85, 0.72, 5.5];
const BASKET: Point = [1.85, 0.21, 5.5];
/** How the blooms stand side by side in the basket. */
const PICKED = { scale: 0.75, apart: 0.25, floor: 0.1 };
const BUTTERFLY: Point = [2.4, 2.15, -1];
const DROPS = 10;
const DROP_RADIUS = 0.035;
/** How the can is held to pour, how fast it tips, and where its spout is. */
const POUR = { lean: -0.6, at: new Vector3(-0.62, 0.55, 0), speed: 12, spout: new Vector3(0.5, 0.42, 0) };
/** Where the can and the butterfly do their work, from the foot of the plant. */
const ABOVE = { mist: new Vector3(-0.1, 0.75, 0.35), butterfly: new Vector3(0.12, 0.75, 0.25) };

export class NurseryDiorama {
  readonly pots: readonly OrchidPot[];
  /** One seedling for each kind of orchid. */
  readonly seedlings: readonly Group[];
  readonly can: Group;
  readonly basket: Group;
  readonly butterfly: Group;
  readonly again: Group;
  private readonly bloomVariants: readonly Group[];
  /** How high the middle of a bloom in the basket is above the basket's foot. */
  private readonly harvestLift: number;
  private readonly drops: readonly Mesh[];
  /** The age of the last picture. */
  private drawn = Number.NEGATIVE_INFINITY;
  /** How far the can is tipped to pour, from 0 to 1. */
  private tipped = 0;

  constructor(root: Object3D, kit: JungleKit) {
    const put = (thing: Group, at: Point) => {
      thing.position.set(...at);
      root.add(thing);
      return thing;
    };
    buildFurniture(kit, root, MIST, BASKET);
    const flowers = POTS.map(kind => kit.flower(kind));
    this.bloomVariants = flowers.map(({ bloom }) => bloom);
    for (const bloom of this.bloomVariants) {
      bloom.removeFromParent();
      bloom.position.set(0, 0, 0);
    }
    this.harvestLift = PICKED.floor - PICKED.scale * new Box3().setFromObject(this.bloomVariants[0]).min.y;
    this.pots = POTS.map(pot => {
      const stem = flowers[pot].root;
      // The tip of the stem leans, but the bloom shall be above the foot.
      stem.position.x = 0.08;
      return new OrchidPot(kit, root, pot, POT_PLACES[pot], stem);
    });
    this.seedlings = POTS.map(kind =>
      put(seedling(kit, kind), [(kind - 1) * SEEDLING.apart, SEEDLING.y, BENCH.z]),
    );
    this.can = put(new Group().add(kit.token('water')), MIST);
    this.basket = kit.basket(root, ...BASKET);
    this.butterfly = put(kit.animal('butterfly', 0x4f9df0), BUTTERFLY);
    this.again = put(kit.replay(), [0, BENCH.top, BENCH.z]);
    this.drops = Array.from({ length: DROPS }, (_, k) =>
      withoutShadows(ball(kit.c, root, k % 3 ? 0xa9d7d1 : 0xe8fbff, [0, 0, 0], DROP_RADIUS)),
    );
  }

  /** Where the can or the butterfly does its work at a pot. */
  workplace(thing: keyof typeof ABOVE, pot: number): Vector3 {
    return new Vector3(...POT_PLACES[pot]).add(ABOVE[thing]);
  }

  /** In the next picture nothing is on its way any more. */
  settle(): void {
    this.drawn = Number.NEGATIVE_INFINITY;
  }

  /** Where a seedling arrives in a pot. */
  planted(pot: number): ObjectPose {
    return {
      position: new Vector3(...POT_PLACES[pot]),
      quaternion: new Quaternion(),
      scale: new Vector3(1, 1, 1),
    };
  }

  private basketPose(pot: number): ObjectPose {
    const [x, y, z] = BASKET;
    const position = new Vector3(
      x + PICKED.apart * (pot - 1),
      y + this.harvestLift,
      z + (pot === 1 ? -0.12 : 0.13),
    );
    return { position, quaternion: new Quaternion(), scale: new Vector3().setScalar(PICKED.scale) };
  }

  // The picture

  /**
   * `flies` tells which seedling is still on its way into a pot. `chosen` is the thing that a tap has chosen, `watered` the
   * pot over which the can pours.
   */
  draw(
    state: OrchidState,
    age: number,
    flies: (kind: number) => boolean,
    chosen?: Object3D,
    watered?: number,
  ): void {
    const step = age - this.drawn;
    for (const pot of POTS) {
      const kind = state.plants[pot];
      this.pots[pot].draw(state, step, kind !== null && flies(kind));
      this.drawBloom(pot, state);
      this.seedlings[pot].visible = state.stock[pot] || flies(pot);
    }
    this.drawn = age;
    const heights: [Group, number][] = [
      [this.can, MIST[1]],
      [this.butterfly, BUTTERFLY[1]],
      ...this.seedlings.map((thing): [Group, number] => [thing, SEEDLING.y]),
    ];
    for (const [thing, height] of heights)
      thing.position.y = thing === chosen ? height + hover(age, 0.08) : height;
    const { wings }: AnimalRig = this.butterfly.userData.rig;
    wings.forEach((wing, index) => {
      wing.rotation.y = (index ? 1 : -1) * 0.3 * sin(10 * age);
    });
    const [can] = this.can.children;
    const pours = watered !== undefined;
    this.tipped += ((pours ? 1 : 0) - this.tipped) * min(1, POUR.speed * step);
    can.position.copy(POUR.at).multiplyScalar(this.tipped);
    can.rotation.z = POUR.lean * this.tipped;
    for (const drop of this.drops) drop.visible = pours;
  }

  private drawBloom(pot: number, { plants, harvested, growth }: OrchidState): void {
    const { bloom } = this.pots[pot];
    const kind = plants[pot];
    if (kind === null) return;
    const flower = this.bloomVariants[kind];
    // The flower of the last round may still hang there.
    if (flower.parent !== bloom) bloom.clear().add(flower);
    if (harvested[pot]) applyCarryPose(bloom, this.basketPose(pot));
    else this.pots[pot].putBloomOnStem(growth[pot]);
  }

  /** Lets drops fall from the can, wherever it is shown, into the pot. */
  pour(age: number, pot: number): void {
    const [can] = this.can.children;
    const { scale } = worldPoseSnapshot(can);
    const spout = can.localToWorld(POUR.spout.clone());
    const foot = new Vector3(...POT_PLACES[pot]);
    this.drops.forEach((drop, k) => {
      const way = (2 * age + k / DROPS) % 1;
      drop.position.lerpVectors(spout, foot, way);
      drop.position.x += 0.14 * way * sin(2.4 * k);
      drop.scale.setScalar(DROP_RADIUS * (scale.x + (1 - scale.x) * way));
    });
  }
}

/** A small plant in a clay pot. */
function seedling(kit: JungleKit, kind: number): Group {
  const { root } = kit.flower(kind);
  root.scale.setScalar(SEEDLING.scale);
  const seedling = new Group();
  seedling.add(root);
  turned(kit.c, seedling, 0xd98a62, CLAY_POT, 16);
  kit.c.cylinder(seedling, 0x796446, 0, 0.05, 0, 0.17, 0.17, 0.02);
  return kit.merge(seedling);
}
