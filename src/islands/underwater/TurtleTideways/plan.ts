// The three paths through the board, and the channel pieces that each of them needs. Pure.

/**
 * What a step in each direction, clockwise from the far side, adds to a cell's number. Cells are numbered in rows of
 * three from the far left.
 */
const CHANNEL_STEPS = [-3, 1, 3, -1] as const;
const FAR = 0;
const NEAR = 2;

export const CHANNEL_KINDS = ['straight', 'bend'] as const;
export type ChannelKind = (typeof CHANNEL_KINDS)[number];

export interface ChannelPiece {
  cell: number;
  kind: ChannelKind;
  /** In quarter turns, clockwise from above. */
  rotation: number;
}

/** From the near edge of the board to the far one. */
export const TIDE_PATHS: readonly (readonly number[])[] = [
  [7, 4, 1],
  [6, 3, 4, 1],
  [8, 7, 4, 5, 2],
];

export function channelDirection(cell: number, neighbour: number): number {
  const direction = CHANNEL_STEPS.findIndex(step => step === neighbour - cell);
  if (direction < 0) throw new Error('Nonadjacent channel');
  return direction;
}

export function channelOpenings(kind: ChannelKind, rotation: number): readonly [number, number] {
  return [rotation, (rotation + (kind === 'straight' ? 2 : 1)) % 4];
}

export const opensTo = (piece: ChannelPiece, directions: readonly number[]) => {
  const openings = channelOpenings(piece.kind, piece.rotation);
  return directions.every(direction => openings.includes(direction));
};

/** What has to lie on each cell of the round's path. */
export function tidePlan(round: number): ChannelPiece[] {
  const path = TIDE_PATHS[round % TIDE_PATHS.length];
  return path.map((cell, index) => {
    const entry = index === 0 ? NEAR : channelDirection(cell, path[index - 1]);
    const exit = index === path.length - 1 ? FAR : channelDirection(cell, path[index + 1]);
    const kind = exit === (entry + 2) % 4 ? 'straight' : 'bend';
    const turns = [0, 1, 2, 3].map(rotation => ({ cell, kind, rotation }) as const);
    return turns.find(piece => opensTo(piece, [entry, exit]))!;
  });
}
