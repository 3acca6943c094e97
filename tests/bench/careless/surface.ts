// On how much of what is seen of a thing a press means it.

import { Hand } from '../../../src/activities/hand/Hand';
import { Touchables } from '../../../src/activities/hand/Touchables';
import type { Move } from '../helpPlayer';
import type { OpenGame } from '../openGame';
import type { Seen } from '../seen';
import { free } from './reach';
import type { Answering } from './ways';

const TOUCHES = 24;

/** Nothing where the game does not tell what a press means, or the thing is not seen. */
export function answeringOf(game: OpenGame, seen: Seen, { from }: Move): Answering | undefined {
  const { hand } = game.scene as unknown as { hand?: unknown };
  if (!(hand instanceof Touchables)) return;
  const points = free(game.size, seen.inside(from));
  const step = Math.max(1, points.length / TOUCHES);
  const others = new Set<string>();
  let [touches, meant] = [0, 0];
  for (let index = step / 2; index < points.length; index += step) {
    const point = points[Math.floor(index)];
    // biome-ignore lint/complexity/useLiteralKeys: nobody else may ask without a press, which could already play
    const name = (hand instanceof Hand ? hand['find'](point) : hand.at(point))?.name;
    touches++;
    if (name === from) meant++;
    else others.add(`${name ?? 'nothing'} at ${point.x},${point.y}`);
  }
  return touches ? { part: meant / touches, others: [...others] } : undefined;
}
