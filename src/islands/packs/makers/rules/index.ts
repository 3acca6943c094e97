// The makers' games without their picture: what a move does, what differs by round, what to do next, and which stored
// works are still whole. What the islands show of the works takes `rounds` and `state` alone, so that the start carries no
// more.

export * from './creation';
export { type MakerHint, makerHint } from './hint';
export * from './progress';
export * from './rounds';
export * from './state';
export { applyMakerAction } from './steps';
