// A round in progress is stored as its moves, and restored by making them again.

import { fieldsOf, isIndexBelow } from '../../../../core/savedRecord';
import type { OrchardKind } from '../kinds';
import type { OrchardAction, OrchardState } from './game';
import { applyOrchardAction, likeness, newOrchardState, ROUNDS } from './steps';

const MOST_ACTIONS = 300;

export interface OrchardReplay {
  version: 1;
  kind: OrchardKind;
  round: number;
  actions: readonly OrchardAction[];
}

export function toOrchardReplay(state: OrchardState): OrchardReplay {
  const { kind, round, history } = state;
  const actions = history.length > MOST_ACTIONS ? shortHistory(state) : history;
  return { version: 1, kind, round, actions };
}

/**
 * Merges moves made in this window into what another window has saved since, see `Join`. If the windows are in
 * different rounds, the later round is kept.
 */
export function joinReplays(stored: unknown, before: unknown, now: unknown): unknown {
  const { kind, round, actions } = now as OrchardReplay;
  const theirs = fromOrchardReplay(stored, kind);
  if (!theirs || theirs.round < round) return now;
  if (theirs.round > round) return stored;
  const old = fromOrchardReplay(before, kind);
  const moves = actions.slice(old?.round === round ? old.history.length : 0);
  return toOrchardReplay(moves.reduce(applyOrchardAction, theirs));
}

/** Null if the value is not a valid record of this game. */
export function fromOrchardReplay(value: unknown, kind: OrchardKind): OrchardState | null {
  const { version, kind: storedKind, round, actions } = fieldsOf<OrchardReplay>(value);
  if (version !== 1 || storedKind !== kind || !isIndexBelow(round, ROUNDS)) return null;
  if (!Array.isArray(actions) || actions.length > MOST_ACTIONS) return null;
  let state = newOrchardState(kind, round);
  for (const action of actions as unknown[]) {
    const { type } = fieldsOf<OrchardAction>(action);
    if (typeof action !== 'object' || action === null || type === 'again') return null;
    state = applyOrchardAction(state, action as OrchardAction);
  }
  return state;
}

/** Leaves out moves that only led back to an earlier state: a child may open and close the same gate all day. */
function shortHistory({ kind, round, history }: OrchardState): readonly OrchardAction[] {
  const key = (state: OrchardState) => likeness({ ...state, mistakes: 0 });
  const start = newOrchardState(kind, round);
  let way = [{ state: start, key: key(start) }];
  for (const action of history) {
    const state = applyOrchardAction(way[way.length - 1].state, action);
    const place = { state, key: key(state) };
    const before = way.findIndex(({ key }) => key === place.key);
    way = before < 0 ? [...way, place] : way.slice(0, before + 1);
  }
  return way[way.length - 1].state.history;
}
