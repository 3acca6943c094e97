// Set three stamps, roll ink over them, pull the print with the handle, and choose its frame.

import { MAKER_COLORS } from '../../pieces';
import { spinFeel } from '../../workbench/controls';
import { firstChanged, settle } from '../../workbench/settle';
import type { WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';
import { posePrintingPress } from './pose';

function setStamps(bench: WorkBench): void {
  bench.addToolRack('stamp', 3, { comesHome: true });
  for (const i of [0, 1, 2]) bench.addPlace(i, bench.hero.getObjectByName(`printing-block-${i}`)!);
}

function ink(bench: WorkBench): void {
  const { movers, state } = bench;
  const { step: i } = state;
  bench.addInput(`target-${i}`, movers[5], { type: 'turn', i }, { radius: 0.7, words: 'ink' });
}

function press(bench: WorkBench): void {
  const [handle] = bench.movers;
  bench.addInput(
    'act-0',
    handle,
    { type: 'act' },
    {
      radius: 0.6,
      words: 'print',
      gesture: 'turn',
      feel: spinFeel(handle, 'y'),
    },
  );
}

function chooseFrame(bench: WorkBench): void {
  const { kit, root, layout } = bench;
  for (const i of [0, 1, 2]) {
    const place = kit.group(root, 1.25 * (i - 1), layout.toolY, layout.toolZ);
    kit.box(place, MAKER_COLORS[i], 0, 0.39, -0.05, 1.15, 0.78, 0.18, 0.06);
    const { object, ...button } = bench.standControl('frame', place, MAKER_COLORS[i], 1);
    bench.addInput(`target-${i}`, object, { type: 'place', i }, { ...button, radius: 0.4, words: 'frame' });
  }
}

export const work: WorkPlan = {
  phases: [setStamps, ink, press, chooseFrame],
  motion: ({ movers, state }) => ({ perform: progress => posePrintingPress(movers, state, progress) }),
  transition({ hero, state }, { cells }) {
    return settle(hero.getObjectByName(`printing-stamp-${firstChanged(state.cells, cells)}`), 'y', 0.4);
  },
};
