// Two dyes are mixed for each of three cloths, which are dipped, squeezed and hung up.

import type { Hint, MakerRules } from '../../rules/game';
import { act, place, turn } from '../../rules/hints';
import { begin, check, count, finish } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { ofRound } from '../../rules/whole';
import { DYE, DYE_PAIRS, dyeClothMixes, dyeMixIndex } from './round';

function addDye({ aux }: MakerState, i: number): void {
  const dye = i % 3;
  if (aux.length < 2 && !aux.includes(dye)) aux.push(dye);
}

const emptyBowl = begin(DYE.mix, []);

function hangCloth(state: MakerState): void {
  state.cells.push(dyeMixIndex(state.aux));
  emptyBowl(state, 0);
  count(3, finish)(state, 0);
}

const mixNext: Hint = state => {
  const { aux, round, step } = state;
  const pair: readonly number[] = DYE_PAIRS[dyeClothMixes(round)[step]];
  if (aux.some(dye => !pair.includes(dye))) return { action: { type: 'undo' } };
  const missing = pair.find(dye => !aux.includes(dye));
  return missing === undefined ? act(state) : place(missing);
};

export const rules: MakerRules = {
  cells: [],
  phases: [
    {
      place: addDye,
      act: check(
        ({ aux, round, step }) => dyeMixIndex(aux) === dyeClothMixes(round)[step],
        begin(DYE.squeeze),
      ),
      undo: emptyBowl,
      next: mixNext,
    },
    { turn: begin(DYE.hang), undo: emptyBowl, next: () => turn() },
    { act: hangCloth, undo: emptyBowl, next: act },
  ],
  whole: { phase: 0, step: 3, cells: ofRound(dyeClothMixes) },
  kept: true,
  earns: (before, after, { type }) => before.phase !== after.phase && type !== 'undo',
};
