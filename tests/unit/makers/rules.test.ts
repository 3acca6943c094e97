import { describe, expect, it } from 'vitest';
import { cargoSideWeight } from '../../../src/islands/packs/makers/games/cargo/round';
import { dyeMixIndex } from '../../../src/islands/packs/makers/games/dye/round';
import {
  gearAxlePositions,
  gearPitchRadius,
  gearSizesByAxle,
} from '../../../src/islands/packs/makers/games/gears/round';
import { lighthouseMirrorTurns } from '../../../src/islands/packs/makers/games/lighthouse/round';
import { loomRowColors } from '../../../src/islands/packs/makers/games/loom/round';
import { marbleRampTargets } from '../../../src/islands/packs/makers/games/marble/round';
import { robotRoute } from '../../../src/islands/packs/makers/games/robot/round';
import { trainStartTurns } from '../../../src/islands/packs/makers/games/train/round';
import { MAKER_KINDS, type MakerKind } from '../../../src/islands/packs/makers/kinds';
import {
  applyMakerAction,
  isMakerFinished,
  type MakerAction,
  type MakerState,
  makerHint,
  newMakerState,
  restoreMakerCreation,
  validateMakerState,
} from '../../../src/islands/packs/makers/rules';

const play = (state: MakerState, ...actions: MakerAction[]) => actions.reduce(applyMakerAction, state);
const start = (kind: MakerKind, round: number, ...actions: MakerAction[]) =>
  play(newMakerState(kind, round), ...actions);
const [pick, place, turn, act, undo] = (['pick', 'place', 'turn', 'act', 'undo'] as const).map(
  type =>
    (i?: number): MakerAction =>
      i === undefined ? { type } : { type, i },
);
const put = (piece: number, at: number) => [pick(piece), place(at)];
const again: MakerAction = { type: 'again' };

function byHint(state: MakerState): MakerState {
  const hint = makerHint(state);
  return play(state, ...(hint.pick === undefined ? [] : [pick(hint.pick)]), hint.action);
}

/** Plays by the help to the end, and returns all states on the way. */
function finishByHints(state: MakerState): MakerState[] {
  const way = [state];
  for (let move = 0; !state.done; move++) {
    if (move > 60) throw new Error(`The hints lead nowhere from ${JSON.stringify(state)}`);
    state = byHint(state);
    way.push(state);
  }
  return way;
}

describe.each(MAKER_KINDS)('%s', kind => {
  it('is finished by the hints without a mistake, and stored and restored', () => {
    for (const round of [0, 1, 2, 3, 4, 5, 100_000]) {
      const way = finishByHints(newMakerState(kind, round));
      const done = way[way.length - 1];
      expect(done.mistakes, `round ${round}`).toBe(0);
      expect(way.map(isMakerFinished).indexOf(true), `round ${round}`).toBeGreaterThan(0);
      expect(isMakerFinished(done)).toBe(true);
      const stored = JSON.parse(JSON.stringify(done));
      expect(restoreMakerCreation(stored, kind, ['g-other'])).toEqual({
        state: { ...done, history: [] },
        pendingAward: true,
      });
      expect(restoreMakerCreation(stored, kind, [`g-${kind}`])?.pendingAward).toBe(false);
      expect(play(done, pick(1), act())).toBe(done);
      expect(byHint(done)).toEqual(newMakerState(kind, round + 1));
    }
  });

  it('changes nothing that it was given, and can be started over at any time', () => {
    for (const state of finishByHints(newMakerState(kind, 4))) {
      const before = JSON.stringify(state);
      const next = ['place', 'turn', 'undo', 'act'].map(type =>
        applyMakerAction(state, { type, i: 1 } as MakerAction),
      );
      expect(next.includes(state)).toBe(state.done);
      expect(applyMakerAction(state, place(2.5))).toBe(state);
      expect(applyMakerAction(state, pick(21))).toBe(state);
      expect(applyMakerAction(state, again)).toEqual(newMakerState(kind, 5));
      expect(JSON.stringify(state)).toBe(before);
    }
  });

  it('is finished by the hints from any state that a child can reach', () => {
    let seed = 7;
    const random = (count: number) => {
      seed = (seed * 48271) % 2147483647;
      return seed % count;
    };
    const types = ['pick', 'pick', 'place', 'place', 'turn', 'undo', 'act'] as const;
    for (let child = 0; child < 60; child++) {
      let state = newMakerState(kind, child % 7);
      for (let move = random(40); move > 0; move--) {
        state = applyMakerAction(state, { type: types[random(types.length)], i: random(6) });
      }
      const done = finishByHints(state).pop()!;
      expect(done.mistakes).toBe(state.mistakes);
      expect(validateMakerState(done, kind)).not.toBeNull();
    }
  });
});

describe('rounds', () => {
  it('ask for different things', () => {
    expect([0, 1].map(gearSizesByAxle)).toEqual([
      [2, 0, 1],
      [0, 1, 2],
    ]);
    expect(lighthouseMirrorTurns(1)).toEqual([2, 3, 0]);
    expect(loomRowColors(1)).toEqual([1, 2, 0, 2]);
    expect(marbleRampTargets(1)).toEqual([2, 0, 2]);
    expect(trainStartTurns(0)).toEqual([2, 1, 1, 0, 1, 0]);
  });

  it('lay the axles so that neighbouring gears touch', () => {
    for (const round of [0, 1, 2]) {
      const [first, middle, last] = gearAxlePositions(round).map(([x]) => x);
      const radii = gearSizesByAxle(round).map(gearPitchRadius);
      expect(middle - first).toBeCloseTo(radii[0] + radii[1]);
      expect(last - middle).toBeCloseTo(radii[1] + radii[2]);
      expect(first - radii[0]).toBeCloseTo(-(last + radii[2]));
    }
  });

  it('know what two dyes make and where a program leads', () => {
    expect([[0, 1], [2, 1], [2, 0], [1], []].map(dyeMixIndex)).toEqual([0, 1, 2, -1, -1]);
    expect(robotRoute([0, 0, 1, 1])).toMatchObject({ complete: true, route: { length: 5 } });
    expect(robotRoute([1, 0, 0])).toMatchObject({ complete: false, route: { length: 2 } });
    expect(robotRoute([3]).route).toHaveLength(1);
  });
});

describe('moves', () => {
  const wrong: [string, MakerState, ...MakerAction[]][] = [
    ['a boat part in the wrong place', start('boat', 0), ...put(0, 1)],
    ['the pump before the gate', start('lock', 0), act(1)],
    [
      'a cargo of 4 against 8',
      start('cargo', 0, ...[0, 0, 1, 0, 1, 1].flatMap((side, i) => put(i, side))),
      act(),
    ],
    ['a cargo with a crate ashore', start('cargo', 0, ...put(0, 0), ...put(3, 1)), act()],
    ['the wrong signal first', start('lighthouse', 3, turn(1), turn(2), turn(2), act()), place(1)],
    ['a plank twice', start('bridge', 0, turn(0), turn(1), turn(1), turn(2), act(), ...put(2, 0)), place(1)],
    ['dyes for another cloth', start('dye', 0, place(0), place(2)), act()],
    ['a full tower', start('blocks', 0, place(0), place(0)), place(0)],
    ['a way through the flower bed', start('robot', 0, place(1)), place(0)],
    ['the short stick in the long place', start('kite', 0), place(1)],
  ];
  it.each(wrong)('count %s as a mistake alone', (_name, state, ...actions) => {
    const before = play(state, ...actions.slice(0, -1));
    expect(play(state, ...actions)).toEqual({ ...before, mistakes: before.mistakes + 1 });
  });

  const idle: [string, MakerState, MakerAction][] = [
    ['a place that is not there', start('boat', 0), place(5)],
    ['a third dye', start('dye', 0, place(0), place(2)), place(1)],
    ['a marble on a wrong ramp', start('marble', 0, turn(0)), act()],
    ['a ninth move', start('robot', 0, ...[1, 3, 1, 3, 1, 3, 1, 3].map(place)), place(1)],
    ['a track with gaps', start('train', 0), act()],
    ['nothing to take back', start('mosaic', 0), undo()],
  ];
  it.each(idle)('let %s change nothing', (_name, state, action) => {
    expect(play(state, action)).toEqual(state);
  });

  it('follow the lock through its phases, and the robot and the train to their next one', () => {
    expect(start('lock', 0, act(0), act(1), act(1), act(1))).toMatchObject({ phase: 2, step: 4 });
    expect(start('robot', 0, ...[1, 1, 0, 0].map(place))).toMatchObject({ phase: 1, aux: [0, 0, 0] });
    expect(start('train', 0, turn(0), turn(2), turn(5))).toMatchObject({ phase: 1, aux: [-1, -1, -1] });
  });

  it('take back twelve tiles of a mosaic', () => {
    const laid = start('mosaic', 0, ...Array.from({ length: 13 }, (_, i) => put(i % 6, i % 9)).flat());
    const back = play(laid, ...Array(20).fill(undo()));
    expect(back.cells).toEqual([0, ...Array(8).fill(-1)]);
  });

  it('empty the bowl, also once a cloth is dipped', () => {
    const dipped = start('dye', 0, place(0), place(1), act());
    expect(dipped.phase).toBe(1);
    expect(play(dipped, undo())).toEqual(newMakerState('dye'));
  });
});

describe('hints', () => {
  const cases: [string, MakerState, ReturnType<typeof makerHint>][] = [
    [
      'a crate on the wrong side',
      start('cargo', 0, ...[0, 0, 0, 1, 0, 1].flatMap((side, i) => put(i, side))),
      { pick: 4, action: place(1) },
    ],
    [
      'a balanced cargo',
      start('cargo', 0, ...[1, 0, 1, 0, 1, 0].flatMap((side, i) => put(i, side))),
      { action: act() },
    ],
    ['a dye outside the pair', start('dye', 0, place(2)), { action: undo() }],
    ['a robot on the other way', start('robot', 0, place(1)), { action: undo() }],
    ['a robot half way', start('robot', 0, place(0), place(0)), { action: place(1) }],
    [
      'a plank in another place',
      start('bridge', 0, turn(0), turn(1), turn(1), turn(2), act(), ...put(0, 1)),
      { pick: 1, action: place(0) },
    ],
  ];
  it.each(cases)('know what to do with %s', (_name, state, hint) => {
    expect(makerHint(state)).toEqual(hint);
  });
});

describe('the cargo boat', () => {
  it('is made level by few moves from every load, and never leans more on the way', () => {
    const lean = ({ cells }: MakerState) => Math.abs(cargoSideWeight(cells, 0) - cargoSideWeight(cells, 1));
    const moves: number[] = [];
    for (let load = 0; load < 2 ** 6; load++) {
      let state = newMakerState('cargo');
      state.cells = state.cells.map((_, crate) => (load >> crate) & 1);
      let count = 0;
      for (; makerHint(state).action.type === 'place'; count++) {
        const { pick = 0, action } = makerHint(state);
        const before = lean(state);
        state = play(state, { type: 'pick', i: pick }, action);
        expect(lean(state)).toBeLessThanOrEqual(before);
      }
      expect(play(state, act()).done).toBe(true);
      if (count > 0) moves.push(count);
    }
    expect(moves).toHaveLength(54);
    expect(moves.reduce((sum, count) => sum + count, 0) / moves.length).toBeLessThan(1.4);
  });
});

describe('stored works', () => {
  const finished = (kind: MakerKind): MakerState => finishByHints(newMakerState(kind)).pop()!;
  const older = (kind: MakerKind, changes: Partial<MakerState>) => {
    const { pieceVersion, ...work } = { ...finished(kind), ...changes };
    return work;
  };

  it('of older releases are still read', () => {
    const castle = validateMakerState(older('blocks', { aux: [1, 1, 1], blockColors: undefined }), 'blocks');
    expect(castle).toMatchObject({
      pieceVersion: 1,
      aux: [1, 2, 3],
      blockColors: [
        [0, 1],
        [1, 2, 0],
        [2, 0],
      ],
    });
    const kite = validateMakerState(older('kite', { aux: [2, 2, 1] }), 'kite');
    expect(kite?.aux).toEqual([2, 2, 1]);
    expect(kite).not.toHaveProperty('pieceVersion');
    expect(validateMakerState({ ...finished('kite'), aux: [2, 2, 1] }, 'kite')).toBeNull();
  });

  it('that are damaged are ignored', () => {
    const boat = finished('boat');
    const damage: unknown[] = [
      null,
      'boat',
      [],
      { ...boat, done: 'true' },
      { ...boat, round: 100_001 },
      { ...boat, cells: Array(13).fill(0) },
      { ...boat, cells: [0, 1, 9] },
      { ...boat, selected: 6 },
      { ...boat, pieceVersion: 2 },
      { ...boat, kind: 'kite' },
      { ...boat, aux: [0, 1, -1] },
    ];
    for (const value of damage) expect(validateMakerState(value, 'boat')).toBeNull();
    const robot = finished('robot');
    for (const cells of [
      [1, 3, 1, 3, 0, 0, 1, 1, 1],
      [0, 0, 1],
      [0, 0, 7, 1],
      [-1, 0, 1, 1],
    ]) {
      expect(validateMakerState({ ...robot, cells }, 'robot')).toBeNull();
    }
    const castle = finished('blocks');
    expect(validateMakerState({ ...castle, blockColors: [[0, 0], [0], [0, 0]] }, 'blocks')).toBeNull();
  });
});
