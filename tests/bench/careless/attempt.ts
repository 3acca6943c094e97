// Makes a move, perhaps with a slip, and tells whether the game has counted it.

import { type Move, perform, shownMove } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';

/** How the hand makes a move. Without any of these it makes it well. */
export interface Aim {
  /** Where the finger presses, if not at the thing's middle. */
  press?: Point;
  /** Where the finger lets go, if not at the goal's middle. */
  drop?: Point;
  /** Where a thumb rests and rolls meanwhile. */
  thumb?: Point;
  /** Where the heel of the hand comes down as soon as the finger has touched the game. */
  heel?: Point;
  /** How many taps follow at once where the move has ended. */
  pats?: number;
}

/** The ids of the fingers that stand for thumb and heel. */
const THUMB = 8;
const HEEL = 9;
/** How far the thumb rolls, in layout pixels. */
const ROLL = 20;
const LAID_MS = 200;
const PAT_MS = 100;

interface Came {
  counted: boolean;
  /** The game called it wrong. */
  mistaken: boolean;
}

/** The values in a game's state by their path, such as ".seats.0". Places, times and guests are left out. */
type Facts = ReadonlyMap<string, unknown>;

/** The paths at which a game's state has changed. List positions are replaced by "#". */
export type Changes = ReadonlySet<string>;

/** If the help still shows the same move after this time, the move has been refused. */
const PATIENCE_MS = 2500;
const GLANCE_MS = 100;

/**
 * Makes the move. It has counted if the game has told the counters so, or if the help goes on to another move. For a
 * move that does neither, `should` names the changes that it must make in the game's state.
 */
export function attempt(game: OpenGame, move: Move, aim: Aim = {}, should?: Changes): Came {
  const { right, wrong, rounds } = game.tally;
  const before = should && factsOf(game);
  const { press = move.start, drop = move.end, pats = 0 } = aim;
  const spoilt = withTheHand(game, aim, () => {
    perform(game, move, press, drop);
    for (let pat = 0; pat < pats; pat++) {
      game.run(PAT_MS);
      game.tap(drop ?? press);
    }
  });
  const counted = () => {
    if (game.tally.right > right || game.tally.rounds > rounds) return true;
    if (should && before) {
      const changes = changesSince(before, game);
      return [...should].every(path => changes.has(path));
    }
    const next = shownMove(game);
    // The help shows nothing while the child watches what the press has started.
    if (!next) return !move.end;
    // If the thing was only chosen, the help now shows its goal.
    return next.from !== move.to && (next.from !== move.from || next.to !== move.to);
  };
  const mistaken = () => game.tally.wrong > wrong;
  for (let patience = PATIENCE_MS; patience > 0 && !counted() && !mistaken(); game.run(GLANCE_MS)) {
    if (shownMove(game)) patience -= GLANCE_MS;
  }
  return { counted: counted() && !spoilt, mistaken: mistaken() };
}

/** Plays while thumb or heel lie on the glass. Returns whether lifting them changes anything, which it must not. */
function withTheHand(game: OpenGame, { thumb, heel }: Aim, play: () => void): boolean {
  if (thumb) {
    game.press(THUMB, thumb);
    game.run(LAID_MS);
    game.move(THUMB, { x: thumb.x + ROLL, y: thumb.y });
    game.run(LAID_MS);
  }
  const { everyFrame } = game;
  game.everyFrame = () => {
    everyFrame?.();
    if (!heel || !game.touched) return;
    game.everyFrame = everyFrame;
    game.press(HEEL, heel);
  };
  play();
  game.everyFrame = everyFrame;
  if (!thumb && !heel) return false;
  const before = factsOf(game);
  game.lift(HEEL);
  game.lift(THUMB);
  return changesSince(before, game).size > 0;
}

export function factsOf({ scene }: OpenGame): Facts {
  const facts = new Map<string, unknown>();
  const note = (value: unknown, path: string) => {
    if (value && typeof value === 'object') {
      for (const [key, part] of Object.entries(value)) if (key !== 'visitor') note(part, `${path}.${key}`);
    } else if (typeof value !== 'number' || (Number.isInteger(value) && value < 1000)) facts.set(path, value);
  };
  note(scene.getState(), '');
  return facts;
}

export function changesSince(before: Facts, game: OpenGame): Changes {
  const changed = [...factsOf(game)].filter(([path, value]) => before.get(path) !== value);
  return new Set(changed.map(([path]) => path.replace(/\.\d+/g, '.#')));
}
