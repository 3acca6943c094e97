// Measures one game on one screen: plays it well, then carelessly, then wildly.

import type { ActivityId } from '../../../src/core/activityIds';
import type { Move } from '../helpPlayer';
import { type OpenGame, openGame, type Point } from '../openGame';
import { Seen } from '../seen';
import type { Size } from '../standIns/page';
import { type Aim, attempt, type Changes, changesSince, factsOf } from './attempt';
import { CarelessFinger } from './CarelessFinger';
import { missedAround, straysFrom } from './nearby';
import type { Effort } from './Players';
import { playThrough } from './playThrough';
import { unreachable } from './reach';
import { type Answering, LASTING, type Measured, type Outcome, SLIPS, type Slip } from './slips';
import { answeringOf } from './surface';
import { Whereabouts } from './Whereabouts';
import { playWildly } from './wildChild';

/** After this time a thing has come to its place. */
const ARRIVED_MS = 700;
/** After this further time, all that the move has set going has come to rest. */
const REST_MS = 800;
/** In these games even a right move may turn out wrong, since the child has to guess. */
const GUESSING: ReadonlySet<ActivityId> = new Set(['memory']);

/** A move made without a slip, and what came of it. */
interface WellMade {
  move: Move;
  /** Where the game then showed the thing, as told from the middle of the goal. */
  shown?: Point;
  /** What the move changed in the game's state, if nothing else showed that it counted. */
  changes?: Changes;
}

export async function measure(id: ActivityId, size: Size, { thorough, wild = 0 }: Effort): Promise<Measured> {
  const slips = Object.fromEntries(SLIPS.map(slip => [slip, none()])) as Record<Slip, Outcome>;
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
  const playCarelessly = (chosen: readonly Slip[]) => (game: OpenGame, move: Move, made: number) => {
    const same = sameMove(well, move, made);
    const { shown, changes } = same ?? {};
    const slip = chosen[made % chosen.length];
    const next = same && well[well.indexOf(same) + 1]?.move.from;
    const aim = finger.aim(slip, game, move, shown, next);
    if (Object.values(aim).some(Boolean)) {
      const { counted, ...came } = attempt(game, move, aim, changes);
      const mistaken = came.mistaken && !GUESSING.has(id);
      slips[slip].tried++;
      slips[slip].counted += Number(counted);
      slips[slip].mistakes += Number(mistaken);
      if (!counted || mistaken) refused.push(tell(slip, move, aim, mistaken));
      if (counted) return true;
      game.liftAll();
    }
    return attempt(game, move, {}, changes).counted;
  };
  const plays = thorough
    ? SLIPS.map(slip => [slip])
    : [SLIPS.flatMap(slip => (LASTING.has(slip) ? [slip, slip] : slip))];
  for (const [index, chosen] of plays.entries()) {
    // The wild child turns the tablet, so a quick measurement needs it only on wide screens.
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
    slips,
    refused,
    answering,
    outOfReach: [...outOfReach],
    strays: [...strays],
    missed: [...missed],
    faults: [...new Set(faults)],
  };
}

const none = (): Outcome => ({ tried: 0, counted: 0, mistakes: 0 });

/** Finds a move's well-made version. Careless play may come to it sooner or later, so the nearest like it counts. */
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

function tell(slip: Slip, { from, to, gesture, start, end }: Move, aim: Aim, mistaken: boolean): string {
  const at = ({ x, y }: Point) => `${Math.round(x)},${Math.round(y)}`;
  const [press, drop] = [aim.press ?? start, aim.drop ?? end];
  const away = (point: Point, middle: Point) => `${at(point)} (middle ${at(middle)})`;
  const whereto = drop && end ? ` to ${to} ${away(drop, end)}` : '';
  return `${slip}: ${gesture} ${from} ${away(press, start)}${whereto}${mistaken ? ' MISTAKE' : ''}`;
}
