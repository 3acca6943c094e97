// The rules of the makers' games, without pictures: moves, hints and stored works. Code for the map must only import
// `state` and `rounds`, so that the start page does not load the rules.

export * from './creation';
export * from './progress';
export * from './rounds';
export * from './state';
export { applyMakerAction, makerHint, newMakerState, rulesOf } from './steps';
