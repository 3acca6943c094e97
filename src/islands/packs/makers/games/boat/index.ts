// Fit the mast, the sail and the cabin, paint the boat, and launch it.

import type { Point } from '../../../../../world/kit/drawn';
import { CABIN, SAIL } from '../../pieces';
import { sailTrip } from '../../workbench/boatTrip';
import { firstChanged } from '../../workbench/settle';
import type { WorkBench } from '../../workbench/WorkBench';
import type { WorkPlan } from '../../workbench/work';

/** Where on the boat the mast, the sail and the cabin belong. */
const SEATS: readonly Point[] = [
  [0.04, -0.08, 0],
  [0, 0, 0],
  [-0.62, -0.08, 0],
];
const PAINTED = [`boat-part-${SAIL}`, `boat-part-${CABIN}`, 'boat-rings'];

function build(bench: WorkBench): void {
  const { cells } = bench.state;
  const isFitted = (part: number) => cells[part] >= 0;
  bench.addToolRack('boatpart', 3, { used: isFitted });
  SEATS.forEach((seat, part) => {
    if (!isFitted(part)) bench.addGhost(part, 'boatpart', part, seat);
  });
}

export const work: WorkPlan = {
  phases: [
    build,
    bench => {
      bench.addPaintRack();
      PAINTED.forEach((part, i) => {
        bench.addPlace(i, bench.hero.getObjectByName(part)!);
      });
    },
    bench => {
      bench.addActionControl('play', { words: 'launch' });
    },
  ],
  motion: ({ movers: [boat] }) => ({ perform: sailTrip(boat) }),
  /** Names the part that has just come: it flies on to its place if the child already presses again. */
  transition({ hero, state }, { cells }) {
    const arrived = hero.getObjectByName(`boat-part-${firstChanged(state.cells, cells)}`);
    return arrived && { duration: 1, arrived, play() {} };
  },
};
