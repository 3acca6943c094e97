// Three towers are built of blocks in any colours; each gets a roof, and the flags go up.

import type { MakerRules } from '../../rules/game';
import { act, nextUnique, place } from '../../rules/hints';
import { among, begin, check, finish, fitUnique, mistake, UNUSED } from '../../rules/moves';
import { type MakerState, sameCells } from '../../rules/state';
import { eachOnce, exactly, isListWithin } from '../../rules/whole';
import { CASTLE_HEIGHTS } from './round';

function addBlock(state: MakerState, tower: number): void {
  if (state.cells[tower] >= CASTLE_HEIGHTS[tower]) return mistake(state);
  state.blockColors ??= [[], [], []];
  state.blockColors[tower].push(state.selected % 3);
  state.cells[tower]++;
}

function takeBlock({ cells, blockColors }: MakerState, tower: number): void {
  cells[tower] = Math.max(0, cells[tower] - 1);
  blockColors?.[tower].pop();
}

function towersOf(blockColors: unknown, heights: readonly number[]): number[][] | null {
  if (!Array.isArray(blockColors) || blockColors.length !== heights.length) return null;
  const fits = blockColors.every((tower, i) => isListWithin(tower, 0, 2) && tower.length === heights[i]);
  return fits ? blockColors.map(tower => [...tower]) : null;
}

/** The block colours for castles that were stored before blocks had any. */
const stripedTowers = (heights: readonly number[]): number[][] =>
  heights.map((height, tower) => Array.from({ length: height }, (_, block) => (tower + block) % 3));

export const rules: MakerRules = {
  cells: [0, 0, 0],
  phases: [
    {
      place: among(3, addBlock),
      undo: among(3, takeBlock),
      act: check(({ cells }) => sameCells(cells, CASTLE_HEIGHTS), begin(1, UNUSED)),
      next(state) {
        const tower = CASTLE_HEIGHTS.findIndex((height, tower) => state.cells[tower] < height);
        return tower < 0 ? act(state) : place(tower, tower);
      },
    },
    { place: fitUnique(begin(2)), next: nextUnique },
    { act: finish, next: act },
  ],
  whole: { phase: 2, step: 0, cells: exactly(...CASTLE_HEIGHTS), aux: eachOnce },
  kept: true,
  restore(state, { blockColors }) {
    const { cells } = state;
    const colours = blockColors === undefined ? stripedTowers(cells) : towersOf(blockColors, cells);
    if (colours) state.blockColors = colours;
    return colours !== null;
  },
};
