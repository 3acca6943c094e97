// Small children don't tap once, they pat. Taps that follow a move at once, at the same place, must not count as
// mistakes, undo anything or begin more than one new round.

import { describe, expect, it, onTestFinished, vi } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { factsOf } from './careless/attempt';
import { ChildsHand } from './childsHand';
import { openEars } from './ears';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame, type Point } from './openGame';
import { namedThings } from './things';

const SCREEN = { width: 1024, height: 768 };
const PATS = { times: 6, ms: 120 };
const REST_MS = 2500;
/** After this many moves a game without rounds ends. */
const MOST_MOVES = 45;
/** The pitch of "not yet". */
const NOT_YET = '520';

function pat(game: OpenGame, at: Point): void {
  for (let pat = 0; pat < PATS.times; pat++) {
    game.run(PATS.ms);
    game.tap(at);
  }
}

it.each([...SCENE_LOADERS.keys()])('%s is won by a hand that pats after every move', async id => {
  const heard = openEars();
  const game = await openGame(id, SCREEN);
  onTestFinished(() => game.close());
  const { tally } = game;
  for (let moves = 0; moves < MOST_MOVES && !(game.hasSticker && tally.rounds); moves++) {
    const move = awaitMove(game);
    const begun = tally.rounds;
    const before = heard.length;
    perform(game, move);
    const { rounds, right } = tally;
    pat(game, move.end ?? move.start);
    game.run(REST_MS);
    expect(tally.rounds).toBe(rounds);
    // The new round waits for a tap of its own.
    if (rounds > begun) expect(tally.right).toBe(right);
    expect(heard.slice(before).filter(({ what }) => what === NOT_YET)).toEqual([]);
  }
  expect(game.hasSticker).toBe(true);
  // In the memory game even the help can't know what is behind a shell.
  if (id !== 'memory') expect(tally.wrong).toBe(0);
});

it('who pats on after a press that brings the reward, on a slow tablet, keeps the finished work', async () => {
  const child = await ChildsHand.open('g-boat', SCREEN);
  const { game } = child;
  onTestFinished(() => game.close());
  while (awaitMove(game).says !== 'Launch the boat') {
    perform(game, awaitMove(game));
    game.run(REST_MS);
  }
  perform(game, awaitMove(game));
  game.run(REST_MS);
  // The show is over, but the tablet has not drawn that yet.
  const again = child.sees('act-0');
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 400);
  game.tap(again);
  now.mockRestore();
  expect(game.wins).toBe(1);
  for (let pat = 0; pat < 4; pat++) {
    game.run(PATS.ms);
    // The sticker's dialog is not open yet.
    game.rewards = false;
    game.tap(again);
  }
  game.run(REST_MS);
  expect(child.state).toMatchObject({ round: 0, done: true });
});

describe('patting a thing that the help does not ask for does the same as one tap', () => {
  const cases: [ActivityId, string][] = [
    ['icecream', 'icecream-flavor-mint'],
    ['music', 'music-record'],
    ['drawing', 'drawing-erase'],
    ['fireflies', 'fireflies-source-1'],
    ['g-train', 'g-train-target-2'],
    ['g-lighthouse', 'g-lighthouse-act-0'],
  ];
  it.each(cases)('%s: %s', async (id, name) => {
    const play = async (patted: boolean) => {
      const game = await openGame(id, SCREEN);
      const untouched = factsOf(game);
      const thing = namedThings(game).find(thing => thing.name === name);
      const at = game.scene.stage.project(thing!.middle);
      game.tap(at);
      if (patted) pat(game, at);
      else game.run(PATS.times * PATS.ms);
      game.run(REST_MS);
      const facts = factsOf(game);
      game.close();
      return { untouched, facts };
    };
    const { untouched, facts } = await play(false);
    expect(facts).not.toEqual(untouched);
    expect((await play(true)).facts).toEqual(facts);
  });
});

/** One hand pats on a place, and the other one chooses what belongs there. */
function choosesMeanwhile(child: ChildsHand, thing: string, place: string): void {
  for (const name of [place, thing]) child.game.tap(child.at(name));
}

describe('patting gets as far as slow taps, and stops where it is right', () => {
  const cases: [ActivityId, string, object, prepare?: (child: ChildsHand) => void][] = [
    ['g-lighthouse', 'target-2', { cells: [0, 0, 3] }],
    ['g-cloud-orchestra', 'pipe-2', { turns: [0, 0, 3] }],
    ['g-jungle-ferry', 'tiller', { route: 1 }],
    [
      'g-dragon-ferry',
      'sail',
      { phase: 3 },
      child => {
        child.carry('cargo-0', 'well-0');
        child.carry('cargo-1', 'well-1');
      },
    ],
    ['g-dragon-egg', 'socket-1', { used: [1] }, child => choosesMeanwhile(child, 'stone-1', 'socket-1')],
    ['g-cotton-spinner', 'spinner', { colors: [0] }, child => choosesMeanwhile(child, 'sugar-0', 'spinner')],
    ['g-orchard-streams', 'pump', { step: 1 }, child => child.tap('gate-2')],
    [
      'garden',
      'bed-1',
      { beds: [{ water: 1 }, { water: 2 }, null] },
      child => child.tap('seed-0', 'bed-0', 'can', 'bed-0', 'pest-0', 'seed-1', 'bed-1', 'can'),
    ],
    [
      'g-underwater-tides',
      'socket-4',
      { round: 1, pieces: [{ cell: 4, rotation: 3 }] },
      child => {
        child.playOn();
        child.carry('debris-1', 'basket');
        child.carry('supply-bend', 'socket-4');
      },
    ],
    // The first shell is still opening.
    ['memory', 'card-4', { matched: [0, 4] }, child => child.game.tap(child.at('card-0'))],
  ];
  it.each(cases)('%s: %s', async (id, name, state, prepare) => {
    const child = await ChildsHand.open(id, SCREEN);
    onTestFinished(() => child.game.close());
    prepare?.(child);
    const at = child.at(name);
    for (let pats = 0; pats < 30; pats++) {
      child.game.press(1, at);
      child.game.run(PATS.ms);
      child.game.lift(1);
      child.game.run(PATS.ms);
    }
    expect(child.state).toMatchObject(state);
  });
});

it('tapping "undo" quickly takes back one thing after the other, but not all at once', async () => {
  const child = await ChildsHand.open('g-mosaic', SCREEN);
  onTestFinished(() => child.game.close());
  for (let tile = 0; tile < 4; tile++) {
    perform(child.game, awaitMove(child.game));
    child.game.run(REST_MS);
  }
  const left = () => (child.state as { cells: number[] }).cells.filter(tile => tile >= 0).length;
  expect(left()).toBe(4);
  const undo = child.at('act-1');
  for (let taps = 0; taps < 5; taps++) {
    child.game.tap(undo);
    child.game.run(300);
  }
  expect(left()).toBe(1);
});

describe('a show waits until the child has seen what came before it, however the child pats', () => {
  const cases: [ActivityId, moves: number, before: object, after: object][] = [
    ['g-cotton-carousel', 4, { spinning: false }, { spinning: true }],
    ['g-cotton-train', 4, { unloaded: 1 }, { unloaded: 2 }],
    ['g-cloud-sculpt', 4, { displayed: false }, { displayed: true }],
    ['g-cotton-spinner', 5, { served: false }, { served: true }],
    ['g-robot', 7, { done: false }, { done: true }],
  ];
  it.each(cases)('%s', async (id, moves, before, after) => {
    const child = await ChildsHand.open(id, SCREEN);
    onTestFinished(() => child.game.close());
    for (let made = 1; made < moves; made++) {
      perform(child.game, awaitMove(child.game));
      child.game.run(REST_MS);
    }
    const move = awaitMove(child.game);
    perform(child.game, move);
    pat(child.game, move.end ?? move.start);
    expect(child.state).toMatchObject(before);
    pat(child.game, move.end ?? move.start);
    expect(child.state).toMatchObject(after);
  });
});

it.each<ActivityId>(['music', 'g-dye', 'g-lighthouse', 'g-underwater-orchestra'])(
  '%s: two fingers that drum side by side on one thing make no mistake',
  async id => {
    const heard = openEars();
    const game = await openGame(id, SCREEN);
    onTestFinished(() => game.close());
    while (!game.hasSticker) {
      const move = awaitMove(game);
      const { x, y } = move.start;
      if (move.gesture !== 'tap') perform(game, move);
      else
        for (const finger of [0, 1, 0, 1]) {
          game.press(finger, { x: x + 46 * (finger - 0.5), y });
          game.run(100);
          game.lift(finger);
        }
      game.run(REST_MS);
    }
    expect(game.tally.wrong).toBe(0);
    expect(heard.filter(({ what }) => what === NOT_YET)).toEqual([]);
  },
);

it('two fingers that drum on two shells open both', async () => {
  const child = await ChildsHand.open('memory', SCREEN);
  onTestFinished(() => child.game.close());
  const shells = [child.at('card-0'), child.at('card-4')];
  for (let times = 0; times < 8; times++) {
    for (const finger of [0, 1]) {
      child.game.press(finger, shells[finger]);
      child.game.run(60);
    }
    for (const finger of [0, 1]) child.game.lift(finger);
    child.game.run(60);
  }
  child.game.run(REST_MS);
  expect(child.state).toMatchObject({ matched: [0, 4] });
});

it('who drums on a lamp lights it, once the other hand has lit those before it', async () => {
  const child = await ChildsHand.open('g-lighthouse', SCREEN);
  const { game } = child;
  onTestFinished(() => game.close());
  while ((child.state as { phase: number }).phase < 1) {
    perform(game, awaitMove(game));
    game.run(REST_MS);
  }
  const last = child.at('target-1');
  pat(game, last);
  for (const lamp of ['target-0', 'target-2']) {
    game.tap(child.at(lamp), 2);
    pat(game, last);
  }
  pat(game, last);
  expect(child.state).toMatchObject({ mistakes: 1, done: true });
});

it('who drums on a wrong place while the other hand holds a piece makes one mistake, not one with each tap', async () => {
  const child = await ChildsHand.open('g-cloud-bridges', SCREEN);
  onTestFinished(() => child.game.close());
  child.game.press(5, child.at('plank-0'));
  child.game.run(300);
  const gap = child.at('gap-1');
  for (let taps = 0; taps < 4; taps++) {
    child.game.tap(gap);
    child.game.run(PATS.ms);
  }
  expect(child.state).toMatchObject({ mistakes: 1 });
});

it('a touch that the system takes away has tapped nothing, so the pat after it does', async () => {
  const game = await openGame('g-dye', SCREEN);
  onTestFinished(() => game.close());
  const { start } = awaitMove(game);
  game.press(1, start);
  game.run(PATS.ms);
  game.cancel(1);
  game.run(PATS.ms);
  game.tap(start);
  game.run(REST_MS);
  expect(game.tally.right).toBe(1);
});
