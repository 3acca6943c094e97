// The rules of the six orchard games: one pure step from a state to the next. A refused move returns the very state
// it was given; a wrong one counts a mistake and changes nothing else.

import { isIndexBelow } from '../../../../core/savedRecord';
import { clamp01 } from '../../../../world/kit/easing';
import {
  ciderBottleMarks,
  harvestBaskets,
  marketFruit,
  marketTurns,
  nurserySeed,
  pollenPairs,
  streamOrder,
} from './rounds';

/** In station order. */
export const ORCHARD_KINDS = ['harvest', 'streams', 'pollinate', 'cider', 'nursery', 'market'] as const;
export type OrchardKind = (typeof ORCHARD_KINDS)[number];

/** After the last round comes the first again. */
export const ROUNDS = 1000;
const MOST_AMOUNT = 2;

/** Ripe fruits, and open flowers. */
const PLAYED_SPOTS = 4;
/** Channels, apples, seeds, places on the cart. */
const THREE = 3;
const BOTTLE_TOLERANCE = 0.05;
const ENOUGH_WATER = 0.85;

export const CIDER = { wash: 0, load: 1, press: 2, pour: 3 } as const;
export const NURSERY = { dig: 0, plant: 1, cover: 2, water: 3, tie: 4, grown: 5 } as const;
export const MARKET = { load: 0, steer: 1, brake: 2, sold: 3 } as const;

/** Where some games keep how far a part is, among a state's values; fruits, trees and apples have their own numbers. */
export const VALUE = {
  pressed: 3,
  /** The first of two. */
  bottles: 4,
  dug: 0,
  covered: 1,
  watered: 2,
  /** The bee's flower, and whether it has one. */
  beeAt: 6,
  beeHasFlown: 7,
} as const;

export interface OrchardState {
  kind: OrchardKind;
  round: number;
  phase: number;
  /** Goals reached within the phase. */
  step: number;
  /** What each fruit, gate, flower, apple, seed or place holds; -1 for nothing. */
  slots: number[];
  /** How far each part is, from 0 to 1. */
  values: number[];
  /** The colour that the bee carries, and the flower it is from; -1 for none. */
  pollen: number;
  origin: number;
  mistakes: number;
  done: boolean;
  /** Every move of this round that changed something. */
  history: readonly OrchardAction[];
}

export interface OrchardAction {
  type:
    | 'twist'
    | 'drop'
    | 'gate'
    | 'pump'
    | 'scrub'
    | 'press'
    | 'tap'
    | 'dig'
    | 'cover'
    | 'water'
    | 'stake'
    | 'unload'
    | 'steer'
    | 'brake'
    | 'again';
  /** What is moved or worked. */
  i?: number;
  /** Where it goes. */
  target?: number;
  /** What one gesture has done; 1 completes a part. */
  amount?: number;
}

type Move = Required<OrchardAction>;
/** Changes the copy of a state that it is given. */
type Step = (state: OrchardState, move: Move) => void;

export function actionAmount({ amount }: OrchardAction): number {
  return typeof amount === 'number' && Number.isFinite(amount)
    ? Math.min(MOST_AMOUNT, Math.max(0, amount))
    : 0;
}

export function newOrchardState(kind: OrchardKind, round = 0): OrchardState {
  return {
    kind,
    round,
    phase: 0,
    step: 0,
    slots: Array(kind === 'harvest' ? 6 : kind === 'pollinate' ? 4 : 3).fill(-1),
    values: Array(8).fill(0),
    pollen: -1,
    origin: -1,
    mistakes: 0,
    done: false,
    history: [],
  };
}

export function applyOrchardAction(state: OrchardState, action: OrchardAction): OrchardState {
  const { kind, round, done, slots, values, history } = state;
  if (action.type === 'again') return done ? newOrchardState(kind, (round + 1) % ROUNDS) : state;
  if (done) return state;
  const next = { ...state, slots: [...slots], values: [...values] };
  STEPS[kind](next, {
    type: action.type,
    i: action.i ?? -1,
    target: action.target ?? -1,
    amount: actionAmount(action),
  });
  if (likeness(next) === likeness(state)) return state;
  next.history = [...history, { ...action }];
  return next;
}

/** Whether a move brings the game on: it is neither refused nor wrong. */
export function isGoodMove(state: OrchardState, action: OrchardAction): boolean {
  const next = applyOrchardAction(state, action);
  return next !== state && next.mistakes <= state.mistakes;
}

/** Alike for two states that differ only in how they were reached. */
export function likeness(state: OrchardState): string {
  return JSON.stringify({ ...state, history: [] });
}

const STEPS: Readonly<Record<OrchardKind, Step>> = { harvest, streams, pollinate, cider, nursery, market };

function harvest(state: OrchardState, { type, i, target, amount }: Move): void {
  const { slots, values, round } = state;
  if (!isIndexBelow(i, PLAYED_SPOTS) || slots[i] >= 0) return;
  if (type === 'twist') values[i] = clamp01(values[i] + amount);
  if (type !== 'drop' || values[i] < 1) return;
  if (target !== harvestBaskets(round)[i]) return mistake(state);
  slots[i] = target;
  reachGoal(state, PLAYED_SPOTS);
}

function streams(state: OrchardState, { type, i, amount }: Move): void {
  const { slots, values, round, step } = state;
  const isOpen = (channel: number) => slots[channel] === 1;
  if (type === 'gate' && isIndexBelow(i, THREE)) {
    const opens = !isOpen(i);
    slots.forEach((_, channel) => {
      if (isOpen(channel)) slots[channel] = 0;
    });
    if (opens) slots[i] = 1;
  }
  const thirsty = streamOrder(round)[step];
  if (type !== 'pump' || !isOpen(thirsty)) return;
  values[thirsty] = clamp01(values[thirsty] + amount);
  if (values[thirsty] === 1) reachGoal(state, THREE);
}

function pollinate(state: OrchardState, { type, target }: Move): void {
  const { slots, values, round, pollen, origin } = state;
  if (type !== 'drop' || !isIndexBelow(target, PLAYED_SPOTS)) return;
  if (slots[target] === 1 || target === origin) return;
  const colour = pollenPairs(round)[target];
  if (pollen >= 0 && pollen !== colour) return mistake(state);
  values[VALUE.beeAt] = target;
  values[VALUE.beeHasFlown] = 1;
  if (pollen < 0) {
    state.pollen = colour;
    state.origin = target;
    return;
  }
  slots[target] = slots[origin] = 1;
  state.pollen = state.origin = -1;
  reachGoal(state, PLAYED_SPOTS / 2);
}

function cider(state: OrchardState, { type, i, target, amount }: Move): void {
  const { phase, slots, values, round, step } = state;
  if (phase === CIDER.wash && type === 'scrub' && isIndexBelow(i, THREE)) {
    values[i] = clamp01(values[i] + amount);
    if (values.slice(0, THREE).every(clean => clean === 1)) enter(state, CIDER.load);
  } else if (phase === CIDER.load && type === 'drop' && isIndexBelow(i, THREE) && target === 0) {
    slots[i] = 0;
    if (slots.every(place => place === 0)) enter(state, CIDER.press);
  } else if (phase === CIDER.press && type === 'press') {
    values[VALUE.pressed] = clamp01(values[VALUE.pressed] + amount);
    if (values[VALUE.pressed] === 1) enter(state, CIDER.pour);
  } else if (phase === CIDER.pour && type === 'tap' && amount > 0) {
    const marks = ciderBottleMarks(round);
    const bottle = VALUE.bottles + step;
    values[bottle] = Math.min(marks[step], values[bottle] + amount);
    if (values[bottle] >= marks[step] - BOTTLE_TOLERANCE) reachGoal(state, marks.length);
  }
}

function nursery(state: OrchardState, { type, i, target, amount }: Move): void {
  const { phase, slots, values, round } = state;
  if (phase === NURSERY.dig && type === 'dig') {
    values[VALUE.dug] = clamp01(values[VALUE.dug] + amount);
    if (values[VALUE.dug] === 1) enter(state, NURSERY.plant);
  } else if (phase === NURSERY.plant && type === 'drop' && isIndexBelow(i, THREE) && target === 0) {
    if (i !== nurserySeed(round)) return mistake(state);
    slots[0] = i;
    enter(state, NURSERY.cover);
  } else if (phase === NURSERY.cover && type === 'cover') {
    values[VALUE.covered] = clamp01(values[VALUE.covered] + amount);
    if (values[VALUE.covered] === 1) enter(state, NURSERY.water);
  } else if (phase === NURSERY.water && type === 'water') {
    values[VALUE.watered] = clamp01(values[VALUE.watered] + amount);
    if (values[VALUE.watered] >= ENOUGH_WATER) enter(state, NURSERY.tie);
  } else if (phase === NURSERY.tie && type === 'stake') {
    enter(state, NURSERY.grown);
    state.done = true;
  }
}

function market(state: OrchardState, { type, i, target }: Move): void {
  const { phase, slots, round, step } = state;
  if (phase === MARKET.load && type === 'drop' && isIndexBelow(i, 2) && isIndexBelow(target, THREE)) {
    if (slots[target] >= 0) return;
    if (i !== marketFruit(round)[target]) return mistake(state);
    slots[target] = i;
    if (slots.every(fruit => fruit >= 0)) enter(state, MARKET.steer);
  } else if (phase === MARKET.load && type === 'unload' && isIndexBelow(i, THREE)) {
    slots[i] = -1;
  } else if (phase === MARKET.steer && type === 'steer' && isIndexBelow(i, 2)) {
    const turns = marketTurns(round);
    if (i !== turns[step]) return mistake(state);
    state.step++;
    if (state.step === turns.length) state.phase = MARKET.brake;
  } else if (phase === MARKET.brake && type === 'brake') {
    state.phase = MARKET.sold;
    state.done = true;
  }
}

function mistake(state: OrchardState): void {
  state.mistakes++;
}

function reachGoal(state: OrchardState, goals: number): void {
  state.step++;
  state.done = state.step === goals;
}

function enter(state: OrchardState, phase: number): void {
  state.phase = phase;
  state.step = 0;
}
