// Plays an open game as the help shows it, one move at a time.

import type { HelpGesture } from '../../src/core/gameHelp';
import { gatherHelpTargets, nextMove } from '../../src/shell/helpMoves';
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

const TURN_RADIUS = 34;
const RUB = { width: 26, times: 20 };
const HOLD_MS = 2600;
const GLANCE_MS = 100;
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
  throw new Error('the help shows no next move');
}

/** Makes the move. `press` and `drop` are where the finger presses and lets go, if not at the middles. */
export function perform(game: OpenGame, move: Move, press = move.start, drop = move.end): void {
  if (move.gesture === 'turn') game.drag([press, ...circle(move.start)], 1);
  else if (move.gesture === 'scrub') game.drag([press, ...(drop ? [drop] : []), ...rub(drop ?? press)], 2);
  else if (move.gesture === 'hold') {
    game.press(1, press);
    game.run(HOLD_MS);
    game.lift(1);
  } else if (drop) game.drag([press, drop]);
  else game.tap(press);
}

function circle({ x, y }: Point): Point[] {
  return Array.from({ length: 19 }, (_, index) => {
    const angle = (index / 8) * 2 * Math.PI - Math.PI / 2;
    return { x: x + TURN_RADIUS * Math.cos(angle), y: y + TURN_RADIUS * Math.sin(angle) };
  });
}

function rub({ x, y }: Point): Point[] {
  const { width, times } = RUB;
  return Array.from({ length: times }, (_, index) => ({ x: x + (index % 2 ? width : -width), y }));
}
