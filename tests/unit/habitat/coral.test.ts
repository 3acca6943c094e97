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

const number = (id = '') => Number(id.split('-')[1]);

/** Makes the move that the help shows. */
function follow(state: CoralState): CoralState {
  const { from = '', to } = coralRules.next(state) ?? {};
  if (from.startsWith('debris')) return clearCoralDebris(state, number(from));
  if (from.startsWith('pot')) return plantCoral(state, number(to), number(from));
  return feedCoral(state, number(to));
}

describe('the coral nursery', () => {
  it.each([0, 1, 2])('is finished by nine steps of the help in round %d, without a mistake', round => {
    let state = newCoralState(round);
    for (let step = 0; step < 9; step++) state = follow(state);
    expect(state).toMatchObject({ phase: 'welcome', mistakes: 0, debris: [] });
    expect(state.plants).toEqual([0, 1, 2].map(bed => (round + bed) % 3));
    expect([0, 1, 2].map(bed => residentOf(state, bed))).toEqual(state.plants);
    expect(coralRules.next(state)).toBeNull();
    expect(coralRules.next({ ...state, phase: 'done' })).toEqual({ from: 'again' });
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
