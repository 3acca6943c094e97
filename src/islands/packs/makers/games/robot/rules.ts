// A program of arrows leads the robot to its friend's house; then the robot gets three buttons and waves.

import type { CellsCheck, Hint, MakerRules, Step } from '../../rules/game';
import { act, place } from '../../rules/hints';
import { afterFirstPhase, attach, begin, finish, mistake, UNUSED } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { exactly, isListWithin } from '../../rules/whole';
import { MOST_ARROWS, ROBOT, robotRoute } from './round';

/** Up, up, right, right: the way that the help shows. */
const ROBOT_WAY = [0, 0, 1, 1] as const;

const followProgram: Step = (state, i) => {
  if (robotRoute(state.cells).complete) begin(ROBOT.buttons, UNUSED)(state, i);
};

function addMove(state: MakerState, i: number): void {
  if (state.cells.length >= MOST_ARROWS) return;
  const program = [...state.cells, i % 4];
  if (robotRoute(program).route.length <= program.length) return mistake(state);
  state.cells = program;
  followProgram(state, i);
}

const nextArrow: Hint = state => {
  const { cells } = state;
  if (robotRoute(cells).complete) return act(state);
  if (cells.some((move, i) => move !== ROBOT_WAY[i])) return { action: { type: 'undo' } };
  return place(ROBOT_WAY[cells.length]);
};

const isProgram: CellsCheck = cells =>
  cells.length <= MOST_ARROWS && isListWithin(cells, 0, 3) && robotRoute(cells).complete;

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
    { place: attach(3, begin(ROBOT.wave)), next: ({ aux }) => place(aux.indexOf(0), aux.indexOf(0)) },
    { act: finish, next: act },
  ],
  whole: { phase: ROBOT.wave, step: 0, cells: isProgram, aux: exactly(1, 1, 1) },
  kept: true,
  earns: afterFirstPhase,
};
