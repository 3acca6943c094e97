// Any eight notes on the pegs make a tune. It is played, and then the box is kept.

import type { MakerRules } from '../../rules/game';
import { fillOrAct } from '../../rules/hints';
import { afterFirstPhase, fill, tryOut } from '../../rules/moves';
import { some } from '../../rules/whole';

export const rules: MakerRules = {
  cells: Array(8).fill(-1),
  phases: [{ place: fill('cells', 4), act: tryOut, next: fillOrAct('cells', 4) }],
  whole: { phase: 1, step: 0, cells: some(8, 4) },
  kept: true,
  earns: afterFirstPhase,
};
