// Makes a move and tells whether it has brought the game on.

import { type Move, perform, shownMove } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';

/** Where the finger presses and lets go, if not at the middles. */
export interface Aim {
  press?: Point;
  drop?: Point;
  /** A thumb rests there all the while, and rolls. */
  thumb?: Point;
  /** There another finger comes down as soon as the first one has touched the game. */
  heel?: Point;
  /** So many taps follow at once where the move has ended. */
  pats?: number;
}

const THUMB = 8;
const HEEL = 9;
/** In layout pixels. */
const ROLL = 20;
const LAID_MS = 200;
const PAT_MS = 100;

interface Came {
  counted: boolean;
  /** The game called it wrong. */
  mistaken: boolean;
}

/** The plain facts of a game's state, by where they stand in it: no places, no times, no guests. */
type Facts = ReadonlyMap<string, unknown>;

/** Where in a game's state something has changed; of a list it does not matter which part. */
export type Changes = ReadonlySet<string>;

/** So long may the help go on showing the same before the move counts as refused. */
const PATIENCE_MS = 2500;
const GLANCE_MS = 100;

/**
 * Most moves show: the game counts them, or the help goes on to another. For one that does neither, name the
 * changes that it should bring about.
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
    // What a press has started is watched first.
    if (!next) return !move.end;
    // A thing that was only chosen is shown where to go.
    return next.from !== move.to && (next.from !== move.from || next.to !== move.to);
  };
  const mistaken = () => game.tally.wrong > wrong;
  for (let patience = PATIENCE_MS; patience > 0 && !counted() && !mistaken(); game.run(GLANCE_MS)) {
    if (shownMove(game)) patience -= GLANCE_MS;
  }
  return { counted: counted() && !spoilt, mistaken: mistaken() };
}

/** What the rest of the hand does meanwhile. Returns whether it changes anything when it leaves the glass. */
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
