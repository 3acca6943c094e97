// The three turtles: they queue before the board, swim their way, and turn round for joy when they are home.

import type { Group, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { clamp01, ease } from '../../../world/kit/easing';
import { TAU } from '../../../world/kit/shapes';
import { paddleFlippers, turtleModel } from '../models/creatures';
import { headingBetween, pointAlong, TURTLES, travelled, turtleRoute } from './routes';
import type { TidePhase, TideState } from './rules';

const { PI, abs, atan2, sin } = Math;

const LOOKS = [
  { colour: 0x87bd9f, size: 0.7 },
  { colour: 0x9ccbb0, size: 0.56 },
  { colour: 0xb3d2a0, size: 0.56 },
];
/** How far before and behind itself a turtle looks for its heading, so that it rounds the corners. */
const CORNER = 0.3;
const HOME_SECONDS = 1.1;
const JOY_SECONDS = 1.4;

export class Turtles {
  private readonly group: readonly Group[];
  private lastPhase?: TidePhase;
  private phaseSince = -9;
  /** From where they swim back to the start. */
  private from: readonly Vector3[] = [];

  constructor(stage: ActivityStage) {
    this.group = LOOKS.map(({ colour, size }) => {
      const turtle = turtleModel(stage, stage.root, colour);
      turtle.scale.setScalar(size);
      return turtle;
    });
  }

  pose(state: TideState, age: number): void {
    if (state.phase !== this.lastPhase) {
      const returning = this.lastPhase !== undefined && state.phase === 'build';
      this.from = returning ? this.group.map(({ position }) => position.clone()) : [];
      this.lastPhase = state.phase;
      this.phaseSince = age;
    }
    for (const turtle of TURTLES) this.poseOne(state, turtle, age);
  }

  private poseOne(state: TideState, index: number, age: number): void {
    const turtle = this.group[index];
    const route = turtleRoute(state.round, index);
    const distance = travelled(state, index);
    const { x, z } = pointAlong(route, distance);
    const swimming = state.phase === 'swim';
    turtle.position.set(x, 0.36 + 0.02 * index, z);
    turtle.rotation.y = headingBetween(
      pointAlong(route, distance - CORNER),
      pointAlong(route, distance + CORNER),
    );
    const since = age - this.phaseSince;
    const from = this.from[index];
    if (from && since < HOME_SECONDS) this.swimBack(turtle, from, since / HOME_SECONDS);
    if (state.phase === 'arrived') this.rejoice(turtle, since - 0.15 * index);
    paddleFlippers(turtle, age, 1.9 * index, swimming ? 2.4 : 1);
  }

  /** In an arc over what the child has built, and round at the end to the way home. */
  private swimBack(turtle: Group, from: Vector3, part: number): void {
    const goal = turtle.position.clone();
    const back = atan2(goal.x - from.x, goal.z - from.z);
    turtle.position.lerpVectors(from, goal, ease(part)).y += 0.8 * sin(PI * part);
    const turn = ease((part - 0.7) / 0.3);
    turtle.rotation.y = back + (PI - abs(back)) * (back < 0 ? -1 : 1) * turn;
  }

  private rejoice(turtle: Group, since: number): void {
    const part = clamp01(since / JOY_SECONDS);
    turtle.position.y += 0.5 * abs(sin(2 * PI * part)) * (1 - part);
    turtle.rotation.y += (PI + TAU) * ease(part);
  }
}
