// Plays one game on one screen: well, then carelessly, then wildly, and tells what came of it.

import type { ActivityId } from '../../../src/core/activityIds';
import type { Move } from '../helpPlayer';
import { type OpenGame, openGame, type Point } from '../openGame';
import { Seen } from '../seen';
import type { Size } from '../standIns/page';
import { CarelessFinger } from './aims';
import { type Aim, attempt, type Changes, changesSince, factsOf } from './attempt';
import { missedAround, straysFrom } from './nearby';
import type { Effort } from './Players';
import { playThrough } from './playThrough';
import { unreachable } from './reach';
import { answeringOf } from './surface';
import { Whereabouts } from './Whereabouts';
import { type Answering, type Measured, type Outcome, WAYS, type Way } from './ways';
import { playWildly } from './wildChild';

/** A thing has come to its place, and a little later all that this has set going comes to rest. */
const ARRIVED_MS = 700;
const REST_MS = 800;
/** Here a right move may still turn out wrong: nobody knows who is behind a card. */
const GUESSING: ReadonlySet<ActivityId> = new Set(['memory']);

/** What came of a move that was made well. */
interface WellMade {
  move: Move;
  /** Where the game then showed the thing, from the middle of the goal. */
  shown?: Point;
  /** What it brought about, where nothing else tells that it counted. */
  changes?: Changes;
}

export async function measure(id: ActivityId, size: Size, { thorough, wild = 0 }: Effort): Promise<Measured> {
  const ways: Record<Way, Outcome> = {
    off: none(),
    seen: none(),
    shown: none(),
    goal: none(),
    push: none(),
    thumb: none(),
    heel: none(),
    pat: none(),
  };
  const refused: string[] = [];
  const outOfReach = new Set<string>();
  const strays = new Set<string>();
  const missed = new Set<string>();
  const answering: Record<string, Answering> = {};
  const noteReach = (game: OpenGame) => {
    for (const name of unreachable(game)) outOfReach.add(name);
    return [];
  };

  const well: WellMade[] = [];
  const play = (game: OpenGame, move: Move, made: number) => {
    noteReach(game);
    const seen = new Seen(game);
    const now = answeringOf(game, seen, move);
    if (now && now.part < (answering[move.from]?.part ?? 1)) answering[move.from] = now;
    for (const stray of straysFrom(game, seen)) strays.add(stray);
    for (const miss of missedAround(game, move)) missed.add(miss);
    well[made] = makeWell(game, move);
    return well[made].changes?.size !== 0;
  };
  const faults = await playThrough(id, size, play, noteReach);

  const finger = new CarelessFinger();
  const playCarelessly = (chosen: readonly Way[]) => (game: OpenGame, move: Move, made: number) => {
    const { shown, changes } = sameMove(well, move, made) ?? {};
    const way = chosen[made % chosen.length];
    const aim = finger.aim(way, game, move, shown);
    if (Object.values(aim).some(Boolean)) {
      const { counted, ...came } = attempt(game, move, aim, changes);
      const mistaken = came.mistaken && !GUESSING.has(id);
      ways[way].tried++;
      ways[way].counted += Number(counted);
      ways[way].mistakes += Number(mistaken);
      if (!counted || mistaken) refused.push(tell(way, move, aim, mistaken));
      if (counted) return true;
    }
    return attempt(game, move, {}, changes).counted;
  };
  const plays = thorough ? WAYS.map(way => [way]) : [WAYS];
  for (const [index, chosen] of plays.entries()) {
    // The wild child turns the tablet: a quick look at it begins on wide screens only.
    const wildly = index === 0 && (thorough || size.width > size.height);
    faults.push(...(await playThrough(id, size, playCarelessly(chosen), wildly ? playWildly : undefined)));
  }
  for (let seed = 1; seed <= wild; seed++) {
    const game = await openGame(id, size);
    const broken = playWildly(game, seed);
    game.close();
    faults.push(...broken, ...game.errors);
  }
  return {
    id,
    ...size,
    ways,
    refused,
    answering,
    outOfReach: [...outOfReach],
    strays: [...strays],
    missed: [...missed],
    faults: [...new Set(faults)],
  };
}

const none = (): Outcome => ({ tried: 0, counted: 0, mistakes: 0 });

/** A careless play may take another way: the same move is the nearest one of its kind. */
function sameMove(well: readonly WellMade[], { from, to }: Move, made: number): WellMade | undefined {
  const far = (one: WellMade) => Math.abs(well.indexOf(one) - made);
  const same = well.filter(({ move }) => move.from === from && move.to === to);
  return same.sort((a, b) => far(a) - far(b))[0];
}

function makeWell(game: OpenGame, move: Move): WellMade {
  const before = factsOf(game);
  const thing = move.gesture === 'drag' ? new Whereabouts(game, move) : undefined;
  game.everyFrame = () => thing?.look();
  const { counted } = attempt(game, move);
  game.run(ARRIVED_MS);
  game.everyFrame = undefined;
  const shown = thing?.rest();
  game.run(REST_MS);
  return { move, shown, changes: counted ? undefined : changesSince(before, game) };
}

function tell(way: Way, { from, to, gesture, start, end }: Move, aim: Aim, mistaken: boolean): string {
  const at = ({ x, y }: Point) => `${Math.round(x)},${Math.round(y)}`;
  const [press, drop] = [aim.press ?? start, aim.drop ?? end];
  const away = (point: Point, middle: Point) => `${at(point)} (middle ${at(middle)})`;
  const whereto = drop && end ? ` to ${to} ${away(drop, end)}` : '';
  return `${way}: ${gesture} ${from} ${away(press, start)}${whereto}${mistaken ? ' MISTAKE' : ''}`;
}
