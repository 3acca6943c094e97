// The scene of each makers' game, a class of its own for the 2D library to make.

import { MakerActivity } from './MakerActivity';
import type { MakerKind } from './rules';

export const makerScene = (kind: MakerKind) =>
  class extends MakerActivity {
    constructor() {
      super(kind);
    }
  };
