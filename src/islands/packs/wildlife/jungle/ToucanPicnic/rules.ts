// The rules of the picnic: open each fruit, cut it in two, fill each bowl with the two fruits that its toucan wants,
// and serve it. A refused step returns the very state it was given. Bowl and toucan of one number belong together.

import { put } from '../../../../habitat/put';
import type { HabitatRules, ThingMove } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

export interface PicnicState extends RoundState {
  /** By fruit: whether its leaves are open, and whether it is cut. */
  opened: readonly boolean[];
  cut: readonly boolean[];
  /** By fruit: how many of its pieces lie on the board, and which. */
  stock: readonly number[];
  available: readonly (readonly boolean[])[];
  /** The fruits in each bowl, in the order in which they came. */
  bowls: readonly (readonly number[])[];
  /** Which toucans have eaten. */
  served: readonly boolean[];
  /** The toucan that eats now, and for how many seconds. */
  eating: number | null;
  elapsed: number;
  done: boolean;
}

export type PicnicAction =
  | { type: 'open' | 'cut'; fruit: number }
  | { type: 'portion'; fruit: number; piece?: number; bowl: number }
  | { type: 'serve'; bowl: number; bird: number };

/** What the child can touch. */
export type PicnicThing =
  | readonly [kind: 'fruit' | 'bowl' | 'bird', number: number]
  | readonly [kind: 'portion', fruit: number, piece: number]
  | readonly [kind: 'divider' | 'again'];

export const GUESTS = [0, 1, 2] as const;
/** The two pieces of a fruit, and the two places in a bowl. */
export const PIECES = [0, 1] as const;
export const MEAL_SECONDS = 0.9;

export function newPicnicState(round = 0): PicnicState {
  return {
    round,
    opened: GUESTS.map(() => false),
    cut: GUESTS.map(() => false),
    stock: GUESTS.map(() => 0),
    available: GUESTS.map(() => PIECES.map(() => false)),
    bowls: GUESTS.map(() => []),
    served: GUESTS.map(() => false),
    eating: null,
    elapsed: 0,
    mistakes: 0,
    done: false,
  };
}

/** What each toucan wants: two toucans want each fruit, so that all pieces are eaten. */
export function picnicRequests(round: number): number[][] {
  return GUESTS.map(bird => PIECES.map(place => (bird + place + round) % GUESTS.length));
}

export const isFull = ({ bowls }: PicnicState, bowl: number) => bowls[bowl]?.length === PIECES.length;

/** Whether the bowl still waits for its toucan. */
export const isWaiting = ({ served, eating }: PicnicState, bowl: number) =>
  served[bowl] === false && eating !== bowl;

export function applyPicnicAction(state: PicnicState, action: PicnicAction): PicnicState {
  if (state.done) return state;
  const { opened, cut, stock, available } = state;
  switch (action.type) {
    case 'open':
      return opened[action.fruit] === false ? { ...state, opened: put(opened, action.fruit, true) } : state;
    case 'cut': {
      const { fruit } = action;
      if (!opened[fruit] || cut[fruit]) return state;
      return {
        ...state,
        cut: put(cut, fruit, true),
        stock: put(stock, fruit, PIECES.length),
        available: put(
          available,
          fruit,
          PIECES.map(() => true),
        ),
      };
    }
    case 'portion':
      return isWaiting(state, action.bowl) ? portion(state, action.fruit, action.bowl, action.piece) : state;
    case 'serve': {
      const { bowl, bird } = action;
      if (!isWaiting(state, bowl) || state.eating !== null || bird !== bowl) return state;
      return isFull(state, bowl) ? { ...state, eating: bowl, elapsed: 0 } : mistaken(state);
    }
  }
}

/** Whether a toucan refuses a bowl because it is another toucan's. That is no mistake. */
export const declines = (state: PicnicState, [place, bird]: PicnicThing, [thing, bowl]: PicnicThing) =>
  thing === 'bowl' && place === 'bird' && bowl !== bird && state.eating === null && !state.served[bird];

/** A fruit that the toucan does not want, or has in its bowl already, is a mistake. */
function portion(state: PicnicState, fruit: number, bowl: number, wanted?: number): PicnicState {
  const { stock, available, bowls } = state;
  const piece = wanted ?? available[fruit]?.indexOf(true);
  if (!available[fruit]?.[piece] || isFull(state, bowl)) return state;
  if (!wants(state, bowl, fruit)) return mistaken(state);
  return {
    ...state,
    stock: put(stock, fruit, stock[fruit] - 1),
    available: put(available, fruit, put(available[fruit], piece, false)),
    bowls: put(bowls, bowl, [...bowls[bowl], fruit]),
  };
}

const wants = ({ round, bowls }: PicnicState, bowl: number, fruit: number) =>
  picnicRequests(round)[bowl].includes(fruit) && !bowls[bowl].includes(fruit);

export function advancePicnic(state: PicnicState, seconds: number): PicnicState {
  const { eating, served, bowls } = state;
  if (eating === null || seconds <= 0) return state;
  const elapsed = state.elapsed + seconds;
  if (elapsed < MEAL_SECONDS) return { ...state, elapsed };
  const fed = put(served, eating, true);
  return {
    ...state,
    served: fed,
    bowls: put(bowls, eating, []),
    eating: null,
    elapsed: 0,
    done: fed.every(Boolean),
  };
}

/** What a whole fruit needs next. */
const unwrapOrCut = ({ opened }: PicnicState, fruit: number): ThingMove<PicnicThing> => ({
  bring: opened[fruit] ? ['divider'] : undefined,
  to: ['fruit', fruit],
});

/** What a bowl needs next: a fruit that its toucan wants, or that fruit's knife. */
function fillNext(state: PicnicState, bowl: number): ThingMove<PicnicThing> | undefined {
  const fruit = picnicRequests(state.round)[bowl].find(fruit => wants(state, bowl, fruit));
  if (fruit === undefined) return;
  const piece = state.available[fruit].indexOf(true);
  if (piece >= 0) return { bring: ['portion', fruit, piece], to: ['bowl', bowl] };
  return state.cut[fruit] ? undefined : unwrapOrCut(state, fruit);
}

export const picnicRules: HabitatRules<PicnicState, PicnicThing> = {
  begin: last => newPicnicState(last && last.round + 1),

  /** A tap on a fruit; the knife to a fruit, a piece to a bowl, a bowl to a toucan. */
  step(state, { bring, to: [place, index] }) {
    if (place === 'fruit' && !bring) return applyPicnicAction(state, { type: 'open', fruit: index });
    if (place === 'fruit' && bring?.[0] === 'divider')
      return applyPicnicAction(state, { type: 'cut', fruit: index });
    if (place === 'bird' && bring?.[0] === 'bowl')
      return applyPicnicAction(state, { type: 'serve', bowl: bring[1], bird: index });
    if (place !== 'bowl' || bring?.[0] !== 'portion') return state;
    const [, fruit, piece] = bring;
    return applyPicnicAction(state, { type: 'portion', fruit, piece, bowl: index });
  },

  advance: advancePicnic,

  next(state) {
    if (state.eating !== null) return;
    const whole = state.cut.indexOf(false);
    if (whole >= 0) return unwrapOrCut(state, whole);
    const full = GUESTS.find(bowl => isWaiting(state, bowl) && isFull(state, bowl));
    if (full !== undefined) return { bring: ['bowl', full], to: ['bird', full] };
    const next = state.stock.findIndex(count => count > 0);
    const bowl = GUESTS.find(bowl => isWaiting(state, bowl) && wants(state, bowl, next));
    if (bowl === undefined) return;
    return { bring: ['portion', next, state.available[next].indexOf(true)], to: ['bowl', bowl] };
  },

  /** A piece of fruit belongs into a bowl that wants it. An idle bowl, or its toucan, wants a fruit. */
  missing(state, { bring, to: [place, index] }) {
    if (place === 'fruit' && bring?.[0] !== 'portion' && !state.cut[index]) return unwrapOrCut(state, index);
    if ((place !== 'bowl' && place !== 'bird') || !isWaiting(state, index)) return;
    if (!bring) return fillNext(state, index);
    const bowl = GUESTS.find(bowl => isWaiting(state, bowl) && wants(state, bowl, Number(bring[1])));
    if (bring[0] === 'portion' && bowl !== undefined) return { bring, to: ['bowl', bowl] };
  },

  steps: ({ opened, cut, bowls, served }) => [
    ...opened,
    ...cut,
    ...bowls.map(({ length }) => length),
    ...served,
  ],
  /** All have eaten, or are eating. */
  won: ({ served, eating }) => served.every((fed, guest) => fed || guest === eating),
  finished: ({ done }) => done,
};
