// The scene of each orchard game, a class of its own for the 2D library to make.

import { workOf } from './games';
import type { OrchardKind } from './kinds';
import { OrchardActivity } from './OrchardActivity';

export const orchardScene = (kind: OrchardKind) =>
  class extends OrchardActivity {
    constructor() {
      super(kind, workOf(kind));
    }
  };
