// Compares states to tell what a move has done.

import { answerOf } from '../../../../activities/hand/answer';
import type { MakerHint } from './game';
import type { MakerAction, MakerState } from './state';
import { applyMakerAction, makerHint, rulesOf } from './steps';

const changes = (a: unknown, b: unknown): boolean => JSON.stringify(a) !== JSON.stringify(b);

/** Whether the work has changed, and not only the piece in hand. */
export const hasMoved = (before: MakerState, after: MakerState): boolean =>
  changes(workOf(before), workOf(after));

const workOf = ({ done, phase, step, cells, aux }: MakerState) => [done, phase, step, cells, aux];

export const isUnchanged = (before: MakerState, after: MakerState): boolean => !changes(before, after);

/** Whether a move has earned a little show before the game goes on. */
export function earnsShow(before: MakerState, after: MakerState, action: MakerAction): boolean {
  if (after.round !== before.round) return false;
  if (after.done) return !before.done;
  return rulesOf(after.kind).earns?.(before, after, action) ?? false;
}

/** The rules as moves that name the piece to take in hand first. A refused one returns the very state it was given. */
export const MAKER_MOVES = {
  step(state: MakerState, { pick = state.selected, action }: MakerHint): MakerState {
    const after = applyMakerAction({ ...state, selected: pick }, action);
    return after.mistakes > state.mistakes || hasMoved(state, after) ? after : state;
  },
  next: (state: MakerState) => (state.done ? undefined : makerHint(state)),
};

export const isRightMove = (state: MakerState, action: MakerAction): boolean =>
  answerOf(state, MAKER_MOVES.step(state, { action })) === 'right';

/** The numbers of loose pieces; no game has more. */
const PIECES = [0, 1, 2, 3, 4, 5];

/** For each piece: what would come of bringing it to this place. */
export const answersTo = (state: MakerState, place: MakerAction) =>
  PIECES.map(pick => answerOf(state, MAKER_MOVES.step(state, { pick, action: place })));
