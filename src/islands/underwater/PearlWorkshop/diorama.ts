// The pearl workshop: clams with their pearls on the bench, the necklace before them, and the friend behind who waits
// for it.

import { type Group, MathUtils, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeScenery, paintedMaterial } from '../../../activities/kits/mergeScenery';
import { ease } from '../../../world/kit/easing';
import { applyPose, type ObjectPose } from '../../habitat/poses';
import { againClam, type ClamParts, clamShell, undoClam } from '../models/clams';
import { noddingHead, paddleFlippers, turtleModel } from '../models/creatures';
import { BEAD_COLORS, beadModel } from '../models/props';
import { reefGroup } from '../models/shapes';
import { reefRock } from '../reef/growths';
import { GIFT_SECONDS, Necklace, wearableGiftPose, wearableRestPose } from './necklace';
import { COLORS, PEARL_PATTERNS, type PearlBead, type PearlState, pearlId, SHAPES } from './rules';
import { makeBench, makeCard, makeRack } from './workbench';

const { PI, exp, min, sin } = Math;
const { lerp } = MathUtils;

export const PEARL_FRIEND_COLORS = [0x86c1b0, 0xa2b8d1, 0xa2cb8c] as const;
const FRIEND = { y: 2.7, z: -3.6, scale: 1.5, rise: 0.8 };
/** How the friend swims: leaning back, and upright and closer with its present round its neck. */
const SWIMMING = {
  waiting: { lean: -0.35, nod: 0.1, y: 0, z: 0 },
  wearing: { lean: -1.05, nod: 0.95, y: -0.42, z: 0.45 },
};
const LID_OPEN = -3;
const LID_SPEED = 9;
const PEARL_SCALE = 1.15;
const FLIGHT = { seconds: 0.32, height: 0.35 };
const SHAKE = { seconds: 0.48, angle: 0.35, speed: 34 };

/** A pearl on its way back to its clam. */
export interface Homecoming {
  pearl: string;
  /** Nothing when it never left. */
  from?: Vector3;
  /** In seconds of play. */
  at: number;
  /** It was not the one that the pattern asks for. */
  wrong: boolean;
}

export interface PearlView {
  state: PearlState;
  age: number;
  carried?: Object3D;
  homecoming?: Homecoming;
  /** Where the child let go of the necklace when it was given. */
  giftStart?: ObjectPose;
  friend: number;
  hasDesigns: boolean;
}

export class PearlDiorama {
  readonly clams: readonly ClamParts[];
  /** By the ids of their controls. */
  readonly pearls: ReadonlyMap<string, Group>;
  readonly cards: readonly Group[];
  readonly necklace: Necklace;
  readonly friend: Group;
  readonly undo: Group;
  readonly again: Group;
  readonly gallery: Group;
  private readonly racks: readonly Group[];
  private readonly homes = new Map<string, Vector3>();
  private readonly swimmer: Group;
  private readonly turtles: readonly Group[];
  private age = Number.NEGATIVE_INFINITY;

  constructor(readonly stage: ActivityStage) {
    const { root } = stage;
    const sheen = Object.assign(paintedMaterial(stage).clone(), { roughness: 0.32 });
    const makeBead = (parent: Group, { color, shape }: PearlBead) => {
      const bead = beadModel(stage, parent, BEAD_COLORS[color], shape).root;
      mergeScenery(stage, bead, [], sheen);
      return bead;
    };
    const everyBead = COLORS.flatMap(color => SHAPES.map(shape => ({ color, shape })));

    makeBench(stage);
    this.friend = reefGroup(root, 0, FRIEND.y, FRIEND.z);
    this.friend.scale.setScalar(FRIEND.scale);
    this.swimmer = reefGroup(this.friend);
    this.turtles = PEARL_FRIEND_COLORS.map(colour => turtleModel(stage, this.swimmer, colour));
    this.clams = COLORS.map(color => {
      const clam = clamShell(stage, root, BEAD_COLORS[color]);
      clam.root.position.set((color - 1) * 1.8, 2.3, -0.3);
      return clam;
    });
    this.pearls = new Map(
      everyBead.map(bead => {
        const pearl = makeBead(root as Group, bead);
        const home = new Vector3((bead.color - 1) * 1.8 + (bead.shape ? 0.34 : -0.34), 2.66, -0.12);
        pearl.scale.setScalar(PEARL_SCALE);
        this.homes.set(pearlId(bead), home);
        return [pearlId(bead), pearl];
      }),
    );
    this.cards = PEARL_PATTERNS.map((pattern, index) => makeCard(stage, pattern, index, makeBead));
    this.racks = PEARL_PATTERNS.map(pattern => makeRack(stage, pattern, makeBead));
    this.necklace = new Necklace(stage, slot => everyBead.map(bead => makeBead(slot, bead)));
    this.undo = reefGroup(root, 0, 1.8, 2.98);
    this.undo.scale.setScalar(0.6);
    undoClam(stage, this.undo).position.z = 0.42;
    this.again = againClam(stage, standOn(stage, 2.2));
    this.gallery = clamShell(stage, standOn(stage, -2.2), 0xb5c9b4).root;
  }

  /** Poses everything but what the child carries. */
  draw(view: PearlView): void {
    const { state, age, hasDesigns } = view;
    const { phase, beads } = state;
    const choosing = phase === 'choose';
    this.undo.visible = beads.length > 0 && (phase === 'thread' || phase === 'present');
    this.again.parent!.visible = phase === 'done';
    this.gallery.parent!.visible = hasDesigns && (choosing || phase === 'done');
    for (const card of this.cards) card.visible = choosing;
    this.racks.forEach((rack, pattern) => {
      rack.visible = !choosing && pattern === state.pattern;
    });
    this.drawClams(state, age);
    for (const bead of COLORS.flatMap(color => SHAPES.map(shape => ({ color, shape }))))
      this.drawPearl(bead, view);
    this.drawGift(view);
    this.age = age;
  }

  private drawClams({ phase, opened }: PearlState, age: number): void {
    const part = 1 - exp(LID_SPEED * (this.age - age));
    this.clams.forEach(({ root, lid }, color) => {
      root.visible = phase !== 'choose';
      lid.rotation.x += part * ((opened[color] ? LID_OPEN : 0) - lid.rotation.x);
    });
  }

  private drawPearl(bead: PearlBead, { state, age, carried, homecoming }: PearlView): void {
    const id = pearlId(bead);
    const pearl = this.pearls.get(id)!;
    pearl.visible = state.phase === 'thread' && state.opened[bead.color];
    if (pearl === carried) return;
    pearl.position.copy(this.homes.get(id)!);
    pearl.rotation.z = 0;
    if (homecoming?.pearl !== id) return;
    const { from, at, wrong } = homecoming;
    const flown = age - at;
    if (from && flown < FLIGHT.seconds) {
      const part = ease(flown / FLIGHT.seconds);
      pearl.position.lerpVectors(from, pearl.position, part);
      pearl.position.y += FLIGHT.height * sin(part * PI);
      return;
    }
    const shaken = flown - (from ? FLIGHT.seconds : 0);
    if (wrong && shaken < SHAKE.seconds)
      pearl.rotation.z = SHAKE.angle * sin(SHAKE.speed * shaken) * (1 - shaken / SHAKE.seconds);
  }

  /** The friend comes up to meet its present. */
  private drawGift({ state, age, carried, giftStart, friend }: PearlView): void {
    const { phase, beads, elapsed } = state;
    const given = phase === 'swim' || phase === 'done';
    const seconds = phase === 'done' ? GIFT_SECONDS : elapsed;
    const bob = 0.08 * sin(0.8 * age);
    const { root } = this.necklace;
    root.visible = phase !== 'choose';
    this.necklace.show(beads, given && seconds > 0.6 * GIFT_SECONDS);
    const rest = wearableRestPose();
    if (root !== carried) applyPose(root, given ? wearableGiftPose(giftStart ?? rest, seconds, bob) : rest);
    const rise = given ? ease(min(1, seconds / GIFT_SECONDS)) : 0;
    this.friend.position.y = FRIEND.y + FRIEND.rise * rise + bob;
    const pose = (part: keyof typeof SWIMMING.waiting) =>
      lerp(SWIMMING.waiting[part], SWIMMING.wearing[part], rise);
    this.swimmer.position.set(0, pose('y'), pose('z'));
    this.swimmer.rotation.x = pose('lean');
    this.turtles.forEach((turtle, index) => {
      turtle.visible = index === friend;
      if (!turtle.visible) return;
      noddingHead(turtle, pose('nod'));
      paddleFlippers(turtle, age, 0, given ? 2 : 1);
    });
  }
}

/** A flat stone in the sand before the bench. */
function standOn(stage: ActivityStage, x: number): Group {
  const stand = reefGroup(stage.root, x, 0.2, 4);
  reefRock(stage, stand, 0xa08a7c, [0, -0.18, 0], [0.95, 0.2, 0.72]);
  return stand;
}
