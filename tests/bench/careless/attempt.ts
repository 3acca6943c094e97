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
  /** The same for a heel that goes along with the finger and stays. From there it slides to the next thing. */
  slide?: Point;
  /** Where a second finger comes down, which does the same as the first. */
  second?: Point;
  /** Where the other hand takes a thing and holds it until the next move. It comes first, or while the finger drags. */
  other?: Point;
  /** The other hand makes the move, with the thing that it has held since the last one. */
  carriesOn?: boolean;
  /** How many taps follow at once where the move has ended. */
  pats?: number;
}

/** The ids of the other fingers. */
const SECOND = 2;
export const OTHER_HAND = 7;
const THUMB = 8;
const HEEL = 9;
/** How far the thumb rolls, in layout pixels. */
const ROLL = 20;
const LAID_MS = 200;
/** A finger that is so far from its start carries something, in layout pixels. */
const UNDER_WAY = 30;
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
  const spoilt = withTheHand(game, aim, press, drop !== undefined, () => {
    if (aim.carriesOn) {
      game.slide(OTHER_HAND, move.end!);
      game.lift(OTHER_HAND);
    } else perform(game, move, press, drop);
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

/** Plays while other fingers are on the glass. Returns whether lifting them changes anything, which it must not. */
function withTheHand(game: OpenGame, aim: Aim, press: Point, drags: boolean, play: () => void): boolean {
  const { thumb, heel, slide, second, other, carriesOn } = aim;
  const heels = slide ? [] : [HEEL];
  const spoilt = liftChanges(game, carriesOn ? heels : [OTHER_HAND, ...heels]);
  if (thumb) {
    game.press(THUMB, thumb);
    game.run(LAID_MS);
    game.move(THUMB, { x: thumb.x + ROLL, y: thumb.y });
    game.run(LAID_MS);
  }
  if (slide) game.slide(HEEL, slide);
  if (other && !drags) {
    game.press(OTHER_HAND, other);
    game.run(LAID_MS);
  }
  const { everyFrame } = game;
  game.everyFrame = () => {
    everyFrame?.();
    const finger = game.finger(1);
    if (!finger) return;
    const way = { x: finger.x - press.x, y: finger.y - press.y };
    const along = ({ x, y }: Point) => ({ x: x + way.x, y: y + way.y });
    const put = (id: number, at: Point) => (game.finger(id) ? game.move(id, at) : game.press(id, at));
    if (heel) put(HEEL, heel);
    if (slide) put(HEEL, along(slide));
    if (second) put(SECOND, along(second));
    if (other && Math.hypot(way.x, way.y) > UNDER_WAY) put(OTHER_HAND, other);
  };
  play();
  game.everyFrame = everyFrame;
  game.lift(SECOND);
  return liftChanges(game, [THUMB, ...heels]) || spoilt;
}

/** Lifts fingers, and tells whether that changes anything. */
function liftChanges(game: OpenGame, fingers: readonly number[]): boolean {
  const before = factsOf(game);
  for (const finger of fingers) game.lift(finger);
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
