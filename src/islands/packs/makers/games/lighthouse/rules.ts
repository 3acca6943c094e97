// The mirrors are turned until all three are right; then the colours are sent in their order.

import type { MakerRules } from '../../rules/game';
import { sendSignal, turnOrAct } from '../../rules/hints';
import { answer, begin, check, notch } from '../../rules/moves';
import { SIGNAL_ORDER } from '../../rules/rounds';
import { sameCells } from '../../rules/state';
import { ofRound } from '../../rules/whole';
import { lighthouseMirrorTurns } from './round';

export const rules: MakerRules = {
  cells: [0, 0, 0],
  phases: [
    {
      turn: notch(4),
      act: check(({ cells, round }) => sameCells(cells, lighthouseMirrorTurns(round)), begin(1)),
      next: turnOrAct(({ round }) => lighthouseMirrorTurns(round)),
    },
    { place: answer(SIGNAL_ORDER), next: sendSignal },
  ],
  whole: { phase: 1, step: 3, cells: ofRound(lighthouseMirrorTurns) },
};
