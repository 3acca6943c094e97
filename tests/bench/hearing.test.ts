// Tests what a child hears in the games: tunes and speech take turns, and nothing goes on sounding after the game.

import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { settings } from '../../src/core/settings';
import { speak } from '../../src/core/sound';
import { ChildsHand } from './childsHand';
import { type Heard, openEars } from './ears';
import { awaitMove, perform } from './helpPlayer';

/** After this time, in ms, a caption is spoken again. */
const LONG_AWAY = 6500;
/** The pitch at which the tone begins that answers a press too early. */
const NOT_YET = '520';

let child: ChildsHand;
let heard: readonly Heard[];
let since = 0;

beforeEach(() => {
  settings.language = 'en-GB';
  heard = openEars();
});
afterEach(() => child.game.close());

const all = (wanted: Heard['kind']) => heard.filter(({ kind }) => kind === wanted);
const tones = () => all('tone');
const recordings = () => all('recording').map(({ what }) => what);

/** Opens a game and makes its first moves as the help shows them. */
async function openAfter(id: ActivityId, moves: number): Promise<void> {
  since += 60_000;
  child = await ChildsHand.open(id, { width: 640, height: 400, since });
  for (let move = 0; move < moves; move++) {
    perform(child.game, awaitMove(child.game));
    child.game.run(LONG_AWAY);
  }
}

async function askForTune(id: ActivityId, name: string): Promise<void> {
  // Speech remembers when it last said a caption, so each game opens later than the one before.
  since += 60_000;
  child = await ChildsHand.open(id, { width: 640, height: 400, since });
  child.game.tap(child.at(name));
}

it.each([
  ['music', 'lesson'],
  ['g-underwater-orchestra', 'listen'],
  ['g-jungle-choir', 'listen'],
  ['g-cotton-carousel', 'listen'],
] as const)('%s: a tune begins when the sentence has ended, unless the child is gone', async (id, name) => {
  await askForTune(id, name);
  const { game } = child;
  game.run(300);
  game.lookAway(LONG_AWAY);
  expect(tones()).toEqual([]);

  game.tap(child.at(name));
  game.run(5000);
  const wait = tones()[0].at - all('speech').at(-1)!.until;
  expect(wait).toBeGreaterThanOrEqual(0);
  expect(wait).toBeLessThan(500);
});

it.each([
  ['g-underwater-orchestra', 'instrument-2'],
  ['g-jungle-choir', 'bird-2'],
] as const)('%s: who taps along while the tune plays hears the tune alone', async (id, name) => {
  await askForTune(id, 'listen');
  const { game } = child;
  const at = game.scene.touchables!.seen().find(place => place.name === `${id}-${name}`)!;
  while (tones().length < 3) {
    game.tap(at);
    game.run(400);
  }
  expect(tones().map(({ what }) => what)).not.toContain(NOT_YET);
});

it.each([
  ['g-underwater-orchestra', { mode: 'repeat' }],
  ['g-jungle-choir', { phase: 'answer' }],
] as const)('%s: who pats "listen" all the while hears the tune once', async (id, itsTurn) => {
  await askForTune(id, 'listen');
  const at = child.game.scene.touchables!.seen().find(({ name }) => name.endsWith('listen'))!;
  for (let pats = 0; pats < 40; pats++) {
    child.game.run(200);
    child.game.tap(at);
  }
  expect(child.state).toMatchObject(itsTurn);
});

it('who drums on after the last note of a tune is not told "not yet"', async () => {
  await askForTune('g-underwater-orchestra', 'listen');
  child.game.run(5000);
  const seen = child.game.scene.touchables!.seen();
  const at = (instrument: number) => seen.find(({ name }) => name.endsWith(`instrument-${instrument}`))!;
  for (const instrument of [0, 1, 0, 2, 3]) {
    child.game.tap(at(instrument));
    child.game.run(300);
  }
  expect(child.state).toMatchObject({ mode: 'bow', mistakes: 0 });
  expect(tones().map(({ what }) => what)).not.toContain(NOT_YET);
});

it('the carousel sings with the turn of the child, and what comes too early is told in one sentence', async () => {
  child = await ChildsHand.open('g-cotton-carousel', { width: 640, height: 400, since: 100_000 });
  const { game } = child;
  child.tap('carousel');
  expect(all('speech').map(({ what }) => what)).toEqual(['Put this friend in an empty seat.']);
  while (awaitMove(game).to) perform(game, awaitMove(game));
  game.run(3000);
  const before = tones().length;
  game.tap(child.at('carousel'));
  game.run(300);
  expect(tones().length).toBeGreaterThan(before);
});

it('a wrong tool that is held on the mud is heard, once', async () => {
  child = await ChildsHand.open('g-jungle-spa');
  child.hold('towel', child.at('patch-0'));
  child.game.run(2000);
  expect(recordings().filter(name => name === 'growing-oops')).toHaveLength(1);
});

it('a pearl that misses the cord comes home without a sound', async () => {
  child = await ChildsHand.open('g-underwater-pearls', { width: 640, height: 400, since: 600_000 });
  child.tap('pattern-0', 'clam-0');
  const before = heard.length;
  child.carry('pearl-0-0', { x: 40, y: 200 });
  expect(child.state).toMatchObject({ beads: [], mistakes: 0 });
  expect(heard.slice(before)).toEqual([]);
});

it('food that was eaten in the child’s hand comes home without a "not yet"', async () => {
  child = await ChildsHand.open('g-underwater-coral');
  child.carry('debris-0', 'basket');
  child.carry('pot-0', 'bed-0');
  child.hold('food', child.at('bed-0'));
  child.game.run(1000);
  expect(child.state).toMatchObject({ fed: [true, false, false] });
  child.game.lift(1);
  expect(tones()).toEqual([]);
  child.carry('food', 'basket');
  expect(tones()).toHaveLength(1);
});

it('a fruit that comes off under the finger is heard once, and no "not yet" follows when it is let go', async () => {
  child = await ChildsHand.open('g-orchard-harvest');
  const { x, y } = child.at('fruit-1');
  child.carry('fruit-1', { x: x + 20, y: y + 60 });
  expect(recordings().at(-1)).toBe('growing-success');
  expect(tones()).toEqual([]);
});

it('a show that begins while another window is in front whirrs when the child is back', async () => {
  child = await ChildsHand.open('g-gears', { width: 640, height: 400, since: 200_000 });
  const { game } = child;
  while (awaitMove(game).to) perform(game, awaitMove(game));
  perform(game, awaitMove(game));
  const before = heard.length;
  game.everyFrame = () => {
    game.everyFrame = undefined;
    game.turn(400, 640);
  };
  game.lookAway(300);
  expect(heard).toHaveLength(before);
  game.run(500);
  expect(heard.slice(before)).toMatchObject([{ what: 'makers-whirr' }]);
});

it('the reward of a cuddle waits until its sentence has ended', async () => {
  child = await ChildsHand.open('g-cotton-groom', { width: 640, height: 400, since: 400_000 });
  while (!recordings().includes('reward-jingle')) {
    perform(child.game, awaitMove(child.game));
    child.game.run(2500);
  }
  const jingle = all('recording').find(({ what }) => what === 'reward-jingle')!;
  expect(jingle.at).toBeGreaterThanOrEqual(all('speech').at(-1)!.until);

  child.game.run(2500);
  while (awaitMove(child.game).from !== 'g-cotton-groom-heart') perform(child.game, awaitMove(child.game));
  child.game.run(2500);
  const before = recordings().length;
  child.tap('heart');
  expect(recordings().slice(before), 'a cuddle after the sticker').toEqual(['ui-tap', 'sky-chime']);
});

it('with calm motion the reward does not begin over the sound of the last move', async () => {
  settings.reducedMotion = true;
  child = await ChildsHand.open('g-orchard-nursery', { width: 640, height: 400, since: 300_000 });
  child.playOn();
  settings.reducedMotion = false;
  const [last, jingle] = all('recording').slice(-2);
  expect([last.what, jingle.what]).toEqual(['growing-success', 'reward-jingle']);
  expect(last.until - jingle.at).toBeLessThanOrEqual(50);
});

it('the first lesson at an untouched piano lets the shell finish its invitation', async () => {
  child = await ChildsHand.open('music');
  child.game.run(5500);
  speak('Touch the piano. Open the book to play with the fairies.');
  child.game.run(6000);
  expect(tones()[0].at).toBeGreaterThan(all('speech')[0].until);
});

it('the piano plays while its lesson waits, and a turned tablet does not forget the lesson', async () => {
  await askForTune('music', 'lesson');
  const { game } = child;
  const key = game.scene.helpTargets()!.find(({ name }) => name === 'piano-key-6')!;
  game.tap(key);
  expect(tones()).not.toEqual([]);
  game.turn(400, 640);
  game.run(2500);
  expect(child.state).toMatchObject({ mode: 'listen' });
});

it.each(['g-orchard-market', 'g-boat'] as const)(
  '%s: what is still on its way when the child leaves lands without a sound',
  async id => {
    child = await ChildsHand.open(id);
    const { game } = child;
    const hand = game.scene.touchables as unknown as { delivering: boolean };
    while (!hand.delivering) perform(game, awaitMove(game));
    const before = heard.length;
    game.scene.leave();
    expect(heard.slice(before)).toEqual([]);
  },
);

it.each<[ActivityId, thing: string, place: string | undefined, words: RegExp]>([
  ['g-jungle-ferry', 'launch', undefined, /^Seat the friends/],
  ['g-jungle-picnic', 'divider', 'fruit-0', /^Tap to open the fruit/],
  ['g-cloud-balloon', 'pump', undefined, /^Put the parcel in/],
  ['g-cloud-balloon', 'parcel-1', 'balloon', /^Find the parcel for the house/],
  ['g-dragon-ferry', 'sail', undefined, /^Load two crates of the same weight/],
  ['g-dragon-forge', 'gem-0', 'socket-1', /^Try the matching shape/],
  ['g-dragon-forge', 'hammer', undefined, /^Put the gems in the crown/],
  ['g-cloud-balloon', 'parcel-0', 'roof-0', /^Put the parcel in the balloon/],
])(
  '%s: who tries %s too early or at the wrong place is not asked for the same again',
  async (id, thing, place, words) => {
    since += 60_000;
    child = await ChildsHand.open(id, { width: 640, height: 400, since });
    const { game } = child;
    if (place) child.carry(thing, child.sees(place));
    else game.tap(child.sees(thing));
    game.run(500);
    expect(all('speech').map(({ what }) => what)).toEqual([expect.stringMatching(words)]);
  },
);

it.each<[ActivityId, helped: number, thing: string, place: string, words: RegExp]>([
  ['g-underwater-coral', 0, 'pot-0', 'bed-1', /^Clean the pools/],
  ['g-underwater-coral', 4, 'food', 'bed-1', /^Clean the pools/],
  ['g-jungle-picnic', 1, 'divider', 'fruit-1', /^Tap to open the fruit/],
  ['g-jungle-nursery', 3, 'butterfly', 'pot-1', /^Plant an orchid/],
  ['g-jungle-nursery', 3, 'mist', 'pot-1', /^Plant an orchid/],
])('%s after %i moves: who brings the %s to the %s hears what is missing there', async (...given) => {
  const [id, helped, thing, place, words] = given;
  await openAfter(id, helped);
  child.carry(thing, child.sees(place));
  expect(all('speech').at(-1)?.what).toMatch(words);
});

it.each<[ActivityId, tool: string, words: RegExp]>([
  ['g-jungle-bridges', 'mallet', /^Fit each plank/],
  ['g-jungle-picnic', 'divider', /^Tap to open the fruit/],
  ['g-jungle-nursery', 'mist', /^Plant an orchid/],
])(
  '%s: who takes the %s before there is work for it hears only what comes first',
  async (id, tool, words) => {
    since += 60_000;
    child = await ChildsHand.open(id, { width: 640, height: 400, since });
    const { game } = child;
    game.tap(child.sees(tool));
    game.run(500);
    child.carry(tool, { x: 320, y: 120 });
    expect(all('speech').map(({ what }) => what)).toEqual([expect.stringMatching(words)]);
  },
);

it.each<[ActivityId, helped: number, thing: string, words: RegExp]>([
  ['g-boat', 1, 'target-1', /^Match the mast/],
  ['g-puzzle', 1, 'target-3', /^Choose a piece/],
  ['g-cotton-carousel', 1, 'seat-2', /^Put this friend/],
])(
  '%s after %i moves: who taps %s, where nothing can be done yet, hears what comes next',
  async (...given) => {
    const [id, helped, thing, words] = given;
    await openAfter(id, helped);
    const before = all('speech').length;
    child.game.tap(child.sees(thing));
    child.game.run(500);
    expect(all('speech').slice(before)).toEqual([
      expect.objectContaining({ what: expect.stringMatching(words) }),
    ]);
  },
);

it.each<[ActivityId, built: readonly string[], start: string, words: string]>([
  ['g-jungle-bridges', ['plank-0', 'gap-0'], 'guide', 'Knock in this peg'],
  [
    'g-underwater-tides',
    ['debris-0', 'basket', 'debris-1', 'basket', 'supply-bend', 'socket-7'],
    'release',
    'Take the last piece back',
  ],
])('%s: who lets them go too early hears what is missing once they have stopped', async (...given) => {
  const [id, built, start, words] = given;
  since += 60_000;
  child = await ChildsHand.open(id, { width: 640, height: 400, since });
  child.tap(...built);
  for (let time = 0; time < 2; time++) {
    child.game.run(LONG_AWAY);
    const before = all('speech').length;
    child.tap(start);
    child.game.run(3000);
    expect(
      all('speech')
        .slice(before)
        .map(({ what }) => what),
    ).toEqual([words]);
  }
});

it('a plant that has drunk enough tells what it wants instead', async () => {
  since += 60_000;
  child = await ChildsHand.open('garden', { width: 640, height: 400, since });
  child.tap('seed-0', 'bed-0', 'can', 'bed-0', 'pest-0', 'can', 'bed-0', 'bed-0');
  expect(all('speech').at(-1)?.what).toMatch(/^Move the cloud/);
});
