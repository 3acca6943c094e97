// The rules of all orchard games: what a move does, what to do next, and how a round is stored.

export type { OrchardAction, OrchardState } from './game';
export { fromOrchardReplay, joinReplays, type OrchardReplay, toOrchardReplay } from './replay';
export * from './steps';
