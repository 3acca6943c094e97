// Makes a move in any orchard game, by the rules in the game's folder. A refused move returns the very state that it
// was given; a wrong one counts a mistake and changes nothing else.

import type { OrchardKind } from '../kinds';
import type { OrchardAction, OrchardRules, OrchardState } from './game';

/** How many rounds there are. After the last one the first comes again. */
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

function actionAmount({ amount }: OrchardAction): number {
  return typeof amount === 'number' && Number.isFinite(amount)
    ? Math.min(MOST_AMOUNT, Math.max(0, amount))
    : 0;
}

/** A text that is equal for two states that differ only in how they were reached. */
export function likeness(state: OrchardState): string {
  return JSON.stringify({ ...state, history: [] });
}

/** The next useful move. A gesture comes without an amount. */
export function orchardHint(state: OrchardState): OrchardAction | undefined {
  return state.done ? { type: 'again' } : rulesOf(state.kind).next(state);
}

/** Whether a move has earned a little show before the game goes on. */
export function earnsResult(before: OrchardState, after: OrchardState): boolean {
  if (after === before || after.round !== before.round) return false;
  return after.done || Boolean(rulesOf(before.kind).earns?.(before, after));
}
