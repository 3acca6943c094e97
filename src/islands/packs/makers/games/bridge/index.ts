// Raise the posts until they are level, lay the road on them, and let the car drive across.

import type { Object3D } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { BENCH_Y } from '../../layout';
import { MAKER_COLORS, placeBottomAt } from '../../pieces';
import { firstChanged, partInSlot, settle } from '../../workbench/settle';
import type { WorkBench } from '../../workbench/WorkBench';
import type { MakerTransition, WorkPlan } from '../../workbench/work';
import { DECK_Y, PIER_BASES, pierHeight, pierX } from './workpiece';

const CRANK_SCALE = 0.975;
const CRANK_GAP = 1.25;
/** The cranks stand this much nearer than other tools, or they would hide the posts. */
const CRANK_NEARER = 1.1;
const GROW_MS = 600;
const WAY = 4;

/** A crank for each post, which wears a band of the same colour. */
function raise(bench: WorkBench): void {
  const { kit, root, hero, layout, state } = bench;
  state.cells.forEach((notches, i) => {
    const height = pierHeight(notches);
    const band = Math.min(0.07, 0.8 * height);
    const y = PIER_BASES[i] + height - Math.min(0.05, 0.4 * height);
    kit.box(hero, MAKER_COLORS[i], pierX(i), y, 0, 0.44, band, 0.77, 0.02).name = `bridge-pier-band-${i}`;

    const place = kit.group(root, CRANK_GAP * (i - 1), layout.toolY, layout.toolZ + CRANK_NEARER);
    const { object, ...crank } = bench.standControl('crank', place, MAKER_COLORS[i], CRANK_SCALE);
    placeBottomAt(object, BENCH_Y);
    const also = ['pier', 'gauge'].map(part => hero.getObjectByName(`bridge-${part}-${i}`)!);
    const options = { ...crank, also, radius: 0.52, words: 'raise' } as const;
    bench.addInput(`target-${i}`, object, { type: 'turn', i }, options);
  });
  // At its usual place the cranks would cover it on tall screens.
  bench.addActionControl('play', layout.portrait ? { x: 2.7, z: 3 } : {});
}

function lay(bench: WorkBench): void {
  bench.addToolRack('bridge-deck', 3, { used: i => bench.state.aux.includes(i + 1) });
  bench.state.aux.forEach((deck, i) => {
    if (!deck) bench.addGhost(i, 'bridge-deck', i, [pierX(i), DECK_Y, 0]);
  });
}

function grow(hero: Object3D, pier: number, from: number, to: number): MakerTransition {
  const post = hero.getObjectByName(`bridge-pier-${pier}`)!;
  const band = hero.getObjectByName(`bridge-pier-band-${pier}`);
  const [least, most] = [pierHeight(from), pierHeight(to)];
  const belowTop = band ? PIER_BASES[pier] + most - band.position.y : 0;
  return {
    duration: GROW_MS,
    play(progress) {
      const height = least + (most - least) * ease(progress);
      post.scale.y = height / most;
      post.position.y = PIER_BASES[pier] + height / 2;
      band?.position.setY(PIER_BASES[pier] + height - belowTop);
    },
  };
}

export const work: WorkPlan = {
  phases: [
    raise,
    lay,
    bench => {
      bench.addActionControl('play', { words: 'drive' });
    },
  ],
  motion({ movers: [car] }) {
    const start = car.position.x;
    return {
      perform(progress) {
        car.position.x = start + WAY * progress;
      },
    };
  },
  transition({ hero, state }, { phase, cells, aux }) {
    if (phase === 0) {
      const pier = firstChanged(state.cells, cells);
      return pier < 0 ? undefined : grow(hero, pier, cells[pier], state.cells[pier]);
    }
    return settle(partInSlot(hero, firstChanged(state.aux, aux)));
  },
};
