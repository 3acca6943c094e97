// Compares states to tell what a move has done.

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

/** Whether a move would change the work without a mistake. `selected` is the piece in hand. */
export function isRightMove(state: MakerState, action: MakerAction, selected = state.selected): boolean {
  const after = applyMakerAction({ ...state, selected }, action);
  return after.mistakes === state.mistakes && hasMoved(state, after);
}

/** The numbers of loose pieces; no game has more. */
const PIECES = [0, 1, 2, 3, 4, 5];

/** For each piece: whether bringing it to this place is right, wrong, or does nothing. */
export const answersTo = (state: MakerState, place: MakerAction) =>
  PIECES.map(selected => {
    const after = applyMakerAction({ ...state, selected }, place);
    if (after.mistakes > state.mistakes) return 'wrong';
    return hasMoved(state, after) ? 'right' : undefined;
  });

/** The rules as moves that name the piece to take in hand first. */
export const MAKER_MOVES = {
  step: (state: MakerState, { pick = state.selected, action }: MakerHint) =>
    applyMakerAction({ ...state, selected: pick }, action),
  next: (state: MakerState) => (state.done ? undefined : makerHint(state)),
};
