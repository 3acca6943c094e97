// Decides where a careless finger presses and lets go, for each kind of slip.

import { MathUtils } from 'three';
import { Hand } from '../../../src/activities/hand/Hand';
import { apart } from '../../../src/core/screenPoint';
import { seededRandom } from '../../../src/world/kit/random';
import type { Move } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import { Seen } from '../seen';
import { namedThings, touchablesOf } from '../things';
import { type Aim, OTHER_HAND } from './attempt';
import { free } from './reach';
import type { Slip } from './slips';

/** How far beside the middle a finger comes down, and how far it pushes a thing, in layout pixels. */
const OFF = 10;
const PUSH = 50;
const PATS = 3;
/** Things that a push may rightly carry along, though the game doesn't list them as loose. */
const COMES_ALONG = /^icecream-topping/;
/** The other hand has to carry a thing at least so far, in layout pixels: else it may be a thumb that rolls. */
const LEAST_WAY = 50;
/** From the finger to the heel of its hand, in layout pixels. */
const HEEL = { x: 40, y: 130 };
/** From a finger to the one beside it. */
const BESIDE = { x: 24, y: 6 };

export class CarelessFinger {
  private readonly random = seededRandom(6);
  /** What the other hand holds. */
  private held?: string;

  /**
   * `shown` is where the game shows the thing after the move, as told from the middle of the goal. `next` is the name
   * of the thing that comes next.
   */
  aim(
    slip: Slip,
    game: OpenGame,
    { from, to, start, end, gesture }: Move,
    shown?: Point,
    next?: string,
  ): Aim {
    switch (slip) {
      case 'off':
        return { press: this.beside(start), drop: end && this.beside(end) };
      case 'seen':
        return { press: this.onSurface(game, from) };
      case 'shown':
        return { drop: end && shown && { x: end.x + shown.x, y: end.y + shown.y } };
      case 'goal':
        return { drop: gesture === 'drag' ? this.onSurface(game, to) : undefined };
      case 'push':
        return {
          drop:
            gesture === 'tap' && wantsTap(game, from) ? onGlass(game, this.beside(start, PUSH)) : undefined,
        };
      case 'thumb':
        return { thumb: this.buttonBeside(game, from, to) };
      case 'heel':
        return { heel: gesture === 'tap' ? undefined : heelBehind(game, start, [from, to]) };
      case 'pat':
        return { pats: PATS };
      case 'two':
        return { second: { x: start.x + BESIDE.x, y: start.y + BESIDE.y } };
      case 'slide':
        // Where several fingers play, the heel does, too.
        return {
          slide: touchablesOf(game) instanceof Hand ? heelBehind(game, start, [from, to]) : undefined,
        };
      case 'hold':
        if (this.held === from && game.finger(OTHER_HAND) && end && apart(start, end) > LEAST_WAY)
          return { carriesOn: true };
        this.held = next;
        return { other: looseThing(game, next, [from, to]) };
    }
  }

  private buttonBeside(game: OpenGame, ...used: string[]): Point | undefined {
    const buttons = namedThings(game).filter(({ name, button }) => button && !used.includes(name));
    const seen = new Seen(game);
    const points = buttons.flatMap(({ name }) => free(game.size, seen.of(name)));
    return points[Math.floor(this.random() * points.length)];
  }

  private beside({ x, y }: Point, far = OFF): Point {
    const angle = 2 * Math.PI * this.random();
    return { x: x + far * Math.cos(angle), y: y + far * Math.sin(angle) };
  }

  /** A point on the visible part of a thing. Undefined if nothing of it is visible. */
  private onSurface(game: OpenGame, name: string): Point | undefined {
    const points = free(game.size, new Seen(game).of(name));
    return points[Math.floor(this.random() * points.length)];
  }
}

/** A finger that is pushed over the screen's edge is last felt there. */
const onGlass = ({ size }: OpenGame, { x, y }: Point): Point => ({
  x: MathUtils.clamp(x, 0, size.width),
  y: MathUtils.clamp(y, 0, size.height),
});

/** The middle of the usable thing that is nearest to where the heel comes down. */
function heelBehind(game: OpenGame, finger: Point, used: readonly string[]): Point | undefined {
  const things = namedThings(game).filter(({ name, usable }) => usable && !used.includes(name));
  const far = ({ x, y }: Point) => Math.hypot(x - finger.x - HEEL.x, y - finger.y - HEEL.y);
  const middles = things.map(({ middle }) => game.scene.stage.project(middle));
  return free(game.size, middles)
    .filter(({ y }) => y > finger.y)
    .sort((a, b) => far(a) - far(b))[0];
}

/** The middle of the thing, if a finger can carry it now and this move leaves it there. */
function looseThing(game: OpenGame, name = '', used: readonly string[]): Point | undefined {
  const things = namedThings(game);
  const thing = things.find(thing => thing.name === name && thing.loose && !used.includes(name));
  // A button may begin a new round, with other things.
  const isNewRound = things.some(({ name, button }) => button && used.includes(name));
  return thing && !isNewRound ? free(game.size, [game.scene.stage.project(thing.middle)])[0] : undefined;
}

/** Whether a tap works the thing, and a push should, too. Buttons need a real tap, and loose things come along. */
function wantsTap(game: OpenGame, name: string): boolean {
  const thing = namedThings(game).find(thing => thing.name === name);
  return thing !== undefined && !thing.button && !thing.loose && !COMES_ALONG.test(name);
}
