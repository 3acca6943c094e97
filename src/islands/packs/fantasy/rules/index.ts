// The rules of the dragon games, by the names of their props. What a move does in a game is told by the rules in its
// folder.

import { type Move, mistaken } from '../../../rounds/rules';
import type { DragonRules } from './phases';
import type { DragonState } from './state';

export { socketMarks } from './phases';
export { type DragonState, newDragonState } from './state';

const RULES = import.meta.glob<DragonRules>('../games/*/rules.ts', { eager: true, import: 'rules' });
const rulesOf = ({ game }: DragonState): DragonRules | undefined => RULES[`../games/${game}/rules.ts`];

/** The child brings one prop to another, or taps one: then both are the same. */
export function applyDragonMove(state: DragonState, from: string, to = from): DragonState {
  const [place, at] = numbered(to);
  const [thing, number] = numbered(from);
  const move: Move = from === to ? { to: place, at } : { bring: thing, number, to: place, at };
  return rulesOf(state)?.step(state, move) ?? mistaken(state);
}

/** The next right move: a prop to tap, or one to bring and its place. None when only a new round is left. */
export function nextDragonMove(state: DragonState): string[] {
  const next = rulesOf(state)?.next(state);
  if (!next) return [];
  const { bring, number, to, at } = next;
  return bring ? [named(bring, number), named(to, at)] : [named(to, at)];
}

/** The prop "socket-2" is the socket 2. */
function numbered(name: string): [thing: string, number?: number] {
  const [, thing, number] = /^(.+)-(\d)$/.exec(name) ?? [];
  return thing ? [thing, Number(number)] : [name];
}

const named = (thing: string, number?: number): string =>
  number === undefined ? thing : `${thing}-${number}`;
