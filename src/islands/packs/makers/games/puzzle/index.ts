// Turn the pieces and fit them into their outlines; then give the bird a wing.

import { type Object3D, Vector3 } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { TAU } from '../../../../../world/kit/shapes';
import { puzzleDirectionArrow } from '../../pieces';
import { firstChanged } from '../../workbench/settle';
import { WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { BIRD_FEATURES, birdWing } from './workpiece';

const { PI, round, sin } = Math;

const QUARTER = PI / 2;
const Z = 0.7;
const SIZE = { tall: 1.8, wide: 1.75 };
const TURN_MS = 260;
/** A piece swings into its place. One that need not turn takes less time (`straightMs`). */
const FIT = { ms: 600, straightMs: 300, lift: 0.12 };
const WIGGLE = 0.1;
/** The wings to choose from are smaller than on the bird. The chosen one flies there in the first part of the show. */
const CHOICE = { size: 0.6, shoulder: 0.3, flight: 0.3, radius: 0.55, room: 0.4 };
const FLAP = { show: 0.5, rest: 0.06, pace: 2 };

function fit(bench: WorkBench): void {
  const { kit, hero, state, layout } = bench;
  const { cells, aux } = state;
  bench.addToolRack('puzzlepart', cells.length, {
    scale: layout.portrait ? 0.88 : 1,
    used: i => cells[i] >= 0,
    decorate(piece, i) {
      piece.name = `loose-puzzle-piece-${i}`;
      piece.rotation.z = QUARTER * aux[i];
    },
  });
  cells.forEach((piece, i) => {
    if (piece >= 0) return;
    const socket = hero.getObjectByName(`puzzle-socket-${i}`)!;
    puzzleDirectionArrow(kit, socket, WORK_TRAY_COLOR).position.z = 0.08;
    bench.addPlace(i, socket);
  });
  bench.addActionControl('crank', { means: { type: 'turn' }, words: 'piece', toy: true });
}

function chooseWing(bench: WorkBench): void {
  for (const i of [0, 1, 2]) {
    const { radius, room } = CHOICE;
    const choice = bench.addTarget(i, choicePoint(i), { words: 'wing', radius, room });
    const wing = birdWing(bench.kit, choice, i);
    wing.scale.setScalar(CHOICE.size);
    wing.position.x = CHOICE.shoulder;
  }
}

const choicePoint = (wing: number): Point => [0.85 * (wing - 1), -1, 0.4];

/** The chosen wing flies to the bird, takes the place of the plain one, and flaps. In later shows it only flaps. */
function takeWing(kit: MeshKit, wing: Object3D, chosen: number): (progress: number) => void {
  const shoulder = wing.position.clone();
  const start = new Vector3(...choicePoint(chosen));
  start.x += CHOICE.shoulder;
  const plain = birdWing(kit, wing.parent!);
  plain.position.copy(shoulder);
  let isThere = false;
  return progress => {
    const there = isThere ? 1 : ease(progress / CHOICE.flight);
    isThere = there === 1;
    wing.position.lerpVectors(start, shoulder, there);
    wing.scale.setScalar(CHOICE.size + (1 - CHOICE.size) * there);
    wing.rotation.z = -FLAP.show * there * sin(2 * TAU * progress) ** 2;
    plain.visible = !isThere;
    if (!isThere) plain.scale.setScalar(1 - there);
  };
}

/** The loose piece turns by a quarter, as the crank does. */
function turn(piece: Object3D | undefined): MakerTransition | undefined {
  if (!piece) return;
  const to = piece.rotation.z;
  return {
    duration: TURN_MS,
    play(progress) {
      piece.rotation.z = to - QUARTER * (1 - ease(progress));
    },
  };
}

/**
 * A piece settles in its place, and turns there the shorter way round. After the last one the bird has `features`, which
 * show once the piece lies still.
 */
function swingIn(piece: Object3D, turns: number, features?: Object3D): MakerTransition {
  const { position, rotation } = piece;
  const to = rotation.z;
  const rest = position.z;
  const loose = QUARTER * turns;
  const from = loose + TAU * round((to - loose) / TAU);
  return {
    duration: from === to ? FIT.straightMs : FIT.ms,
    arrived: piece,
    play(progress) {
      rotation.z = from + (to - from) * ease(progress);
      position.z = rest + FIT.lift * sin(PI * progress);
      if (features) features.visible = progress === 1;
    },
  };
}

export const work: WorkPlan = {
  phases: [fit, chooseWing],
  motion(bench) {
    const { hero, movers, state, layout } = bench;
    bench.bringNearer(Z, SIZE[layout.portrait ? 'tall' : 'wide']);
    const built = movers.map(({ rotation }) => rotation.z);
    const wing = state.done && hero.getObjectByName('puzzle-bird-wing');
    const fly = wing && takeWing(bench.kit, wing, state.selected);
    return {
      perform(progress) {
        const wave = sin(2 * TAU * progress);
        movers.forEach((piece, i) => {
          piece.rotation.z = built[i] + (i % 2 ? -WIGGLE : WIGGLE) * wave;
        });
        if (fly) fly(progress);
      },
      idle(elapsed, _, playing) {
        if (wing && !playing) wing.rotation.z = -FLAP.rest * sin(FLAP.pace * elapsed) ** 2;
      },
    };
  },
  transition({ root, hero, state }, { phase, cells, aux }) {
    if (phase > 0) return;
    const fitted = firstChanged(state.cells, cells);
    const piece = hero.getObjectByName(`hinged-puzzle-piece-${fitted}`);
    if (piece) return swingIn(piece, aux[fitted], hero.getObjectByName(BIRD_FEATURES));
    return turn(root.getObjectByName(`loose-puzzle-piece-${firstChanged(state.aux, aux)}`));
  },
};
