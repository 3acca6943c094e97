// The rules of the six dragon games. A move is a pair of prop names: what the child brings, and where to; a tap brings
// a thing to itself. A step answers with a new record: the round goes on, or one mistake more is counted.

import type { DragonKind } from './dragonGames';

export interface DragonState {
  game: DragonKind;
  round: number;
  /** How far the round is: each game's steps have one for each phase. */
  phase: number;
  /** How often the move that this phase wants several times was made. */
  steps: number;
  /** Numbers of the pieces that are placed, mounted, scrubbed off or loaded, in that order. */
  used: number[];
  /** For each socket or well the number of its piece. */
  slots: (number | undefined)[];
  /** Vents opened, or chests unloaded. */
  turned: number[];
  /** Gates or buoys passed. */
  route: number;
  done: boolean;
  mistakes: number;
}

/** Changes the record that it is given, and says whether the move helped. */
type Step = (state: DragonState, from: string, to: string) => boolean;

// The phases of each game.
export const HEARTH = { build: 0, warm: 1, hatch: 2, feed: 3 } as const;
export const BAKERY = { knead: 0, stamp: 1, load: 2, heat: 3, serve: 4 } as const;
export const SCHOOL = { mount: 0, launch: 1, fly: 2, land: 3 } as const;
export const SPA = { brush: 0, rinse: 1, dry: 2, mend: 3 } as const;
export const FORGE = { set: 0, heat: 1, hammer: 2, cool: 3, crown: 4 } as const;
export const FERRY = { load: 0, locks: 1, sail: 2, unload: 3 } as const;

const PIECES = 3;
const CHESTS = 4;
const WELLS = 2;
/** In the order of their numbers. */
export const GLIDER_PARTS = ['wing-0', 'wing-1', 'tail'] as const;

export function newDragonState(game: DragonKind, round = 0): DragonState {
  return {
    game,
    round,
    phase: 0,
    steps: 0,
    used: [],
    slots: [],
    turned: [],
    route: 0,
    done: false,
    mistakes: 0,
  };
}

/** The piece that each of the three sockets wants; its number is its sign, too. */
export function socketMarks(round: number): (0 | 1 | 2)[] {
  return [0, 1, 2].map(socket => ((round + socket) % 3) as 0 | 1 | 2);
}

export function cargoWeight(chest: number): 1 | 2 {
  return chest < 2 ? 1 : 2;
}

/** The first of the wanted moves is lock (round mod 2), the second the other one. */
export function nextLock({ round, steps }: DragonState): number {
  return (round + steps) % 2;
}

/** The lowest socket without a piece. */
export function nextSocket({ slots }: DragonState): number {
  return [0, 1, 2].find(socket => slots[socket] === undefined) ?? 0;
}

export function isBalanced({ used, slots: [left, right] }: DragonState): boolean {
  return (
    used.length === WELLS &&
    left !== undefined &&
    right !== undefined &&
    cargoWeight(left) === cargoWeight(right)
  );
}

export function applyDragonMove(state: DragonState, from: string, to = from): DragonState {
  const next = copyDragonState(state);
  if (state.done) return next;
  const step = Object.hasOwn(STEPS, state.game) ? STEPS[state.game][state.phase] : undefined;
  if (!step?.(next, from, to)) next.mistakes++;
  return next;
}

export function copyDragonState(state: DragonState): DragonState {
  return { ...state, used: [...state.used], slots: [...state.slots], turned: [...state.turned] };
}

/** The number after the prefix, if it is one of the first `count`; "" is no number. */
function numberOf(name: string, prefix: string, count: number): number | undefined {
  const numbers = Array.from({ length: count }, (_, number) => number);
  return numbers.find(number => name === `${prefix}${number}`);
}

function advance(state: DragonState): true {
  state.phase++;
  state.steps = 0;
  return true;
}

function finish(state: DragonState): true {
  state.done = true;
  return true;
}

const repeat =
  (times: number, fits: (state: DragonState, from: string, to: string) => boolean): Step =>
  (state, from, to) => {
    if (!fits(state, from, to)) return false;
    state.steps++;
    return state.steps < times || advance(state);
  };

const bring =
  (thing: string, place: string, then: (state: DragonState) => true = advance): Step =>
  (state, from, to) =>
    from === thing && to === place && then(state);

const tap =
  (thing: string): Step =>
  (state, from) =>
    from === thing && advance(state);

const place =
  (prefix: string, then: (state: DragonState) => true = advance): Step =>
  (state, from, to) => {
    const piece = numberOf(from, prefix, PIECES);
    const socket = numberOf(to, 'socket-', PIECES);
    if (piece === undefined || socket === undefined) return false;
    if (state.used.includes(piece) || state.slots[socket] !== undefined) return false;
    if (socketMarks(state.round)[socket] !== piece) return false;
    state.used.push(piece);
    state.slots[socket] = piece;
    return state.used.length < PIECES || then(state);
  };

/** Adds a thing that is not in the list yet. All three, in any order, are wanted. */
function collect(state: DragonState, list: 'used' | 'turned', name: string, prefix: string): boolean {
  const number = numberOf(name, prefix, PIECES);
  if (number === undefined || state[list].includes(number)) return false;
  state[list].push(number);
  if (state[list].length === PIECES) advance(state);
  return true;
}

const alongRoute =
  (thing: string, prefix: string): Step =>
  (state, from, to) => {
    if (from !== thing || to !== `${prefix}${state.route}`) return false;
    state.route++;
    return state.route < PIECES || advance(state);
  };

const openVent: Step = (state, from) => collect(state, 'turned', from, 'vent-');

const scrub: Step = (state, from, to) => {
  if (from !== 'brush' || !collect(state, 'used', to, 'mud-')) return false;
  // The scales come next, and are counted anew.
  if (state.phase > SPA.brush) state.used = [];
  return true;
};

const mountPart: Step = (state, from, to) => {
  const part = (GLIDER_PARTS as readonly string[]).indexOf(from);
  if (part < 0 || to !== `mount-${from}` || state.used.includes(part)) return false;
  state.used.push(part);
  return state.used.length < GLIDER_PARTS.length || advance(state);
};

const load: Step = (state, from, to) => {
  const chest = numberOf(from, 'cargo-', CHESTS);
  const well = numberOf(to, 'well-', WELLS);
  if (chest === undefined || well === undefined) return false;
  if (state.used.includes(chest) || state.slots[well] !== undefined) return false;
  state.slots[well] = chest;
  state.used.push(chest);
  return true;
};

const unload: Step = (state, from, to) => {
  const chest = numberOf(from, 'cargo-', CHESTS);
  if (to !== 'dock' || chest === undefined) return false;
  if (!state.used.includes(chest) || state.turned.includes(chest)) return false;
  state.turned.push(chest);
  return state.turned.length < WELLS || finish(state);
};

/** What each phase of a game wants. */
const STEPS: Record<DragonKind, readonly Step[]> = {
  egg: [
    place('stone-'),
    openVent,
    repeat(3, (_, from, to) => from === 'egg' && to === 'egg'),
    bring('food', 'baby', finish),
  ],
  bakery: [
    repeat(3, (_, from, to) => from === 'dough' && to === 'dough'),
    (state, from, to) => bring(`stamp-${state.round % 3}`, 'dough')(state, from, to),
    bring('dough', 'oven'),
    repeat(3, (_, from) => from === 'bellows'),
    bring('dough', 'plate', finish),
  ],
  wings: [mountPart, tap('glider'), alongRoute('glider', 'gate-'), bring('glider', 'landing', finish)],
  spa: [
    scrub,
    repeat(2, (_, from, to) => from === 'water' && to === 'dragon'),
    bring('towel', 'dragon'),
    place('scale-', state => {
      advance(state);
      return finish(state);
    }),
  ],
  forge: [
    place('gem-'),
    repeat(3, (_, from) => from === 'bellows'),
    repeat(2, (_, from, to) => from === 'hammer' && to === 'crown'),
    bring('crown', 'water'),
    bring('crown', 'dragon', finish),
  ],
  ferry: [
    (state, from, to) => load(state, from, to) || (from === 'sail' && isBalanced(state) && advance(state)),
    repeat(2, (state, from) => from === `lock-${nextLock(state)}`),
    alongRoute('boat', 'buoy-'),
    unload,
  ],
};
