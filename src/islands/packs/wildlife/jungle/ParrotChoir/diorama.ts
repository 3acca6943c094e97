// The choir's tree with its four parrots, the seats before it, and the things that make the parrots sing.

import type { Group, Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { headShake, hover } from '../movements';
import { listeningBowl, noteDrum, pedestal } from './props';
import { type ChoirState, isSeating, PARROTS } from './rules';
import { HOMES, parrotTree, SEATS, seatBoughs, seatPad } from './tree';

const { PI, abs, max, sin } = Math;

/** How a parrot flies from one place to another. */
export const FLIGHT = { ms: 420, hop: 0.3 };

const COLOURS = [0xc96756, 0x5b9c61, 0xc2a34c, 0x7d7bb4];
const SIZE = 0.82;
const LEFT: Point = [-2.4, 1.3, 3.2];
const RIGHT: Point = [2.4, 1.55, 3.2];

const NOTE_SECONDS = 0.33;
const GROWING_SECONDS = 0.7;
const JOY = { seconds: 0.9, hops: 2, height: 0.22 };
const SHAKE = { seconds: 0.6, turn: 0.35 };

/** When things last happened, in seconds of play; the first three by parrot. */
interface ChoirTimes {
  voiced: readonly number[];
  /** When each parrot was pressed as a wrong answer. */
  puzzled: readonly number[];
  flown: readonly number[];
  /** When the seats, and "again", began to grow or to go. */
  seats: number;
  again: number;
  pleased: number;
}

export class ChoirDiorama {
  readonly birds: readonly Group[];
  readonly perches: readonly Group[];
  readonly listen: Group;
  readonly perform: Group;
  readonly again: Group;
  private readonly boughs: Group;
  /** Carries the bowl with the loudspeaker or, in the end, the "again" token. */
  private readonly left: Group;
  /** Carries the drum. */
  private readonly right: Group;

  constructor(root: Object3D, kit: JungleKit) {
    parrotTree(kit, root);
    this.boughs = seatBoughs(kit, root);
    const put = (thing: Group, at: Point) => {
      thing.position.set(...at);
      root.add(thing);
      return thing;
    };
    this.perches = SEATS.map(at => put(seatPad(kit), at));
    this.birds = COLOURS.map(colour => {
      const bird = kit.animal('parrot', colour);
      const { wings, beak, tail }: Required<AnimalRig> = bird.userData.rig;
      for (const part of [...wings, beak, tail]) withoutShadows(part);
      bird.scale.setScalar(SIZE);
      return put(bird, HOMES[0]);
    });
    this.listen = listeningBowl(kit);
    this.again = kit.replay();
    this.perform = noteDrum(kit);
    this.left = pedestal(kit, root, LEFT, this.listen, this.again);
    this.right = pedestal(kit, root, RIGHT, this.perform);
  }

  /** `carried` is the parrot in the child's hand, `chosen` the one that a tap has chosen. */
  draw(state: ChoirState, age: number, times: ChoirTimes, carried?: Object3D, chosen?: Object3D): void {
    this.grow(state, age, times);
    for (const parrot of PARROTS) {
      const bird = this.birds[parrot];
      const perch = state.perches.indexOf(parrot);
      bird.position.set(...(perch < 0 ? HOMES[parrot] : SEATS[perch]));
      const flies = bird === carried || age - times.flown[parrot] < FLIGHT.ms / 1000;
      if (!flies) bird.position.y += SIZE * this.hop(age, times.pleased, bird === chosen);
      this.pose(parrot, age, times, flies);
    }
  }

  /** Once the tunes are learnt, the bowl goes, and the seats and the drum grow. After each song "again" grows, too. */
  private grow(state: ChoirState, age: number, times: ChoirTimes): void {
    const { again, boughs, left, listen, perches, right } = this;
    const size = (is: boolean, since: number) => {
      const changed = ease((age - since) / GROWING_SECONDS);
      return is ? changed : 1 - changed;
    };
    const seating = isSeating(state);
    const seats = size(seating, times.seats);
    const token = seating ? size(state.phase === 'free', times.again) : 0;
    again.visible = token > 0;
    listen.visible = !again.visible;
    show(left, seating ? max(1 - seats, token) : 1);
    show(right, seats);
    show(boughs, seats);
    for (const perch of perches) {
      show(perch, ease(2 * seats - 1));
      perch.visible = boughs.visible;
    }
  }

  private hop(age: number, pleased: number, chosen: boolean): number {
    const joy = (age - pleased) / JOY.seconds;
    return max(joy < 1 ? JOY.height * abs(sin(JOY.hops * PI * joy)) : 0, chosen ? hover(age, 0.07) : 0);
  }

  private pose(parrot: number, age: number, { voiced, puzzled }: ChoirTimes, flies: boolean): void {
    const bird = this.birds[parrot];
    const { head, beak, wings }: Required<AnimalRig> = bird.userData.rig;
    const since = age - voiced[parrot];
    const singing = since < NOTE_SECONDS;
    const wondering = age - puzzled[parrot];
    const glance =
      wondering < SHAKE.seconds ? headShake(wondering, SHAKE) : 0.28 * sin(0.55 * age + 1.9 * parrot);
    head.rotation.y = singing && wondering >= SHAKE.seconds ? 0 : glance;
    head.scale.y = singing ? 1.04 : 1;
    beak.rotation.x = singing ? -0.2 * sin(10 * since) : 0;
    const spread = flies ? 0.7 + 0.6 * sin(22 * age) : singing ? 0.2 : 0.025 * sin(age + parrot);
    wings.forEach((wing, side) => {
      wing.rotation.z = (side ? 1 : -1) * spread;
    });
  }
}

function show(thing: Group, size: number): void {
  thing.visible = size > 0;
  thing.scale.setScalar(max(0.01, size));
}
