// The makers' games without their picture: what a move does, what to do next, and which stored works are still whole.
// What the islands show of the works takes from here `state` and `rounds` alone, so that the start carries no rules.

export * from './creation';
export * from './progress';
export * from './rounds';
export * from './state';
export { applyMakerAction, makerHint, newMakerState, rulesOf } from './steps';
