// The ramps are turned until the marble can roll into its cup, for three marbles.

import type { MakerRules } from '../../rules/game';
import { turnOrAct } from '../../rules/hints';
import { count, finish, notch } from '../../rules/moves';
import { type MakerState, sameCells } from '../../rules/state';
import { ofRound } from '../../rules/whole';
import { marbleRampTargets } from './round';

function rollMarble(state: MakerState): void {
  if (!sameCells(state.cells, marbleRampTargets(state.round + state.step))) return;
  count(3, finish)(state, 0);
  if (!state.done) state.cells = [0, 0, 0];
}

export const rules: MakerRules = {
  cells: [0, 0, 0],
  phases: [
    {
      turn: notch(3, rollMarble),
      act: rollMarble,
      next: turnOrAct(({ round, step }) => marbleRampTargets(round + step)),
    },
  ],
  whole: { phase: 0, step: 3, cells: ofRound(round => marbleRampTargets(round + 2)) },
  // `aux` keeps how the ramps lay until then: the show begins there.
  wonRun: before => ({ ...before, cells: marbleRampTargets(before.round + before.step), aux: before.cells }),
  earns: (before, after) => after.step > before.step,
};
