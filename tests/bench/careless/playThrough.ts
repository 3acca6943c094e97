// Plays a game by the help, past its sticker and into the next round, which asks for other things.

import type { ActivityId } from '../../../src/core/activityIds';
import { awaitMove, type Move } from '../helpPlayer';
import { type OpenGame, openGame } from '../openGame';
import type { Size } from '../standIns/page';

const LEAST_MOVES = 16;
/** This many moves after the sticker are enough, even if the next round isn't finished. */
const MOST_AFTER = 12;
const MOST_MOVES = 70;
/** After this many failed moves in a row the game counts as stuck. */
const MOST_FAILED = 3;
/** How long the game comes to rest after each move. */
const REST_MS = 500;

/** `make` makes one move and returns whether it has counted. Returns all that went wrong. */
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
    const isEnough = () => game.wins > 1 || afterWin >= MOST_AFTER;
    for (let made = 0; made < MOST_MOVES && (made < LEAST_MOVES || !isEnough()); ) {
      game.run(REST_MS);
      const move = awaitMove(game);
      if (make(game, move, made)) {
        made++;
        failed = 0;
        if (game.hasSticker) afterWin++;
      } else if (++failed === MOST_FAILED) throw new Error(`${move.from || 'a point'} does not answer`);
    }
    if (!game.hasSticker) faults.push('not won');
  } catch (error) {
    faults.push((error as Error).message);
  }
  faults.push(...atEnd(game));
  game.close();
  return [...new Set([...faults, ...game.errors])];
}
