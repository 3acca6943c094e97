import { describe, expect, it } from 'vitest';
import {
  advancePicnic,
  applyPicnicAction,
  newPicnicState,
  type PicnicAction,
  type PicnicState,
  picnicRequests,
  picnicRules,
} from '../../../src/islands/packs/wildlife/jungle/ToucanPicnic/rules';
import { playByHelp } from '../playRounds';

const play = (state: PicnicState, ...actions: PicnicAction[]) => actions.reduce(applyPicnicAction, state);
const laid = (round = 0) =>
  play(
    newPicnicState(round),
    ...[0, 1, 2].flatMap((fruit): PicnicAction[] => [
      { type: 'open', fruit },
      { type: 'cut', fruit },
    ]),
  );

describe("the toucans' picnic", () => {
  it.each([0, 1, 2, 3])('is won in round %d by what the help shows', round => {
    const { state } = playByHelp(picnicRules, newPicnicState(round));
    expect(state).toMatchObject({ round, done: true, mistakes: 0, stock: [0, 0, 0], bowls: [[], [], []] });
    expect(picnicRules.next(state)).toBeUndefined();
    expect(play(state, { type: 'open', fruit: 0 })).toBe(state);
  });

  it('has other wishes in three rounds, and each fruit for two toucans', () => {
    expect([0, 1, 2].map(picnicRequests)).toEqual([
      [
        [0, 1],
        [1, 2],
        [2, 0],
      ],
      [
        [1, 2],
        [2, 0],
        [0, 1],
      ],
      [
        [2, 0],
        [0, 1],
        [1, 2],
      ],
    ]);
    expect(picnicRequests(3)).toEqual(picnicRequests(0));
  });

  it('refuses what does not fit, and counts a fruit that the toucan does not want', () => {
    const closed = newPicnicState();
    expect(play(closed, { type: 'cut', fruit: 0 }, { type: 'portion', fruit: 0, bowl: 0 })).toBe(closed);
    const start = laid();
    expect(play(start, { type: 'open', fruit: 1 }, { type: 'cut', fruit: 1 })).toBe(start);
    expect(play(start, { type: 'portion', fruit: 2, bowl: 0 })).toEqual({ ...start, mistakes: 1 });
    const one = play(start, { type: 'portion', fruit: 1, piece: 1, bowl: 0 });
    expect(one).toMatchObject({ bowls: [[1], [], []], stock: [2, 1, 2], mistakes: 0 });
    expect(one.available[1]).toEqual([true, false]);
    expect(play(one, { type: 'portion', fruit: 1, piece: 1, bowl: 1 })).toBe(one);
    expect(play(one, { type: 'portion', fruit: 1, bowl: 0 })).toEqual({ ...one, mistakes: 1 });
    expect(play(one, { type: 'serve', bowl: 0, bird: 0 })).toEqual({ ...one, mistakes: 1 });
    const full = play(one, { type: 'portion', fruit: 0, bowl: 0 });
    expect(play(full, { type: 'portion', fruit: 2, bowl: 0 })).toBe(full);
    expect(play(full, { type: 'serve', bowl: 0, bird: 1 })).toBe(full);
    expect([-1, 3].map(bowl => play(full, { type: 'portion', fruit: 2, bowl }))).toEqual([full, full]);
  });

  it('lets one toucan eat at a time, while the other bowls are filled', () => {
    const full = play(
      laid(),
      { type: 'portion', fruit: 1, bowl: 0 },
      { type: 'portion', fruit: 0, bowl: 0 },
      { type: 'portion', fruit: 1, bowl: 1 },
      { type: 'portion', fruit: 2, bowl: 1 },
      { type: 'serve', bowl: 0, bird: 0 },
    );
    expect(full).toMatchObject({ eating: 0, bowls: [[1, 0], [1, 2], []] });
    expect(play(full, { type: 'serve', bowl: 1, bird: 1 })).toBe(full);
    const filled = play(full, { type: 'portion', fruit: 2, bowl: 2 });
    expect(filled.bowls[2]).toEqual([2]);
    const chewing = advancePicnic(filled, 0.5);
    expect(chewing).toMatchObject({ eating: 0, elapsed: 0.5 });
    expect(advancePicnic(chewing, 0)).toBe(chewing);
    expect(advancePicnic(chewing, 0.5)).toMatchObject({
      eating: null,
      elapsed: 0,
      served: [true, false, false],
      bowls: [[], [1, 2], [2]],
      done: false,
    });
  });
});
