// The pearl workshop: clams with their pearls on the bench, the necklace before them, and the friend behind who waits
// for it.

import type { Group, Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { applyPose, type ObjectPose } from '../../../activities/kits/carry';
import { mergeStaticMeshes, paintedMaterial } from '../../../activities/kits/mergeScenery';
import { ease } from '../../../world/kit/easing';
import { againClam, type ClamParts, clamShell, undoClam } from '../models/clams';
import { BEAD_COLORS, beadModel } from '../models/props';
import { reefGroup } from '../models/shapes';
import { type Mood, PearlFriend } from './friend';
import { Necklace, wearableGiftPose, wearableRestPose } from './necklace';
import { COLORS, GIFT_SECONDS, PEARL_PATTERNS, type PearlBead, type PearlState, SHAPES } from './rules';
import { makeBench, makeCard, makeRack } from './workbench';

const { exp, min, sin } = Math;

const LID_OPEN = -3;
const LID_SPEED = 9;
const PEARL_SCALE = 1.15;
const CHOSEN = { size: 1.16, pulse: 0.08, speed: 7 };
/** The shelf before the bench, and the sizes of the shells on it. */
const SHELF = { y: 1.8, z: 3.2, undo: 0.6, others: 0.8 };
/** How a refused pearl flies back to its clam. Then it shakes, as one shakes one's head. */
export const HOMEWARD = { ms: 320, hop: 0.35 };
const SHAKE = { seconds: 0.48, angle: 0.35, speed: 34 };

/** A pearl that the pattern does not ask for. */
export interface Refusal {
  bead: PearlBead;
  /** In seconds of play. */
  at: number;
}

interface PearlView {
  state: PearlState;
  age: number;
  /** The thing that a tap has chosen. */
  chosen?: Object3D;
  refusal?: Refusal;
  /** Where the child let go of the necklace when it was given. */
  giftStart?: ObjectPose;
  friend: number;
  mood?: Mood;
  hasDesigns: boolean;
}

export class PearlDiorama {
  readonly clams: readonly (ClamParts & { place: Group })[];
  readonly pearls: readonly { bead: PearlBead; object: Group }[];
  readonly cards: readonly Group[];
  readonly necklace: Necklace;
  readonly friend: PearlFriend;
  readonly undo: Group;
  readonly again: Group;
  readonly gallery: Group;
  /** Each shows the necklace of its pattern. */
  readonly racks: readonly Group[];
  private age = Number.NEGATIVE_INFINITY;

  constructor(readonly stage: ActivityStage) {
    const { root } = stage;
    const sheen = Object.assign(paintedMaterial(stage).clone(), { roughness: 0.32 });
    const makeBead = (parent: Group, { color, shape }: PearlBead) => {
      const bead = beadModel(stage, parent, BEAD_COLORS[color], shape).root;
      mergeStaticMeshes(stage, bead, [], sheen);
      return bead;
    };
    const everyBead = COLORS.flatMap(color => SHAPES.map(shape => ({ color, shape })));

    makeBench(stage);
    this.friend = new PearlFriend(stage);
    this.clams = COLORS.map(color => {
      const place = reefGroup(root, (color - 1) * 1.8, 2.3, -0.3);
      return { place, ...clamShell(stage, place, BEAD_COLORS[color]) };
    });
    this.pearls = everyBead.map(bead => {
      const object = makeBead(root as Group, bead);
      object.position.set((bead.color - 1) * 1.8 + (bead.shape ? 0.34 : -0.34), 2.66, -0.12);
      object.scale.setScalar(PEARL_SCALE);
      return { bead, object };
    });
    this.cards = PEARL_PATTERNS.map((pattern, index) => makeCard(stage, pattern, index, makeBead));
    this.racks = PEARL_PATTERNS.map(pattern => makeRack(stage, pattern, makeBead));
    this.necklace = new Necklace(stage, slot => everyBead.map(bead => makeBead(slot, bead)));
    this.undo = onShelf(root, 0, SHELF.undo);
    undoClam(stage, this.undo);
    this.again = onShelf(root, 1.7, SHELF.others);
    againClam(stage, this.again);
    this.gallery = onShelf(root, -1.7, SHELF.others);
    clamShell(stage, this.gallery, 0xb5c9b4);
  }

  draw(view: PearlView): void {
    const { state, age, hasDesigns } = view;
    const { phase, beads } = state;
    const choosing = phase === 'choose';
    this.undo.visible = beads.length > 0 && (phase === 'thread' || phase === 'present');
    this.again.visible = phase === 'done';
    this.gallery.visible = hasDesigns && (choosing || phase === 'done');
    for (const card of this.cards) card.visible = choosing;
    this.racks.forEach((rack, pattern) => {
      rack.visible = !choosing && pattern === state.pattern;
    });
    this.drawClams(state, age);
    this.drawPearls(view);
    this.drawGift(view);
    this.age = age;
  }

  private drawClams({ phase, opened }: PearlState, age: number): void {
    const part = 1 - exp(LID_SPEED * (this.age - age));
    this.clams.forEach(({ place, lid }, color) => {
      place.visible = phase !== 'choose';
      lid.rotation.x += part * ((opened[color] ? LID_OPEN : 0) - lid.rotation.x);
    });
  }

  private drawPearls({ state, age, chosen, refusal }: PearlView): void {
    for (const { bead, object } of this.pearls) {
      object.visible = state.phase === 'thread' && state.opened[bead.color];
      const beat = object === chosen ? CHOSEN.size + CHOSEN.pulse * sin(CHOSEN.speed * age) : 1;
      for (const shape of object.children) shape.scale.setScalar(beat);
      const shaken = refusal?.bead === bead ? age - refusal.at - HOMEWARD.ms / 1000 : -1;
      const shakes = shaken > 0 && shaken < SHAKE.seconds;
      object.rotation.z = shakes ? SHAKE.angle * sin(SHAKE.speed * shaken) * (1 - shaken / SHAKE.seconds) : 0;
    }
  }

  /** The friend comes up to meet its present. */
  private drawGift({ state, age, giftStart, friend, mood }: PearlView): void {
    const { phase, beads, elapsed } = state;
    const given = phase === 'swim' || phase === 'done';
    const seconds = phase === 'done' ? GIFT_SECONDS : elapsed;
    const bob = 0.08 * sin(0.8 * age);
    const { root } = this.necklace;
    root.visible = phase !== 'choose';
    this.necklace.show(beads, given && seconds > 0.6 * GIFT_SECONDS);
    const rest = wearableRestPose();
    applyPose(root, given ? wearableGiftPose(giftStart ?? rest, seconds, bob) : rest);
    const adorned = given ? ease(min(1, seconds / GIFT_SECONDS)) : 0;
    this.friend.draw(friend, adorned, bob, age, mood);
  }
}

function onShelf(root: Object3D, x: number, size: number): Group {
  const place = reefGroup(root, x, SHELF.y, SHELF.z);
  place.scale.setScalar(size);
  return place;
}
