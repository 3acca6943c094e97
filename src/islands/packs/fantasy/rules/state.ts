// How a round of a dragon game stands: one record for all six.

import type { DragonGameKind } from '../dragonGames';

export interface DragonState {
  game: DragonGameKind;
  round: number;
  /** How far the round is: each game's rules have a row for each phase. */
  phase: number;
  /** How often the move that this phase wants several times was made. */
  steps: number;
  /** Numbers of the pieces that are placed, mounted, scrubbed off or loaded, in that order. */
  used: readonly number[];
  /** For each socket or well the number of its piece. */
  slots: readonly (number | undefined)[];
  /** Vents opened, or chests unloaded. */
  turned: readonly number[];
  /** Gates or buoys passed. */
  route: number;
  done: boolean;
  mistakes: number;
}

export function newDragonState(game: DragonGameKind, round = 0): DragonState {
  return {
    game,
    round,
    phase: 0,
    steps: 0,
    used: [],
    slots: [],
    turned: [],
    route: 0,
    done: false,
    mistakes: 0,
  };
}
