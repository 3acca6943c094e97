import { describe, expect, it } from 'vitest';
import {
  afterBow,
  newOrchestraState,
  type OrchestraState,
  orchestraRules,
  orchestraStrike,
  orchestraTune,
} from '../../../src/islands/underwater/OctopusOrchestra/rules';

const turn = (state: OrchestraState): OrchestraState => ({ ...state, mode: 'repeat', step: 0 });
const play = (state: OrchestraState, notes: readonly number[]) => notes.reduce(orchestraStrike, state);

describe('the octopus orchestra', () => {
  it.each([
    [
      0,
      [
        [0, 1, 0],
        [2, 0, 3, 1],
        [0, 2, 1, 3, 0],
      ],
    ],
    [
      1,
      [
        [1, 2, 1],
        [3, 1, 0, 2],
        [1, 3, 2, 0, 1],
      ],
    ],
    [
      2,
      [
        [2, 3, 2],
        [0, 2, 1, 3],
        [2, 0, 3, 1, 2],
      ],
    ],
    [
      4,
      [
        [0, 1, 0],
        [2, 0, 3, 1],
        [0, 2, 1, 3, 0],
      ],
    ],
  ])('teaches three tunes in round %d, and each brings a player', (round, tunes) => {
    let state = newOrchestraState(round);
    tunes.forEach((tune, lesson) => {
      expect(state).toMatchObject({ lesson, step: 0, mode: 'ready', ensemble: lesson });
      expect(orchestraTune(state)).toEqual(tune);
      state = play(turn(state), tune);
      expect(state).toMatchObject({ mode: 'bow', step: tune.length, ensemble: lesson + 1 });
      state = afterBow(state);
    });
    expect(state).toMatchObject({ mode: 'free', mistakes: 0, strikes: 12 });
  });

  it('counts a wrong note, waits for the right one and points at it', () => {
    const begun = play(turn(newOrchestraState()), [0]);
    const wrong = play(begun, [0, 3]);
    expect(wrong).toMatchObject({ mode: 'repeat', step: 1, mistakes: 2, strikes: 3 });
    expect(orchestraRules.next(wrong)).toEqual({ to: ['instrument', 1] });
    expect(play(wrong, [1, 0])).toMatchObject({ mode: 'bow', mistakes: 2 });
  });

  it('judges nothing before the tune and in free play, and hears nobody while the octopus plays', () => {
    for (const mode of ['ready', 'free'] as const) {
      const state = { ...newOrchestraState(), mode };
      expect(play(state, [3, 3, 1])).toEqual({ ...state, strikes: 3 });
      expect(orchestraRules.next(state)).toEqual({ to: ['listen'] });
    }
    for (const mode of ['listen', 'bow'] as const) {
      const state = { ...newOrchestraState(), mode };
      expect(orchestraStrike(state, 0)).toBe(state);
      expect(orchestraRules.step(state, { to: ['listen'] })).toBe(state);
    }
    const ready = newOrchestraState();
    for (const nothing of [-1, 4, 0.5, Number.NaN]) expect(orchestraStrike(ready, nothing)).toBe(ready);
    expect(afterBow(ready)).toBe(ready);
  });
});
