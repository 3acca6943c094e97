// Measures on how much of its visible surface a thing answers a press.

import { Hand } from '../../../src/activities/hand/Hand';
import type { Move } from '../helpPlayer';
import type { OpenGame } from '../openGame';
import type { Seen } from '../seen';
import { touchablesOf } from '../things';
import { free } from './reach';
import type { Answering } from './slips';

/** How many points of the surface are tried. */
const TOUCHES = 24;

/** Undefined if the thing isn't visible. */
export function answeringOf(game: OpenGame, seen: Seen, { from }: Move): Answering | undefined {
  const hand = touchablesOf(game);
  const points = free(game.size, seen.inside(from));
  const step = Math.max(1, points.length / TOUCHES);
  const others = new Set<string>();
  let [touches, meant] = [0, 0];
  for (let index = step / 2; index < points.length; index += step) {
    const point = points[Math.floor(index)];
    // biome-ignore lint/complexity/useLiteralKeys: `find` is private, and a real press could already play
    const name = (hand instanceof Hand ? hand['find'](point) : hand.at(point))?.name;
    touches++;
    // What else the words name does the same.
    if (name === from || name?.startsWith(`${from}-also-`)) meant++;
    else others.add(`${name ?? 'nothing'} at ${point.x},${point.y}`);
  }
  return touches ? { part: meant / touches, others: [...others] } : undefined;
}
