// The orchard games without their picture: what a move does, what differs by round, what to do next, and how a
// round is stored.

export { orchardHint } from './hint';
export { fromOrchardReplay, type OrchardReplay, toOrchardReplay } from './replay';
export * from './rounds';
export * from './steps';
