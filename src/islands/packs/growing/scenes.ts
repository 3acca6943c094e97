// Makes a scene class for each orchard game, since the 2D library creates a scene from a class without arguments.

import { workOf } from './games';
import type { OrchardKind } from './kinds';
import { OrchardActivity } from './OrchardActivity';

export const orchardScene = (kind: OrchardKind) =>
  class extends OrchardActivity {
    constructor() {
      super(kind, workOf(kind));
    }
  };
