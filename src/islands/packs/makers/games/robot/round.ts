// The phases of the robot's round, its tiles, and where a program leads it.

export const ROBOT = { program: 0, buttons: 1, wave: 2 } as const;
/** A program has no more arrows than this. */
export const MOST_ARROWS = 8;

export type Cell = readonly [x: number, y: number];

/** The step of each arrow: up, right, down and left. */
const ROBOT_MOVES: readonly Cell[] = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
];
const ROBOT_START: Cell = [0, 2];
/** The tile before the friend's house. */
const ROBOT_GOAL: Cell = [2, 0];

/** The cells that a program leads over. It ends before the first step off the board or into the flower bed. */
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
