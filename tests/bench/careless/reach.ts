// What a finger can get at: the page's own buttons lie over the game.

import type { OpenGame, Point } from '../openGame';
import { buttonsOver, type Size } from '../standIns/page';
import { namedThings } from '../things';

/** Those points that are inside the picture and under no button. */
export function free({ width, height }: Size, points: readonly Point[]): Point[] {
  const buttons = buttonsOver({ width, height });
  const covered = ({ x, y }: Point) =>
    buttons.some(button => {
      const [dx, dy] = [x - button.left, y - button.top];
      return dx > 0 && dx < button.width && dy > 0 && dy < button.height;
    });
  return points.filter(({ x, y }) => x >= 0 && x <= width && y >= 0 && y <= height && !covered({ x, y }));
}

/** The things that the game would take a press of, but whose middles no finger can press. */
export function unreachable(game: OpenGame): string[] {
  const { stage } = game.scene;
  return namedThings(game)
    .filter(({ usable, middle }) => usable && free(game.size, [stage.project(middle)]).length === 0)
    .map(({ name }) => name);
}
