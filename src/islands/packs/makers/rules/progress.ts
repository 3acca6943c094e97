// What a move has brought.

import { type MakerAction, type MakerState, sameAction } from './state';
import { applyMakerAction, makerHint, rulesOf } from './steps';

const changes = (a: unknown, b: unknown): boolean => JSON.stringify(a) !== JSON.stringify(b);

/** Whether the work has changed, and not just what is in hand. */
export const hasMoved = (before: MakerState, after: MakerState): boolean =>
  changes(workOf(before), workOf(after));

const workOf = ({ done, phase, step, cells, aux }: MakerState) => [done, phase, step, cells, aux];

export const isUnchanged = (before: MakerState, after: MakerState): boolean => !changes(before, after);

/** Whether a move has earned a little show before play goes on. */
export function earnsShow(before: MakerState, after: MakerState, action: MakerAction): boolean {
  if (after.round !== before.round) return false;
  if (after.done) return !before.done;
  return rulesOf(after.kind).earns?.(before, after, action) ?? false;
}

/** Whether a move would bring the work forward, perhaps with another piece in hand. */
export function isRightMove(state: MakerState, action: MakerAction, selected = state.selected): boolean {
  const after = applyMakerAction({ ...state, selected }, action);
  return after.mistakes === state.mistakes && hasMoved(state, after);
}

/** No game has more loose pieces. */
const PIECES = [0, 1, 2, 3, 4, 5];

/** What comes of each piece that is brought to a place. */
export const answersTo = (state: MakerState, place: MakerAction) =>
  PIECES.map(selected => {
    const after = applyMakerAction({ ...state, selected }, place);
    if (after.mistakes > state.mistakes) return 'wrong';
    return hasMoved(state, after) ? 'right' : undefined;
  });

/** Whether the hints still ask for a move before the next step of the work. */
export function isStillWanted(state: MakerState, action: MakerAction): boolean {
  let at = state;
  while (!at.done && at.phase === state.phase && at.step === state.step) {
    const { pick = at.selected, action: next } = makerHint(at);
    if (sameAction(next, action)) return true;
    at = applyMakerAction({ ...at, selected: pick }, next);
  }
  return false;
}
