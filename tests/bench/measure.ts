// Plays one game on one screen again and again, each time with another carelessness, and tells what came of it.

import type { ActivityId } from '../../src/core/activityIds';
import { seededRandom } from '../../src/world/kit/shapes';
import { type Aim, attempt, type Facts, factsOf, news } from './attempt';
import { awaitMove, type Move, shownMove } from './helpPlayer';
import { type OpenGame, openGame, type Point } from './openGame';
import { Seen } from './seen';
import { buttonsOver, type Size } from './standIns/page';
import { namedThings } from './things';
import { Whereabouts } from './Whereabouts';
import { type Measured, type Outcome, WAYS, type Way } from './ways';

const OFF = 10;
/** So many moves at least, and past the sticker into the next round. */
const LEAST_MOVES = 16;
const MOST_MOVES = 60;
/** What a move has set going comes to rest. */
const REST_MS = { whole: 1500, part: 500 };

/** What came of a move that was made well. */
interface WellMade {
  /** Where the game then showed the thing, from the middle of the goal. */
  shown?: Point;
  /** What it brought about, where nothing else tells that it counted. */
  facts?: Facts;
}

export async function measure(id: ActivityId, size: Size): Promise<Measured> {
  const result: Measured = {
    id,
    ...size,
    ways: { off: none(), seen: none(), shown: none(), goal: none() },
    refused: [],
    unreachable: [],
    errors: [],
  };
  const well: WellMade[] = [];
  await play(result, (game, move, made) => {
    result.unreachable.push(...unreachable(game));
    well[made] = makeWell(game, move);
    return true;
  });
  result.unreachable = [...new Set(result.unreachable)];

  const random = seededRandom(5);
  const one = (points: readonly Point[]) => points[Math.floor(random() * points.length)];
  const beside = ({ x, y }: Point) => {
    const angle = 2 * Math.PI * random();
    return { x: x + OFF * Math.cos(angle), y: y + OFF * Math.sin(angle) };
  };
  const surface = (game: OpenGame, name: string) => one(free(game.size, new Seen(game).of(name)));
  const aims: Record<Way, (game: OpenGame, move: Move, made: number) => Aim> = {
    off: (_, { start, end }) => ({ press: beside(start), drop: end && beside(end) }),
    seen: (game, { from }) => ({ press: surface(game, from) }),
    shown: (_, { end }, made) => {
      const shown = well[made]?.shown;
      return { drop: end && shown && { x: end.x + shown.x, y: end.y + shown.y } };
    },
    goal: (game, { to, gesture }) => ({ drop: gesture === 'drag' ? surface(game, to) : undefined }),
  };
  for (const way of WAYS) {
    await play(result, (game, move, made) => {
      const facts = well[made]?.facts;
      const aim = aims[way](game, move, made);
      if (aim.press || aim.drop) {
        const { counted, mistaken } = attempt(game, move, aim, facts);
        const outcome = result.ways[way];
        outcome.tried++;
        outcome.counted += Number(counted);
        outcome.mistakes += Number(mistaken);
        if (counted) return true;
        result.refused.push(tell(way, move, aim, mistaken));
      }
      return attempt(game, move, {}, facts).counted;
    });
  }
  return result;
}

const none = (): Outcome => ({ tried: 0, counted: 0, mistakes: 0 });

/** Past the sticker into the next round; `make` tells whether its move has counted. */
async function play(
  result: Measured,
  make: (game: OpenGame, move: Move, made: number) => boolean,
): Promise<void> {
  const game = await openGame(result.id, result);
  let failed = 0;
  try {
    for (let made = 0; made < MOST_MOVES && failed < 3; ) {
      game.run(REST_MS.part);
      const move = awaitMove(game);
      if (game.won && made >= LEAST_MOVES) break;
      if (make(game, move, made)) {
        made++;
        failed = 0;
      } else failed++;
    }
    if (failed) result.errors.push(`stuck at ${JSON.stringify(shownMove(game))}`);
    if (!game.won) result.errors.push('not won');
  } catch (error) {
    result.errors.push((error as Error).message);
  } finally {
    game.close();
  }
  result.errors = [...new Set([...result.errors, ...game.errors])];
}

function makeWell(game: OpenGame, move: Move): WellMade {
  const before = factsOf(game);
  const thing = move.gesture === 'drag' ? new Whereabouts(game, move) : undefined;
  game.everyFrame = () => thing?.look();
  const { counted } = attempt(game, move);
  game.run(REST_MS.whole);
  game.everyFrame = undefined;
  return { shown: thing?.rest(), facts: counted ? undefined : news(before, factsOf(game)) };
}

/** Without what lies under the page's own buttons. */
function free(size: Size, points: readonly Point[]): Point[] {
  const buttons = buttonsOver(size);
  const covered = ({ x, y }: Point) =>
    buttons.some(
      ({ left, top, width, height }) => x > left && x < left + width && y > top && y < top + height,
    );
  return points.filter(point => !covered(point));
}

function unreachable(game: OpenGame): string[] {
  const { stage } = game.scene;
  const { width, height } = game.size;
  return namedThings(game)
    .filter(({ usable, middle }) => {
      const { x, y } = stage.project(middle);
      const inside = x >= 0 && x <= width && y >= 0 && y <= height;
      return usable && !(inside && free(game.size, [{ x, y }]).length > 0);
    })
    .map(({ name }) => name);
}

function tell(way: Way, { from, to, gesture, start, end }: Move, aim: Aim, mistaken: boolean): string {
  const at = ({ x, y }: Point) => `${Math.round(x)},${Math.round(y)}`;
  const [press, drop] = [aim.press ?? start, aim.drop ?? end];
  const away = (point: Point, middle: Point) => `${at(point)} (middle ${at(middle)})`;
  const whereto = drop && end ? ` to ${to} ${away(drop, end)}` : '';
  return `${way}: ${gesture} ${from} ${away(press, start)}${whereto}${mistaken ? ' MISTAKE' : ''}`;
}
