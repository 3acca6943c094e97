// The scene of each makers' game, a class of its own for the 2D library to make.

import type { MakerKind } from './kinds';
import { MakerActivity } from './MakerActivity';

export const makerScene = (kind: MakerKind) =>
  class extends MakerActivity {
    constructor() {
      super(kind);
    }
  };
