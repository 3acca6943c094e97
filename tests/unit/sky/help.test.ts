import { expect, it } from 'vitest';
import type { RoundRules, RoundState } from '../../../src/islands/rounds/rules';
import { playByHelp, undoAll } from '../playRounds';

const RULES = import.meta.glob<Record<string, unknown>>('../../../src/islands/packs/sky/games/*/rules.ts', {
  eager: true,
});

const isRules = (value: unknown): value is RoundRules<RoundState> =>
  typeof value === 'object' && value !== null && 'begin' in value;

const GAMES = Object.entries(RULES).map(
  ([path, exports]) => [path.split('/').at(-2)!, Object.values(exports).find(isRules)!] as const,
);

it.each(GAMES)('%s: the help leads through every round, also after an undo', (_name, rules) => {
  let state = rules.begin();
  for (let round = 0; round < 6; round++) {
    expect(state).toMatchObject({ round, mistakes: 0 });
    const undone = undoAll(rules, playByHelp(rules, state).state);
    state = rules.begin(playByHelp(rules, undone).state);
  }
});
