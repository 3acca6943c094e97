// The rules of the carousel's songs: each friend sings one note. Seated in the order of the little pipe's song, or in
// any order at all, they ride round and sing it.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { stockOf } from '../../supplies';

export const SEATS = [0, 1, 2, 3] as const;
export const FRIENDS = [0, 1, 2] as const;
export const SINGERS = stockOf('note', SEATS.length);
/** The friends that sing the pipe's song, in the order of their seats, round by round. */
const SONGS = [
  [0, 1, 2, 1],
  [2, 0, 1, 2],
  [1, 2, 0, 1],
] as const;

export interface SongState extends RoundState {
  /** The friends that sing the pipe's song, in their order. */
  target: readonly number[];
  /** The friends on their seats, the first seat first. */
  notes: readonly number[];
  /** Whether the carousel has been started, and sings the child's song. */
  spinning: boolean;
  /** Whether the child makes up a song, so that every friend fits every seat. */
  free: boolean;
}

export type SongRole = 'note' | 'seat' | 'carousel' | 'mode';

const SILENT = { notes: [], spinning: false };

export const isFull = ({ notes }: SongState): boolean => notes.length === SEATS.length;

export const songRules: RoundRules<SongState, SongRole> = {
  goal: 2,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...SILENT, target: SONGS[next.round % SONGS.length], free: last?.free ?? false };
  },

  step(state, move) {
    switch (inWords(move)) {
      case 'note to seat':
        return acceptPiece(state, move.number ?? 0, move.at ?? 0);
      case 'carousel':
        return isFull(state) && !state.spinning ? { ...state, spinning: true } : state;
      case 'mode':
        return { ...state, ...SILENT, free: !state.free };
      default:
        return state;
    }
  },

  undo: state =>
    state.notes.length > 0 ? { ...state, notes: state.notes.slice(0, -1), spinning: false } : state,

  next(state) {
    const { notes, target, spinning, free } = state;
    const at = notes.length;
    if (isFull(state)) return spinning ? undefined : { to: 'carousel' };
    return { bring: 'note', number: free ? at % FRIENDS.length : target[at], to: 'seat', at };
  },

  finished: ({ spinning }) => spinning,
};

/** The seats are filled in their order. */
function acceptPiece(state: SongState, friend: number, at: number): SongState {
  const { notes, target, free } = state;
  const fits = at === notes.length && (free || friend === target[at]);
  return fits ? { ...state, notes: [...notes, friend] } : mistaken(state);
}
