// The board of the tideways with everything around it: sockets and pieces, the logs and their basket, the two seats
// with new pieces, the signs, the water's foam and the turtles.

import { type Group, InstancedMesh, Matrix4, type Mesh, type Object3D, SphereGeometry } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround, mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import type { Point } from '../../../world/kit/drawn';
import { allNamed } from '../../../world/kit/objectsNamed';
import { pathLength } from '../../../world/kit/paths';
import { TAU, withoutShadows } from '../../../world/kit/shapes';
import { againClam, clamShell, undoClam } from '../models/clams';
import { arrowMarker, wovenBasket } from '../models/props';
import { reefGroup } from '../models/shapes';
import { channelPiece, makeLog, makeRoute, makeSocket, waterMaterial } from './channels';
import { CHANNEL_KINDS, type ChannelKind, TIDE_PATHS, tidePlan } from './plan';
import { cellPosition, pointAlong, waterPath } from './routes';
import { LOGS, logCell, type TideState, type TideThing } from './rules';
import { Turtles } from './turtles';

const { PI, min, sin } = Math;

const CELLS = [0, 1, 2, 3, 4, 5, 6, 7, 8] as const;
const LOG_HEIGHT = 0.24;
const BASKET: Point = [-4, 0.1, 0];
const UNDO: Point = [4, 0.1, 0];
const RELEASE: Point = [0, 0.1, 7.6];
const SUPPLIES: Readonly<Record<ChannelKind, Point>> = { straight: [-3.2, 0.3, 4.1], bend: [3.2, 0.3, 4.1] };
const TURN_SPEED = 14;
const FOAM_BITS = 10;
const FOAM_HEIGHT = 0.15;

type Pieces = Readonly<Record<ChannelKind, Group>>;

export class TideDiorama {
  readonly sockets: readonly Group[];
  readonly supplies: Pieces;
  readonly logs: readonly Group[];
  readonly basket: Group;
  readonly release: Group;
  readonly undo: Group;
  readonly again: Group;
  private readonly tiles: readonly Pieces[];
  /** How far the piece on each cell has turned, in radians. */
  private readonly turns = new Map<number, number>();
  private readonly routes: readonly Group[];
  private readonly caught: readonly Group[];
  private readonly foam: InstancedMesh;
  readonly turtles: Turtles;
  private drawnAt = 0;

  constructor(readonly stage: ActivityStage) {
    const { root } = stage;
    const models = { straight: channelPiece(stage, 'straight'), bend: channelPiece(stage, 'bend') };
    const pieces = (parent: Object3D): Pieces => {
      const copies = { straight: models.straight.clone(), bend: models.bend.clone() };
      parent.add(copies.straight, copies.bend);
      return copies;
    };
    this.sockets = CELLS.map(cell => makeSocket(stage, root, cell));
    this.tiles = CELLS.map(cell => {
      const { x, z } = cellPosition(cell);
      const tile = reefGroup(root, x, 0.05, z);
      const laid = pieces(tile);
      withoutShadows(tile);
      return laid;
    });
    const seats = reefGroup(root);
    for (const kind of CHANNEL_KINDS) makeSeat(stage, seats, SUPPLIES[kind], 1).name = 'current-supply-seat';
    for (const place of [BASKET, UNDO, RELEASE]) makeSeat(stage, seats, place, 0.85);
    this.supplies = pieces(root);
    for (const kind of CHANNEL_KINDS) this.supplies[kind].position.set(...SUPPLIES[kind]);
    this.basket = wovenBasket(stage, root);
    this.basket.position.set(...BASKET);
    this.caught = LOGS.map(log => makeCaughtLog(stage, this.basket, log));
    this.logs = LOGS.map(() => makeLog(stage, root));
    this.release = makeRelease(stage);
    this.undo = undoClam(stage, root);
    this.undo.position.set(...UNDO);
    this.again = againClam(stage, root);
    this.again.position.set(...RELEASE);
    const { basket, undo, release, again, supplies } = this;
    const props = [basket, undo, release, again, supplies.straight, supplies.bend, ...seats.children];
    this.routes = TIDE_PATHS.map((_, path) => makeRoute(stage, path, props));
    mergeAround(stage, seats, allNamed(seats));
    this.foam = makeFoam(stage);
    this.turtles = new Turtles(stage);
  }

  /** The model that shows a thing where it was brought: the log in the basket, or the piece in its socket. */
  brought(thing: TideThing, { pieces }: TideState): Object3D | undefined {
    if (thing[0] === 'debris') return this.caught[thing[1]];
    const laid = pieces[pieces.length - 1];
    return this.tiles[laid.cell][laid.kind];
  }

  /** A log or a piece that a tap has `chosen` hovers. */
  draw(state: TideState, flowing: number, age: number, chosen?: Object3D): void {
    const { phase, pieces, round } = state;
    const step = age - this.drawnAt;
    this.drawnAt = age;
    this.release.visible = phase !== 'arrived';
    this.again.visible = phase === 'arrived';
    this.undo.visible = pieces.length > 0;
    this.routes.forEach((route, path) => {
      route.visible = path === round % TIDE_PATHS.length;
    });
    const plan = tidePlan(round).map(({ cell }) => cell);
    for (const cell of CELLS) {
      this.sockets[cell].visible = plan.includes(cell);
      this.drawPiece(state, cell, plan.slice(0, flowing).includes(cell), step);
    }
    const hover = 0.3 + 0.06 * sin(4 * age);
    for (const log of LOGS) this.drawLog(state, log, this.logs[log] === chosen ? hover : 0);
    for (const kind of CHANNEL_KINDS) {
      const supply = this.supplies[kind];
      supply.position.y = SUPPLIES[kind][1] + (supply === chosen ? hover : 0);
    }
    this.drawFoam(round, flowing, age);
    this.turtles.pose(state, age);
  }

  private drawPiece({ pieces }: TideState, cell: number, flowing: boolean, step: number): void {
    const laid = pieces.find(piece => piece.cell === cell);
    for (const kind of CHANNEL_KINDS) this.tiles[cell][kind].visible = laid?.kind === kind;
    if (!laid) {
      this.turns.delete(cell);
      return;
    }
    const goal = (-laid.rotation * PI) / 2;
    const turn = this.turns.get(cell) ?? goal;
    const left = (((goal - turn) % TAU) + 1.5 * TAU) % TAU;
    const turned = turn + (left - PI) * min(1, TURN_SPEED * step);
    this.turns.set(cell, turned);
    const tile = this.tiles[cell][laid.kind];
    tile.rotation.y = turned;
    (tile.children[0] as Mesh).material = waterMaterial(this.stage, flowing);
  }

  private drawLog(state: TideState, index: number, hover: number): void {
    const log = this.logs[index];
    log.visible = state.debris.includes(index);
    this.caught[index].visible = !log.visible;
    const { x, z } = cellPosition(logCell(state, index));
    log.position.set(x, LOG_HEIGHT + hover, z);
  }

  private drawFoam(round: number, flowing: number, age: number): void {
    const path = waterPath(round, flowing);
    const length = pathLength(path);
    this.foam.visible = length > 0;
    if (!this.foam.visible) return;
    const place = new Matrix4();
    for (let bit = 0; bit < FOAM_BITS; bit++) {
      const { x, z } = pointAlong(path, (1.1 * age + (bit * length) / FOAM_BITS) % length);
      this.foam.setMatrixAt(bit, place.makeTranslation(x + 0.08 * sin(3 * age + bit), FOAM_HEIGHT, z));
    }
    this.foam.instanceMatrix.needsUpdate = true;
  }
}

/** A round of bright sand, on which a thing stands that can be touched. */
function makeSeat(stage: ActivityStage, parent: Object3D, [x, y, z]: Point, radius: number): Group {
  const seat = reefGroup(parent, x, y, z);
  stage.cylinder(seat, 0xa98f6d, 0, -0.2, 0, radius, radius + 0.08, 0.24);
  stage.cylinder(seat, 0xeedfb4, 0, -0.06, 0, radius - 0.05, radius, 0.08);
  return withoutShadows(seat);
}

function makeFoam(stage: ActivityStage): InstancedMesh {
  const shape = new SphereGeometry(0.09, 9, 6).scale(1, 0.35, 1);
  const foam = new InstancedMesh(shape, stage.material(0xf4fffb), FOAM_BITS);
  foam.name = 'flowing-foam';
  foam.frustumCulled = false;
  stage.root.add(foam);
  return foam;
}

function makeRelease(stage: ActivityStage): Group {
  const { root, lid } = clamShell(stage, stage.root, 0xe0c58b);
  root.position.set(...RELEASE);
  lid.rotation.x = -1.35;
  const arrow = arrowMarker(stage, root, 0x598a82);
  arrow.position.set(0, 0.45, 0.05);
  arrow.rotation.x = 0.9;
  arrow.scale.setScalar(1.2);
  // A shield behind it, since the arrow is as green as the shell's inside.
  stage.cylinder(arrow, 0xe8604f, 0, -0.09, -0.13, 0.5, 0.5, 0.05);
  stage.cylinder(arrow, 0xfff6df, 0, -0.06, -0.13, 0.42, 0.42, 0.05);
  mergeStaticMeshes(stage, arrow);
  return root;
}

/** A log as a thin stick: both lie crosswise on the basket, thick ends to the back. */
function makeCaughtLog(stage: ActivityStage, basket: Group, log: number): Group {
  const caught = withoutShadows(makeLog(stage, basket));
  caught.position.set(0, 0.98 + 0.1 * log, 0.05);
  caught.rotation.set(0, -0.65 - 1.94 * log, 0.08);
  caught.scale.set(1.3, 0.45, 0.45);
  return caught;
}
