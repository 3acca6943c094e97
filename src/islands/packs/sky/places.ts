// Where the pieces of the sky games stand, for each shape of screen. A game gives each piece a place as parts of the
// stage; the rows below move most of them to places of their own.

import type { ActivityId } from '../../../core/activityIds';
import { isCompactLandscape, isLandscape } from './views';

/** The number at the end of a piece's key, as 1 in "recipe-1"; NaN where there is none. */
export const pieceNumber = (key: string): number => Number(/-(\d+)$/.exec(key)?.[1] ?? Number.NaN);

export interface PiecePlacement {
  x: number;
  /** Where its lowest point stands. */
  y: number;
  z: number;
  scale: number;
}

/** What the game asked for, and what the earlier rows have made of it. */
interface Asked {
  /** Parts of the stage: from the left, and from the back. */
  x: number;
  z: number;
  scale: number;
  number: number;
  /** How many units the stage is wide. */
  span: number;
  wide: boolean;
  compact: boolean;
  now: PiecePlacement;
}

type Values = readonly [x?: number, y?: number, z?: number, scale?: number];
type Row = readonly [keys: string, values: Values | ((asked: Asked) => Values)];

/** What a row leaves as it is. */
const _ = undefined;

/** "recipe-n" stands for every numbered recipe, "*" for every key; a later row overrides an earlier one. */
const ROWS: Partial<Record<ActivityId, readonly Row[]>> = {
  'g-cotton-carousel': [
    ['note-n', ({ number }) => [2.6 * (number - 1), 0.21, 6.4, 1.05]],
    ['carousel', [0, 0.15, -1.5, 2.5]],
    ['seat-n', ({ number }) => [[-2.4, -0.85, 0.85, 2.4][number], 1.2, [-0.6, 1, 1, -0.6][number], 0.8]],
    ['target-n', ({ number }) => [1.6 * (number - 1.5), 4.8, -5.5, 0.7]],
    ['listen', [-4.1, 1, 1.5, 1]],
    ['mode', [4.1, 1, 1.5, 1]],
  ],
  'g-cotton-train': [
    ['station-n', ({ x }) => [(x - 0.5) * 12.5, 0.1, -7, 1.7]],
    ['order', ({ x }) => [(x - 0.5) * 12.5, 3, -7, 0.65]],
    ['switch-n', ({ number }) => [number > 0 ? 2.8 : -2.8, 0.6, -1, 1]],
    ['train', ({ x, z }) => (atStation(z) ? [(x - 0.5) * 12.5, 0.25, -5.5, 1.3] : [0, 0.25, 2, 1.3])],
    [
      'loaded-n',
      ({ x, z, span, number }) =>
        atStation(z) ? [(x - 0.5) * span, 1.5, -4.5, 0.6] : [1.1 * (number - 0.5), 1.5, 3.1, 0.6],
    ],
    ['go', ({ wide }) => [wide ? 4 : 3.2, 0.7, 3.5, 1.2]],
    ['rail-n', ({ x }) => [(x - 0.5) * 12.5, 0.1, -4, 0.5]],
  ],
};

const atStation = (z: number) => z < 0.3;

function names(keys: string, key: string): boolean {
  return keys.split(' ').some(name => name === '*' || name === key || name === key.replace(/-\d+$/, '-n'));
}

export function skyPiecePlacement(
  game: ActivityId,
  key: string,
  x: number,
  z: number,
  scale: number,
  width: number,
  height: number,
): PiecePlacement {
  const wide = isLandscape(width, height);
  const compact = isCompactLandscape(width, height);
  const span = wide ? 15 : 9;
  const now = { x: (x - 0.5) * span, y: 0.15, z: -8 + 16 * z, scale: 1.3 * scale };
  const asked = { x, z, scale, number: pieceNumber(key), span, wide, compact, now };
  for (const [keys, values] of ROWS[game] ?? []) {
    if (!names(keys, key)) continue;
    const row = typeof values === 'function' ? values(asked) : values;
    now.x = row[0] ?? now.x;
    now.y = row[1] ?? now.y;
    now.z = row[2] ?? now.z;
    now.scale = row[3] ?? now.scale;
  }
  return now;
}
