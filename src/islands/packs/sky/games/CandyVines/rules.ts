// The rules of the candy vine: a seed is planted, its tip led through three hoops in the order that the golden one
// shows, and after two drinks there are three sweet flowers to pick.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';

const DRINKS = 2;
/** The hoops in the order in which the vine goes through them, round by round: 0 is left, 1 high in the middle. */
const PATHS = [
  [0, 2, 1],
  [2, 0, 1],
] as const;

export interface VineState extends RoundState {
  path: readonly number[];
  planted: boolean;
  seed: number;
  /** How many hoops the vine has passed. */
  hoops: number;
  water: number;
  /** Whether the flower at each hoop has been picked. */
  picked: readonly boolean[];
}

export type VineRole = 'seed' | 'pot' | 'tip' | 'hoop' | 'water' | 'flower' | 'basket';

const SPROUT = { hoops: 0, water: 0, picked: [false, false, false] };

export const isWoven = ({ hoops, path }: VineState): boolean => hoops === path.length;
export const vineRipe = (state: VineState): boolean => isWoven(state) && state.water === DRINKS;
export const passedHoops = ({ hoops, path }: VineState): readonly number[] => path.slice(0, hoops);

export const vineRules: RoundRules<VineState, VineRole> = {
  goal: 2,

  begin(last) {
    const next = nextRound(last);
    return { ...next, ...SPROUT, path: PATHS[next.round % PATHS.length], planted: false, seed: 0 };
  },

  step(state, move) {
    const { planted, water, picked } = state;
    const { number = 0, at = 0 } = move;
    switch (inWords(move)) {
      case 'seed to pot':
        return planted ? state : { ...state, planted: true, seed: number };
      case 'hoop':
      case 'tip to hoop':
        return twine(state, at);
      case 'water to pot':
        return isWoven(state) && water < DRINKS ? { ...state, water: water + 1 } : state;
      case 'flower to basket':
        if (!vineRipe(state) || picked[number]) return state;
        return { ...state, picked: picked.map((there, i) => there || i === number) };
      default:
        return state;
    }
  },

  undo: state => (state.hoops > 0 ? { ...state, ...SPROUT } : state),

  next(state) {
    const { planted, hoops, path, picked } = state;
    if (!planted) return { bring: 'seed', to: 'pot' };
    if (!isWoven(state)) return { bring: 'tip', to: 'hoop', at: path[hoops] };
    if (!vineRipe(state)) return { bring: 'water', to: 'pot' };
    const flower = picked.indexOf(false);
    return flower < 0 ? undefined : { bring: 'flower', number: flower, to: 'basket' };
  },

  finished: ({ picked }) => !picked.includes(false),
};

function twine(state: VineState, hoop: number): VineState {
  const { planted, hoops, path } = state;
  if (!planted || isWoven(state)) return state;
  return hoop === path[hoops] ? { ...state, hoops: hoops + 1 } : mistaken(state);
}
