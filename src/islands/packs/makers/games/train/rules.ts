// The track is turned until it is a loop, three crates are loaded, and the train sets off.

import type { CellsCheck, Hint, MakerRules, Step } from '../../rules/game';
import { act, fillOrAct, turn } from '../../rules/hints';
import { begin, finish, match, notch, UNPAINTED } from '../../rules/moves';
import { exactly } from '../../rules/whole';
import { TRAIN, trainStartTurns, trainTrackFits } from './round';

const goAlongTrack: Step = (state, i) => {
  if (state.cells.every((turns, piece) => trainTrackFits(piece, turns)))
    begin(TRAIN.load, UNPAINTED)(state, i);
};

const mendTrack: Hint = state => {
  const wrong = state.cells.findIndex((turns, piece) => !trainTrackFits(piece, turns));
  return wrong < 0 ? act(state) : turn(wrong);
};

const isTrack: CellsCheck = cells =>
  cells.length === 6 && cells.every((turns, piece) => trainTrackFits(piece, turns));

export const rules: MakerRules = {
  cells: trainStartTurns,
  phases: [
    { turn: notch(4, goAlongTrack), act: goAlongTrack, next: mendTrack },
    { place: match('aux', begin(TRAIN.drive)), next: fillOrAct('aux') },
    { act: finish, next: act },
  ],
  whole: { phase: TRAIN.drive, step: 0, cells: isTrack, aux: exactly(0, 1, 2) },
};
