// One pure step from a state to the next, for every orchard game. A refused move returns the very state it was given; a
// wrong one counts a mistake and changes nothing else. What a move does in a game is told by the rules in its folder.

import type { OrchardKind } from '../kinds';
import type { OrchardAction, OrchardRules, OrchardState } from './game';

/** After the last round comes the first again. */
export const ROUNDS = 1000;
const MOST_AMOUNT = 2;
const USUAL_SLOTS = 3;
const VALUES = 8;

const RULES = import.meta.glob<OrchardRules>('../games/*/rules.ts', { eager: true, import: 'rules' });
const rulesOf = (kind: OrchardKind) => RULES[`../games/${kind}/rules.ts`];

export function newOrchardState(kind: OrchardKind, round = 0): OrchardState {
  return {
    kind,
    round,
    phase: 0,
    step: 0,
    slots: Array(rulesOf(kind).slots ?? USUAL_SLOTS).fill(-1),
    values: Array(VALUES).fill(0),
    pollen: -1,
    origin: -1,
    mistakes: 0,
    done: false,
    history: [],
  };
}

export function applyOrchardAction(state: OrchardState, action: OrchardAction): OrchardState {
  const { kind, round, done, slots, values, history } = state;
  if (action.type === 'again') return done ? newOrchardState(kind, (round + 1) % ROUNDS) : state;
  if (done) return state;
  const next = { ...state, slots: [...slots], values: [...values] };
  const { type, i = -1, target = -1 } = action;
  rulesOf(kind).step(next, { type, i, target, amount: actionAmount(action) });
  if (likeness(next) === likeness(state)) return state;
  next.history = [...history, { ...action }];
  return next;
}

export function actionAmount({ amount }: OrchardAction): number {
  return typeof amount === 'number' && Number.isFinite(amount)
    ? Math.min(MOST_AMOUNT, Math.max(0, amount))
    : 0;
}

/** Alike for two states that differ only in how they were reached. */
export function likeness(state: OrchardState): string {
  return JSON.stringify({ ...state, history: [] });
}

/** The next useful move, out of every state; progress moves come without an amount. */
export function orchardHint(state: OrchardState): OrchardAction | undefined {
  return state.done ? { type: 'again' } : rulesOf(state.kind).next(state);
}

/** Whether a move has earned a little show before play goes on. */
export function earnsResult(before: OrchardState, after: OrchardState): boolean {
  if (after === before || after.round !== before.round) return false;
  return after.done || Boolean(rulesOf(before.kind).earns?.(before, after));
}
