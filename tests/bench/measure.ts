// Plays one game on one screen again and again, each time with another carelessness, and tells what came of it.

import type { ActivityId } from '../../src/core/activityIds';
import { seededRandom } from '../../src/world/kit/shapes';
import { awaitMove, type Move, perform, shownMove } from './helpPlayer';
import { type OpenGame, openGame, type Point } from './openGame';
import { Seen } from './seen';
import { buttonsOver, type Size } from './standIns/page';
import { type NamedThing, namedThings } from './things';
import { type Measured, type Outcome, WAYS, type Way } from './ways';

const OFF = 10;
/** So many moves at least, and past the sticker into the next round. */
const LEAST_MOVES = 16;
const MOST_MOVES = 60;
const PATIENCE_MS = 1800;
const GLANCE_MS = 100;
/** A thing that has come no farther is still at home. */
const HOME = 30;

type Aim = { press?: Point; drop?: Point } | null;

export async function measure(id: ActivityId, size: Size): Promise<Measured> {
  const result: Measured = {
    id,
    ...size,
    ways: { off: none(), seen: none(), shown: none(), goal: none() },
    refused: [],
    unreachable: [],
    errors: [],
  };
  /** Where the game showed each thing after its move. */
  const ends: (Point | undefined)[] = [];
  await play(result, (game, move, made) => {
    result.unreachable.push(...unreachable(game));
    const thing = namedThings(game).find(({ name }) => name === move.from);
    perform(game, move);
    ends[made] = move.gesture === 'drag' ? watch(game, move, thing) : undefined;
    return true;
  });
  result.unreachable = [...new Set(result.unreachable)];

  const random = seededRandom(5);
  const one = (points: readonly Point[]) => points[Math.floor(random() * points.length)];
  const beside = ({ x, y }: Point) => {
    const angle = 2 * Math.PI * random();
    return { x: x + OFF * Math.cos(angle), y: y + OFF * Math.sin(angle) };
  };
  const aims: Record<Way, (game: OpenGame, move: Move, made: number) => Aim> = {
    off: (_, { start, end }) => ({ press: beside(start), drop: end && beside(end) }),
    seen: (game, { from }) => spot(one(free(game.size, new Seen(game).of(from))), 'press'),
    shown: (_game, _move, made) => spot(ends[made], 'drop'),
    goal: (game, { to, gesture }) =>
      gesture === 'drag' ? spot(one(free(game.size, new Seen(game).of(to))), 'drop') : null,
  };
  for (const way of WAYS) {
    await play(result, (game, move, made) => {
      const aim = aims[way](game, move, made);
      if (!aim) return attempt(game, move, {}).counted;
      const { counted, mistaken } = attempt(game, move, aim);
      const outcome = result.ways[way];
      outcome.tried++;
      outcome.counted += Number(counted);
      outcome.mistakes += Number(mistaken);
      if (!counted) result.refused.push(tell(way, move, aim, mistaken));
      return counted || attempt(game, move, {}).counted;
    });
  }
  return result;
}

const none = (): Outcome => ({ tried: 0, counted: 0, mistakes: 0 });
const spot = (point: Point | undefined, end: 'press' | 'drop'): Aim => (point ? { [end]: point } : null);

/** Past the sticker into the next round; `make` tells whether its move has counted. */
async function play(
  result: Measured,
  make: (game: OpenGame, move: Move, made: number) => boolean,
): Promise<void> {
  const game = await openGame(result.id, result);
  let failed = 0;
  try {
    for (let made = 0; made < MOST_MOVES && failed < 3; ) {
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

function attempt(game: OpenGame, move: Move, { press, drop }: NonNullable<Aim>) {
  const { right, wrong, rounds } = game.tally;
  perform(game, move, press, drop);
  let counted = false;
  for (const until = game.now + PATIENCE_MS; game.now < until && !counted; game.run(GLANCE_MS)) {
    const next = shownMove(game);
    const chosen = next?.from === move.to;
    const another = next && !chosen && (next.from !== move.from || next.to !== move.to);
    counted = game.tally.right > right || game.tally.rounds > rounds || Boolean(another);
    if (game.tally.wrong > wrong) break;
  }
  return { counted, mistaken: game.tally.wrong > wrong };
}

/** Where the thing comes to rest after it was let go. */
function watch(game: OpenGame, { from, start }: Move, thing: NamedThing | undefined): Point | undefined {
  if (!thing) return;
  const { stage } = game.scene;
  const away = ({ x, y }: Point) => Math.hypot(x - start.x, y - start.y) > HOME;
  const isThere = () => {
    let node = thing.middle;
    while (node.parent) node = node.parent;
    return node === stage.scene;
  };
  let last: Point | undefined;
  for (const until = game.now + PATIENCE_MS; game.now < until; game.run(1)) {
    if (isThere()) last = stage.project(thing.middle);
  }
  const now = namedThings(game).find(({ name }) => name === from);
  const shown = now && stage.project(now.middle);
  const end = shown?.visible && away(shown) ? shown : last;
  return end && away(end) ? { x: end.x, y: end.y } : undefined;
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

function tell(
  way: Way,
  { from, to, gesture, start, end }: Move,
  aim: NonNullable<Aim>,
  mistaken: boolean,
): string {
  const at = ({ x, y }: Point) => `${Math.round(x)},${Math.round(y)}`;
  const [press, drop] = [aim.press ?? start, aim.drop ?? end];
  const away = (point: Point, middle: Point) => `${at(point)} (middle ${at(middle)})`;
  const whereto = drop && end ? ` to ${to} ${away(drop, end)}` : '';
  return `${way}: ${gesture} ${from} ${away(press, start)}${whereto}${mistaken ? ' MISTAKE' : ''}`;
}
