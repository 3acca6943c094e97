// Each axle takes the gear of its size; then the crank is turned.

import type { MakerRules } from '../../rules/game';
import { place, turn } from '../../rules/hints';
import { among, count, finish, isFull, mistake } from '../../rules/moves';
import type { MakerState } from '../../rules/state';
import { ofRound } from '../../rules/whole';
import { gearSizesByAxle } from './round';

const HANDLE_TURNS = 4;

function fitGear(state: MakerState, axle: number): void {
  const { selected, cells, round } = state;
  if (selected !== gearSizesByAxle(round)[axle]) return mistake(state);
  cells[axle] = selected;
  if (isFull(state)) state.phase = 1;
}

export const rules: MakerRules = {
  cells: [-1, -1, -1],
  phases: [
    {
      place: among(3, fitGear),
      next({ cells, round }) {
        const axle = cells.indexOf(-1);
        return place(axle, gearSizesByAxle(round)[axle]);
      },
    },
    { turn: count(HANDLE_TURNS, finish), next: () => turn() },
  ],
  whole: { phase: 1, step: HANDLE_TURNS, cells: ofRound(gearSizesByAxle) },
};
