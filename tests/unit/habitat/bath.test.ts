import { describe, expect, it } from 'vitest';
import {
  advanceBath,
  BATH_STAGE_SECONDS,
  BATH_TOOLS,
  type BathTool,
  bathRules,
  newBathState,
  washPatch,
} from '../../../src/islands/packs/wildlife/jungle/ElephantBath/rules';

describe("the elephant's bath", () => {
  it('is won by what the help shows, and ends with a shower', () => {
    let state = newBathState(4);
    const way: string[] = [];
    for (let hint = bathRules.next(state); hint; hint = bathRules.next(state)) {
      const [tool, patch] = [hint.bring![0] as BathTool, Number(hint.to[1])];
      way.push(`${tool} ${patch}`);
      // The tool washes for a while, then it is let go.
      state = washPatch(state, patch, tool, 0.6 * BATH_STAGE_SECONDS[state.patches[patch]]);
      state = bathRules.step(state, hint);
    }
    expect(way).toEqual([0, 1, 2].flatMap(patch => BATH_TOOLS.map(tool => `${tool} ${patch}`)));
    expect(state).toMatchObject({ celebrating: true, done: false, mistakes: 0, progress: [0, 0, 0] });
    expect(washPatch(state, 0, 'hose', 1)).toBe(state);
    const wet = advanceBath(state, 1.2);
    expect(wet.done).toBe(false);
    const done = advanceBath(wet, 0.05);
    expect(done).toMatchObject({ round: 4, done: true });
    expect(advanceBath(done, 1)).toBe(done);
    expect(bathRules.next(done)).toBeUndefined();
  });

  it('counts a wrong tool when it arrives, not while it stays', () => {
    const start = newBathState();
    expect(washPatch(start, 1, 'sponge', 0)).toEqual({ ...start, mistakes: 1 });
    expect(washPatch(start, 1, 'sponge', 9)).toBe(start);
    expect(washPatch(start, 1, 'hose', 0)).toBe(start);
    expect(bathRules.step(start, { bring: ['towel'], to: ['patch', 2] })).toEqual({ ...start, mistakes: 1 });
    expect(bathRules.step(start, { bring: ['hose'], to: ['sponge'] })).toBe(start);
    expect([-1, 3].map(patch => washPatch(start, patch, 'hose', 1))).toEqual([start, start]);
    expect(advanceBath(start, 1)).toBe(start);
  });
});
