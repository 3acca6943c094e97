// Two dyes make the colour that is wanted. Dip the cloth, squeeze it through the wringer and hang it up, three times.

import type { Mesh, MeshStandardMaterial } from 'three';
import { Color, Vector3 } from 'three';
import { rodBetween } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import { SIDES } from '../../../../../world/kit/shapes';
import { dyeMixColor, makerPiece, PRIMARY_DYE_COLORS, SECONDARY_DYE_COLORS } from '../../pieces';
import { WORK_CREAM, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { poseDyeCloth } from './pose';
import { DYE, DYE_PAIRS } from './round';
import { dyeCloth } from './workpiece';

const { min, PI, sin } = Math;

const POUR = { ms: 900, landed: 0.6, gone: 0.62, arc: 0.9 };
const EMPTY_MS = 600;

/**
 * The recipe card: a drop of each of the two dyes, and on a line the cloth that they make. A ring marks a dye that is in
 * the tub already.
 */
function sample({ kit, hero, signs, state }: WorkBench): void {
  const { round, step, phase, aux } = state;
  const mix = (round + step) % 3;
  const sign = kit.group(hero, -1.3, 1.1, -0.62);
  sign.name = 'dye-colour-sample';
  signs.push(sign, hero.getObjectByName('dye-liquid-surface')!);
  sign.scale.setScalar(1.35);
  kit.box(sign, WORK_TRAY_COLOR, 0.62, 0, -0.12, 1.85, 0.45, 0.17, 0.06);
  DYE_PAIRS[mix].forEach((colour, i) => {
    kit.sphere(sign, PRIMARY_DYE_COLORS[colour], 0.52 * i, -0.05, 0, 0.12, 0.12, 0.06);
    kit.cone(sign, PRIMARY_DYE_COLORS[colour], 0.52 * i, 0.09, 0, 0.105, 0.16).scale.z = 0.5;
    if (phase === DYE.mix && aux.includes(colour)) kit.torus(sign, 0xfff1c4, 0.52 * i, 0, 0.04, 0.18, 0.025);
  });
  const bar = (x: number, y: number, turn = 0) => {
    kit.box(sign, WORK_CREAM, x, y, 0, 0.13, 0.03, 0.03, 0.01).rotation.z = turn;
  };
  for (const side of SIDES) {
    bar(0.26, 0, side > 0 ? PI / 2 : 0);
    bar(0.79, 0.035 * side);
  }
  rodBetween(kit, sign, WORK_CREAM, [0.88, 0.17, 0.02], [1.32, 0.17, 0.02], 0.012);
  const cloth = dyeCloth(kit, sign, SECONDARY_DYE_COLORS[mix]);
  cloth.position.set(1.1, -0.02, 0.03);
  cloth.scale.setScalar(0.5);
}

function mixDyes(bench: WorkBench): void {
  const { kit } = bench;
  const dispensers = PRIMARY_DYE_COLORS.map((colour, i) => {
    const dispenser = bench.addTarget(i, [0.8 * (i - 1), -0.6, 1.55], { words: 'colour' });
    dispenser.name = `dye-dispenser-${i}`;
    const jar = makerPiece(kit, dispenser, 'paint', i, colour);
    jar.name = 'dye-paint-jar';
    jar.scale.setScalar(0.55);
    kit.box(dispenser, WORK_TRAY_COLOR, 0, -0.23, -0.05, 0.76, 0.12, 0.7, 0.04).name = 'dye-jar-shelf';
    for (const side of SIDES)
      for (const z of [-0.25, 0.15])
        kit.box(dispenser, WORK_TRAY_COLOR, 0.25 * side, -0.345, z, 0.1, 0.11, 0.1, 0.02).name =
          'dye-shelf-foot';
    return dispenser;
  });
  bench.addActionControl('lever', { also: [bench.hero, ...dispensers] });
  // At its usual place it would cover a jar on tall screens.
  bench.addUndoControl({ words: 'empty', ...(bench.layout.portrait && { x: -1.7, z: 3.2 }) });
}

/** After a dye was added, a drop flies into the tub and colours the water; after "empty" the colour fades. */
function colourWater({ kit, hero, state }: WorkBench, before: readonly number[]): MakerTransition {
  const surface = hero.getObjectByName('dye-liquid-surface') as Mesh<never, MeshStandardMaterial>;
  const material = surface.material.clone();
  surface.material = material;
  const [from, to] = [before, state.aux].map(dyes => new Color(dyeMixColor(dyes)));
  const added = state.aux.find(dye => !before.includes(dye));
  if (added === undefined)
    return { duration: EMPTY_MS, play: progress => material.color.lerpColors(from, to, ease(progress)) };
  const drop = kit.sphere(hero, PRIMARY_DYE_COLORS[added], 0, 0, 0, 0.13);
  drop.visible = false;
  const [jar, tub] = [new Vector3(0.8 * (added - 1), -0.45, 1.55), new Vector3(0, 0.45, 0.1)];
  return {
    duration: POUR.ms,
    play(progress) {
      const way = min(1, progress / POUR.landed);
      drop.position.lerpVectors(jar, tub, way).y += POUR.arc * sin(PI * way);
      drop.visible = progress < POUR.gone;
      material.color.lerpColors(from, to, ease((progress - 0.5) / 0.5));
    },
  };
}

const withSample = (phase: (bench: WorkBench) => void) => (bench: WorkBench) => {
  phase(bench);
  sample(bench);
};

export const work: WorkPlan = {
  forward: 0.8,
  phases: [
    mixDyes,
    (bench: WorkBench) => {
      bench.addActionControl('crank', { means: { type: 'turn' }, words: 'squeeze' });
    },
    (bench: WorkBench) => {
      bench.addActionControl('frame');
    },
  ].map(withSample),
  motion: ({ movers, state }) => ({ perform: progress => poseDyeCloth(movers, state, progress) }),
  transition(bench, { phase, aux }) {
    const { state } = bench;
    const mixes = phase === DYE.mix && state.phase === DYE.mix;
    if (mixes && aux.length !== state.aux.length) return colourWater(bench, aux);
  },
};
