// The robot on its way over the board to the parcel that it fetches: how it stands, walks and waves.

import { type Group, type Object3D, Vector3 } from 'three';
import { ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { crate, YELLOW } from '../../pieces';
import type { MakerState } from '../../rules/state';
import { type Cell, ROBOT, robotRoute } from './round';
import { ROBOT_EYES, workpiece as robot } from './workpiece';

const { abs, atan2, cos, floor, min, PI, sin } = Math;

/** The distance from one tile to the next. */
export const TILE_STEP = 1.05;
const SCALE = 0.5;
/** Heights: of the tiles over the board, and of the robot's middle over the tiles. */
const GROUND = 0.26;
const LEGS = 0.705;
const PARCEL = { index: 2, scale: 0.3 };
/** Where the parcel is: on the last tile, then on the robot's tray (in the robot's frame), and at last beside the tile. */
const WAITING = new Vector3(TILE_STEP, 0.385, -TILE_STEP);
const CARRIED = new Vector3(0, -0.45, 0.65);
const DELIVERED = new Vector3(1.58, 0.305, -0.8);

const WALK = { ms: 550, hop: 0.04 };
const STEP = { hop: 0.05, swing: 0.3 };
const STROLL = 0.2;
/** After this part of the show the robot sets down its parcel and turns to the child. */
const ARRIVED = 0.85;
/** How far before the parcel the robot begins to lift it, in tiles, and how high that goes over the tray's edge. */
const LIFTS = { before: 1, hop: 0.5 };

const BLINK = { every: 3.7, shut: 0.14 };

const facing = ([x, y]: Cell, [nextX, nextY]: Cell): number => atan2(nextX - x, nextY - y);

export class Courier {
  readonly figure: Group;
  private readonly arms: Object3D[];
  private readonly eyes: Object3D;
  private readonly parcel: Object3D;
  private readonly route: Cell[];
  private readonly heading: number;
  private readonly arrived: boolean;

  /** The board leans towards the child; the robot stands upright. */
  constructor(
    kit: MeshKit,
    board: Object3D,
    state: MakerState,
    private readonly lean: number,
  ) {
    const { route } = robotRoute(state.cells);
    this.route = route;
    this.arrived = state.phase > ROBOT.program;
    this.heading = this.arrived || route.length < 2 ? 0 : facing(route.at(-2)!, route.at(-1)!);
    this.figure = kit.group(board);
    this.figure.name = 'delivery-robot';
    this.figure.scale.setScalar(SCALE);
    this.arms = robot(kit, this.figure, state);
    this.arms.forEach((arm, i) => {
      arm.name = `robot-arm-${i}`;
    });
    this.eyes = this.figure.getObjectByName(ROBOT_EYES)!;
    this.parcel = crate(kit, board, PARCEL.index, YELLOW);
    this.parcel.name = 'robot-delivery-parcel';
    this.parcel.scale.setScalar(PARCEL.scale);
    this.stand(route.at(-1)!, this.heading);
    if (state.done) this.wave(1);
  }

  /** How long the robot takes to walk its whole program, in ms. */
  get walkingTime(): number {
    return WALK.ms * (this.route.length - 1);
  }

  /** The robot walks its whole program; `part` goes from 0 to 1. */
  walk(part: number): void {
    const { route, heading } = this;
    const way = part * (route.length - 1);
    const leg = min(route.length - 2, floor(way));
    const [from, to] = route.slice(leg);
    this.stand(
      between(from, to, ease(way - leg)),
      part < 1 ? facing(from, to) : heading,
      WALK.hop * abs(sin(PI * way)),
    );
  }

  /** The robot takes one step to where its program ends now; after "undo" that is a step back. */
  step(from: Cell, part: number): void {
    this.stand(between(from, this.route.at(-1)!, ease(part)), this.heading, STEP.hop * sin(PI * part));
    this.swing(arm => STEP.swing * sin(4 * PI * part + arm * PI) * (1 - part));
  }

  /** The robot walks the last steps of its way, takes the parcel, sets it down beside itself and turns to the child. */
  deliver(part: number, steps = this.route.length - 1): void {
    if (steps === 0) return;
    const cells = this.route.slice(-1 - steps);
    const way = min(1, part / ARRIVED) * steps;
    const leg = min(steps - 1, floor(way));
    const [from, to] = cells.slice(leg);
    const isDown = ease((part - ARRIVED) / (1 - ARRIVED));
    const isUp = ease(1 - (steps - way) / LIFTS.before);
    this.stand(between(from, to, way - leg), facing(from, to) * (1 - isDown), 0, isUp, isDown);
    this.swing(arm => STROLL * sin(24 * part + arm) * (1 - isDown));
  }

  wave(part: number): void {
    const raised = 2.2 * sin((PI * part) / 2) + 0.2 * sin(6 * PI * part);
    this.swing(arm => (arm ? raised : -0.15 * sin(PI * part)));
  }

  /** The robot blinks now and then; the time is in seconds. */
  blink(elapsed: number): void {
    const { every, shut } = BLINK;
    this.eyes.scale.y = elapsed % every < shut ? 0.1 : 1;
  }

  private swing(angle: (arm: number) => number): void {
    this.arms.forEach((arm, i) => {
      arm.rotation.z = angle(i);
    });
  }

  private stand([x, y]: Cell, heading: number, hop = 0, isUp = 0, isDown = Number(this.arrived)): void {
    const { figure, parcel, lean } = this;
    const height = LEGS + hop;
    figure.position.set(
      (x - 1) * TILE_STEP,
      GROUND + height * cos(lean),
      (y - 1) * TILE_STEP - height * sin(lean),
    );
    figure.rotation.set(-lean, heading, 0);
    figure.updateMatrix();
    const tray = CARRIED.clone().applyMatrix4(figure.matrix);
    parcel.position.copy(WAITING).lerp(tray, isUp).lerp(DELIVERED, isDown);
    parcel.position.y += LIFTS.hop * (sin(PI * isUp) + sin(PI * isDown));
    parcel.rotation.set(-lean * isUp * (1 - isDown), heading * isUp, 0);
  }
}

const between = ([x, y]: Cell, [nextX, nextY]: Cell, part: number): Cell => [
  x + (nextX - x) * part,
  y + (nextY - y) * part,
];
