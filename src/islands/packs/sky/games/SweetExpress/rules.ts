// The rules of the sweet express: two treats of the right sort go aboard, two switches lead the golden rails to the
// station that waits, and the train brings them there.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { stockOf } from '../../supplies';

/** Each station wants the treat that has its number. */
export const STATIONS = [0, 1, 2] as const;
export const TREATS = stockOf('treat', 2);
const LOAD = 2;

export interface TrainState extends RoundState {
  destination: number;
  cargo: readonly number[];
  /** 0 or 1 for each of the two switches. They stay as they are from one trip to the next. */
  switches: readonly number[];
  arrived: boolean;
  unloaded: number;
}

export type TrainRole = 'treat' | 'train' | 'switch' | 'wheel' | 'loaded' | 'station';

/** The station that the switches lead to. */
export const trainRoute = ([first, second]: readonly number[]): number =>
  first === 0 ? 0 : second === 0 ? 1 : 2;

/** The switch that must be turned next to reach the station, if any. */
function switchToTurn(switches: readonly number[], destination: number): number | undefined {
  if (trainRoute(switches) === destination) return undefined;
  return destination === 0 || switches[0] === 0 ? 0 : 1;
}

export const cargoReady = ({ cargo }: TrainState): boolean => cargo.length === LOAD;
export const isDelivered = ({ unloaded }: TrainState): boolean => unloaded === LOAD;

export const trainRules: RoundRules<TrainState, TrainRole> = {
  goal: 3,

  begin(last) {
    const next = nextRound(last);
    return {
      ...next,
      destination: next.round % STATIONS.length,
      cargo: [],
      switches: last?.switches ?? [0, 0],
      arrived: false,
      unloaded: 0,
    };
  },

  step(state, move) {
    const { destination, switches, arrived } = state;
    const { number = 0, at = 0 } = move;
    switch (inWords(move)) {
      case 'treat to train':
        return loadCargo(state, number);
      case 'switch':
        return arrived ? state : { ...state, switches: switches.map((set, i) => (i === at ? 1 - set : set)) };
      case 'wheel': {
        const ready = cargoReady(state) && trainRoute(switches) === destination;
        return ready && !arrived ? { ...state, arrived: true } : state;
      }
      case 'train':
      case 'loaded':
        return unload(state, destination);
      case 'station':
      case 'loaded to station':
        return unload(state, at);
      default:
        return state;
    }
  },

  undo(state) {
    const { cargo, arrived } = state;
    return arrived || cargo.length === 0 ? state : { ...state, cargo: cargo.slice(0, -1) };
  },

  next(state) {
    const { destination, switches, arrived } = state;
    if (isDelivered(state)) return undefined;
    if (arrived) return { bring: 'loaded', to: 'station', at: destination };
    if (!cargoReady(state)) return { bring: 'treat', number: destination, to: 'train' };
    const wrong = switchToTurn(switches, destination);
    return wrong === undefined ? { to: 'wheel' } : { to: 'switch', at: wrong };
  },

  finished: isDelivered,
};

function loadCargo(state: TrainState, treat: number): TrainState {
  const { destination, cargo, arrived } = state;
  if (arrived || cargoReady(state)) return state;
  return treat === destination ? { ...state, cargo: [...cargo, treat] } : mistaken(state);
}

function unload(state: TrainState, station: number): TrainState {
  const { destination, arrived, unloaded } = state;
  if (!arrived || isDelivered(state)) return state;
  return station === destination ? { ...state, unloaded: unloaded + 1 } : mistaken(state);
}
