// How a round of a dragon game stands: one record for all six.

import type { RoundState } from '../../../rounds/rules';
import type { DragonGameKind } from '../dragonGames';

export interface DragonState extends RoundState {
  game: DragonGameKind;
  /** How far the round is. Each game's rules have a row for each phase. */
  phase: number;
  /** How often the child has made a move that this phase wants several times. */
  steps: number;
  /** The numbers of the pieces placed, mounted, scrubbed off or loaded so far, in that order. */
  used: readonly number[];
  /** The number of the piece in each socket or well. */
  slots: readonly (number | undefined)[];
  /** The numbers of the opened vents, or of the unloaded chests. */
  turned: readonly number[];
  /** How many gates or buoys are passed. */
  route: number;
  done: boolean;
  /** The state before the last right move, for undo. */
  before?: DragonState;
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
