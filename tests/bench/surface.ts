// On how much of what is seen of a thing a press means it: many quick touches, each taken away at once.

import { Hand } from '../../src/activities/hand/Hand';
import type { Move } from './helpPlayer';
import type { OpenGame } from './openGame';
import { free } from './reach';
import { Seen } from './seen';

const TOUCHES = 24;

/** From 0 to 1; nothing where the game does not tell what it holds, or the thing is not seen. */
export function answeringPart(game: OpenGame, { from }: Move): number | undefined {
  const { hand } = game.scene as unknown as { hand?: unknown };
  if (!(hand instanceof Hand)) return;
  const points = free(game.size, new Seen(game).of(from));
  const step = Math.max(1, points.length / TOUCHES);
  let [touches, meant] = [0, 0];
  for (let index = step / 2; index < points.length; index += step) {
    game.press(1, points[Math.floor(index)]);
    touches++;
    if (hand.held?.name === from) meant++;
    game.cancel(1);
  }
  return touches ? meant / touches : undefined;
}
