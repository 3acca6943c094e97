// The coral nursery: three sand beds with their litter, corals and residents, and the ledge with pots, basket and
// food.

import { Group, type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import type { ObjectPose } from '../../../activities/kits/carry';
import { mergeAround, mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, type Point, plank, turned } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { SIDES } from '../../../world/kit/shapes';
import { againClam, clamShell } from '../models/clams';
import { seaCreature } from '../models/creatures';
import { coralSprig, wovenBasket } from '../models/props';
import { reefGroup } from '../models/shapes';
import { starfish } from '../reef/growths';
import { clearSeabedAround } from '../reef/seabed';
import { ARRIVAL_SECONDS, BEDS, type CoralState, residentOf } from './rules';

const { PI, cos, max, sin } = Math;

const BED_PLACES: readonly Point[] = [
  [-1.5, 0.05, 1.4],
  [1.5, 0.05, -0.8],
  [-1, 0.05, -3.4],
];
const LITTER_HEIGHT = 0.55;
const BASKET: Point = [-2.9, 0.1, -0.6];
const LEDGE = { y: 0.4, z: 4.2 };
const BOARDS = [0xd99a63, 0xe6ab72, 0xd4935c, 0xe0a46b];
/** The pose of litter in the basket, small enough for the basket's mouth. */
export const IN_THE_BASKET: ObjectPose = {
  position: new Vector3(-2.9, 1.05, -0.6),
  quaternion: new Quaternion(),
  scale: new Vector3(0.5, 0.5, 0.5),
};
/** From a bed to the pot or the food that is brought there. */
const BEFORE_BED = new Vector3(0, 0.5, 1.2);
const CRAB = 1;
/** Where a crab sits, in x and z from the middle of its bed. Right of the right-hand bed the food would hide it. */
const CRAB_SPOTS = [
  [1.35, 0.4],
  [-1.35, 1.1],
  [1.35, 0.4],
] as const;
const BOTTLES = [0xf2c14e, 0xe8806f, 0xb48ad0];

/** When things last happened on a bed, in seconds of play. */
export interface BedTimes {
  planted: number;
  fed: number;
  /** For how many seconds the resident has been arriving; below zero it has not set out. */
  arrival: number;
}

export class CoralDiorama {
  readonly beds: readonly Group[];
  readonly litter: readonly Group[];
  readonly pots: readonly Group[];
  readonly basket: Group;
  readonly food: Group;
  readonly again: Group;
  private readonly plants: readonly (readonly Object3D[])[];
  private readonly residents: readonly Group[];

  constructor(readonly stage: ActivityStage) {
    const { root } = stage;
    this.beds = BED_PLACES.map(place => makeBed(stage, place));
    this.plants = this.beds.map(bed =>
      BEDS.map(kind => {
        const plant = coralSprig(stage, bed, kind);
        plant.position.y = 0.4;
        return plant;
      }),
    );
    this.litter = BED_PLACES.map((place, bed) => makeLitter(stage, place, BOTTLES[bed]));
    this.residents = BEDS.map(() => {
      const group = reefGroup(root);
      for (const kind of BEDS) seaCreature(stage, group, kind).scale.setScalar(0.9);
      return group;
    });
    const ledge = makeLedge(stage);
    this.pots = BEDS.map(kind => makePot(stage, kind));
    this.basket = wovenBasket(stage, root);
    this.basket.position.set(...BASKET);
    this.food = makeFood(stage);
    this.again = againClam(stage, root);
    this.again.position.set(2.3, 0.44, LEDGE.z);
    const seabed = root.getObjectByName('nursery-sand-berms') as Mesh;
    const things = [...this.beds, ...this.litter, ...this.pots, this.basket, this.food, this.again, ledge];
    clearSeabedAround(seabed, things);
  }

  /** Where a pot or the food does its work at a bed. */
  workplace(bed: number): Vector3 {
    return new Vector3(...BED_PLACES[bed]).add(BEFORE_BED);
  }

  /** `flies` tells which litter is still on its way into the basket. */
  draw(state: CoralState, age: number, times: readonly BedTimes[], flies: (bed: number) => boolean): void {
    const done = state.phase === 'done';
    // The "again" clam would stand close before the pots and the food.
    for (const thing of [...this.pots, this.food]) thing.visible = !done;
    this.again.visible = done;
    for (const bed of BEDS) {
      this.litter[bed].visible = state.debris.includes(bed) || flies(bed);
      this.posePlants(state, bed, age, times[bed]);
      this.poseResident(state, bed, age, times[bed].arrival);
    }
  }

  private posePlants({ plants, fed }: CoralState, bed: number, age: number, times: BedTimes): void {
    const size = fed[bed]
      ? 0.6 + 0.5 * ease((age - times.fed) / 0.6)
      : 0.15 + 0.45 * ease((age - times.planted) / 0.5);
    this.plants[bed].forEach((plant, kind) => {
      plant.visible = plants[bed] === kind && age >= times.planted;
      plant.scale.setScalar(size);
    });
  }

  /** A crab walks in beside its bed, a fish and a seahorse come to hover above it. */
  private poseResident(state: CoralState, bed: number, age: number, arrival: number): void {
    const group = this.residents[bed];
    const kind = residentOf(state, bed);
    group.visible = state.fed[bed];
    group.children.forEach((creature, index) => {
      creature.visible = index === kind;
    });
    const [x, , z] = BED_PLACES[bed];
    const crab = kind === CRAB;
    const fromRight = bed === 1 && !crab;
    const away = (1 - max(0, arrival) / ARRIVAL_SECONDS) * (fromRight ? 6 : -6);
    const [aside, before] = crab ? CRAB_SPOTS[bed] : [0.2 * sin(0.6 * age + bed), -0.4];
    group.position.set(x + away + aside, crab ? 0.035 : 1.7 + 0.1 * bed, z + before);
    group.rotation.y = (fromRight ? PI : 0) + 0.15 * sin(0.5 * age + bed);
  }
}

function makeBed(stage: ActivityStage, place: Point): Group {
  const bed = reefGroup(stage.root, ...place);
  ball(stage, bed, 0xc9b184, [0, 0.02, 0], 1.05, 0.2, 0.82);
  ball(stage, bed, 0x59c4d6, [0, 0.1, 0], 0.88, 0.2, 0.68);
  ball(stage, bed, 0xe8d6a6, [0, 0.13, 0], 0.56, 0.2, 0.42);
  for (let pebble = 0; pebble < 14; pebble++) {
    const angle = 0.45 * pebble + 0.3;
    const size = 0.13 + 0.03 * (pebble % 3);
    const at: Point = [0.96 * cos(angle), 0.16, 0.75 * sin(angle)];
    ball(stage, bed, pebble % 2 ? 0xa9b7a6 : 0xd9c3a4, at, size, size * 0.7, size);
  }
  mergeStaticMeshes(stage, bed);
  return bed;
}

/** A slanting bottle, and a ring beside it. */
function makeLitter(stage: ActivityStage, [x, y, z]: Point, colour: number): Group {
  const litter = reefGroup(stage.root, x, y + LITTER_HEIGHT, z);
  const bottle = reefGroup(litter);
  bottle.rotation.z = 0.9;
  const glass: [number, number][] = [
    [0, -0.42],
    [0.2, -0.42],
    [0.23, -0.36],
    [0.23, 0.1],
    [0.19, 0.2],
    [0.09, 0.3],
    [0.085, 0.44],
    [0, 0.44],
  ];
  turned(stage, bottle, colour, glass, 18);
  stage.cylinder(bottle, 0xfff4dc, 0, -0.12, 0, 0.237, 0.237, 0.26);
  stage.cylinder(bottle, 0x4b6a86, 0, 0.48, 0, 0.11, 0.11, 0.12);
  stage.torus(litter, 0x5fb0a5, 0.34, -0.24, 0.18, 0.16, 0.04).rotation.x = PI / 2.2;
  mergeStaticMeshes(stage, litter);
  return litter;
}

function makeLedge(stage: ActivityStage): Group {
  const ledge = reefGroup(stage.root, 0, 0, LEDGE.z);
  stage.box(ledge, 0x9d6a48, 0, 0.12, 0, 6, 0.32, 1.8, 0.1);
  const top = reefGroup(ledge);
  top.name = 'nursery-supply-ledge';
  BOARDS.forEach((colour, k) => {
    const z = (k - (BOARDS.length - 1) / 2) * 0.48;
    plank(stage, top, colour, [0, 0.33, z], [6.12, 0.12, 0.46], 0.04);
  });
  plank(stage, top, 0xfff0d0, [0, 0.392, 0], [4.6, 0.012, 1.3], 0.005);
  plank(stage, top, 0x3fb0a8, [0, 0.396, 0], [4.42, 0.014, 1.12], 0.006);
  for (let k = 0; k < 13; k++) {
    const colour = [0xff8f7d, 0xfff0d0][k % 2];
    ball(stage, ledge, colour, [0.46 * (k - 6), 0.2, 0.97], 0.24, 0.27, 0.04, { far: true });
  }
  for (const side of SIDES) {
    starfish(stage, reefGroup(top, 2.68 * side, 0.38, 0.45), side < 0 ? 0xff7f5f : 0xffc23f);
    ball(stage, top, 0xfff6ea, [2.72 * side, 0.45, -0.45], 0.11);
    ball(stage, top, 0xf5c6d6, [2.5 * side, 0.43, -0.6], 0.08);
  }
  mergeAround(stage, ledge, [top]);
  return ledge;
}

const POT_COLOURS = [0xd98a72, 0x8d77b4, 0x4f998f];

function makePot(stage: ActivityStage, kind: number): Group {
  const pot = reefGroup(stage.root, (kind - 1) * 1.6, LEDGE.y, LEDGE.z);
  const wall: [number, number][] = [
    [0, 0],
    [0.26, 0],
    [0.36, 0.34],
    [0.41, 0.34],
    [0.41, 0.44],
    [0.33, 0.44],
    [0.31, 0.34],
    [0, 0.34],
  ];
  turned(stage, pot, POT_COLOURS[kind], wall, 22);
  ball(stage, pot, 0xe9d9ae, [0, 0.33, 0], 0.31, 0.07, 0.31);
  const sprig = coralSprig(stage, pot, kind);
  sprig.scale.setScalar(0.45);
  sprig.position.y = 0.36;
  mergeStaticMeshes(stage, pot);
  return pot;
}

function makeFood(stage: ActivityStage): Group {
  const food = new Group();
  food.position.set(2.9, 0.2, 1);
  stage.root.add(food);
  const { lid } = clamShell(stage, food, 0xe5d6a3);
  lid.rotation.x = -1;
  for (let pellet = 0; pellet < 5; pellet++) {
    const angle = 1.3 * pellet;
    ball(
      stage,
      food,
      pellet % 2 ? 0xf08f6c : 0xf6bd55,
      [0.24 * cos(angle), 0.28, 0.08 + 0.16 * sin(angle)],
      0.1,
    );
  }
  return food;
}
