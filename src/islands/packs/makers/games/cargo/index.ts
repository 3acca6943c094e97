// Load all crates so that both sides of the boat are equally heavy.

import type { Object3D } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { crateHeightScale, placeBottomAt } from '../../pieces';
import type { MakerAction } from '../../rules';
import { sailTrip } from '../../workbench/boatTrip';
import { firstChanged } from '../../workbench/settle';
import type { WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { cargoTilt } from './workpiece';

const { PI, sin } = Math;

const MOVE_MS = 1100;
/** A crate drops until this part of the move is over; the boat begins to tilt shortly before. */
const DROP = { height: 0.7, until: 0.35, tilts: 0.25 };
const SWAY = 0.035;

const loadOf = (hero: Object3D, crate: number) =>
  hero.getObjectByName(`cargo-crate-${crate}`)?.getObjectByName('cargo-load');

function load(bench: WorkBench): void {
  const { layout } = bench;
  const { cells } = bench.state;
  const isAboard = (crate: number) => cells[crate] >= 0;
  bench.addToolRack('crate', cells.length, {
    used: isAboard,
    decorate: (crate, i) => {
      crate.scale.y *= crateHeightScale(i);
    },
    empty(tray, i) {
      const takes = ({ type, i: crate }: MakerAction) =>
        type === 'pick' && crate === i ? ('right' as const) : undefined;
      bench.addInput(`return-${i}`, tray, { type: 'undo', i }, { words: 'back', takes });
    },
  });
  for (const side of [0, 1]) bench.addPlace(side, bench.hero.getObjectByName(`cargo-hold-${side}`)!);
  // At its usual place the loose crates would cover it on tall screens.
  bench.addActionControl('play', layout.portrait ? { z: 1.85 } : {});
  // A crate on board can be lifted off again.
  cells.forEach((_, i) => {
    const crate = loadOf(bench.hero, i);
    if (!crate) return;
    bench.addInput(`lift-${i}`, crate, { type: 'pick', i }, { installed: true, radius: 0.25 });
  });
}

function answer({ hero, state, movers: [boat] }: WorkBench, before: readonly number[]): MakerTransition {
  const arrived = firstChanged(state.cells, before);
  const crate = loadOf(hero, arrived);
  const floor = crate?.position.y ?? 0;
  const [from, to] = [cargoTilt(before), cargoTilt(state.cells)];
  return {
    duration: MOVE_MS,
    arrived: crate,
    arrival: DROP.until,
    play(progress) {
      if (crate) crate.position.y = floor + DROP.height * (1 - ease(progress / DROP.until));
      const e = ease((progress - DROP.tilts) / (1 - DROP.tilts));
      const sway = from === to ? 0 : SWAY * sin(3 * PI * e) * (1 - e);
      boat.rotation.z = from + (to - from) * e + sway;
    },
  };
}

/** Sets the boat on the water as if it were level: a tilt does not raise it. */
function float({ hero, layout, movers: [boat] }: WorkBench): void {
  const tilt = boat.rotation.z;
  boat.rotation.z = 0;
  placeBottomAt(hero, layout.supportY);
  boat.rotation.z = tilt;
}

export const work: WorkPlan = {
  phases: [load],
  motion(bench) {
    float(bench);
    return { perform: sailTrip(bench.movers[0]) };
  },
  transition: (bench, { cells }) =>
    cells.some((side, i) => side !== bench.state.cells[i]) ? answer(bench, cells) : undefined,
};
