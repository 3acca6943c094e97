// Fit the mast, the sail and the cabin, paint the boat, and launch it.

import type { Point3 } from '../../../../activities/ActivityStage';
import { sailTrip } from '../workbench/boatTrip';
import type { WorkBench } from '../workbench/WorkBench';
import type { WorkPlan } from '../workbench/work';

/** Places to drop a part, and where on the boat it then belongs: the mast, the sail, the cabin. */
const PLACES: readonly { target: Point3; seat: Point3 }[] = [
  { target: [0, 0.13, 0.1], seat: [0.04, -0.08, 0] },
  { target: [0.8, 0.13, 0.12], seat: [0, 0, 0] },
  { target: [-0.8, 0.13, 0.25], seat: [-0.62, -0.08, 0] },
];
/** The sail, the cabin and the life rings. */
const PAINTED: readonly Point3[] = [
  [0.5, 0.8, 0.15],
  [-0.65, 0.25, 0.43],
  [0, -0.23, 0.61],
];

function build(bench: WorkBench): void {
  const { cells } = bench.state;
  const isFitted = (part: number) => cells[part] >= 0;
  bench.addToolRack('boatpart', 3, { used: isFitted });
  PLACES.forEach(({ target, seat }, part) => {
    bench.addTarget(part, target);
    if (!isFitted(part)) bench.addGhost('boatpart', part, seat);
  });
}

export const work: WorkPlan = {
  phases: [
    build,
    bench => {
      bench.addPaintRack();
      PAINTED.forEach((place, i) => {
        bench.addTarget(i, place);
      });
    },
    bench => {
      bench.addActionControl('play', { words: 'launch' });
    },
  ],
  motion: ({ movers: [boat] }) => ({ perform: sailTrip(boat) }),
  landing: ({ phase }, part) => (phase === 0 ? PLACES[part].seat : undefined),
};
