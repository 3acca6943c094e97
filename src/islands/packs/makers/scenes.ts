// Makes a scene class for one makers' game: the 2D library creates scenes from classes without arguments.

import type { MakerKind } from './kinds';
import { MakerActivity } from './MakerActivity';

export const makerScene = (kind: MakerKind) =>
  class extends MakerActivity {
    constructor() {
      super(kind);
    }
  };
