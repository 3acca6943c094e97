// Shut the gate behind the boat, pump the water up, open the gate ahead, and sail on.

import type { Object3D } from 'three';
import type { Point } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import type { MakerWord } from '../../content';
import { MAKER_COLORS } from '../../pieces';
import type { ControlKind } from '../../workbench/controls';
import type { WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { LOCK_ORDER } from './round';
import { floodLock, lockLevel, swingGate } from './workpiece';

const { PI, sin } = Math;

const GATES = ['lock-near-gate', 'lock-far-gate'];
/** The controls on the walls of the basin, each with what its words name: a lever for each gate, and the pump's wheel. */
const CONTROLS: readonly { kind: ControlKind; at: Point; words: MakerWord; names: readonly string[] }[] = [
  { kind: 'lever', at: [-1.5, 0.68, 1], words: 'close', names: GATES },
  { kind: 'crank', at: [1.5, 0.68, 0], words: 'pump', names: ['lock-water'] },
  { kind: 'lever', at: [-1.5, 0.68, -1], words: 'open', names: GATES },
];
const CONTROL_SCALE = 0.715;
const BOAT = 3;

const MOVE_MS = 900;
const PUMP_MS = 1200;
const ROCKING = 0.025;
const VOYAGE = 2.4;

/** Only the control that the boat needs next can be touched. */
function operate(bench: WorkBench): void {
  const { state, hero, kit, movers } = bench;
  const wanted = LOCK_ORDER[state.step];
  CONTROLS.forEach(({ kind, at, words, names }, i) => {
    const place = kit.group(hero, ...at);
    const { object, ...control } = bench.standControl(kind, place, MAKER_COLORS[i], CONTROL_SCALE);
    if (i !== wanted) return;
    const also = names.map(name => hero.getObjectByName(name)!);
    bench.addInput(`act-${i}`, object, { type: 'act', i }, { ...control, also, words, radius: 0.52 });
  });
  if (wanted === BOAT)
    bench.addInput('act-3', movers[2], { type: 'act', i: BOAT }, { radius: 0.5, words: 'sail' });
}

function follow({ hero, movers, state: { step } }: WorkBench): MakerTransition {
  const [near, far, boat] = movers;
  const [water, jet] = ['lock-water', 'lock-jet'].map(name => hero.getObjectByName(name)!);
  const [from, to] = [lockLevel(step - 1), lockLevel(step)];
  const rises = from !== to;
  return {
    duration: rises ? PUMP_MS : MOVE_MS,
    play(progress) {
      const e = ease(progress);
      if (step === 1) swingGate(near, 1 - e);
      if (step === 5) swingGate(far, e);
      if (!rises) return;
      floodLock(water, boat, from + (to - from) * e);
      boat.rotation.x = ROCKING * sin(4 * PI * progress) * (1 - progress);
      jet.visible = progress < 1;
    },
  };
}

const sailOut = (boat: Object3D) => {
  const start = boat.position.z;
  return (progress: number) => {
    boat.position.z = start - VOYAGE * progress;
  };
};

export const work: WorkPlan = {
  phases: [operate],
  motion(bench) {
    // The controls stay on the walls while the boat sails away.
    if (bench.state.done) operate(bench);
    return { perform: sailOut(bench.movers[2]) };
  },
  transition: (bench, { step }) => (step === bench.state.step - 1 ? follow(bench) : undefined),
};
