// Weave four rows in the colours of the pattern, trim the blanket with tassels, and hang it up.

import type { Object3D } from 'three';
import { mixColours } from '../../../../../world/kit/colours';
import { turned } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';
import { SIDES } from '../../../../../world/kit/shapes';
import { MAKER_COLORS, makerPiece, shapeMark, YELLOW } from '../../pieces';
import { firstChanged, settle } from '../../workbench/settle';
import { WORK_CREAM, WORK_DONE_GREY, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { loomRowColors } from './round';
import { hoistCloth, LOOM_LIFT, WOVEN_WIDTH, wovenRowHeight } from './workpiece';

const { PI } = Math;

const WEAVE_MS = 750;
/** The x of each place for a tassel. */
const HOOKS = [-0.55, 0, 0.55];
/** Dark wood, unlike any yarn. */
const SHUTTLE = 0x8f6446;

/** The little boat that carries a spool through the loom. */
function shuttleUnder(kit: MeshKit, spool: Object3D): void {
  const boat = kit.group(spool);
  const hull = turned(kit, boat, SHUTTLE, [
    [0, -0.52],
    [0.7, -0.5],
    [0.92, -0.4],
    [1, -0.24],
    [0.9, -0.24],
    [0, -0.34],
  ]);
  hull.scale.set(0.62, 1, 0.52);
  for (const side of SIDES) {
    const bow = kit.cone(boat, SHUTTLE, 0.66 * side, -0.28, 0, 0.11, 0.34);
    bow.rotation.z = -1.1 * side;
  }
}

function weave(bench: WorkBench): void {
  const { kit, state, hero } = bench;
  const { round, step } = state;
  bench.addToolRack('yarn', 3, {
    comesHome: true,
    decorate(spool, colour) {
      shapeMark(kit, spool, colour, undefined, 0.2).position.set(0, 0, 0.3);
      shuttleUnder(kit, spool);
    },
  });
  const rows = loomRowColors(round);
  // The pattern hangs in front of the ropes.
  bench.addPatternCard(
    rows.map((colour, row) => (row < step ? WORK_DONE_GREY : MAKER_COLORS[colour])),
    [-0.9, 1.3, 0.36],
    rows.map((colour, row) => (row < step ? -1 : colour)),
  );
  const wanted = mixColours(MAKER_COLORS[rows[step]], WORK_CREAM, 0.45);
  const row = kit.box(hero, wanted, 0, wovenRowHeight(step), -0.04, 1.8, 0.32, 0.03, 0.01);
  SIDES.forEach((side, i) => {
    const place = bench.addTarget(i, [1.1 * side, wovenRowHeight(step) - 0.02, 0.4]);
    kit.cylinder(place, WORK_CREAM, 0, 0, -0.1, 0.24, 0.24, 0.06).rotation.x = PI / 2;
    kit.torus(place, WORK_TRAY_COLOR, 0, 0, -0.08, 0.24, 0.035);
    makerPiece(kit, place, 'arrow', side < 0 ? 3 : 1, YELLOW).scale.setScalar(0.35);
  });
  // The row takes the yarn, too, and so do all threads: many children drop it right there and not at the side.
  const also = objectsNamed(hero, 'loom-thread');
  bench.addInput('target-2', row, { type: 'place', i: 0 }, { also });
}

function trim(bench: WorkBench): void {
  const { state, hero } = bench;
  const { aux } = state;
  const free = HOOKS.filter((_, i) => aux[i] === 0);
  const threads = objectsNamed(hero, 'loom-thread');
  bench.addToolRack('loom-tassel', 3, { used: i => aux.includes(i + 1) });
  HOOKS.forEach((x, i) => {
    const pad = free.includes(x);
    // A tassel may be let go anywhere on the cloth. It goes to the nearest free place below.
    const also = threads.filter(thread => nearest(free, thread.position.x) === x);
    const place = bench.addTarget(i, [x, -0.96, 0.2], { pad, also });
    if (!pad) return;
    const sign = makerPiece(bench.kit, place, 'loom-tassel', i, WORK_TRAY_COLOR);
    sign.scale.set(0.42, 0.42, 0.2);
    sign.position.set(0, -0.02, 0.07);
  });
}

const nearest = (places: readonly number[], x: number): number =>
  places.reduce((best, place) => (Math.abs(place - x) < Math.abs(best - x) ? place : best));

/** A shuttle draws the yarn through the row; the rows begin on the left and on the right in turn. */
function throwShuttle({ kit, state }: WorkBench, cloth: Object3D, row: number): MakerTransition {
  const woven = cloth.getObjectByName(`woven-row-${row}`)!;
  const shuttle = kit.group(cloth, 0, wovenRowHeight(row), 0.34);
  kit.sphere(shuttle, SHUTTLE, 0, 0, 0, 0.36, 0.13, 0.1);
  kit.sphere(shuttle, MAKER_COLORS[state.cells[row]], 0, 0, 0.06, 0.2, 0.08, 0.08);
  shuttle.visible = false;
  const from = SIDES[row % 2];
  return {
    duration: WEAVE_MS,
    play(progress) {
      const part = ease(progress);
      woven.scale.x = Math.max(part, 0.01);
      woven.position.x = (from * WOVEN_WIDTH * (1 - part)) / 2;
      shuttle.position.x = from * WOVEN_WIDTH * (0.5 - part);
      shuttle.visible = progress < 1;
    },
  };
}

export const work: WorkPlan = {
  forward: 0.7,
  phases: [
    weave,
    trim,
    bench => {
      bench.addActionControl('frame');
    },
  ],
  motion: ({ movers }) => ({ perform: progress => hoistCloth(movers, LOOM_LIFT * ease(progress)) }),
  transition(bench, previous) {
    const { state, movers } = bench;
    const [cloth] = movers;
    const row = firstChanged(state.cells, previous.cells);
    if (row >= 0) return throwShuttle(bench, cloth, row);
    const place = state.aux.findIndex((tassel, i) => tassel > 0 && tassel !== previous.aux[i]);
    return settle(cloth.getObjectByName(`trimming-${place}`), 'z', 0.6);
  },
};
