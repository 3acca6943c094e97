// Follows the help past the sticker into the next round.

import type { ActivityId } from '../../../src/core/activityIds';
import { awaitMove, type Move } from '../helpPlayer';
import { type OpenGame, openGame } from '../openGame';
import type { Size } from '../standIns/page';

/** So many moves at least, and so many after the sticker. */
const LEAST = { moves: 16, after: 3 };
const MOST_MOVES = 70;
const MOST_FAILED = 3;
/** What the last move has set going comes to rest. */
const REST_MS = 500;

/** `make` makes one move, and tells whether it has counted. Returns all that went wrong. */
export async function playThrough(
  id: ActivityId,
  size: Size,
  make: (game: OpenGame, move: Move, made: number) => boolean,
  atEnd: (game: OpenGame) => string[] = () => [],
): Promise<string[]> {
  const game = await openGame(id, size);
  const faults: string[] = [];
  let [failed, afterWin] = [0, 0];
  try {
    for (let made = 0; made < MOST_MOVES && (made < LEAST.moves || afterWin < LEAST.after); ) {
      game.run(REST_MS);
      const move = awaitMove(game);
      if (make(game, move, made)) {
        made++;
        failed = 0;
        if (game.won) afterWin++;
      } else if (++failed === MOST_FAILED) throw new Error(`${move.from || 'a point'} does not answer`);
    }
    if (!game.won) faults.push('not won');
  } catch (error) {
    faults.push((error as Error).message);
  }
  faults.push(...atEnd(game));
  game.close();
  return [...new Set([...faults, ...game.errors])];
}
