// The grotto where the orchestra plays: a great shell that stands behind the stage, and gardens on the hills beside it.

import type { ActivityStage } from '../../../activities/ActivityStage';
import { kelpPlant } from '../../../activities/bubblesImmersiveScene/plants';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { reefGroup } from '../models/shapes';
import { plateCorals, reefRock, scallopShell, seaFan, tubeSponges } from '../reef/growths';

/** The size of the great shell, and where it stands. */
export const GROTTO = { width: 6.4, height: 6.3, z: -9.3 };
/** x, z and height on the right; on the left they are a little taller. */
const KELP = [
  [8.2, -9.6, 3.9],
  [11.4, -12, 6],
  [15.5, -11.5, 4.6],
] as const;

export function concertGrotto(stage: ActivityStage): void {
  const { root } = stage;
  const shell = scallopShell(stage, root, 0x7f6ca3, GROTTO.width, GROTTO.height);
  shell.position.z = GROTTO.z;
  shell.name = 'scalloped-performance-grotto';
  for (const side of SIDES) {
    reefRock(stage, root, 0x4e6681, [5.8 * side, 0.4, -7], [2.6, 1.2, 3.4]);
    seaFan(stage, root, 0xb079af, 3.1, side).position.set(5.8 * side, 1.4, -7);
    farGarden(stage, side);
  }
}

function farGarden(stage: ActivityStage, side: -1 | 1): void {
  const garden = reefGroup(stage.root);
  reefRock(stage, garden, 0x4a5f88, [side * 11.5, 0.3, -12], [4.6, 1.7, 3.6]);
  reefRock(stage, garden, 0x3f587f, [side * 18, 0.6, -17], [7, 3.4, 5]);
  for (const [x, z, height] of KELP) {
    kelpPlant(stage, garden, [side * x, 0.4, z], height * (side < 0 ? 1.12 : 1), -side);
  }
  tubeSponges(stage, reefGroup(garden, side * 10.2, 0.6, -10.2));
  plateCorals(stage, garden, 0x6eb196, [side * 12.9, 1.7, -9.9], side);
  withoutShadows(garden);
}
