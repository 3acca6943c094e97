// Nine tiles are laid as the child likes, grouted, and hung up.

import type { MakerRules } from '../../rules/game';
import { fillOrAct } from '../../rules/hints';
import { afterFirstPhase, among, fill, tryOut } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { some } from '../../rules/whole';

const MOST_UNDONE = 12;

function layTile(state: MakerState, tile: number): void {
  state.history = [...state.history, [...state.cells]].slice(-MOST_UNDONE);
  fill('cells', 6)(state, tile);
}

function takeBack(state: MakerState): void {
  state.cells = state.history.pop() ?? state.cells;
}

export const rules: MakerRules = {
  cells: Array(9).fill(-1),
  phases: [{ place: among(9, layTile), undo: takeBack, act: tryOut, next: fillOrAct('cells', 6) }],
  whole: { phase: 1, step: 0, cells: some(9, 6) },
  kept: true,
  earns: afterFirstPhase,
};
