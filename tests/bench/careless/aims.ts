// Where a careless finger presses and lets go.

import { seededRandom } from '../../../src/world/kit/shapes';
import type { Move } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import { Seen } from '../seen';
import type { Aim } from './attempt';
import { free } from './reach';
import type { Way } from './ways';

const OFF = 10;

export class CarelessFinger {
  private readonly random = seededRandom(5);

  /** `shown` is where the game shows the thing after the move, from the middle of the goal. */
  aim(way: Way, game: OpenGame, { from, to, start, end, gesture }: Move, shown?: Point): Aim {
    switch (way) {
      case 'off':
        return { press: this.beside(start), drop: end && this.beside(end) };
      case 'seen':
        return { press: this.onSurface(game, from) };
      case 'shown':
        return { drop: end && shown && { x: end.x + shown.x, y: end.y + shown.y } };
      case 'goal':
        return { drop: gesture === 'drag' ? this.onSurface(game, to) : undefined };
    }
  }

  private beside({ x, y }: Point): Point {
    const angle = 2 * Math.PI * this.random();
    return { x: x + OFF * Math.cos(angle), y: y + OFF * Math.sin(angle) };
  }

  /** Nothing where the thing has no picture of its own. */
  private onSurface(game: OpenGame, name: string): Point | undefined {
    const points = free(game.size, new Seen(game).of(name));
    return points[Math.floor(this.random() * points.length)];
  }
}
