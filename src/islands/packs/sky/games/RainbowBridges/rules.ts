// The rules of the rainbow bridges: each of three bridges closes the gap of its length, and a friend walks across, one
// gap after another.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { alreadyPlaced } from '../../supplies';

/** The lengths of the bridges: short, middle and long. */
export const BRIDGES = [0, 1, 2] as const;
/** The bridge that fits each of the three gaps, round by round. */
const GAPS = [
  [0, 2, 1],
  [2, 0, 1],
] as const;

export interface BridgesState extends RoundState {
  /** The bridge that fits each gap. */
  gaps: readonly number[];
  built: readonly boolean[];
  /** How many gaps the friend has crossed. */
  crossed: number;
}

export type BridgesRole = 'bridge' | 'gap' | 'friend' | 'arrow';

const OPEN = { built: [false, false, false], crossed: 0 };

export const isUsed = ({ gaps, built }: BridgesState, bridge: number): boolean =>
  alreadyPlaced(gaps, built, bridge);

export const bridgesRules: RoundRules<BridgesState, BridgesRole> = {
  goal: 2,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...OPEN, gaps: GAPS[next.round % GAPS.length] };
  },

  step(state, move) {
    const { built, crossed } = state;
    switch (inWords(move)) {
      case 'bridge to gap':
        return lay(state, move.number, move.at);
      // A tap on an open gap, without a bridge.
      case 'gap':
        return mistaken(state);
      case 'friend':
      case 'arrow':
        return built[crossed] ? { ...state, crossed: crossed + 1 } : state;
      default:
        return state;
    }
  },

  undo: state => (state.built.includes(true) ? { ...state, ...OPEN } : state),

  next({ gaps, built, crossed }) {
    const open = built.indexOf(false);
    if (crossed === gaps.length) return undefined;
    return built[crossed] ? { to: 'arrow' } : { bring: 'bridge', number: gaps[open], to: 'gap', at: open };
  },

  finished: ({ gaps, crossed }) => crossed === gaps.length,
};

function lay(state: BridgesState, bridge = 0, gap = 0): BridgesState {
  const { gaps, built } = state;
  if (built[gap] || gaps[gap] !== bridge) return mistaken(state);
  return { ...state, built: built.map((there, i) => there || i === gap) };
}
