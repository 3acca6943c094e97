// The game at the ice-cream counter as pure steps: what a friend ordered, what the child has mixed, what comes
// next. A refused action returns the very state it was given.

import type { HelpMove } from '../../core/gameHelp';
import type { IceCreamFlavor } from '../playGameRules';

export type IceCreamVessel = 'cone' | 'cup';
export type IceCreamTopping = 'cherry' | 'sprinkles';

export interface IceCreamRecipe {
  flavors: IceCreamFlavor[];
  /** Stirs since the last flavour went in. */
  stirred: number;
  vessel: IceCreamVessel;
  /** The mixture is in the vessel. */
  transferred: boolean;
  topping: IceCreamTopping | null;
}

export interface IceCreamState {
  recipe: IceCreamRecipe;
  /** Earlier recipes for undo, oldest first. */
  history: IceCreamRecipe[];
  round: number;
  ordersServed: number;
  /** The child makes up the treat instead of following an order. */
  free: boolean;
  /** The friend has the treat; only "next" applies. */
  accepted: boolean;
  rewarded: boolean;
}

/** What the child can touch. The vessel that is filled belongs to the treat. */
export type ParlourThing =
  | readonly [kind: 'flavor', flavor: IceCreamFlavor]
  | readonly [kind: 'vessel', vessel: IceCreamVessel]
  | readonly [kind: 'topping', topping: IceCreamTopping]
  | readonly [kind: 'bowl' | 'treat' | 'customer' | 'order' | 'undo' | 'wash'];

export type IceCreamAction =
  | { type: 'add'; flavor: IceCreamFlavor }
  | { type: 'vessel'; vessel: IceCreamVessel }
  | { type: 'top'; topping: IceCreamTopping }
  | { type: 'stir' | 'transfer' | 'wash' | 'undo' | 'serve' | 'mode' | 'next' };

export type IceCreamStep = 'ingredients' | 'order' | 'stir' | 'transfer' | 'topping';

export const ICE_CREAM_ORDERS: readonly (readonly IceCreamFlavor[])[] = [
  ['berry', 'vanilla'],
  ['mint', 'blueberry'],
  ['vanilla', 'berry', 'mint'],
  ['blueberry', 'vanilla'],
  ['mint', 'berry', 'blueberry'],
];

export const MOST_FLAVORS = 3;
export const FULL_STIRS = 3;
const ORDERS_FOR_REWARD = 3;
const HISTORY_LENGTH = 16;

const HANDOFF_MS = 1100;
const CALM_HANDOFF_MS = 300;
const TRAVEL_MS = 240;
const DEPARTURE_FROM = 0.68;
const REACTION_FROM = 0.8;

export function freshRecipe(vessel: IceCreamVessel = 'cone'): IceCreamRecipe {
  return { flavors: [], stirred: 0, vessel, transferred: false, topping: null };
}

export function copyRecipe(recipe: IceCreamRecipe): IceCreamRecipe {
  return { ...recipe, flavors: [...recipe.flavors] };
}

export function newIceCreamState(): IceCreamState {
  return {
    recipe: freshRecipe(),
    history: [],
    round: 0,
    ordersServed: 0,
    free: false,
    accepted: false,
    rewarded: false,
  };
}

export function orderFor(round: number): IceCreamFlavor[] {
  return [...ICE_CREAM_ORDERS[round % ICE_CREAM_ORDERS.length]];
}

/** What the treat still needs; null when it can be served. */
export function nextIceCreamStep({ recipe, round, free }: IceCreamState): IceCreamStep | null {
  const { flavors } = recipe;
  if (flavors.length === 0) return 'ingredients';
  const order = orderFor(round);
  if (!free && !recipe.transferred) {
    if (hasWrongFlavor(flavors, order)) return 'order';
    if (order.some(flavor => !flavors.includes(flavor))) return 'ingredients';
  }
  if (recipe.stirred < FULL_STIRS) return 'stir';
  if (!recipe.transferred) return 'transfer';
  if (!recipe.topping) return 'topping';
  if (!free && [...flavors].sort().join() !== order.sort().join()) return 'order';
  return null;
}

/** A flavour that nobody ordered, or one that went in twice. */
function hasWrongFlavor(flavors: readonly IceCreamFlavor[], order: readonly IceCreamFlavor[]): boolean {
  return flavors.some((flavor, index) => !order.includes(flavor) || flavors.indexOf(flavor) !== index);
}

export function applyIceCreamAction(state: IceCreamState, action: IceCreamAction): IceCreamState {
  const { recipe, history } = state;
  if (action.type === 'next') {
    if (!state.accepted) return state;
    return {
      ...state,
      recipe: freshRecipe(recipe.vessel),
      history: [],
      round: state.round + 1,
      accepted: false,
      rewarded: state.rewarded || state.ordersServed >= ORDERS_FOR_REWARD,
    };
  }
  if (state.accepted) return state;
  switch (action.type) {
    case 'serve': {
      if (nextIceCreamStep(state)) return state;
      const ordersServed = state.ordersServed + (state.free ? 0 : 1);
      return { ...state, accepted: true, ordersServed, history: [] };
    }
    case 'mode':
      return state.rewarded && recipe.flavors.length === 0 ? { ...state, free: !state.free } : state;
    case 'undo': {
      const last = history.at(-1);
      return last ? { ...state, recipe: copyRecipe(last), history: history.slice(0, -1) } : state;
    }
    default: {
      const changed = changeRecipe(recipe, action);
      if (!changed) return state;
      return {
        ...state,
        recipe: changed,
        history: [...history.slice(1 - HISTORY_LENGTH), copyRecipe(recipe)],
      };
    }
  }
}

function changeRecipe(recipe: IceCreamRecipe, action: IceCreamAction): IceCreamRecipe | null {
  const { flavors, stirred, transferred } = recipe;
  switch (action.type) {
    case 'add':
      if (transferred || flavors.length === MOST_FLAVORS) return null;
      return { ...recipe, flavors: [...flavors, action.flavor], stirred: 0 };
    case 'stir':
      if (flavors.length === 0 || stirred === FULL_STIRS || transferred) return null;
      return { ...recipe, stirred: stirred + 1 };
    case 'vessel':
      return action.vessel === recipe.vessel ? null : { ...recipe, vessel: action.vessel };
    case 'transfer':
      return stirred < FULL_STIRS || transferred ? null : { ...recipe, transferred: true };
    case 'top':
      return !transferred || action.topping === recipe.topping
        ? null
        : { ...recipe, topping: action.topping };
    case 'wash':
      return flavors.length === 0 ? null : freshRecipe(recipe.vessel);
    default:
      return null;
  }
}

/** The name of the anchor that shows the child where the next step happens. */
export function iceCreamHelpTarget(state: IceCreamState): string {
  const { recipe, round, free } = state;
  switch (nextIceCreamStep(state)) {
    case 'ingredients': {
      const order = orderFor(round);
      const missing = free ? undefined : order.find(flavor => !recipe.flavors.includes(flavor));
      return `flavor-${missing ?? order[0]}`;
    }
    case 'stir':
      return 'bowl';
    case 'transfer':
      return `vessel-${recipe.vessel}`;
    case 'topping':
      return 'topping-cherry';
    case 'order':
      return 'wash';
    default:
      return 'customer';
  }
}

/** The gesture that the help hand shows; null while the friend takes the treat. */
export function iceCreamHelpMove(state: IceCreamState): HelpMove | null {
  const { recipe, round, free, accepted } = state;
  if (accepted) return null;
  if (!free && hasWrongFlavor(recipe.flavors, orderFor(round))) return { from: 'icecream-wash' };
  const target = `icecream-${iceCreamHelpTarget(state)}`;
  switch (nextIceCreamStep(state)) {
    case 'ingredients':
      return { from: target, to: 'icecream-bowl' };
    case 'stir':
      return { from: target, gesture: 'turn' };
    case 'transfer':
      return { from: 'icecream-bowl', to: target };
    case null:
      return { from: 'icecream-cone', to: target };
    default:
      return { from: target };
  }
}

export interface HandoffFrame {
  /** The state to hold from now on. */
  state: IceCreamState;
  /** How far the whole hand-off, the treat's way into the hand, and the friend's leaving have come, 0 to 1. */
  progress: number;
  travel: number;
  departure: number;
  /** The friend shows a heart. */
  reaction: boolean;
  /** The next friend is due. */
  finished: boolean;
  /** The reward was earned in this frame. */
  reward: boolean;
}

/** One frame of handing the treat over; times in milliseconds of one clock. */
export function handoffFrame(
  state: IceCreamState,
  startedAt: number,
  now: number,
  reducedMotion: boolean,
): HandoffFrame {
  const elapsed = Math.max(0, now - startedAt);
  const progress = Math.min(1, elapsed / (reducedMotion ? CALM_HANDOFF_MS : HANDOFF_MS));
  const travel = reducedMotion ? 1 : Math.min(1, elapsed / TRAVEL_MS);
  const next = state.accepted && progress === 1 ? applyIceCreamAction(state, { type: 'next' }) : state;
  return {
    state: next,
    progress,
    travel,
    departure: reducedMotion ? 0 : Math.max(0, (progress - DEPARTURE_FROM) / (1 - DEPARTURE_FROM)),
    reaction: travel >= REACTION_FROM,
    finished: next !== state,
    reward: next.rewarded && !state.rewarded,
  };
}
