// Builds the work for a state: the workpiece on its support, and everything that can be touched in this phase.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { groundScenery, groundThings } from '../../../../activities/kits/contactShadows';
import { hangsIn } from '../../../../activities/kits/ground';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { allNamed } from '../../../../world/kit/objectsNamed';
import { TAU } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { placeBottomAt } from '../pieces';
import { placeOf } from '../place';
import type { MakerState } from '../rules';
import { makerWorkpiece } from '../workpiece';
import { WorkBench } from './WorkBench';
import type { MakerMotion, MakerWork, WorkPlan } from './work';

export type { MakerInput, MakerTransition, MakerWork } from './work';

const CREATION_RADIUS = 1.3;

const PLANS = import.meta.glob<WorkPlan>('../games/*/index.ts', { eager: true, import: 'work' });

const workPlan = (kind: MakerKind): WorkPlan => PLANS[`../games/${kind}/index.ts`];

/** `previous` is the state before the last action. With it, the work gets a transition that shows the change. */
export function buildMakerWork(stage: ActivityStage, state: MakerState, previous?: MakerState): MakerWork {
  const plan = workPlan(state.kind);
  const bench = new WorkBench(stage, state);
  const shown = setUpHero(bench, plan);
  if (plan.forward !== undefined && !bench.layout.portrait) bench.bringNearer(plan.forward);
  const { root, hero, inputs, movers, signs } = bench;
  const motion = { perform: wiggle(movers), ...shown, ...plan.motion?.(bench) };
  if (state.done) {
    const atFront = placeOf(state.kind).fillsBench && bench.layout.portrait ? { x: 0, z: 4.35 } : {};
    bench.addActionControl('replay', { means: { type: 'again' }, ...atFront });
  } else {
    const { phases } = plan;
    phases[Math.min(state.phase, phases.length - 1)](bench);
  }
  const transition = previous && !state.done ? plan.transition?.(bench, previous) : undefined;
  groundScenery(stage, root);
  mergeStill(stage, bench);
  groundThings(stage, hero, ...inputs.map(({ object }) => object).filter(object => !hangsIn(object, hero)));
  const takeInHand = (piece: number) => bench.takeInHand(piece);
  return { root, hero, inputs, movers, signs, transition, takeInHand, ...motion };
}

function setUpHero(bench: WorkBench, { board }: WorkPlan): MakerMotion {
  const { kit, root, state, layout } = bench;
  const place = kit.group(root, ...layout.hero);
  place.scale.setScalar(layout.heroScale);
  let motion: MakerMotion = {};
  if (board) {
    bench.hero = kit.group(place);
    motion = board(bench);
  } else {
    const { root: hero, movers } = makerWorkpiece(kit, place, state.kind, state);
    Object.assign(bench, { hero, movers });
    if (state.done) bench.addCreation(hero, CREATION_RADIUS, 'replay');
  }
  placeBottomAt(bench.hero, layout.supportY);
  return motion;
}

/** The show for works that have none of their own: their moving parts wiggle. */
function wiggle(movers: readonly Object3D[]): MakerMotion['perform'] {
  if (movers.length === 0) return;
  const rest = movers.map(({ quaternion }) => quaternion.clone());
  return progress => {
    movers.forEach((mover, i) => {
      mover.quaternion.copy(rest[i]);
      mover.rotateZ((i % 2 ? -0.25 : 0.25) * Math.sin(2 * TAU * progress));
    });
  };
}

/** Merges all that stands still into few meshes. Parts with a name are left alone, since the work looks for them. */
function mergeStill(stage: ActivityStage, { root, hero, inputs, movers }: WorkBench): void {
  const controls = inputs.map(({ object }) => object);
  mergeAround(stage, root, [hero, ...movers, ...controls, ...allNamed(root)]);
}
