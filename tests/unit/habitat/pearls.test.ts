import { Quaternion, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { validatePearlDesigns } from '../../../src/islands/underwater/PearlWorkshop/designs';
import { wearableGiftPose, wearableRestPose } from '../../../src/islands/underwater/PearlWorkshop/necklace';
import {
  applyPearlAction,
  newPearlState,
  PEARL_PATTERNS,
  type PearlAction,
  type PearlState,
  pearlRules,
} from '../../../src/islands/underwater/PearlWorkshop/rules';
import { playByHelp } from '../playRounds';

const play = (state: PearlState, ...actions: PearlAction[]) => actions.reduce(applyPearlAction, state);
const thread = (color: number, shape: number): PearlAction => ({ type: 'thread', bead: { color, shape } });
const open = (index: number): PearlAction => ({ type: 'open', index });
const choose = (index: number): PearlAction => ({ type: 'pattern', index });

describe('the pearl workshop', () => {
  it.each([0, 1, 2])('is finished by following the help in round %d, without a mistake', round => {
    const given = ({ phase }: PearlState) => phase === 'swim';
    const { state, moves } = playByHelp(pearlRules, newPearlState(round), given);
    const clams = new Set(PEARL_PATTERNS[round].map(({ color }) => color)).size;
    expect(moves).toHaveLength(1 + clams + 4 + 1);
    expect(state).toMatchObject({ mistakes: 0, pattern: round, beads: PEARL_PATTERNS[round] });
    expect(pearlRules.next(state)).toBeUndefined();
    expect(pearlRules.next({ ...state, phase: 'done' })).toBeUndefined();
  });

  it('counts a pearl that does not match, and leaves the cord as it was', () => {
    const ready = play(newPearlState(), choose(0), open(0), open(1));
    expect(play(ready, thread(0, 1))).toEqual({ ...ready, mistakes: 1 });
    expect(play(ready, thread(1, 0))).toEqual({ ...ready, mistakes: 1 });
  });

  it('lets the right pearl slide along the cord, wherever it is put on', () => {
    const ready = play(newPearlState(), choose(0), open(0), open(1));
    expect(pearlRules.step(ready, { bring: ['pearl', 0, 0], to: ['slot', 3] }).beads).toHaveLength(1);
    // This one is the second in the pattern.
    const early = { bring: ['pearl', 1, 1], to: ['slot', 1] } as const;
    expect(pearlRules.step(ready, early)).toBe(ready);
    expect(pearlRules.missing!(ready, early)).toEqual({ bring: ['pearl', 0, 0], to: ['slot', 0] });
  });

  it('takes back the last pearl, also when the necklace was ready to give', () => {
    const ready = play(newPearlState(), choose(0), open(0), open(1));
    const full = play(ready, thread(0, 0), thread(1, 1), thread(0, 0), thread(1, 1));
    expect(full.phase).toBe('present');
    const shorter = play(full, { type: 'undo' });
    expect(shorter).toMatchObject({ phase: 'thread', beads: PEARL_PATTERNS[0].slice(0, 3) });
    expect(pearlRules.next(shorter)).toEqual({ bring: ['pearl', 1, 1], to: ['slot', 3] });
  });

  it('gives back the very state where an action makes no sense', () => {
    const start = newPearlState();
    for (const action of [choose(3), choose(-1), open(0), thread(0, 0), { type: 'undo' } as const])
      expect(applyPearlAction(start, action)).toBe(start);
    const chosen = play(start, choose(1));
    for (const action of [choose(0), open(3), thread(2, 1), { type: 'undo' }, { type: 'present' }] as const)
      expect(applyPearlAction(chosen, action)).toBe(chosen);
  });
});

describe('the saved necklaces', () => {
  const design = (friend: number) => ({ pattern: 1, friend, beads: PEARL_PATTERNS[1] });

  it('are the last six that are sound, with nothing but their own fields', () => {
    const [first] = PEARL_PATTERNS[1];
    const broken = [
      null,
      'necklace',
      { ...design(0), beads: PEARL_PATTERNS[1].slice(1) },
      { ...design(0), beads: [{ ...first, color: 3 }, ...PEARL_PATTERNS[1].slice(1)] },
      { ...design(0), beads: [{ ...first, shape: 2 }, ...PEARL_PATTERNS[1].slice(1)] },
      { ...design(0), beads: [null, ...PEARL_PATTERNS[1].slice(1)] },
      { ...design(0), pattern: 1.5 },
      { ...design(0), pattern: '1' },
      { pattern: 1, beads: PEARL_PATTERNS[1] },
    ];
    const friends = [0, 1, 2, 0, 1, 2, 2];
    const decorated = { ...design(2), note: 1, beads: design(2).beads.map(bead => ({ ...bead, size: 9 })) };
    const stored = [...friends.map(design), ...broken, decorated];
    expect(validatePearlDesigns(stored)).toEqual([...friends.slice(2), 2].map(design));
    for (const value of [undefined, null, {}, 'x']) expect(validatePearlDesigns(value)).toEqual([]);
  });
});

it('the necklace flies from where it was let go to the neck, and grows back to its size', () => {
  const start = { ...wearableRestPose(), position: new Vector3(3, 5, 7), scale: new Vector3(0.3, 0.3, 0.3) };
  expect(wearableGiftPose(start, 0)).toEqual(start);
  const worn = wearableGiftPose(start, 5, 0.1);
  expect(worn.position.distanceTo(new Vector3(0, 3.9, -2.35))).toBeCloseTo(0, 6);
  expect(worn.scale.x).toBe(1);
  expect(worn.quaternion.angleTo(new Quaternion())).toBeCloseTo(0.9, 6);
});
