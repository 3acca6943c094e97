// Tells which points and things a finger can reach. The page's own buttons cover parts of the game.

import type { OpenGame, Point } from '../openGame';
import { buttonsOver, type Size } from '../standIns/page';
import { namedThings } from '../things';

/** The points that are inside the picture and not under a button. */
export function free({ width, height }: Size, points: readonly Point[]): Point[] {
  const buttons = buttonsOver({ width, height });
  const covered = ({ x, y }: Point) =>
    buttons.some(button => {
      const [dx, dy] = [x - button.left, y - button.top];
      return dx > 0 && dx < button.width && dy > 0 && dy < button.height;
    });
  return points.filter(({ x, y }) => x >= 0 && x <= width && y >= 0 && y <= height && !covered({ x, y }));
}

/** The names of usable things whose middles no finger can press. */
export function unreachable(game: OpenGame): string[] {
  const { stage } = game.scene;
  return namedThings(game)
    .filter(({ usable, middle }) => usable && free(game.size, [stage.project(middle)]).length === 0)
    .map(({ name }) => name);
}
