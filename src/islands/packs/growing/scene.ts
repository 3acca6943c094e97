// The scene of each orchard game, a class of its own for the 2D library to make.

import { placeholderScene } from '../../../activities/Placeholder';
import { OrchardActivity } from './OrchardActivity';
import type { OrchardKind } from './rules';
import { ORCHARD_WORKS } from './work';
import { sceneKey, type WorkBuilder } from './work/orchardWork';

export function orchardScene(kind: OrchardKind) {
  const build = ORCHARD_WORKS[kind];
  return build ? sceneOf(kind, build) : placeholderScene(sceneKey(kind));
}

const sceneOf = (kind: OrchardKind, build: WorkBuilder) =>
  class extends OrchardActivity {
    constructor() {
      super(kind, build);
    }
  };
