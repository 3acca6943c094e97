// How the track is to lie, and how a round starts.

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
