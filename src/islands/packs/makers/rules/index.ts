// The makers' games without their picture: what a move does, what differs by round, what to do next, and which stored
// works are still whole.

export * from './creation';
export { type MakerHint, makerHint } from './hint';
export * from './progress';
export * from './rounds';
export * from './state';
export { applyMakerAction } from './steps';
