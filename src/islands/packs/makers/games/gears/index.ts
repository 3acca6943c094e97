// Put each gear on the axle that it fits, and turn the crank.

import { TorusGeometry } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { TAU } from '../../../../../world/kit/shapes';
import { firstChanged, settle } from '../../workbench/settle';
import { WORK_CREAM, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { gearAxlePositions, gearPitchRadius, gearSizesByAxle } from './round';
import { DRIVEN, gearStride, rollGears } from './workpiece';

const { PI } = Math;

/** How far a gear's teeth reach beyond its pitch circle, on which gears mesh. */
const TOOTH = 0.043;
const GAP = 0.08;
/** How far the rims roll: the last bit of each half turn, and all of the show. */
const LAST_STRETCH = 0.3;
const SHOW = 0.4 * TAU;
const ROLL_MS = 700;

/** The loose gears lie edge to edge, as large as on their axles. */
function rack(bench: WorkBench): void {
  const { cells } = bench.state;
  const scale = bench.layout.heroScale;
  const radii = [0, 1, 2].map(size => (gearPitchRadius(size) + TOOTH) * scale);
  const [small, middle, large] = radii;
  const x = [-middle - large, small - large, small + middle];
  bench.addToolRack('gear', 3, {
    scale,
    radius: i => radii[i],
    used: i => cells.includes(i),
    x: i => x[i] + GAP * (i - 1),
  });
}

function fit(bench: WorkBench): void {
  const { kit, hero, state } = bench;
  const { round, cells } = state;
  rack(bench);
  const sizes = gearSizesByAxle(round);
  gearAxlePositions(round).forEach(([x, y], axle) => {
    if (cells[axle] >= 0) return;
    const outline = new TorusGeometry(gearPitchRadius(sizes[axle]), 0.035, 6, 40);
    kit.mesh(hero, WORK_CREAM, outline, x, y, 0.29);
    bench.addGhost(axle, 'gear', sizes[axle], [x, y, 0.18]);
  });
}

/** Rolls the gears on from where they were built. */
function roll({ movers, state }: WorkBench): (travel: number) => void {
  const built = state.step * gearStride(state.round);
  return travel => rollGears(movers, built + travel, state);
}

function turn(bench: WorkBench): void {
  const crank = bench.movers.at(-1)!;
  const rollOn = roll(bench);
  const perRadian = gearStride(bench.state.round) / PI;
  bench.addInput(
    'act-0',
    crank,
    { type: 'turn' },
    {
      radius: 0.6,
      // Children turn the gear by its rim, too.
      room: gearPitchRadius(gearSizesByAxle(bench.state.round)[DRIVEN]) * bench.layout.heroScale,
      words: 'turn',
      gesture: 'turn',
      feel: { way: 'turn', hub: crank, step: PI, pose: angle => rollOn(perRadian * angle) },
    },
  );
}

export const work: WorkPlan = {
  forward: 0,
  phases: [fit, turn],
  motion(bench) {
    const rollOn = roll(bench);
    return { perform: progress => rollOn(SHOW * progress) };
  },
  transition(bench, { cells, step }): MakerTransition | undefined {
    const { state, hero } = bench;
    const fitted = state.cells[firstChanged(state.cells, cells)];
    if (fitted !== undefined) return settle(hero.getObjectByName(`maker-gear-${fitted}`));
    if (state.step !== step + 1) return;
    const rollOn = roll(bench);
    return {
      duration: ROLL_MS,
      play: progress => rollOn(LAST_STRETCH * (ease(progress) - 1)),
      shownByHand: true,
    };
  },
};
