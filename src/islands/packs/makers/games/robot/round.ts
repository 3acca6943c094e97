// Where a program leads the robot.

export type Cell = readonly [x: number, y: number];

/** Up, right, down, left. */
const ROBOT_MOVES: readonly Cell[] = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
];
const ROBOT_START: Cell = [0, 2];
/** The tile before the friend's house. */
export const ROBOT_GOAL: Cell = [2, 0];

/** The cells that a program leads over, up to the first move off the board or into the flower bed in its middle. */
export function robotRoute(moves: readonly number[]): { route: Cell[]; complete: boolean } {
  const route = [ROBOT_START];
  let [x, y] = ROBOT_START;
  for (const move of moves) {
    x += ROBOT_MOVES[move][0];
    y += ROBOT_MOVES[move][1];
    const free = Math.max(Math.abs(x - 1), Math.abs(y - 1)) === 1;
    if (!free) return { route, complete: false };
    route.push([x, y]);
  }
  return { route, complete: x === ROBOT_GOAL[0] && y === ROBOT_GOAL[1] };
}
