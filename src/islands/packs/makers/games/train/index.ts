// Turn the pieces of track until they make a loop, load the carriages, and send the train off. While the track is being
// turned, the engine drives on the plan: there it shows how far the track leads, and hides none of it.

import { Euler, type Object3D, Quaternion, Vector3 } from 'three';
import {
  applyCarryPose,
  applyPose,
  type ObjectPose,
  poseSnapshot,
} from '../../../../../activities/kits/carry';
import { ease } from '../../../../../world/kit/easing';
import { BENCH_Y } from '../../layout';
import { makerPiece } from '../../pieces';
import type { MakerAction } from '../../rules';
import { hillside } from '../../workbench/hillside';
import { firstChanged, settle } from '../../workbench/settle';
import { WORK_CREAM, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { layTrack, TRAIN_BOARD, trainBoard, trainGarden, trainPlan } from './board';
import { TRAIN_LOOP_LENGTH, trainLoopPoint, trainStopDistance } from './loop';
import { TRAIN, trainTrackTurns } from './round';
import { ALMOST_NOTHING, buildTrain, TRAIN_HEIGHT, type TrainRig } from './toyTrain';

const { abs, max, min, PI, sin } = Math;

const TILT = 0.4;

const SWING = { ms: 260, lift: 0.16 };
/** How long the engine drives for each unit of its way, in ms. */
const DRIVE_MS = 520;
const SHORTEST_DRIVE_MS = 450;
/** Once the loop is closed, the engine leaps onto the track and drives round; then carriages and garden appear. */
const FORMING = { ms: 3000, leapt: 0.2, home: 0.72, carriages: 0.74, apart: 0.08, each: 0.1 };
const LEAP = 0.6;
/** The height of the engine's middle over the plan. */
const ON_PLAN = 0.18;

const KNOB = 0x4c8a96;

const trainOf = ({ hero }: WorkBench): TrainRig => hero.userData.train;

function turnTrack(bench: WorkBench): void {
  const { kit, hero, state } = bench;
  state.cells.forEach((_, i) => {
    const track = hero.getObjectByName(`train-track-${i}`)!;
    kit.cylinder(track, KNOB, 0.37, 0.37, 0.14, 0.1, 0.12, 0.1).rotation.x = PI / 2;
    // The arrows on all pieces point the same way when the pieces lie right.
    const arrow = makerPiece(kit, track, 'arrow', trainTrackTurns()[i], WORK_CREAM);
    arrow.scale.setScalar(0.2);
    arrow.position.set(0.37, 0.36, 0.2);
    const action = { type: 'turn', i } as const;
    bench.addInput(`target-${i}`, track.parent!, action, { radius: 0.45, words: 'track' });
  });
  bench.addActionControl('play');
  const [engine] = trainOf(bench).vehicles;
  bench.addInput('engine', engine, { type: 'act' }, { radius: 0.45, words: 'check' });
}

function load(bench: WorkBench): void {
  const { aux } = bench.state;
  bench.addToolRack('crate', aux.length, { used: i => aux[i] >= 0 });
  const [engine, ...carriages] = trainOf(bench).vehicles;
  carriages.forEach((carriage, i) => {
    if (aux[i] < 0) bench.addPlace(i, carriage);
  });
  if (aux[0] < 0) {
    // The engine stands in front of the first carriage, so it also takes that one's crate. With another crate in hand, a
    // tap on the engine sends the train round.
    const takes = ({ i }: MakerAction) => (i === 0 ? 'right' : undefined);
    bench.addInput('creation', engine, { type: 'place', i: 0 }, { creation: true, works: () => true, takes });
  }
  bench.addActionControl('play');
}

/** Turns the piece of track that the last move has turned. */
function swing({ hero, state }: WorkBench, before: readonly number[]): (ms: number) => void {
  const track = hero.getObjectByName(`train-track-${firstChanged(state.cells, before)}`);
  if (!track) return () => {};
  const built = track.rotation.z;
  return ms => {
    const part = min(1, ms / SWING.ms);
    track.rotation.z = built - (PI / 2) * (1 - ease(part));
    track.position.z = SWING.lift * sin(PI * part);
  };
}

/**
 * Drives the engine on the plan to where the track breaks now. If that is still the same place, the engine only drives
 * there again when the child has pressed the button.
 */
function drive(bench: WorkBench, before: readonly number[]): MakerTransition {
  const { cells } = bench.state;
  const turn = swing(bench, before);
  const [left, to] = [before, cells].map(trainStopDistance);
  const isTurned = firstChanged(cells, before) >= 0;
  if (isTurned && left === to) return { duration: SWING.ms, play: part => turn(part * SWING.ms) };
  const from = left === to ? 0 : left;
  const duration = max(SHORTEST_DRIVE_MS, abs(to - from) * DRIVE_MS);
  const { driveEngine } = trainOf(bench);
  return {
    duration,
    play(part) {
      turn(part * duration);
      driveEngine(from + (to - from) * ease(part));
    },
  };
}

/** The middle of the plan. On wide screens it lies farther back than tools do, so that all of it is seen. */
const planSpot = ({ portrait, toolZ }: WorkBench['layout']) =>
  new Vector3(0, BENCH_Y + 0.02, portrait ? toolZ : toolZ - 0.25);

/** The pose of the engine at a distance along the plan's loop, in the frame of the board. */
function poseOnPlan({ root, layout }: WorkBench, engine: Object3D, distance: number): ObjectPose {
  const { x, z, heading } = trainLoopPoint(distance);
  const there = poseSnapshot(engine);
  applyCarryPose(engine, {
    position: root.localToWorld(planSpot(layout).add(new Vector3(x, ON_PLAN, z))),
    quaternion: new Quaternion().setFromEuler(new Euler(0, heading, 0)),
    scale: new Vector3(1, 1, 1),
  });
  const pose = poseSnapshot(engine);
  applyPose(engine, there);
  return pose;
}

function form(bench: WorkBench, before: readonly number[]): MakerTransition {
  const turn = swing(bench, before);
  const { driveEngine, vehicles, couplings } = trainOf(bench);
  const [engine] = vehicles;
  const from = poseOnPlan(bench, engine, trainStopDistance(before));
  const start = poseSnapshot(engine);
  const garden = bench.hero.getObjectByName('train-garden')!;
  const { ms, leapt, home, carriages, apart, each } = FORMING;
  return {
    duration: ms,
    play(part) {
      turn(part * ms);
      const up = ease(part / leapt);
      driveEngine(TRAIN_LOOP_LENGTH * ease((part - leapt) / (home - leapt)));
      if (up < 1) {
        engine.position.lerpVectors(from.position, start.position, up).y += LEAP * sin(PI * up);
        engine.quaternion.slerpQuaternions(from.quaternion, start.quaternion, up);
      }
      engine.scale.lerpVectors(from.scale, start.scale, up);
      vehicles.slice(1).forEach((carriage, i) => {
        const size = ease((part - carriages - apart * i) / each);
        carriage.scale.setScalar(max(ALMOST_NOTHING, size));
        // Before that there is nothing to couple.
        couplings[i].visible = size > 0.9;
      });
      garden.scale.setScalar(max(ALMOST_NOTHING, ease((part - home) / (1 - home))));
    },
  };
}

export const work: WorkPlan = {
  board(bench) {
    const { kit, root, hero, layout, state } = bench;
    const { phase, cells, aux, done } = state;
    trainBoard(kit, hero);
    hillside(bench, TRAIN_BOARD.width, TRAIN_BOARD.depth, TILT);
    layTrack(kit, hero, cells);
    // While the crates lie on the bench, there is no room for the plan.
    const plan = phase === TRAIN.load ? undefined : trainPlan(kit, root);
    plan?.position.copy(planSpot(layout));
    const yard = phase === TRAIN.track ? kit.group(plan!, 0, ON_PLAN - TRAIN_HEIGHT, 0) : hero;
    const train = buildTrain(kit, yard, phase === TRAIN.track ? [] : aux);
    hero.userData.train = train;
    const { perform, steam: idle, vehicles } = train;
    if (phase === TRAIN.track) {
      train.driveEngine(trainStopDistance(cells));
      return { idle };
    }
    bench.signs.push(...vehicles);
    trainGarden(kit, hero);
    if (aux[0] >= 0) bench.addCreation(vehicles[0], 0.7, phase === TRAIN.drive && !done ? 'go' : 'replay');
    return { perform, idle };
  },
  phases: [
    turnTrack,
    load,
    bench => bench.addActionControl('play', { words: 'go', also: trainOf(bench).vehicles }),
  ],
  transition(bench, { phase, cells, aux }) {
    const { state, hero } = bench;
    if (phase === TRAIN.track) return state.phase === TRAIN.track ? drive(bench, cells) : form(bench, cells);
    const loaded = firstChanged(state.aux, aux);
    return settle(hero.getObjectByName(`train-loaded-crate-${loaded}`), 'y', 0.5);
  },
};
