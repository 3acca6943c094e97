// The rules of the cloud sculptures: each of three puffs fits one ring, together they are a cloud, and with a bow it
// may rise into the sky.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { alreadyPlaced } from '../../supplies';

/** The sizes of the puffs: little, middle and big. */
export const PUFFS = [0, 1, 2] as const;
/** The puff that fits each of the three rings, round by round. */
const SIZES = [
  [0, 2, 1],
  [1, 0, 2],
  [2, 1, 0],
] as const;

export interface SculptureState extends RoundState {
  /** The puff that fits each ring. */
  sizes: readonly number[];
  filled: readonly boolean[];
  decorated: boolean;
  /** Whether the finished cloud has been sent up into the sky. */
  displayed: boolean;
}

export type SculptureRole = 'puff' | 'slot' | 'bow' | 'sculpture';

const EMPTY = { filled: [false, false, false], decorated: false, displayed: false };

export const isWhole = ({ filled }: SculptureState): boolean => !filled.includes(false);

export const isUsed = ({ sizes, filled }: SculptureState, puff: number): boolean =>
  alreadyPlaced(sizes, filled, puff);

export const sculptureRules: RoundRules<SculptureState, SculptureRole> = {
  goal: 3,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...EMPTY, sizes: SIZES[next.round % SIZES.length] };
  },

  step(state, move) {
    const { decorated, displayed } = state;
    switch (inWords(move)) {
      case 'puff to slot':
        return fill(state, move.number, move.at);
      // A tap on an empty ring, without a puff.
      case 'slot':
        return mistaken(state);
      case 'bow':
      case 'bow to sculpture':
        return isWhole(state) && !decorated ? { ...state, decorated: true } : state;
      case 'sculpture':
        return decorated && !displayed ? { ...state, displayed: true } : state;
      default:
        return state;
    }
  },

  undo: state => (state.filled.includes(true) ? { ...state, ...EMPTY } : state),

  next({ sizes, filled, decorated, displayed }) {
    const empty = filled.indexOf(false);
    if (displayed) return undefined;
    if (empty >= 0) return { bring: 'puff', number: sizes[empty], to: 'slot', at: empty };
    return decorated ? { to: 'sculpture' } : { bring: 'bow', to: 'sculpture' };
  },

  finished: ({ displayed }) => displayed,
};

function fill(state: SculptureState, puff = 0, ring = 0): SculptureState {
  const { sizes, filled } = state;
  if (filled[ring] || sizes[ring] !== puff) return mistaken(state);
  return { ...state, filled: filled.map((full, i) => full || i === ring) };
}
