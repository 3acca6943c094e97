import { describe, expect, it } from 'vitest';
import {
  advanceChoir,
  answerChoir,
  type ChoirState,
  choirRules,
  choirTune,
  interruptChoir,
  newChoirState,
  seatParrot,
  singingNow,
  startListening,
  startPerformance,
} from '../../../src/islands/packs/wildlife/jungle/ParrotChoir/rules';
import { playByHelp } from '../playRounds';

const listened = (state: ChoirState) => advanceChoir(startListening(state), 9);
const answered = (state: ChoirState) => choirTune(state).reduce(answerChoir, state);
const arranging = () => [1, 2, 3].reduce(state => answered(listened(state)), newChoirState());
const seated = (state: ChoirState, ...parrots: number[]) =>
  parrots.reduce((before, parrot, perch) => seatParrot(before, parrot, perch), state);

describe('the parrot choir', () => {
  it('teaches three tunes that grow, and begins each round with another parrot', () => {
    const tunes = (round: number) => [0, 1, 2].map(lesson => choirTune({ ...newChoirState(round), lesson }));
    expect(tunes(0)).toEqual([
      [0, 1, 0],
      [1, 2, 0, 2],
      [2, 3, 1, 0, 3],
    ]);
    expect(tunes(1)[0]).toEqual([1, 2, 1]);
    expect(tunes(4)).toEqual(tunes(0));
    expect(arranging()).toMatchObject({ lesson: 2, phase: 'arrange', step: 0, mistakes: 0 });
  });

  it('sings note by note, and then listens to the child', () => {
    let state = startListening(newChoirState());
    const heard: string[] = [];
    while (state.phase === 'listen') {
      const { note, parrot } = singingNow(state)!;
      heard.push(`${note}:${parrot}`);
      state = advanceChoir(state, 0.28);
    }
    expect([...new Set(heard)]).toEqual(['0:0', '1:1', '2:0']);
    expect(state).toMatchObject({ phase: 'answer', step: 0 });
    expect(heard).toHaveLength(8);
  });

  it('lets a wrong answer be mended from the same note on, and the tune be heard again', () => {
    const first = answerChoir(listened(newChoirState()), 0);
    const wrong = answerChoir(first, 3);
    expect(wrong).toEqual({ ...first, mistakes: 1 });
    expect(answerChoir(wrong, 1).step).toBe(2);
    expect(startListening(wrong)).toMatchObject({ phase: 'listen', step: 0, mistakes: 1 });
    const ready = newChoirState();
    expect(answerChoir(ready, 0)).toBe(ready);
  });

  it('seats parrots: two that sit change places, and who is driven off flies home', () => {
    const two = seated(arranging(), 2, 0);
    expect(two.perches).toEqual([2, 0, null, null]);
    expect(seatParrot(two, 2, 1).perches).toEqual([0, 2, null, null]);
    expect(seatParrot(two, 2, 3).perches).toEqual([null, 0, null, 2]);
    expect(seatParrot(two, 3, 0).perches).toEqual([3, 0, null, null]);
    for (const [parrot, perch] of [
      [2, 0],
      [4, 2],
      [1, 4],
      [1, -1],
    ])
      expect(seatParrot(two, parrot, perch)).toBe(two);
    expect(startPerformance(two)).toBe(two);
  });

  it('performs when all sit, and takes a song back that was cut short', () => {
    const all = seated(arranging(), 3, 1, 0, 2);
    const song = startPerformance(all);
    expect(singingNow(advanceChoir(song, 0.53))).toEqual({ note: 1, parrot: 1 });
    expect(interruptChoir(advanceChoir(song, 1))).toEqual({ ...all, elapsed: 0 });
    const free = advanceChoir(song, 2.4);
    expect(free.phase).toBe('free');
    expect(interruptChoir(free)).toBe(free);
    expect(startPerformance(seatParrot(free, 3, 1))).toMatchObject({
      phase: 'perform',
      perches: [1, 3, 0, 2],
    });
    const tune = startListening(newChoirState());
    expect(interruptChoir(advanceChoir(tune, 1))).toEqual(newChoirState());
  });

  it('is won by what the help shows', () => {
    const { state } = playByHelp(choirRules);
    expect(state).toMatchObject({ perches: [0, 1, 2, 3], mistakes: 0 });
    expect(choirRules.next(state)).toEqual({ to: ['perform'] });
  });
});
