// Plays an open game as the help shows it, one move at a time.

import type { HelpGesture } from '../../src/core/gameHelp';
import { gatherHelpTargets, nextMove } from '../../src/shell/helpMoves';
import { HOLD_MS, rubbing, turning } from '../helpGestures';
import type { OpenGame, Point } from './openGame';

/** A move as the help shows it. */
export interface Move {
  /** The names of the thing and of its goal; empty for a mere point. */
  from: string;
  to: string;
  /** Their middles. */
  start: Point;
  end?: Point;
  gesture: HelpGesture;
  /** The words that invite a waiting child to the move. */
  says?: string;
}

const RUBS = 20;
const GLANCE_MS = 100;
/** After this time all that a move has set going is over. */
export const REST_MS = 2500;
/** How long the next move may take to come, such as after a long show. */
const PATIENCE_MS = 30_000;

export function shownMove({ scene }: OpenGame): Move | null {
  const move = nextMove(scene, gatherHelpTargets(scene));
  if (!move) return null;
  const { from, to, gesture, says } = move;
  return {
    from: from.name,
    to: to?.name ?? '',
    start: { x: from.x, y: from.y },
    end: to ? { x: to.x, y: to.y } : undefined,
    gesture,
    says,
  };
}

/** Lets time pass until the help shows a move. */
export function awaitMove(game: OpenGame): Move {
  for (const until = game.now + PATIENCE_MS; game.now < until; game.run(GLANCE_MS)) {
    const move = game.listens ? shownMove(game) : null;
    if (move) return move;
  }
  // A game may name a thing in its rules that its scene calls otherwise.
  const wanted = JSON.stringify(game.scene.helpMove?.());
  const things = gatherHelpTargets(game.scene).map(({ name }) => name);
  throw new Error(`the help shows no next move: the game names ${wanted} and shows ${things.join(', ')}`);
}

/** Makes the move. `press` and `drop` are where the finger presses and lets go, if not at the middles. */
export function perform(game: OpenGame, move: Move, press = move.start, drop = move.end): void {
  if (move.gesture === 'turn') game.drag([press, ...turning(move.start)], 1);
  else if (move.gesture === 'scrub')
    game.drag([press, ...(drop ? [drop] : []), ...rubbing(drop ?? press, RUBS)], 2);
  else if (move.gesture === 'hold') {
    game.press(1, press);
    game.run(HOLD_MS);
    game.lift(1);
  } else if (drop) game.drag([press, drop]);
  else game.tap(press);
}

/** Makes one move after another as the help shows them, as long as `goesOn` says so. It is told how many are made. */
export function playWhile(game: OpenGame, goesOn: (made: number) => boolean): void {
  for (let made = 0; goesOn(made); made++) {
    perform(game, awaitMove(game));
    game.run(REST_MS);
  }
}
