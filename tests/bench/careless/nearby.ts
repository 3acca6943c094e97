// Asks the game's hand what certain touches would mean, without pressing: touches on things that can do nothing now,
// and touches ten pixels beside a right move.

import type { Object3D } from 'three';
import { Hand } from '../../../src/activities/hand/Hand';
import { gapTo, outlineOf } from '../../../src/activities/hand/outline';
import type { Thing } from '../../../src/activities/hand/Touchables';
import { visibleInTree } from '../../../src/world/kit/visibleInTree';
import type { Move } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import type { Seen } from '../seen';
import { namedThings, touchablesOf } from '../things';
import { free } from './reach';
import { SAILS_ON } from './wildChild';

/** How far beside the middle the touches of a right move lie, in layout pixels. */
const OFF = 10;
/** A thing whose middle is this near to the finger, in layout pixels, counts as touched. */
const NEAR = 14;
/** How many points of each idle thing are tried. */
const TOUCHES = 4;

type AnyThing = Thing<unknown>;
/** Private methods of the hand. */
interface Asked {
  find(point: Point): AnyThing | undefined;
  gripOf(thing: AnyThing, point: Point): object;
  placeAt(thing: AnyThing, point: Point, grip: object): AnyThing | undefined;
}

/** Touches on idle things that would set off another thing, unless it belongs to the idle one or lies there, too. */
export function straysFrom(game: OpenGame, seen: Seen): string[] {
  const hand = touchablesOf(game);
  const asked = hand as unknown as Asked;
  const usable = new Set(namedThings(game).flatMap(({ name, usable }) => (usable ? [name] : [])));
  const { stage } = game.scene;
  const objects = new Set(hand.things.map(({ object }) => object));
  return hand.things
    .filter(({ name, object }) => !usable.has(name) && visibleInTree(object))
    .flatMap(idle => {
      const points = free(game.size, seen.inside(idle.name));
      const step = Math.max(1, points.length / TOUCHES);
      const touches = Array.from({ length: Math.min(TOUCHES, points.length) }, (_, index) => {
        return points[Math.floor((index + 0.5) * step)];
      });
      const outline = outlineOf(stage, idle.object, objects, idle.room);
      return touches.flatMap(point => {
        const meant = asked.find(point);
        if (!meant || !usable.has(meant.name)) return [];
        if (within(meant.object, idle.object) || within(idle.object, meant.object)) return [];
        // Boats sail past one another, and a touch beside one may rightly mean the other.
        if (SAILS_ON.has(game.id) && kindOf(meant) === kindOf(idle)) return [];
        const own = outlineOf(stage, meant.object, objects, meant.room);
        if (!outline || !own) return [];
        const { x, y } = own.middle;
        const isThere = gapTo(outline, own.middle) === 0 || Math.hypot(x - point.x, y - point.y) < NEAR;
        return isThere ? [] : [`${idle.name} at ${point.x},${point.y} means ${meant.name}`];
      });
    });
}

const kindOf = ({ name }: AnyThing) => name.replace(/-\d+$/, '');

function within(part: Object3D | null, whole: Object3D): boolean {
  return part !== null && (part === whole || within(part.parent, whole));
}

/** Touches close to the start and the goal of a right move that mean something else. */
export function missedAround(game: OpenGame, { from, to, start, end, gesture }: Move): string[] {
  const hand = touchablesOf(game);
  const thing = hand.thing(from);
  // Where things sail past one another, a touch may rightly mean the other one.
  if (!thing || !(hand instanceof Hand) || SAILS_ON.has(game.id)) return [];
  const asked = hand as unknown as Asked;
  const goal = hand.thing(to);
  const isRight = (other?: AnyThing) =>
    JSON.stringify(other?.means) === JSON.stringify(thing.means) ||
    (other !== undefined && goal?.takes?.(other.means) === 'right');
  const missed = around(start).flatMap(point => {
    const other = asked.find(point);
    return isRight(other) ? [] : [`${from} pressed at ${tell(point, start)} means ${other?.name}`];
  });
  if (!end || gesture !== 'drag' || !thing.loose?.()) return missed;
  const grip = asked.gripOf(thing, start);
  const strayed = around(end).flatMap(point => {
    const place = asked.placeAt(thing, point, grip);
    const answer = place?.takes?.(thing.means);
    return answer === 'right' ? [] : [`${from} dropped at ${tell(point, end)} goes to ${place?.name}`];
  });
  return [...missed, ...strayed];
}

const around = ({ x, y }: Point): Point[] =>
  Array.from({ length: 8 }, (_, eighth) => {
    const angle = (eighth * Math.PI) / 4;
    return { x: x + OFF * Math.cos(angle), y: y + OFF * Math.sin(angle) };
  });

const tell = (point: Point, middle: Point) =>
  [point, middle].map(({ x, y }) => `${Math.round(x)},${Math.round(y)}`).join(' beside ');
