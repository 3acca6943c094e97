// Five pieces go into their places; then the bird gets a wing.

import type { MakerRules } from '../../rules/game';
import { fillOrAct, place } from '../../rules/hints';
import { begin, chooseLast, match } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { exactly, ofRound } from '../../rules/whole';
import { puzzleTurns } from './round';

function turnPiece({ selected, cells, aux }: MakerState): void {
  if (cells[selected] === -1) aux[selected] = (aux[selected] + 1) % 4;
}

/** A piece turns into its place by itself, however the child has turned it. */
function fitPiece(state: MakerState, piece: number): void {
  match('cells', begin(1))(state, piece);
  if (state.cells[piece] === piece) state.aux[piece] = puzzleTurns(state.round)[piece];
}

export const rules: MakerRules = {
  cells: [-1, -1, -1, -1, -1],
  aux: [0, 0, 0, 0, 0],
  phases: [
    { turn: turnPiece, place: fitPiece, next: fillOrAct('cells') },
    { place: chooseLast, next: () => place(0) },
  ],
  whole: { phase: 1, step: 0, cells: exactly(0, 1, 2, 3, 4), aux: ofRound(puzzleTurns) },
  kept: true,
};
