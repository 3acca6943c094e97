// The scene of each makers' game, a class of its own for the 2D library to make.

import { placeholderScene } from '../../../activities/Placeholder';
import { MakerActivity } from './MakerActivity';
import type { MakerKind } from './rules';
import { workPlan } from './workbench';

export const makerScene = (kind: MakerKind) =>
  workPlan(kind)
    ? class extends MakerActivity {
        constructor() {
          super(kind);
        }
      }
    : placeholderScene(`g-${kind}`);
