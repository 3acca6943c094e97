// The three turtles: they wait before the board and look round at the child, swim their way, and dance when they are
// home.

import type { Group, Mesh, Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, type Point } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { modulo } from '../../../world/kit/modulo';
import { TAU } from '../../../world/kit/shapes';
import { paddleFlippers, turtleModel } from '../models/creatures';
import { reefGroup } from '../models/shapes';
import { pointAlong, TURTLES, travelled, turtleRoute } from './routes';
import type { TidePhase, TideState } from './rules';

const { PI, abs, atan2, cos, floor, max, min, sin } = Math;

/** Each wears a flower of its own on its shell. */
const LOOKS = [
  { colour: 0x87bd9f, size: 0.7, flower: 0xf58f86 },
  { colour: 0x9ccbb0, size: 0.56, flower: 0xf9cf62 },
  { colour: 0xb3d2a0, size: 0.56, flower: 0xc9a4ea },
];
const FLOWER_SIZE = 1.55;
/** How far each turtle waits behind the start of its way, or the first one would hide the cell before it. */
const BACK = [0.65, 0.4, 0.15];
const TURN_SPEED = 7;
/** While the turtles wait, they take turns in looking round at the child. */
const GLANCE = { every: 3.2, lasts: 2.1 };
const RETURN_SECONDS = 1.1;
const CHEER = { seconds: 1, height: 0.45, hops: 2 };
const DANCE_SECONDS = 2.4;
const TO_CHILD = 0;

export class Turtles {
  readonly group: readonly Group[];
  private phase?: TidePhase;
  private since = 0;
  private cheeredAt = Number.NEGATIVE_INFINITY;
  private posedAt = 0;
  /** Where each turtle was when it turned back to the start. */
  private from: readonly Vector3[] = [];

  constructor(stage: ActivityStage) {
    this.group = LOOKS.map(({ colour, size, flower }) => {
      const turtle = turtleModel(stage, stage.root, colour);
      turtle.scale.setScalar(size);
      makeFlower(stage, turtle, flower);
      for (const flipper of turtle.userData.flippers as Mesh[]) flipper.castShadow = false;
      return turtle;
    });
  }

  cheer(age: number): void {
    this.cheeredAt = age;
  }

  pose(state: TideState, age: number): void {
    if (state.phase !== this.phase) {
      const returning = this.phase !== undefined && state.phase === 'build';
      this.from = returning ? this.group.map(({ position }) => position.clone()) : [];
      if (this.phase === 'swim' && state.phase === 'arrived') this.cheer(age);
      this.since = age;
    }
    const turn = this.phase ? min(1, TURN_SPEED * (age - this.posedAt)) : 1;
    this.phase = state.phase;
    this.posedAt = age;
    for (const index of TURTLES) {
      const turtle = this.group[index];
      const heading = this.place(turtle, state, index, age);
      turtle.rotation.y += (modulo(heading - turtle.rotation.y + PI, TAU) - PI) * turn;
      paddleFlippers(turtle, age, 1.9 * index, state.phase === 'swim' ? 2.4 : 1);
    }
  }

  /** Puts a turtle where it belongs, and returns the heading that it turns to. */
  private place(turtle: Group, state: TideState, index: number, age: number): number {
    const route = turtleRoute(state.round, index);
    const swum = travelled(state, index);
    const distance = swum - BACK[index] * max(0, 1 - swum);
    const here = pointAlong(route, distance);
    const ahead = pointAlong(route, distance + 0.1);
    turtle.position.set(here.x, 0.36 + 0.02 * index, here.z);
    const since = age - this.since;
    const from = this.from[index];
    if (from && since < RETURN_SECONDS) {
      const part = since / RETURN_SECONDS;
      const { x, z } = turtle.position;
      turtle.position.lerpVectors(from, turtle.position, ease(part)).y += 0.8 * sin(PI * part);
      return atan2(x - from.x, z - from.z);
    }
    const cheering = (age - this.cheeredAt) / CHEER.seconds;
    if (cheering < 1)
      turtle.position.y += CHEER.height * abs(sin(CHEER.hops * PI * cheering)) * (1 - cheering);
    if (state.phase === 'arrived' && since < DANCE_SECONDS) return (TAU * 1.5 * since) / DANCE_SECONDS;
    const turns = age / GLANCE.every;
    const glances = floor(turns) % TURTLES.length === index && (turns % 1) * GLANCE.every < GLANCE.lasts;
    const looksRound = state.phase === 'build' ? glances || cheering < 1.5 : state.phase !== 'swim';
    return looksRound ? TO_CHILD : atan2(ahead.x - here.x, ahead.z - here.z);
  }
}

function makeFlower(stage: ActivityStage, turtle: Object3D, colour: number): void {
  const flower = reefGroup(turtle, 0, 0.6, -0.06);
  flower.scale.setScalar(FLOWER_SIZE);
  for (let petal = 0; petal < 5; petal++) {
    const angle = (petal * TAU) / 5;
    const at: Point = [0.15 * sin(angle), 0.02, 0.15 * cos(angle)];
    ball(stage, flower, colour, at, 0.12, 0.05, 0.12, { far: true });
  }
  ball(stage, flower, 0xfff6dc, [0, 0.05, 0], 0.09, 0.07, 0.09, { far: true });
  const { head, flippers } = turtle.userData;
  mergeStaticMeshes(stage, turtle, [head, ...flippers]);
}
