// The rules of the makers' games: a pure step from a state to the next. A wrong move only counts a mistake, and a move
// that has no meaning changes nothing. What a move does in each game is in the `rules` file of its folder.

import type { MakerKind } from '../kinds';
import type { MakerHint, MakerPhase, MakerRules } from './game';
import type { MakerAction, MakerState } from './state';

const LAST_INDEX = 20;

const RULES = import.meta.glob<MakerRules>('../games/*/rules.ts', { eager: true, import: 'rules' });
export const rulesOf = (kind: MakerKind): MakerRules => RULES[`../games/${kind}/rules.ts`];

export function newMakerState(kind: MakerKind, round = 0): MakerState {
  const { cells, aux = [] } = rulesOf(kind);
  return {
    kind,
    round,
    pieceVersion: 1,
    phase: 0,
    selected: 0,
    cells: [...(typeof cells === 'function' ? cells(round) : cells)],
    aux: [...aux],
    step: 0,
    done: false,
    mistakes: 0,
    history: [],
  };
}

/** Returns a new state, or the same one if the work is done or the index is impossible. */
export function applyMakerAction(state: MakerState, { type, i = 0 }: MakerAction): MakerState {
  if (type === 'again') return newMakerState(state.kind, state.round + 1);
  if (state.done || !Number.isInteger(i) || i < 0 || i > LAST_INDEX) return state;
  const next = copyOf(state);
  if (type === 'pick') next.selected = i;
  else phaseOf(next)[type]?.(next, i);
  return next;
}

function copyOf(state: MakerState): MakerState {
  const { cells, aux, history, blockColors } = state;
  const copy = { ...state, cells: [...cells], aux: [...aux], history: history.map(earlier => [...earlier]) };
  if (blockColors) copy.blockColors = blockColors.map(tower => [...tower]);
  return copy;
}

function phaseOf({ kind, phase }: MakerState): MakerPhase {
  const { phases } = rulesOf(kind);
  return phases[Math.min(phase, phases.length - 1)];
}

/** The next right move. */
export const makerHint = (state: MakerState): MakerHint =>
  state.done ? { action: { type: 'again' } } : phaseOf(state).next(state);
