// The gates, the pump and the boat are worked in one fixed order.

import type { MakerRules } from '../../rules/game';
import { answer } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { exactly } from '../../rules/whole';
import { LOCK_ORDER } from './round';

function workLock(state: MakerState, control: number): void {
  answer(LOCK_ORDER)(state, control);
  state.phase = [1, 4, 5].filter(step => state.step >= step).length;
}

export const rules: MakerRules = {
  cells: [],
  phases: [{ act: workLock, next: ({ step }) => ({ action: { type: 'act', i: LOCK_ORDER[step] } }) }],
  whole: { phase: 3, step: 6, cells: exactly() },
};
