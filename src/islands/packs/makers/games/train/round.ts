// The phases of a train's round, how the pieces of track must lie, and how they lie when a round starts.

export const TRAIN = { track: 0, load: 1, drive: 2 } as const;

/** The quarter turns that each piece of track needs. They are the same in all rounds. */
export const trainTrackTurns = (): readonly number[] => [3, 1, 2, 0, 1, 1];
const STRAIGHT_TRACK = [1, 4];

export function trainTrackFits(piece: number, turns: number): boolean {
  const off = turns - trainTrackTurns()[piece];
  return STRAIGHT_TRACK.includes(piece) ? off % 2 === 0 : off === 0;
}

/** The quarter turns at the start: three pieces are wrong and need one more. */
export function trainStartTurns(round: number): number[] {
  const wrong = [0, 2, 5].map(piece => (round + piece) % 6);
  return trainTrackTurns().map((turns, piece) => (wrong.includes(piece) ? (turns + 3) % 4 : turns));
}
