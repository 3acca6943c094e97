import { describe, expect, it } from 'vitest';
import {
  type CoralState,
  clearCoralDebris,
  coralRules,
  feedCoral,
  newCoralState,
  plantCoral,
  residentOf,
} from '../../../src/islands/underwater/CoralCare/rules';
import { playByHelp } from '../playRounds';

describe('the coral nursery', () => {
  it.each([0, 1, 2])('is finished by nine steps of the help in round %d, without a mistake', round => {
    const welcome = ({ phase }: CoralState) => phase === 'welcome';
    const { state, moves } = playByHelp(coralRules, newCoralState(round), welcome);
    expect(moves).toHaveLength(9);
    expect(state).toMatchObject({ mistakes: 0, debris: [] });
    expect(state.plants).toEqual([0, 1, 2].map(bed => (round + bed) % 3));
    expect([0, 1, 2].map(bed => residentOf(state, bed))).toEqual(state.plants);
    expect(coralRules.next(state)).toBeUndefined();
    expect(coralRules.next({ ...state, phase: 'done' })).toBeUndefined();
  });

  it('takes no coral on a littered bed, and gives back the very state where a step makes no sense', () => {
    const start = newCoralState();
    expect(plantCoral(start, 1, 0)).toEqual({ ...start, mistakes: 1 });
    expect(feedCoral(start, 1)).toBe(start);
    const clean = clearCoralDebris(start, 1);
    expect(clearCoralDebris(clean, 1)).toBe(clean);
    const planted = plantCoral(clean, 1, 2);
    expect(plantCoral(planted, 1, 0)).toBe(planted);
    const fed = feedCoral(planted, 1);
    expect(feedCoral(fed, 1)).toBe(fed);
    for (const bed of [-1, 3]) expect([plantCoral(fed, bed, 0), feedCoral(fed, bed)]).toEqual([fed, fed]);
  });
});
