// The choir's tree with its four parrots, the seats before it, and what calls them to sing.

import { type Group, type Object3D, Vector3 } from 'three';
import { worldPose } from '../../../../../activities/kits/carry';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { withoutShadows } from '../../../../../world/kit/shapes';
import { Playthings } from '../../../../habitat/Playthings';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { headShake, hover } from '../gestures';
import { listeningBowl, musicalNote, noteDrum, pedestal } from './props';
import { type ChoirPhase, type ChoirState, PARROTS } from './rules';
import { HOMES, parrotTree, SEATS, seatBoughs, seatPad } from './tree';

const { PI, cos, max, min, sin } = Math;

const COLOURS = [0xc96756, 0x5b9c61, 0xc2a34c, 0x7d7bb4];
const SIZE = 0.82;
const LISTEN: Point = [-2.4, 1.3, 3.2];
const PERFORM: Point = [2.4, 1.55, 3.2];

const NOTE_SECONDS = 0.33;
/** The note that one sees rises for longer than it sounds. */
const RISING_SECONDS = 1;
const GROWING_SECONDS = 0.7;
const JOY = { seconds: 0.9, hops: 2, height: 0.22 };
const SHAKE = { seconds: 0.6, turn: 0.35 };

const SEATING: readonly ChoirPhase[] = ['arrange', 'perform', 'free'];

export interface Moment {
  age: number;
  carried?: Object3D;
  /** The parrot that a tap has chosen, or -1. */
  selected: number;
  /** When each parrot sang last. */
  voiced: readonly number[];
}

interface Parrot {
  thing: Group;
  body: Group;
  rig: Required<AnimalRig>;
  note: Group;
  /** When it last answered wrongly. */
  puzzled: number;
}

/** What calls the parrots to sing, and in which phases it stands there. */
interface Call {
  parts: readonly Group[];
  during(phase: ChoirPhase): boolean;
}

export class ChoirDiorama {
  readonly things: Playthings;
  private readonly perches: readonly Group[];
  private readonly parrots: readonly Parrot[];
  private readonly calls: readonly Call[];
  private readonly boughs: Group;
  private shown?: ChoirState;
  /** When the seats began to grow, and when the choir was last pleased. */
  private seatedSince = Number.NEGATIVE_INFINITY;
  private pleased = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly root: Object3D,
    private readonly kit: JungleKit,
  ) {
    this.things = new Playthings(root);
    parrotTree(kit, root);
    this.boughs = seatBoughs(kit, root);
    this.perches = SEATS.map((at, perch) => this.things.make(`perch-${perch}`, at, seatPad(kit)));
    this.parrots = PARROTS.map(index => this.parrot(index));
    this.calls = [
      this.call('listen', LISTEN, listeningBowl(kit), phase => !SEATING.includes(phase)),
      this.call('perform', PERFORM, noteDrum(kit), phase => SEATING.includes(phase)),
      // There is nothing to listen to any more.
      this.call('again', LISTEN, kit.replay(), phase => phase === 'free'),
    ];
  }

  private call(id: string, at: Point, content: Group, during: Call['during']): Call {
    const { kit, root } = this;
    return { parts: [this.things.make(id, at, content), pedestal(kit, root, at)], during };
  }

  private parrot(index: number): Parrot {
    const { kit, root } = this;
    const body = kit.animal('parrot', COLOURS[index]);
    const thing = this.things.make(`bird-${index}`, HOMES[index], body);
    thing.scale.setScalar(SIZE);
    const rig: Parrot['rig'] = body.userData.rig;
    for (const part of [...rig.wings, rig.beak, rig.tail]) withoutShadows(part);
    const note = musicalNote(kit, COLOURS[index]);
    root.add(note);
    return { thing, body, rig, note, puzzled: Number.NEGATIVE_INFINITY };
  }

  /** It shakes its head. */
  wonder(parrot: number, age: number): void {
    this.parrots[parrot].puzzled = age;
  }

  // The picture

  draw(state: ChoirState, moment: Moment): void {
    const { age } = moment;
    const { phase, lesson } = state;
    const atOnce = !this.shown;
    const before = this.shown ?? state;
    this.shown = state;
    const seating = SEATING.includes(phase);
    const isNew = seating && !SEATING.includes(before.phase);
    if (isNew) this.seatedSince = age;
    const performed = phase === 'free' && before.phase === 'perform';
    if (isNew || performed || lesson > before.lesson) this.pleased = age;

    for (const { parts, during } of this.calls) for (const part of parts) part.visible = during(phase);
    for (const parrot of PARROTS) this.seat(parrot, state, moment, atOnce);
    this.things.update(age);
    this.growSeats(seating, age);
    for (const parrot of PARROTS) this.pose(parrot, moment);
  }

  private growSeats(seating: boolean, age: number): void {
    const grown = ease((age - this.seatedSince) / GROWING_SECONDS);
    this.boughs.visible = seating;
    this.boughs.scale.setScalar(max(0.01, grown));
    for (const perch of this.perches) {
      perch.visible = seating;
      perch.children[0].scale.setScalar(max(0.01, ease(2 * grown - 1)));
    }
  }

  private seat(index: number, { perches }: ChoirState, { age, carried }: Moment, atOnce: boolean): void {
    const { thing } = this.parrots[index];
    if (thing === carried) return;
    const perch = perches.indexOf(index);
    const place = new Vector3(...(perch < 0 ? HOMES[index] : SEATS[perch]));
    if (thing.position.equals(place)) return;
    const from = worldPose(thing);
    thing.position.copy(place);
    // One that the hand has let go is flying already.
    const id = `bird-${index}`;
    if (!atOnce && !this.things.leg(id, age)) this.things.fly(id, from, age);
  }

  private pose(index: number, { age, carried, selected, voiced }: Moment): void {
    const { thing, body, rig, note, puzzled } = this.parrots[index];
    const { head, beak, wings } = rig;
    const since = age - voiced[index];
    const singing = since < NOTE_SECONDS;
    const flying = thing === carried || this.things.leg(`bird-${index}`, age) > 0;
    const wondering = age - puzzled;
    const glance =
      wondering < SHAKE.seconds ? headShake(wondering, SHAKE) : 0.28 * sin(0.55 * age + 1.9 * index);
    head.rotation.y = singing && wondering >= SHAKE.seconds ? 0 : glance;
    head.scale.y = singing ? 1.04 : 1;
    beak.rotation.x = singing ? -0.2 * sin(10 * since) : 0;
    const spread = flying ? 0.7 + 0.6 * sin(22 * age) : singing ? 0.2 : 0.025 * sin(age + index);
    wings.forEach((wing, side) => {
      wing.rotation.z = (side ? 1 : -1) * spread;
    });
    const joy = (age - this.pleased) / JOY.seconds;
    const hop = joy < 1 ? JOY.height * Math.abs(sin(JOY.hops * PI * joy)) : 0;
    const chosen = selected === index && !flying ? hover(age, 0.07) : 0;
    body.position.y = flying ? 0 : max(hop, chosen);
    riseAway(note, thing, since / RISING_SECONDS);
  }
}

/** From beside the parrot's head, as large as the parrot is there; the part goes from 0 to 1. */
function riseAway(note: Group, parrot: Group, part: number): void {
  note.visible = part < 1;
  if (!note.visible) return;
  note.position.set(0.38 + 0.1 * sin(7 * part), 1.2 + 0.9 * part, 0.3);
  parrot.localToWorld(note.position);
  note.scale.copy(parrot.scale).multiplyScalar(1.6 * min(1, 6 * part, 3 * (1 - part)));
  note.rotation.z = 0.2 * cos(6 * part);
}
