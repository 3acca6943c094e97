// A program leads the robot to its parcel; then it gets three buttons.

import type { CellsCheck, Hint, MakerRules, Step } from '../../rules/game';
import { act, place } from '../../rules/hints';
import { afterFirstPhase, attach, begin, finish, mistake, THREE, UNUSED } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { exactly, isListWithin } from '../../rules/whole';
import { robotRoute } from './round';

const MOST_MOVES = 8;
/**
 * The short ways round the flower bed, on its left and on its right. The help shows the first, unless the child has
 * begun the other.
 */
const ROBOT_WAYS = [
  [0, 0, 1, 1],
  [1, 1, 0, 0],
] as const;

const followProgram: Step = (state, i) => {
  if (robotRoute(state.cells).complete) begin(1, UNUSED)(state, i);
};

function addMove(state: MakerState, i: number): void {
  if (state.cells.length >= MOST_MOVES) return;
  const program = [...state.cells, i % 4];
  if (robotRoute(program).route.length <= program.length) return mistake(state);
  state.cells = program;
  followProgram(state, i);
}

const nextArrow: Hint = state => {
  const { cells } = state;
  if (robotRoute(cells).complete) return act(state);
  const way = ROBOT_WAYS.find(way => cells.every((move, i) => move === way[i]));
  return way ? place(way[cells.length]) : { action: { type: 'undo' } };
};

const isProgram: CellsCheck = cells =>
  cells.length <= MOST_MOVES && isListWithin(cells, 0, 3) && robotRoute(cells).complete;

export const rules: MakerRules = {
  cells: [],
  phases: [
    {
      place: addMove,
      undo({ cells }) {
        cells.pop();
      },
      act: followProgram,
      next: nextArrow,
    },
    { place: attach(THREE, begin(2)), next: ({ aux }) => place(aux.indexOf(0), aux.indexOf(0)) },
    { act: finish, next: act },
  ],
  whole: { phase: 2, step: 0, cells: isProgram, aux: exactly(1, 1, 1) },
  kept: true,
  earns: afterFirstPhase,
};
