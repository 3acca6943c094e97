// Tilt three ramps as the arrows beside them show, and roll three marbles home.

import type { Object3D } from 'three';
import { shaded } from '../../../../../world/kit/colours';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { MAKER_COLORS, makerPiece } from '../../pieces';
import type { MakerState } from '../../rules';
import { rightLamp } from '../../workbench/lamp';
import { WORK_CREAM, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { marbleFlightPoint, marblePathPoint, marbleRampHeight, marbleRampTilt, marbleReach } from './pose';
import { marbleRampTargets } from './round';
import { placeMarble, shownRun, WATCHER_Y } from './workpiece';

const { PI, abs, sin } = Math;

const RAMPS = [0, 1, 2];
/** The guides stand clear of the marble, which falls from the ramps' ends. */
const GUIDE_X = 1.72;
const ARROW_SCALE = 0.4;
const KNOB = 0.42;
/** How far from its knob a ramp can be touched. */
const RAMP = 0.75;
/** How long the marble moves, in ms: all the way down, at least, back to an earlier ramp, and up from the cup. */
const ROLL = { whole: 2600, least: 500, back: 450, again: 900 };
/** How high the marble hops: back to an earlier ramp, up from the cup, and on the spot when it cannot roll. */
const HOP = { back: 0.4, again: 0.5, still: 0.14 };
/** The ramps tilt until this part of a roll is over. */
const TILTING = 0.4;

type Play = MakerTransition['play'];

/** Each ramp has a knob with an arrow, and a guide beside it. A lamp is lit when both arrows point the same way. */
function addRamps(bench: WorkBench): void {
  const { kit, hero, state } = bench;
  const wanted = marbleRampTargets(shownRun(state));
  for (const i of RAMPS) {
    const y = marbleRampHeight(i);
    const knob = bench.addTarget(i, [0, y, 0.4], {
      means: { type: 'turn', i },
      words: 'ramp',
      room: RAMP,
    });
    kit.cylinder(knob, WORK_CREAM, 0, -0.06, -0.02, KNOB, KNOB, 0.1).rotation.x = PI / 2;
    kit.cylinder(knob, shaded(MAKER_COLORS[i], 0.82), 0, -0.06, 0, 0.84 * KNOB, 0.84 * KNOB, 0.1).rotation.x =
      PI / 2;
    const pointer = kit.group(knob, 0, -0.06, 0.09);
    pointer.name = `marble-pointer-${i}`;
    makerPiece(kit, pointer, 'arrow', state.cells[i], WORK_CREAM).scale.setScalar(1.25 * ARROW_SCALE);

    kit.box(hero, WORK_TRAY_COLOR, GUIDE_X, y, 0.05, 0.53, 0.5, 0.15, 0.05);
    // Its shelf leads round behind the ramp, whose end the marble passes.
    kit.box(hero, WORK_TRAY_COLOR, GUIDE_X - 0.3, y - 0.12, -0.62, 0.9, 0.1, 0.36, 0.03);
    kit.box(hero, WORK_TRAY_COLOR, GUIDE_X, y - 0.12, -0.3, 0.3, 0.1, 0.6, 0.03);
    const guide = makerPiece(kit, hero, 'arrow', wanted[i], WORK_CREAM);
    guide.scale.setScalar(ARROW_SCALE);
    guide.position.set(GUIDE_X, y, 0.2);
    rightLamp(kit, hero, state.cells[i] === wanted[i], [GUIDE_X, y + 0.33, 0.05], 0.1);
  }
}

/** Tilts the ramps, and turns the arrows on their knobs, from how they were before the move. */
function tilt({ hero, movers, state }: WorkBench, before: MakerState): Play {
  const ramps = RAMPS.map(i => {
    const now = movers[i].rotation.z;
    const change = marbleRampTilt(i, before.cells[i], shownRun(before)) - now;
    return { ramp: movers[i], now, change, turns: state.cells[i] - before.cells[i] };
  });
  let pointers: Object3D[] | undefined;
  return progress => {
    // Looked up only now, since a show is planned before the knobs are built.
    pointers ??= RAMPS.map(i => hero.getObjectByName(`marble-pointer-${i}`)!);
    const left = 1 - ease(progress / TILTING);
    for (const [i, { ramp, now, change, turns }] of ramps.entries()) {
      ramp.rotation.z = now + change * left;
      pointers[i].rotation.z = (turns * left * PI) / 2;
    }
  };
}

/** Rolls the marble from the top as far as this part of its way. It first flies up there from where it waits. */
function rollAgain(movers: readonly Object3D[], waits: number, to: number, duration: number): Play {
  const up = waits > 0 ? ROLL.back / duration : 0;
  return progress => {
    const [start, top] = [waits, 0].map(part => marblePathPoint(movers, part));
    const place =
      progress < up
        ? marbleFlightPoint(start, top, HOP.back, progress / up)
        : marblePathPoint(movers, (to * (progress - up)) / (1 - up));
    placeMarble(movers[3], place);
  };
}

/** How the marble gets from one part of its way to another, and how long that takes. */
function journey(movers: readonly Object3D[], from: number, to: number): [duration: number, play: Play] {
  const at = (part: number) => marblePathPoint(movers, part);
  const hop =
    (height: number): Play =>
    progress =>
      placeMarble(movers[3], marbleFlightPoint(at(from), at(to), height, progress));
  if (from === 1) return [ROLL.again, hop(HOP.again)];
  if (from > to) return [ROLL.back, hop(HOP.back)];
  if (from < to) {
    const roll: Play = progress => placeMarble(movers[3], at(from + (to - from) * progress));
    return [Math.max(ROLL.least, (to - from) * ROLL.whole), roll];
  }
  if (to === 0) return [ROLL.least, hop(HOP.still)];
  const duration = ROLL.back + to * ROLL.whole;
  return [duration, rollAgain(movers, to, to, duration)];
}

/** The marble goes on to the first wrong ramp, or back there. If it waits there already, it rolls once more. */
function rollOn(bench: WorkBench, before: MakerState): MakerTransition | undefined {
  const { movers, state } = bench;
  if (before.round !== state.round) return;
  const tiltTo = tilt(bench, before);
  const [duration, roll] = journey(movers, marbleReach(before), marbleReach(state));
  return {
    duration,
    play(progress) {
      tiltTo(progress);
      roll(progress);
    },
  };
}

export const work: WorkPlan = {
  phases: [
    bench => {
      addRamps(bench);
      bench.addActionControl('play', { words: 'roll' });
    },
  ],
  motion(bench) {
    const { hero, movers, state } = bench;
    const marble = movers[3];
    const watcher = hero.getObjectByName('marble-watcher')!;
    // A run that was just won begins with the ramps as they lay before the last turn, and the marble where it waited.
    const before = state.aux.length > 0 ? { ...state, cells: state.aux } : undefined;
    const tiltTo = before && tilt(bench, before);
    const roll = rollAgain(movers, marbleReach(before ?? state), 1, ROLL.whole);
    let isHome = false;
    return {
      perform(progress) {
        isHome = progress === 1;
        tiltTo?.(progress);
        roll(progress);
        // The bird jumps when the marble falls into the cup.
        watcher.position.y = WATCHER_Y + 0.35 * sin(PI * clamp01((progress - 0.87) / 0.13));
      },
      idle(time, _step, showing) {
        if (showing && isHome) watcher.position.y = WATCHER_Y + 0.25 * abs(sin(8 * time));
        const { x, y } = marble.position;
        watcher.rotation.z = 0.55 * Math.atan2(y - watcher.position.y, x - watcher.position.x);
      },
    };
  },
  transition: rollOn,
};
