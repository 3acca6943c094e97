// The ferry's river: friends on a jetty, the raft beside it, and the way around the reeds to the far jetty.

import { type Group, type Object3D, Vector3 } from 'three';
import { applyPose, type ObjectPose } from '../../../../../activities/kits/carry';
import { clamp01 } from '../../../../../world/kit/easing';
import type { JungleKit } from '../../environment';
import { Friend, standing } from './friends';
import { Raft } from './raft';
import { BRANCHES, blockedRoute, type FerryState, FRIENDS, HOP_SECONDS, isSleepy } from './rules';
import { BELL_PILE, JETTY_TOP, jetties, layLog, makeBell, makeLog, makeSign, Reeds, STEP } from './shore';

const { PI, abs, atan2, exp, sin } = Math;

const WAITING = [
  [-3.65, 0, 2.5],
  [-2.55, 0, 2.5],
  [-3.65, STEP.height, STEP.z],
  [-2.55, STEP.height, STEP.z],
].map(([x, y, z]) => new Vector3(x, JETTY_TOP + y, z));
const LANDING = { apart: 1.1, z: -10.05 };
const SCALE = { waiting: 0.82, aboard: 0.84 };
const HOP = 0.14;
const SWING = { seconds: 1.6, turn: 0.7, speed: 11 };

/** What the child touches now. */
interface FerryTouch {
  carried?: Object3D;
  /** The friend that a tap has chosen. */
  chosen?: Object3D;
  /** How far the tiller is pushed aside, from -1 to 1; nothing while nobody holds it. */
  slide?: number;
  /** When the bell was rung, in seconds of play. */
  rung: number;
}

export class FerryDiorama {
  readonly raft: Raft;
  readonly friends: readonly Friend[];
  readonly signs: readonly Group[];
  readonly bell: Group;
  readonly again: Group;
  private readonly clapper: Group;
  private readonly log: Group;
  private readonly reeds: Reeds;

  constructor(root: Object3D, kit: JungleKit) {
    jetties(root, kit);
    this.reeds = new Reeds(root, kit);
    this.raft = new Raft(root, kit);
    this.friends = FRIENDS.map(friend => new Friend(root, kit, friend));
    this.signs = BRANCHES.map(branch => makeSign(root, kit, 2 * branch - 1));
    this.log = makeLog(root, kit);
    const { stand, bell } = makeBell(root, kit);
    this.bell = stand;
    this.clapper = bell;
    this.again = kit.replay();
    this.again.position.set(...BELL_PILE);
    root.add(this.again);
  }

  draw(state: FerryState, age: number, touch: FerryTouch): void {
    const { round, route, phase } = state;
    this.raft.draw(state, age, touch.slide);
    this.reeds.draw(this.raft.group, age);
    layLog(this.log, blockedRoute(round));
    for (const friend of FRIENDS) {
      const { monkey } = this.friends[friend];
      const sleepy = isSleepy(friend, round);
      this.friends[friend].live(sleepy, sleepy && monkey !== touch.carried, age);
      applyPose(monkey, this.placeOf(friend, state, age, monkey === touch.chosen));
    }
    this.signs.forEach((sign, branch) => {
      sign.scale.setScalar(branch === route ? 1.3 : 1);
      sign.rotation.z = branch === route ? 0.06 * sin(3 * age) : 0;
    });
    const since = age - touch.rung;
    const fading = since < SWING.seconds ? exp(-2.2 * since) : 0;
    this.clapper.rotation.x = SWING.turn * fading * sin(SWING.speed * since);
    this.bell.visible = phase !== 'done';
    this.again.visible = phase === 'done';
  }

  private placeOf(friend: number, state: FerryState, age: number, chosen: boolean): ObjectPose {
    const seat = state.seats.indexOf(friend);
    if (seat < 0) {
      const place = WAITING[friend].clone();
      if (chosen) place.y += 0.16 * abs(sin(4 * age));
      return standing(place, SCALE.waiting);
    }
    const aboard = this.raft.seatPlace(seat);
    const toChild = this.raft.group.rotation.y + PI;
    const ashore = clamp01(state.elapsed / HOP_SECONDS - seat);
    if (ashore === 0) return standing(aboard, SCALE.aboard, toChild);
    const goal = new Vector3((1 - seat) * LANDING.apart, JETTY_TOP, LANDING.z);
    const way = goal.clone().sub(aboard);
    const place = aboard.lerp(goal, ashore);
    place.y += ashore < 1 ? HOP * sin(PI * ashore) : 0.2 * abs(sin(5 * age + seat));
    return standing(place, SCALE.aboard, ashore < 1 ? atan2(way.x, way.z) : 0);
  }
}
