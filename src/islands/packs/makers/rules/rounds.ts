// What a work asks for, and what of it differs from round to round.

const shifted = (list: readonly number[], by: number, choices: number): number[] =>
  list.map(entry => (entry + by) % choices);

// Clockwork Harbour

/** The size of the gear on each axle. */
export const gearSizesByAxle = (round: number): number[] => shifted([2, 0, 1], round, 3);
export const gearPitchRadius = (size: number): number => 0.3 + 0.1 * size;
export const gearTeeth = (size: number): number => 12 + 4 * size;

/** Where the axles stand so that the round's gears mesh, with their rims symmetric about the middle. */
export function gearAxlePositions(round: number): [x: number, y: number][] {
  const [first, middle, last] = gearSizesByAxle(round).map(gearPitchRadius);
  const centre = first - last;
  return [
    [centre - first - middle, 0],
    [centre, 0],
    [centre + middle + last, 0],
  ];
}

/** The gate behind the boat, the pump three times, the gate ahead, the boat. */
export const LOCK_ORDER = [0, 1, 1, 1, 2, 3] as const;

export const CRATE_WEIGHTS = [1, 2, 3, 1, 2, 3] as const;
export const cargoSideWeight = (cells: readonly number[], side: number): number =>
  CRATE_WEIGHTS.reduce<number>((sum, weight, crate) => sum + (cells[crate] === side ? weight : 0), 0);
/** All crates are aboard, and both sides weigh the same. */
export const isCargoReady = (cells: readonly number[]): boolean =>
  !cells.includes(-1) && cargoSideWeight(cells, 0) === cargoSideWeight(cells, 1);

/** The quarter turns of each mirror. */
export const lighthouseMirrorTurns = (round: number): number[] => shifted([1, 2, 3], round, 4);
/** The signals' colours, and the kite's rings. */
export const SIGNAL_ORDER = [0, 2, 1] as const;

export const BRIDGE_HEIGHTS = [1, 2, 1] as const;

// Rainbow Studios

/** The yarn of each row of the blanket. */
export const loomRowColors = (round: number): number[] => shifted([0, 1, 2, 1], round, 3);

/** The two dyes of each mix. */
export const DYE_PAIRS = [
  [0, 1],
  [1, 2],
  [0, 2],
] as const;

/** Which mix the dyes in the bowl make; -1 while they make none. */
export function dyeMixIndex(dyes: readonly number[]): number {
  const bowl = new Set(dyes);
  return DYE_PAIRS.findIndex(pair => bowl.size === 2 && pair.every(dye => bowl.has(dye)));
}

/** The mix of each of the three cloths. */
export const dyeClothMixes = (round: number): number[] => shifted([0, 1, 2], round, 3);

// Toybox Town

/** The quarter turns of each piece of track: the loop has one shape. */
export const trainTrackTurns = (): readonly number[] => [3, 1, 2, 0, 1, 1];
const STRAIGHT_TRACK = [1, 4];

export function trainTrackFits(piece: number, turns: number): boolean {
  const off = turns - trainTrackTurns()[piece];
  return STRAIGHT_TRACK.includes(piece) ? off % 2 === 0 : off === 0;
}

/** Three pieces of track lie wrong, a quarter turn back. */
export function trainStartTurns(round: number): number[] {
  const wrong = [0, 2, 5].map(piece => (round + piece) % 6);
  return trainTrackTurns().map((turns, piece) => (wrong.includes(piece) ? (turns + 3) % 4 : turns));
}

export const CASTLE_HEIGHTS = [2, 3, 2] as const;

/** The direction of each piece of the puzzle, in quarter turns. */
export const puzzleTurns = (round: number): number[] => shifted([0, 1, 2, 3, 4], round, 4);

/** Up, up, right, right: the way that the help shows. */
export const ROBOT_WAY = [0, 0, 1, 1] as const;
export type Cell = readonly [x: number, y: number];

/** Up, right, down, left. */
const ROBOT_MOVES: readonly Cell[] = [
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
];
const ROBOT_START: Cell = [0, 2];
const [PARCEL_X, PARCEL_Y]: Cell = [2, 0];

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
  return { route, complete: x === PARCEL_X && y === PARCEL_Y };
}

/** The ramps for one marble; the next marble of a round counts on. */
export const marbleRampTargets = (run: number): number[] => shifted([1, 2, 1], run, 3);
