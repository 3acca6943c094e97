// Checks for the places of a finished work.

import type { CellsCheck } from './game';
import { sameCells } from './state';

export const isWithin = (value: unknown, least: number, most: number): value is number =>
  Number.isInteger(value) && (value as number) >= least && (value as number) <= most;

export const isListWithin = (value: unknown, least: number, most: number): value is number[] =>
  Array.isArray(value) && value.every(entry => isWithin(entry, least, most));

export const exactly =
  (...wanted: number[]): CellsCheck =>
  cells =>
    sameCells(cells, wanted);

export const ofRound =
  (wanted: (round: number) => readonly number[]): CellsCheck =>
  (cells, round) =>
    sameCells(cells, wanted(round));

/** Any numbers below `choices`, and `count` of them. */
export const some =
  (count: number, choices: number): CellsCheck =>
  cells =>
    cells.length === count && isListWithin(cells, 0, choices - 1);

/** Each of three pieces once. They are stored as 1, 2 and 3. */
export const eachOnce: CellsCheck = cells => sameCells([...cells].sort(), [1, 2, 3]);
