// The rules of the dragon games. What the moves of one game do is told in its folder; how a round begins, is taken back
// and ends is the same for all six.

import { type Move, mistaken, type RoundRules } from '../../../rounds/rules';
import type { DragonGameKind } from '../dragonGames';
import type { PhaseRules } from './phases';
import { type DragonState, newDragonState } from './state';

export { socketMarks } from './phases';
export { type DragonState, newDragonState } from './state';

const RULES = import.meta.glob<PhaseRules>('../games/*/rules.ts', { eager: true, import: 'rules' });
const phaseRules = (game: DragonGameKind): PhaseRules | undefined => RULES[`../games/${game}/rules.ts`];

export const dragonRules = (game: DragonGameKind): RoundRules<DragonState> => ({
  ...phaseRules(game)!,
  goal: 1,
  begin: last => newDragonState(game, last && last.round + 1),
  undo: state => (!state.done && state.before) || state,
  finished: ({ done }) => done,
});

/** The child brings one prop to another, or taps one: then both names are the same. */
export const dragonMove = (from: string, to: string): Move => (from === to ? { to } : { bring: from, to });

export const applyDragonMove = (state: DragonState, from: string, to = from): DragonState =>
  phaseRules(state.game)?.step(state, dragonMove(from, to)) ?? mistaken(state);
