// The rules of the wind orchestra: three bent pipes are turned as their signs show, three valves are opened, and the
// breeze plays a song. No move is wrong.

import { inWords, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { ORGAN_PIPE_PATTERNS } from '../../kit';

export const PIPES = [0, 1, 2] as const;

export interface OrchestraState extends RoundState {
  /** How many quarter turns put each pipe right. */
  pattern: readonly number[];
  /** How many quarter turns each pipe has now, from 0 to 3. */
  turns: readonly number[];
  /** Whether each valve is open. */
  valves: readonly boolean[];
  /** Whether the song has been blown, and nothing was moved since. */
  played: boolean;
}

export type OrchestraRole = 'pipe' | 'valve' | 'breeze';

const CLOSED = { turns: [0, 0, 0], valves: [false, false, false], played: false };

export const isJoined = ({ turns, pattern }: OrchestraState, pipe: number): boolean =>
  turns[pipe] === pattern[pipe];

export const orchestraRules: RoundRules<OrchestraState, OrchestraRole> = {
  goal: 2,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...CLOSED, pattern: ORGAN_PIPE_PATTERNS[next.round % ORGAN_PIPE_PATTERNS.length] };
  },

  step(state, move) {
    const { turns, valves } = state;
    switch (inWords(move)) {
      case 'pipe':
        return {
          ...state,
          turns: turns.map((turn, i) => (i === move.at ? (turn + 1) % 4 : turn)),
          played: false,
        };
      case 'valve':
        return { ...state, valves: valves.map((open, i) => (i === move.at) !== open), played: false };
      case 'breeze':
        return orchestraRules.next(state)?.to === 'breeze' ? { ...state, played: true } : state;
      default:
        return state;
    }
  },

  undo: state =>
    state.turns.some(turn => turn > 0) || state.valves.includes(true) ? { ...state, ...CLOSED } : state,

  next(state) {
    const loose = PIPES.find(pipe => !isJoined(state, pipe));
    if (loose !== undefined) return { to: 'pipe', at: loose };
    const closed = state.valves.indexOf(false);
    if (closed >= 0) return { to: 'valve', at: closed };
    return state.played ? undefined : { to: 'breeze' };
  },

  finished: ({ played }) => played,
};
