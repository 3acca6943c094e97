// The toy train that drives in the game: an engine with a face, and a carriage for each crate.

import { type Group, type Object3D, TorusGeometry, Vector3 } from 'three';
import { ball, spanRod, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { makeUnpickable, SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { crate, MAKER_COLORS, MAKER_PALETTE, namedGroup, PURPLE, YELLOW } from '../../pieces';
import { type LoopPoint, TRAIN_LOOP_LENGTH, trainLoopPoint } from './loop';

const { PI, sin } = Math;
const { cream, slate, brass } = MAKER_PALETTE;

const WHEEL = 0x536675;
const GLASS = 0xa6d7de;
const INK = 0x3e505b;
/** The height of a vehicle's middle over the board: its wheels stand on the rails. */
export const TRAIN_HEIGHT = 0.466;
const AXLE_Y = -0.036;
/** Distances from a vehicle's middle: to its bogies, and to where it is coupled at its back and its front. */
const BOGIES = [-0.2, 0.2];
const BACK = { engine: -0.34, carriage: -0.265 };
const FRONT = 0.265;
const COUPLING_Y = 0.14;
/** The size of a crate, and its height on the carriage's floor. */
const CRATE = { scale: 0.4, y: 0.07 };

const CHIMNEY = 0.25;
const STEAM = { rise: 0.42, drift: 0.2, size: 0.1, pace: 0.55 };
/** The least scale: a scale of 0 cannot be drawn. */
export const ALMOST_NOTHING = 0.001;

const UP = new Vector3(0, 1, 0);

interface Vehicle {
  body: Group;
  bogies: Group[];
}

export interface TrainRig {
  vehicles: Group[];
  couplings: Object3D[];
  /** Sets the engine alone to a distance along the loop. */
  driveEngine(distance: number): void;
  /** Drives the whole train once round. */
  perform(progress: number): void;
  /** Lets steam rise from the chimney; the time is in seconds. */
  steam(elapsed: number): void;
}

/** `loads` has the number of the crate in each carriage, or -1. If it is empty, there is only the engine. */
export function buildTrain(kit: MeshKit, board: Object3D, loads: readonly number[] = []): TrainRig {
  const engine = vehicle(kit, board, 'train-engine', PURPLE, 0.68);
  dressEngine(kit, engine.body);
  const carriages = loads.map((load, i) => {
    const carriage = vehicle(kit, board, `train-carriage-${i}`, MAKER_COLORS[i], 0.5);
    hold(kit, carriage.body, i, load);
    return carriage;
  });
  const train = [engine, ...carriages];
  const couplings = loads.map(() => {
    const rod = kit.cylinder(board, slate, 0, 0, 0, 0.027, 0.027, 1);
    rod.name = 'train-coupling';
    return withoutShadows(rod);
  });
  const perform = (progress: number) => {
    train.forEach((each, i) => {
      place(each, progress * TRAIN_LOOP_LENGTH - i);
    });
    couplings.forEach((rod, i) => {
      const back = i ? BACK.carriage : BACK.engine;
      spanRod(rod, endOf(train[i], back), endOf(train[i + 1], FRONT));
    });
  };
  perform(0);
  const vehicles = train.map(({ body }) => body);
  return {
    vehicles,
    couplings,
    perform,
    driveEngine: distance => place(engine, distance),
    steam: steam(kit, engine.body),
  };
}

const along = ({ x, z }: LoopPoint) => new Vector3(x, 0, z);

/** Sets a vehicle to a distance along the loop. Each bogie turns with the track below it. */
function place({ body, bogies }: Vehicle, distance: number): void {
  const middle = trainLoopPoint(distance);
  body.position.copy(along(middle)).setY(TRAIN_HEIGHT);
  body.rotation.y = middle.heading;
  bogies.forEach((bogie, i) => {
    const point = trainLoopPoint(distance + BOGIES[i]);
    bogie.position.copy(along(point).sub(along(middle)).applyAxisAngle(UP, -middle.heading)).setY(AXLE_Y);
    bogie.rotation.y = point.heading - middle.heading;
  });
}

const endOf = ({ body }: Vehicle, x: number): Vector3 =>
  new Vector3(x, COUPLING_Y, 0).applyAxisAngle(UP, body.rotation.y).add(body.position);

function vehicle(kit: MeshKit, board: Object3D, name: string, colour: number, length: number): Vehicle {
  const body = namedGroup(kit, board, name);
  kit.box(body, colour, 0, 0.14, 0, length, 0.18, 0.38, 0.05);
  kit.box(body, cream, 0, 0.14, 0, length + 0.02, 0.045, 0.4, 0.02);
  const bogies = BOGIES.map(() => {
    const bogie = namedGroup(kit, body, 'train-bogie');
    kit.box(bogie, slate, 0, 0, 0, 0.06, 0.06, 0.42, 0.02);
    for (const side of SIDES) {
      kit.cylinder(bogie, WHEEL, 0, 0, 0.21 * side, 0.1, 0.1, 0.055).rotation.x = PI / 2;
      kit.cylinder(bogie, brass, 0, 0, 0.235 * side, 0.045, 0.045, 0.03).rotation.x = PI / 2;
    }
    return withoutShadows(bogie);
  });
  return { body, bogies };
}

function dressEngine(kit: MeshKit, engine: Object3D): void {
  const lying = (colour: number, x: number, radius: number, length: number) => {
    kit.cylinder(engine, colour, x, 0.29, 0, radius, radius, length).rotation.z = PI / 2;
  };
  lying(PURPLE, 0.13, 0.17, 0.4);
  for (const x of [0.02, 0.2]) lying(brass, x, 0.176, 0.035);
  lying(cream, 0.33, 0.15, 0.04);
  for (const side of SIDES) {
    ball(kit, engine, INK, [0.355, 0.33, 0.065 * side], 0.02, 0.038, 0.03);
    ball(kit, engine, 0xf2a59b, [0.35, 0.265, 0.1 * side], 0.012, 0.022, 0.026);
  }
  const smile = kit.mesh(engine, INK, new TorusGeometry(0.05, 0.012, 5, 10, PI), 0.355, 0.275, 0);
  smile.rotation.set(PI, PI / 2, 0, 'YXZ');
  kit.box(engine, PURPLE, -0.22, 0.44, 0, 0.25, 0.42, 0.4, 0.05);
  for (const side of SIDES) {
    kit.box(engine, cream, -0.22, 0.5, 0.2 * side, 0.17, 0.18, 0.02, 0.008);
    kit.box(engine, GLASS, -0.22, 0.5, 0.207 * side, 0.12, 0.13, 0.02, 0.008);
  }
  kit.box(engine, YELLOW, -0.22, 0.67, 0, 0.35, 0.08, 0.5, 0.04);
  const chimney = kit.group(engine, CHIMNEY, 0.4, 0);
  turned(
    kit,
    chimney,
    YELLOW,
    [
      [0.05, 0],
      [0.05, 0.1],
      [0.09, 0.19],
      [0.095, 0.22],
      [0.06, 0.22],
      [0.03, 0.12],
    ],
    14,
  );
  ball(kit, engine, brass, [0.08, 0.47, 0], 0.055, 0.05, 0.055);
}

/** The puffs of steam, which hide no carriage from a finger. With calm motion there are none. */
function steam(kit: MeshKit, engine: Object3D): TrainRig['steam'] {
  const { rise, drift, size, pace } = STEAM;
  const puffs = [0, 1, 2].map(() => {
    const puff = ball(kit, engine, 0xfdf9f0, [CHIMNEY, 0.5, 0], ALMOST_NOTHING);
    puff.visible = false;
    return makeUnpickable(withoutShadows(puff));
  });
  return elapsed => {
    puffs.forEach((puff, i) => {
      const age = (pace * elapsed + i / puffs.length) % 1;
      puff.visible = true;
      puff.position.set(CHIMNEY - drift * age, 0.6 + rise * age, 0);
      puff.scale.setScalar(size * sin(PI * age) * (0.5 + age) + ALMOST_NOTHING);
    });
  };
}

/** The place for a crate in a carriage. The dots on its sides are those of its crate. */
function hold(kit: MeshKit, carriage: Object3D, i: number, load: number): void {
  const colour = MAKER_COLORS[i];
  for (const side of SIDES) {
    kit.box(carriage, colour, 0, 0.29, 0.2 * side, 0.53, 0.15, 0.04, 0.015);
    for (let dot = 0; dot <= i; dot++)
      ball(kit, carriage, cream, [0.12 * (dot - i / 2), 0.29, 0.222 * side], 0.035, 0.035, 0.01);
  }
  const room = namedGroup(kit, carriage, `train-hold-${i}`);
  room.position.y = 0.3;
  if (load >= 0) {
    const box = crate(kit, room, load, MAKER_COLORS[load]);
    box.name = `train-loaded-crate-${i}`;
    box.scale.setScalar(CRATE.scale);
    box.position.y = CRATE.y;
  }
}
