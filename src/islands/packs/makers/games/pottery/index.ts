// Shape a pot on the wheel, glaze its bands, press a stamp into it, and fire it in the kiln.

import type { Object3D } from 'three';
import { squash } from '../../../../../activities/kits/bounce';
import { ease } from '../../../../../world/kit/easing';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { sameCells } from '../../rules';
import { WORK_CREAM, type WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';
import { potRadius } from './workpiece';

const { PI, sin } = Math;

const BANDS = [-0.48, -0.02, 0.44];
/** How far from the middle of its band the pot can be touched. */
const BAND = 0.85;
/** How far the kiln is from the wheel. */
const KILN_WAY = 2.3;
const SQUEEZE_MS = 320;

function shape(bench: WorkBench): void {
  const [pot] = bench.movers;
  BANDS.forEach((y, i) => {
    const means = { type: 'turn', i } as const;
    const band = bench.addTarget(i, [0, y, 0.65], { means, words: 'shape', room: BAND, toy: true });
    const surface = potRadius(bench.state.cells[i]) - 0.65;
    bench.kit.box(band, WORK_CREAM, 0, 0, surface, 0.24, 0.07, 0.04, 0.02);
    for (const side of SIDES) {
      const tip = bench.kit.cone(band, WORK_CREAM, 0.2 * side, 0, surface, 0.11, 0.16);
      tip.rotation.z = (-side * PI) / 2;
      tip.scale.z = 0.3;
    }
    pot.attach(band);
  });
  const wheel = bench.hero.getObjectByName('pottery-wheel')!;
  wheel.attach(pot.getObjectByName('pottery-plate')!);
  bench.addActionControl('crank', { words: 'spin', also: [wheel] });
  // Where the pot hides the wheel, the pot is meant.
  bench.addInput('pot', pot, { type: 'turn', i: 0 }, { words: 'shape', toy: true, last: true });
}

function glaze(bench: WorkBench): void {
  bench.addPaintRack();
  BANDS.forEach((y, i) => {
    bench.addTarget(i, [0, y, 0.73], { room: BAND });
  });
}

function stamp(bench: WorkBench): void {
  bench.addToolRack('stamp', 3, { comesHome: true });
  const place = bench.addTarget(0, [0, 0.15, 0.8], { room: BAND });
  const belly = potRadius(bench.state.cells[1]);
  bench.kit.torus(place, WORK_CREAM, 0, -0.1, belly - 0.78, 0.27, 0.022);
}

/** The pot goes into the kiln, which closes its door and glows, and comes out again. */
const fire =
  ([pot, door, glow]: Object3D[]) =>
  (progress: number) => {
    const inside = Math.min(ease(progress / 0.23), ease((1 - progress) / 0.18));
    const shut = ease((progress - 0.23) / 0.12) * (1 - ease((progress - 0.7) / 0.12));
    pot.position.z = -KILN_WAY * inside;
    door.rotation.y = (-PI / 2) * (1 - shut);
    glow.visible = progress > 0.32 && progress < 0.78;
  };

export const work: WorkPlan = {
  forward: 1,
  phases: [
    shape,
    glaze,
    stamp,
    bench => {
      bench.addActionControl('lever', { words: 'kiln' });
    },
  ],
  motion: ({ movers, state }) => ({
    perform: state.done
      ? fire(movers)
      : progress => {
          movers[0].rotation.y = 2 * TAU * progress;
        },
  }),
  /** A pot that was shaped is squeezed for a moment, like soft clay. */
  transition({ movers: [pot], state }, { cells }) {
    if (sameCells(cells, state.cells)) return;
    return {
      duration: SQUEEZE_MS,
      play(progress) {
        squash(pot, 0.07 * sin(PI * progress));
      },
    };
  },
};
