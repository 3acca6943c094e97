// Tests the rules of the cotton-candy island's games: which moves are right, wrong or only too early.

import { describe, expect, it } from 'vitest';
import { houseRules } from '../../../src/islands/packs/sky/games/BiscuitBuilders/rules';
import { vineRules } from '../../../src/islands/packs/sky/games/CandyVines/rules';
import { songRules } from '../../../src/islands/packs/sky/games/CarouselSongs/rules';
import { friendRules } from '../../../src/islands/packs/sky/games/FluffyFriends/rules';
import { spinnerRules } from '../../../src/islands/packs/sky/games/SugarSpinner/rules';
import { trainRoute, trainRules } from '../../../src/islands/packs/sky/games/SweetExpress/rules';
import { play } from '../playRounds';

describe('biscuit builders', () => {
  const stack = (number: number) => ({ bring: 'biscuit', number, to: 'house' }) as const;
  const [roof, sweet, invite] = [
    { bring: 'roof', to: 'house' },
    { bring: 'sweet', to: 'house' },
    { to: 'friend' },
  ] as const;

  it('takes biscuits of any size, but no more than three', () => {
    const { state, answers } = play(houseRules, [
      ...[{ to: 'house' } as const, roof, sweet, stack(2), stack(2), roof, stack(2), sweet, stack(0)],
      ...[roof, roof, stack(0), invite, sweet, sweet, sweet, sweet, invite, invite, sweet],
    ]);
    expect(answers).toBe('···✓✓·✓·✗✓·✗·✓✓✓·✓··');
    expect(state).toMatchObject({ stack: { layers: [2, 2, 2], roof: true }, invited: true, mistakes: 2 });
  });

  it('is taken apart from the top, and its sweets come off at once', () => {
    const built = play(houseRules, [stack(0), stack(2), stack(1), roof, sweet, sweet]).state;
    const open = houseRules.undo(built);
    expect(open).toMatchObject({ stack: { layers: [0, 2, 1], roof: false }, decorations: 0 });
    expect(houseRules.undo(open)).toMatchObject({ stack: { layers: [0, 2], cream: true } });
  });
});

describe('candy vines', () => {
  const twine = (at: number) => ({ bring: 'tip', to: 'hoop', at }) as const;
  const drink = { bring: 'water', to: 'pot' } as const;
  const pick = (number: number) => ({ bring: 'flower', number, to: 'basket' }) as const;

  it('minds only a hoop out of its order, and refuses what comes too early', () => {
    const { state, answers } = play(vineRules, [
      ...[{ to: 'hoop', at: 0 } as const, drink],
      ...[1, 2].map(number => ({ bring: 'seed', number, to: 'pot' }) as const),
      ...[twine(1), twine(0), twine(1), drink, twine(2), { to: 'hoop', at: 1 } as const],
      ...[twine(0), pick(1), drink, pick(1), drink, drink],
      ...[pick(1), pick(1), pick(0), pick(2)],
    ]);
    expect(answers).toBe('··✓·✗✓✗·✓✓··✓·✓·✓·✓✓');
    expect(state).toMatchObject({ seed: 1, hoops: 3, water: 2, mistakes: 2 });
    expect(vineRules.begin(state)).toMatchObject({ path: [2, 0, 1], planted: false, hoops: 0 });
  });

  it('untwines to its sprout', () => {
    const woven = play(vineRules, [{ bring: 'seed', number: 2, to: 'pot' }, twine(0), twine(2)]).state;
    expect(vineRules.undo(woven)).toMatchObject({ planted: true, seed: 2, hoops: 0 });
  });
});

describe('carousel songs', () => {
  const seat = (number: number, at: number) => ({ bring: 'note', number, to: 'seat', at }) as const;

  it('seat the friends one after another, as the pipe sings', () => {
    const { state, answers } = play(songRules, [
      ...[{ to: 'carousel' } as const, seat(1, 0), seat(0, 0), seat(2, 2), seat(1, 1), seat(2, 2)],
      ...[{ to: 'carousel' } as const, seat(1, 3), { to: 'carousel' } as const, { to: 'carousel' } as const],
    ]);
    expect(answers).toBe('·✗✓✗✓✓·✓✓·');
    expect(state).toMatchObject({ notes: [0, 1, 2, 1], spinning: true, mistakes: 2 });
  });

  it('may be the child’s own, also in the next round', () => {
    const own = play(songRules, [seat(0, 0), { to: 'mode' }, ...[0, 1, 2, 3].map(at => seat(2, at))]).state;
    expect(own).toMatchObject({ free: true, notes: [2, 2, 2, 2], mistakes: 0 });
    expect(songRules.begin(own)).toMatchObject({ free: true, notes: [], target: [2, 0, 1, 2] });
    expect(play(songRules, [{ to: 'mode' }], own).state).toMatchObject({ free: false, notes: [] });
  });
});

describe('fluffy friends', () => {
  const clean = [
    ...[0, 1, 2].map(at => ({ to: 'tangle', at }) as const),
    ...[0, 1].map(at => ({ to: 'stain', at }) as const),
  ];

  it('minds only a wrong tool, and takes what is right in its order', () => {
    const { state, answers } = play(friendRules, [
      { bring: 'sponge', to: 'tangle', at: 1 },
      { bring: 'brush', to: 'stain', at: 0 },
      { bring: 'bow', number: 0, to: 'friend' },
      { to: 'friend' },
      { bring: 'brush', to: 'tangle', at: 1 },
      { to: 'tangle', at: 1 },
      ...clean,
      { bring: 'food', to: 'friend' },
      { to: 'bow', at: 2 },
      { to: 'bow', at: 2 },
      { bring: 'food', to: 'friend' },
      { bring: 'bow', number: 1, to: 'friend' },
      { to: 'friend' },
      { to: 'bow', at: 0 },
    ]);
    expect(answers).toBe('✗✗··✓·✓·✓✓✓·✓·✓✓✓·');
    expect(state).toMatchObject({ bow: 1, fed: true, cuddled: true, mistakes: 2 });
  });

  it('gives a friend that was fed another bow, or none', () => {
    const fed = play(friendRules, [...clean, { to: 'bow', at: 0 }, { bring: 'food', to: 'friend' }]).state;
    const bare = friendRules.undo(fed);
    expect(bare).toMatchObject({ bow: -1, fed: true });
    expect(friendRules.next(bare)).toEqual({ bring: 'bow', to: 'friend' });
    expect(play(friendRules, [{ to: 'heart' }], bare).state.cuddled).toBe(true);
  });
});

describe('sugar spinner', () => {
  const pour = (number: number) => ({ bring: 'sugar', number, to: 'spinner' }) as const;
  const SPIN = { to: 'crank' } as const;

  it('counts a sugar that nobody wished for, and refuses what comes too early', () => {
    const { state, answers } = play(spinnerRules, [
      SPIN,
      pour(2),
      pour(0),
      pour(0),
      SPIN,
      pour(1),
      pour(1),
      ...[SPIN, SPIN, SPIN],
      { bring: 'stick', to: 'spinner' },
      ...[SPIN, SPIN],
      { bring: 'stick', to: 'spinner' },
      { to: 'treat' },
      { to: 'bow' },
      { to: 'treat' },
      SPIN,
    ]);
    expect(answers).toBe('·✗✓✗·✓·✓✓✓·✓·✓·✓✓·');
    expect(state).toMatchObject({ colors: [0, 1], turns: 4, served: true, mistakes: 2 });
  });

  it('wishes for other sugars in the next round, and remembers the mistakes', () => {
    const second = spinnerRules.begin(play(spinnerRules, [pour(4)]).state);
    expect(second).toMatchObject({ round: 1, mistakes: 1, recipe: [2, 3], colors: [] });
  });
});

describe('sweet express', () => {
  const load = (number: number) => ({ bring: 'treat', number, to: 'train' }) as const;
  const [drive, unload] = [{ to: 'wheel' }, { to: 'train' }] as const;
  const turn = (at: number) => ({ to: 'switch', at }) as const;

  it('minds treats and stations of another colour, and drives only where the rails lead', () => {
    const { state, answers } = play(trainRules, [
      ...[unload, drive, load(1), load(0), drive, load(0), load(0), turn(0), drive, turn(0), drive, drive],
      ...[turn(1), load(0), { to: 'station', at: 2 } as const, unload],
      ...[{ bring: 'loaded', to: 'station', at: 0 } as const, unload],
    ]);
    expect(answers).toBe('··✗✓·✓·✓·✓✓···✗✓✓·');
    expect(state).toMatchObject({ cargo: [0, 0], unloaded: 2, mistakes: 2 });
  });

  it('keeps its switches for the next trip, and shows which one to turn', () => {
    const start = trainRules.begin();
    expect(
      [[], [0], [1], [0, 1]].map(at => trainRoute(play(trainRules, at.map(turn)).state.switches)),
    ).toEqual([0, 1, 0, 2]);
    const turned = play(trainRules, [turn(0), turn(1)], start).state;
    const second = trainRules.begin(turned);
    expect(second).toMatchObject({ destination: 1, switches: [1, 1] });
    expect(trainRules.next(play(trainRules, [load(1), load(1)], second).state)).toEqual(turn(1));
  });
});
