// Fill a panel with nine tiles of any colour, spread the grout between them, and hang it up.

import type { Object3D } from 'three';
import { ease } from '../../../../../world/kit/easing';
import { firstChanged, settle } from '../../workbench/settle';
import type { WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';
import { cellPlace, hoistMosaic } from './workpiece';

const { PI, sin } = Math;

/** The pad grows in the first twelfth of its way, and shrinks away in the last. */
const GROWS = 12;

/** Where a loose tile lies on tall screens: in a zigzag, so that none hides another. */
const zigzag = (tile: number) => 0.6 * (2 * (tile % 3) + Math.floor(tile / 3) - 2.5);

/** Where a loose tile lies on wide screens: in one row, narrow enough for the crank beside it. */
const row = (tile: number) => 1.13 * (tile - 2.5);

/** Every cell takes a tile, also one that has a tile already: it can be changed until the grout is in. */
function addCells(bench: WorkBench): void {
  bench.state.cells.forEach((tile, cell) => {
    if (tile < 0) bench.addTarget(cell, [...cellPlace(cell), 0.25], { pad: true });
    else bench.addPlace(cell, bench.hero.getObjectByName(`mosaic-tile-${cell}`)!);
  });
}

/** The pad wipes from side to side on its way down, and leaves the grout behind it. */
function spread(hero: Object3D, [, , , pad]: Object3D[]) {
  const grout = hero.getObjectByName('mosaic-grout');
  return (progress: number) => {
    const size = Math.min(1, GROWS * progress, GROWS * (1 - progress));
    pad.visible = size > 0;
    if (pad.visible) pad.scale.setScalar(size);
    pad.position.set(0.8 * sin(6 * PI * progress), 0.8 - 1.6 * progress, 0.55);
    grout?.scale.setY(Math.max(0.01, ease(1.1 * progress)));
  };
}

export const work: WorkPlan = {
  phases: [
    bench => {
      addCells(bench);
      bench.addToolRack('tile', 6, { x: bench.layout.portrait ? zigzag : row });
      // So far in, its knob stays in the picture on every screen.
      const x = bench.layout.portrait ? undefined : 4.4;
      const [panel] = bench.movers;
      bench.addActionControl('crank', { words: 'grout', x, also: [panel] });
      bench.addUndoControl();
    },
    bench => {
      bench.addActionControl('frame', { words: 'hang' });
    },
  ],
  motion: ({ hero, movers, state: { done } }) => ({
    perform: done ? progress => hoistMosaic(movers, progress) : spread(hero, movers),
  }),
  transition({ hero, state }, { cells }) {
    const laid = firstChanged(state.cells, cells);
    return settle(hero.getObjectByName(`mosaic-tile-${laid}`), 'z', 0.5);
  },
};
