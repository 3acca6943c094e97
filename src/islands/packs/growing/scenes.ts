// The scene of each orchard game, a class of its own for the 2D library to make.

import { OrchardActivity } from './OrchardActivity';
import type { OrchardKind } from './rules';
import { ORCHARD_WORKS } from './work';

export const orchardScene = (kind: OrchardKind) =>
  class extends OrchardActivity {
    constructor() {
      super(kind, ORCHARD_WORKS[kind]);
    }
  };
