// What becomes of a show that a call or a turned tablet interrupts. Most go on where they were.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { PLACES } from '../places';
import { ChildsHand } from './childsHand';
import { awaitMove, type Move, perform } from './helpPlayer';
import { openGame } from './openGame';

const CALL_MS = 60_000;
const LONGEST_SHOW_MS = 3800;
const LANDING_MS = 1000;
const MOST_MOVES = 30;

/** The places whose games end with a show of what the child has made. */
const SHOWS = ['isle-orchard', 'isle-clockwork', 'isle-rainbow', 'isle-toys'].flatMap(
  place => PLACES.get(place) as ActivityId[],
);

type Interruption = 'none' | 'call' | 'turn';

/** Plays to the first show, interrupts it in the middle, and returns what has come of it. */
async function afterShow(id: ActivityId, interruption: Interruption) {
  const game = await openGame(id, { width: 844, height: 390 });
  const playing = () => (game.scene.getState() as { playing: boolean }).playing;
  for (let moves = 0; moves < MOST_MOVES && !playing(); moves++) {
    perform(game, awaitMove(game));
    // A show begins only when the thing that was let go has landed.
    for (let ms = 0; ms < LANDING_MS && !playing(); ms += 100) game.run(100);
  }
  expect(playing()).toBe(true);
  if (interruption === 'call') {
    game.call(CALL_MS);
    game.run(300);
    expect([playing(), game.hasSticker]).toEqual([true, false]);
  }
  if (interruption === 'turn') {
    game.turn(390, 844);
    game.run(300);
    game.turn(844, 390);
  }
  game.run(LONGEST_SHOW_MS);
  const came = { playing: playing(), won: game.hasSticker, next: awaitMove(game).from, errors: game.errors };
  game.close();
  return came;
}

it.each(SHOWS)('%s: neither a call nor a turned tablet changes what a show leads to', async id => {
  const undisturbed = await afterShow(id, 'none');
  expect(undisturbed).toMatchObject({ playing: false, errors: [] });
  expect(await afterShow(id, 'call')).toEqual(undisturbed);
  expect(await afterShow(id, 'turn')).toEqual(undisturbed);
});

it('a pour, and a treat on its way, are over when a call ends that lasted longer', async () => {
  const garden = await ChildsHand.open('garden');
  garden.tap('seed-0', 'bed-0', 'can');
  garden.game.tap(garden.at('bed-0'));
  garden.game.run(300);
  expect(garden.state).toMatchObject({ phase: 'pouring', beds: [{ water: 0 }, null, null] });
  garden.game.call(CALL_MS);
  garden.game.run(50);
  expect(garden.state).toMatchObject({ phase: 'ready', beds: [{ water: 1 }, null, null] });
  garden.game.close();

  const parlour = await ChildsHand.open('icecream');
  parlour.tap('flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl', 'vessel-cone', 'topping-sprinkles');
  parlour.game.tap(parlour.at('customer'));
  expect(parlour.state).toMatchObject({ accepted: true, round: 0 });
  parlour.game.call(CALL_MS);
  parlour.game.run(50);
  expect(parlour.state).toMatchObject({ accepted: false, round: 1 });
  parlour.game.close();
});

it('a game that is rebuilt while the page is hidden plays on', async () => {
  const parlour = await ChildsHand.open('icecream');
  parlour.game.hide();
  parlour.game.turn(400, 640);
  parlour.game.show();
  parlour.game.run(100);
  parlour.tap('flavor-berry');
  expect(parlour.state).toMatchObject({ recipe: { flavors: ['berry'] } });
  parlour.game.close();
});

it('a game that is seen beside another window plays on, and only lets go of what the finger holds', async () => {
  const garden = await ChildsHand.open('garden');
  garden.tap('seed-0', 'bed-0', 'can');
  garden.game.tap(garden.at('bed-0'));
  garden.game.run(300);
  const pour = () => (garden.state as { pourFraction: number }).pourFraction;
  expect(pour()).toBeGreaterThan(0);
  garden.game.lookAway(4000);
  expect(pour()).toBe(0);
  garden.hold('can', { x: 320, y: 200 });
  expect(garden.state).toMatchObject({ dragOwner: 1 });
  garden.game.lookAway(0);
  expect(garden.state).toMatchObject({ dragOwner: null });
  garden.game.close();
});

it.each<ActivityId>(['g-underwater-pearls', 'g-underwater-tides'])(
  '%s is won although its last show ends in the very moment in which another window opens',
  async id => {
    const screen = { width: 844, height: 390 };
    const moves: { at: number; move: Move }[] = [];
    const first = await openGame(id, screen);
    let won = 0;
    first.everyFrame = () => {
      if (first.hasSticker) won ||= first.now;
    };
    while (!won) {
      const move = awaitMove(first);
      if (won) break;
      moves.push({ at: first.now, move });
      perform(first, move);
    }
    first.close();

    const second = await openGame(id, screen);
    for (const { at, move } of moves) {
      second.run(at - second.now);
      perform(second, move);
    }
    setTimeout(() => window.dispatchEvent({ type: 'blur' } as Event), won - second.now - 1);
    second.run(won - second.now + 300);
    expect(second.hasSticker).toBe(false);
    window.dispatchEvent({ type: 'focus' } as Event);
    second.run(300);
    second.close();
    expect(second.hasSticker).toBe(true);
  },
);
