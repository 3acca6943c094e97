// The bridge over the ravine with a monkey before it and its family behind, and before the child a bench with planks.

import { Euler, type Group, type Object3D, Quaternion, Vector3 } from 'three';
import { bounce, squash } from '../../../../../activities/kits/bounce';
import { applyPose, type ObjectPose, worldPoseSnapshot } from '../../../../../activities/kits/carry';
import { ball, type Point, turned } from '../../../../../world/kit/drawn';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { isMesh, SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { JungleKit } from '../../environment';
import type { AnimalRig } from '../../kit';
import { headShake, hover } from '../movements';
import { DECK_Y, GAP_SPACING, gapZ, RopeBridge } from './bridge';
import { makePlank, makeSigns } from './planks';
import { type BridgeState, bridgeGapSizes, ENDS, FAR_BANK, GAPS, plankSize, walkEnd } from './rules';
import { buildingYard } from './yard';

const { PI, abs, max, sin } = Math;

const GROUND = 0.24;
const BENCH = { z: 5.3, length: 5.7, depth: 1.4, height: 0.65, top: 0.79 };
const FAMILY = { aside: 0.55, z: -5.1, size: 0.85 };
const MONKEY_SIZE = 0.7;
const STUMP = { x: 2.45, y: 0.86, z: 3.75 };
const PEG = { x: 0.6, loose: 0.34, fast: 0.22, seconds: 0.12 };
const DROP = { height: 0.45, seconds: 0.3 };
/** How the mallet leaves its stump, strikes and comes back, in seconds. */
const STRIKE = { reach: 0.16, hit: 0.26, back: 0.6 };

/** A monkey that stands before the bridge or a gap steps aside, so that the gap is seen, and looks at the child. */
const STANDING = { aside: 0.5, turn: 1.85, head: 1.1, way: 0.3, seconds: 0.35 };
const SHAKE = { seconds: 0.8, turn: 0.4 };
const HEAD_START = 2.4;

/** When things last happened, in seconds of play. */
interface BridgeTimes {
  /** By gap: when it got its plank, and when the plank was fastened. */
  placed: readonly number[];
  fastened: readonly number[];
  called: number;
  /** When the monkey came to an open gap, or saw a plank that does not fit. */
  puzzled: number;
}

export class BridgeDiorama {
  readonly planks: readonly Group[];
  readonly gaps: readonly Group[];
  readonly pegs: readonly (readonly Group[])[];
  readonly banana: Group;
  readonly monkey: Group;
  readonly mallet: Group;
  readonly again: Group;
  readonly family: readonly Group[];
  private readonly homes: ReadonlyMap<Object3D, ObjectPose>;
  private readonly bridge: RopeBridge;
  private readonly signs: readonly Group[];
  private round = -1;

  constructor(root: Object3D, kit: JungleKit) {
    this.bridge = new RopeBridge(root, kit);
    this.gaps = GAPS.map(gap => kit.c.group(root, 0, 0.15, gapZ(gap)));
    this.pegs = GAPS.map(gap => ENDS.map(end => makePeg(kit, root, (2 * end - 1) * PEG.x, gapZ(gap))));
    this.signs = GAPS.map(size => makeSigns(kit, size + 1));
    root.add(...this.signs);

    buildingYard(root, kit);
    kit.bench(root, 0, BENCH.z, BENCH.length, BENCH.depth, BENCH.height);
    kit.cloth(root, [0, BENCH.top, BENCH.z], 5.5, 1.26);
    this.planks = GAPS.map(plank => {
      const board = makePlank(kit, plankSize(plank));
      board.position.set(1.8 * (plank - 1), BENCH.top + 0.06, BENCH.z);
      return board;
    });
    for (const side of [-1, 1]) stump(kit, root, side * STUMP.x);
    this.banana = kit.fruit(0);
    this.banana.position.set(STUMP.x, STUMP.y, STUMP.z);
    this.again = kit.replay();
    this.again.position.set(STUMP.x, STUMP.y, STUMP.z);
    this.mallet = kit.mallet();
    this.mallet.position.set(-STUMP.x, STUMP.y + 0.42, STUMP.z);
    this.mallet.rotation.set(PI - 0.25, 0.3, 0.12);
    root.add(...this.planks, this.banana, this.again, this.mallet);
    this.homes = new Map([...this.planks, this.mallet].map(thing => [thing, worldPoseSnapshot(thing)]));

    this.monkey = kit.animal('monkey', 0xb18a5d);
    this.family = SIDES.map(side => {
      const monkey = kit.animal('monkey', 0xbd9665);
      monkey.position.set(side * FAMILY.aside, GROUND, FAMILY.z);
      monkey.scale.setScalar(FAMILY.size);
      // From so far away the shadow of the body is enough.
      for (const part of monkey.children) if (!isMesh(part)) withoutShadows(part);
      return monkey;
    });
    root.add(this.monkey, ...this.family);
  }

  /** `chosen` is the thing that a tap has chosen. */
  draw(state: BridgeState, age: number, times: BridgeTimes, chosen?: Object3D): void {
    const sizes = bridgeGapSizes(state.round);
    if (this.round !== state.round) {
      this.round = state.round;
      this.bridge.open(sizes);
      for (const [gap, size] of sizes.entries()) this.signs[size - 1].position.set(0, 0, gapZ(gap));
    }
    for (const [plank, board] of this.planks.entries())
      this.posePlank(state, plank, age, times, chosen === board);
    for (const gap of GAPS) this.posePegs(state, gap, age, times);
    this.poseMallet(age, times, chosen === this.mallet);
    const done = state.phase === 'done';
    this.banana.visible = !done;
    this.again.visible = done;
    this.poseFamily(state, age);
    this.poseMonkey(state, age, times);
  }

  private posePlank(
    { planks }: BridgeState,
    plank: number,
    age: number,
    times: BridgeTimes,
    chosen: boolean,
  ) {
    const board = this.planks[plank];
    const home = this.homes.get(board)!;
    const gap = planks.indexOf(plank);
    const position = home.position.clone();
    if (gap >= 0) {
      const drop = 1 - ease((age - times.placed[gap]) / DROP.seconds);
      position.set(0, DECK_Y + DROP.height * drop, gapZ(gap));
    } else if (chosen) position.y += hover(age, 0.12);
    applyPose(board, { ...home, position });
  }

  private posePegs({ planks, fastened }: BridgeState, gap: number, age: number, times: BridgeTimes): void {
    const sunk = ease((age - times.fastened[gap]) / PEG.seconds);
    const drop = 1 - ease((age - times.placed[gap]) / DROP.seconds);
    for (const end of ENDS) {
      const peg = this.pegs[gap][end];
      peg.visible = planks[gap] !== null && age > times.placed[gap];
      const height = fastened[gap][end] ? PEG.loose + (PEG.fast - PEG.loose) * sunk : PEG.loose;
      peg.position.y = height + DROP.height * drop;
    }
  }

  /** The mallet lies on its stump, or flies over to the peg that it has to knock in. */
  private poseMallet(age: number, { fastened }: BridgeTimes, chosen: boolean): void {
    const home = this.homes.get(this.mallet)!;
    const since = age - max(...fastened);
    const gap = fastened.indexOf(max(...fastened));
    const place = { ...home, position: home.position.clone() };
    if (since < STRIKE.back) {
      const there =
        ease(since / STRIKE.reach) * (1 - ease((since - STRIKE.hit) / (STRIKE.back - STRIKE.hit)));
      const blow = sin(PI * clamp01((since - STRIKE.reach) / (STRIKE.hit - STRIKE.reach)));
      place.position.lerp(new Vector3(-0.2, 0.85 - 0.3 * blow, gapZ(gap)), there);
      place.quaternion = home.quaternion
        .clone()
        .slerp(new Quaternion().setFromEuler(new Euler(0, 0, 1.9 - 0.6 * blow)), there);
    } else if (chosen) place.position.y += hover(age, 0.12);
    applyPose(this.mallet, place);
  }

  /** The family looks about, and hops for joy when the monkey is nearly there. */
  private poseFamily({ phase, stop, distance }: BridgeState, age: number): void {
    const joy = phase === 'done' || (phase === 'cross' && stop === FAR_BANK && distance > HEAD_START);
    this.family.forEach((monkey, i) => {
      const { head, tail }: AnimalRig = monkey.userData.rig;
      head?.rotation.set(0, 0.35 * sin(0.6 * age + 2 * i), 0.06 * sin(0.9 * age + i));
      if (tail) tail.rotation.y = 0.15 * sin(1.4 * age + i);
      monkey.position.y = GROUND + (joy ? 0.22 * abs(sin(5 * age + 1.2 * i)) : 0);
    });
  }

  private poseMonkey({ phase, distance, stop }: BridgeState, age: number, times: BridgeTimes): void {
    const { monkey } = this;
    const { head, tail }: AnimalRig = monkey.userData.rig;
    const walking = phase === 'cross';
    const left = walking ? walkEnd(stop) - distance : 0;
    const standing = max(1 - ease((age - times.called) / STANDING.seconds), 1 - ease(left / STANDING.way));
    const home = stop === FAR_BANK && left < 1;
    const step = walking ? 9 * age : 0;
    const hop = phase === 'done' ? 0.22 * abs(sin(5 * age)) : 0.05 * abs(sin(step));
    monkey.position.set(home ? 0 : STANDING.aside * standing, GROUND + hop, 4.15 - GAP_SPACING * distance);
    monkey.rotation.set(0, PI + (home ? PI : STANDING.turn) * standing, 0.07 * sin(step));
    const since = age - times.puzzled;
    squash(monkey, 0.4 * bounce(since), MONKEY_SIZE);
    const wobble = walking ? 0 : 0.1 * sin(1.8 * age);
    head?.rotation.set(0, (home ? 0 : STANDING.head * standing) + wobble + headShake(since, SHAKE), 0);
    if (tail) tail.rotation.y = 0.12 * sin(2 * age);
  }
}

function makePeg(kit: JungleKit, root: Object3D, x: number, z: number): Group {
  const peg = kit.c.group(root, x, PEG.loose, z);
  kit.c.cylinder(peg, 0x9b6238, 0, 0, 0, 0.11, 0.08, 0.16);
  ball(kit.c, peg, 0xf2b632, [0, 0.12, 0], 0.21, 0.12, 0.21);
  kit.limb(peg, 0xd9683f, [0, 0.02, 0], [0, 0.08, 0], 0.23);
  return withoutShadows(kit.merge(peg));
}

function stump(kit: JungleKit, root: Object3D, x: number): void {
  const { y, z } = STUMP;
  const tree = kit.c.group(root, x, 0, z);
  const bark: [number, number][] = [
    [0.62, -0.1],
    [0.47, 0.08],
    [0.4, 0.3],
    [0.41, y - 0.06],
    [0.37, y - 0.02],
  ];
  turned(kit.c, tree, 0x7d5a3c, bark, 18);
  kit.c.cylinder(tree, 0xe2bd85, 0, y - 0.03, 0, 0.38, 0.38, 0.06);
  kit.limb(tree, 0xcfa468, [0, y, 0], [0, y + 0.006, 0], 0.24);
  kit.limb(tree, 0xe2bd85, [0, y, 0], [0, y + 0.012, 0], 0.19);
  const moss: Point[] = [
    [0.36, 0.05, 0.32],
    [-0.4, 0.02, 0.28],
  ];
  for (const at of moss) ball(kit.c, tree, 0x6d9647, at, 0.18, 0.1, 0.14);
  kit.merge(tree);
}
