import { describe, expect, it } from 'vitest';
import {
  applyDragonMove,
  type DragonState,
  dragonRules,
  newDragonState,
  socketMarks,
} from '../../../src/islands/packs/fantasy/rules';

/** Makes moves such as "stone-0 > socket-0". A single name is a tap. */
function play(state: DragonState, ...moves: string[]): DragonState {
  return moves.reduce((now, move) => {
    const [from, to] = move.split(' > ');
    return applyDragonMove(now, from, to);
  }, state);
}

/** The names of the props in the next right move. */
function next(state: DragonState): string[] {
  const { bring, to = '' } = dragonRules(state.game).next(state) ?? {};
  return [bring, to].flatMap(name => name || []);
}

const placed = (piece: string, round: number) =>
  socketMarks(round).map((mark, socket) => `${piece}-${mark} > socket-${socket}`);

/** The moves of a whole round of each game, without a mistake. */
const ROUNDS: Record<DragonState['game'], (round: number) => string[]> = {
  egg: round => [
    ...placed('stone', round).reverse(),
    ...['vent-2', 'vent-0', 'vent-1', 'egg', 'egg', 'egg', 'food > baby'],
  ],
  bakery: round => [
    ...['dough', 'dough', 'dough', `stamp-${round % 3} > dough`, 'dough > oven'],
    ...['bellows', 'bellows', 'bellows', 'dough > plate'],
  ],
  wings: () => [
    ...['tail > mount-tail', 'wing-1 > mount-wing-1', 'wing-0 > mount-wing-0', 'glider'],
    ...['glider > gate-0', 'glider > gate-1', 'glider > gate-2', 'glider > landing'],
  ],
  spa: round => [
    ...['brush > mud-1', 'brush > mud-0', 'brush > mud-2', 'water > dragon', 'water > dragon'],
    ...['towel > dragon', ...placed('scale', round)],
  ],
  forge: round => [
    ...placed('gem', round),
    ...['bellows', 'bellows', 'bellows', 'hammer > crown', 'hammer > crown'],
    ...['crown > water', 'crown > dragon'],
  ],
  ferry: round => [
    ...['cargo-3 > well-1', 'cargo-2 > well-0', 'sail', `lock-${round % 2}`, `lock-${(round + 1) % 2}`],
    ...['boat > buoy-0', 'boat > buoy-1', 'boat > buoy-2', 'cargo-2 > dock', 'cargo-3 > dock'],
  ],
};

describe.each(Object.entries(ROUNDS))('%s', (game, moves) => {
  it.each([0, 1, 5])('ends round %i after its moves and no sooner, and then rests', round => {
    let state = newDragonState(game as DragonState['game'], round);
    for (const move of moves(round)) {
      expect(state.done, move).toBe(false);
      const before = structuredClone(state);
      const next = play(state, move);
      expect(state, 'the given record stays as it was').toEqual(before);
      expect(next.mistakes, move).toBe(0);
      state = next;
    }
    expect(state.done).toBe(true);
    expect(play(state, 'egg', 'nothing')).toEqual(state);
  });

  it.each([0, 1, 2])('is won in round %i by the moves that come next', round => {
    let state = newDragonState(game as DragonState['game'], round);
    for (const _ of moves(round)) state = applyDragonMove(state, ...(next(state) as [string, string?]));
    expect(state).toMatchObject({ done: true, mistakes: 0 });
    expect(next(state)).toEqual([]);
  });
});

it('launches a glider that is flown right through the first gate, and no other', () => {
  const ready = play(newDragonState('wings'), ...ROUNDS.wings(0).slice(0, 3));
  const flown = play(ready, 'glider > gate-0');
  expect(flown).toMatchObject({ route: 1, mistakes: 0 });
  expect(next(flown)).toEqual(['glider', 'gate-1']);
  expect(play(ready, 'glider > gate-1')).toMatchObject({ phase: ready.phase, route: 0, mistakes: 1 });
});

it('leads out of a boat that lists', () => {
  const uneven = play(newDragonState('ferry'), 'cargo-0 > well-0', 'cargo-2 > well-1');
  expect(next(uneven)).toEqual(['undo']);
});

it('undo takes back the last right move and all mistakes since, but leaves a finished round alone', () => {
  const { undo } = dragonRules('egg');
  const first = play(newDragonState('egg'), 'stone-1 > socket-0', 'stone-0 > socket-0');
  const second = play(first, 'stone-1 > socket-1', 'egg', 'egg');
  expect(second.mistakes).toBe(3);
  expect(undo(second)).toBe(first);
  const start = undo(first);
  expect(start).toMatchObject({ used: [], mistakes: 1 });
  expect(undo(start)).toBe(start);
  const finished = play(newDragonState('egg'), ...ROUNDS.egg(0));
  expect(undo(finished)).toBe(finished);
});

describe('a move that does not help counts one mistake and changes nothing else', () => {
  const marked = play(newDragonState('egg', 1), 'stone-1 > socket-0');
  const warm = play(newDragonState('egg'), ...ROUNDS.egg(0).slice(0, 4));
  const uneven = play(newDragonState('ferry'), 'cargo-0 > well-0', 'cargo-2 > well-1');
  const balanced = play(newDragonState('ferry', 1), 'cargo-0 > well-0', 'cargo-1 > well-1', 'sail');
  it.each([
    ['a stone of another sign', marked, 'stone-0 > socket-1'],
    ['a full socket', marked, 'stone-2 > socket-0'],
    ['a placed stone', marked, 'stone-1 > socket-1'],
    ['no number', marked, 'stone- > socket-1'],
    ['an open vent', warm, 'vent-2'],
    ['something brought to a vent', warm, 'food > vent-0'],
    ['a boat that lists', uneven, 'sail'],
    ['a third chest', uneven, 'cargo-1 > well-0'],
    ['the wrong lock first', balanced, 'lock-0'],
    ['another stamp', play(newDragonState('bakery', 4), 'dough', 'dough', 'dough'), 'stamp-0 > dough'],
    ['an unknown game', { ...marked, game: 'toString' as 'egg' }, 'stone-2 > socket-1'],
  ])('%s', (_, state, move) => {
    expect(play(state, move)).toEqual({ ...state, mistakes: 1 });
  });
});
