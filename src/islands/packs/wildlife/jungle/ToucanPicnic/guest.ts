// A toucan on its perch, with the card that shows what it wants.

import { Group, type Object3D } from 'three';
import { type Point, turned } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { Helping } from './helping';
import { MEAL_SECONDS, PIECES } from './rules';
import { guestColour, sign } from './signs';

const { PI, max, sin } = Math;

const PLACES: readonly Point[] = [
  [-1.9, 2.25, -2.45],
  [0, 2.8, -3.05],
  [1.9, 2.25, -2.45],
];
const SEAT = 0.06;
const SCALE = 1.2;
const NOD = { eating: 0.12, resting: 0.035 };
const REFUSAL = { seconds: 0.7, angle: 0.45 };
const JOY = { seconds: 0.7, height: 0.28, wings: 0.9 };
/** Now and then it lifts its wings a little: at the top of a wave, above this height. */
const FLICK = { above: 0.93, angle: 0.343 };
/** How far a toucan bends over its bowl, in radians. */
const BOW = 0.42;
/** The card hangs from the front of the seat. */
const CARD = { down: 0.33, before: 1.3, width: 1.46, height: 0.62, lean: -0.25, apart: 0.36, piece: 1.05 };
/** The outline of the seat, a slice of a trunk: [radius, height]. */
const SLICE = [
  [0, -0.16],
  [0.66, -0.16],
  [0.76, -0.1],
  [0.76, -0.02],
  [0.72, 0],
  [0, 0],
] as const;
/** From the toucan's feet to the foot of its bowl. */
const BOWL = { up: 0.08, before: 0.78 };
/** How the toucan steps back to make room for its bowl. */
const ROOM = { back: 0.32, seconds: 0.3 };

interface GuestView {
  age: number;
  /** Seconds since the toucan's meal began, while it eats. */
  eating?: number;
  /** The fruits that it still waits for. */
  wishes?: readonly number[];
  /** Seconds since the toucan was served, and since it refused a bowl. */
  sinceServed: number;
  sinceRefusal: number;
}

export class Guest {
  readonly toucan: Group;
  /** Where its bowl stands, in the world. */
  readonly bowlPlace: Point;
  private readonly body: Group;
  private readonly rig: Required<Pick<AnimalRig, 'head' | 'tail' | 'wings'>>;
  /** The card that shows what the toucan wants. */
  readonly card: Group;
  private readonly wishes: readonly Helping[];

  constructor(
    root: Object3D,
    kit: JungleKit,
    private readonly index: number,
  ) {
    const [x, y, z] = PLACES[index];
    perch(kit, root, index);
    this.toucan = kit.c.group(root, x, y + SEAT, z);
    this.body = kit.animal('toucan', guestColour(index));
    this.body.scale.setScalar(SCALE);
    this.toucan.add(this.body);
    this.rig = this.body.userData.rig;
    for (const part of [this.rig.head, this.rig.tail, ...this.rig.wings]) withoutShadows(part);
    this.bowlPlace = [x, y + SEAT + BOWL.up, z + BOWL.before];
    this.card = kit.c.group(root, x, y - CARD.down, z + CARD.before);
    this.card.rotation.x = CARD.lean;
    this.card.add(emptyCard(kit, index));
    this.wishes = PIECES.map(
      place => new Helping(kit, this.card, [(2 * place - 1) * CARD.apart, -0.2, 0.12], CARD.piece),
    );
  }

  draw({ age, eating, wishes, sinceServed, sinceRefusal }: GuestView): void {
    const { body, index, rig } = this;
    this.card.visible = wishes !== undefined;
    this.wishes.forEach((helping, place) => {
      helping.show(wishes?.[place]);
    });
    const meal = eating === undefined ? 0 : sin(PI * ease(eating / MEAL_SECONDS));
    const joy = sinceServed < JOY.seconds ? sin((PI * sinceServed) / JOY.seconds) : 0;
    const flick = max(0, sin(1.1 * age + 1.7 * index) - FLICK.above) / (1 - FLICK.above);
    const refusal = sinceRefusal / REFUSAL.seconds;
    const { head, tail, wings } = rig;
    head.rotation.x =
      eating === undefined ? NOD.resting * sin(1.3 * age + index) : NOD.eating * sin(10 * age);
    if (eating !== undefined) head.rotation.y = 0;
    else if (refusal < 1) head.rotation.y = sin(5 * PI * refusal) * REFUSAL.angle * (1 - refusal);
    else head.rotation.y = 0.3 * sin(0.5 * age + 2.1 * index);
    SIDES.forEach((side, wing) => {
      wings[wing].rotation.z = side * (FLICK.angle * flick + JOY.wings * joy);
    });
    tail.rotation.x = -0.65 + 0.06 * sin(1.6 * age + index);
    body.rotation.x = BOW * meal;
    body.position.y = JOY.height * joy;
    body.position.z = wishes ? 0 : -ROOM.back * ease((eating ?? ROOM.seconds) / ROOM.seconds);
  }
}

function emptyCard(kit: JungleKit, guest: number): Group {
  const { width, height } = CARD;
  const card = new Group();
  kit.plank(card, guestColour(guest), [0, 0, -0.05], [width + 0.14, height + 0.14, 0.07], 0.05);
  kit.plank(card, 0xfff6df, [0, 0, -0.01], [width, height, 0.07], 0.04);
  sign(kit, card, guest, [0, height / 2 + 0.04, 0.06], 0.19);
  return withoutShadows(kit.merge(card));
}

/** A slice of a trunk on a branch that grows up from the table. */
function perch(kit: JungleKit, root: Object3D, index: number): void {
  const { c } = kit;
  const [x, y, z] = PLACES[index];
  const perch = c.group(root, x, 0, z);
  const way: Point[] = [
    [0.12 - 0.1 * index, 0.05, -0.25],
    [-0.08, 0.5 * y, 0.05],
    [0, y - 0.1, 0.25],
  ];
  kit.branch(perch, way, 0.15, 0x8a6746);
  const slice = c.group(perch, 0, y, 0.32);
  slice.scale.z = 1.15;
  turned(c, slice, 0xa97a50, SLICE);
  c.cylinder(slice, 0xe9c795, 0, 0, 0, 0.66, 0.66, 0.01);
  for (const side of SIDES) {
    const leaf = kit.leaf(perch, 0.24 * side, 0.62 * y, 0.05, side < 0 ? 0x5c9a4b : 0x6cab55, 0.6);
    leaf.rotation.y = 1.3 * side;
  }
  kit.merge(perch);
}
