// Watches every game of a place. Each place has its file in places/.
//
// What is finished is won: a child who goes home as soon as the last move is made has the sticker, or gets it when the
// game opens again. Half-way nothing is won, and a child who comes back plays on.

import { describe, expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { PLACES } from '../places';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';
import { Sheet } from './Sheet';
import { FAULTLESS, PACE, SCREEN, watch } from './watch';

/** Sounds remember the game before. */
const HOUR_MS = 3_600_000;
/** What was let go flies to its place, and a cannonball to its boat. */
const LANDING_MS = 1000;
const SHOW_MS = 10_000;

export function watchPlace(place: string): void {
  const games = PLACES.get(place) as ActivityId[] | undefined;
  if (!games) throw new Error(`No place is called ${place}`);
  const sheet = new Sheet(place, games);

  describe(place, () => {
    it.each(games)('%s', async id => {
      const { faults, moves, ...look } = await watch(id, (1 + games.indexOf(id)) * HOUR_MS);
      expect.soft(faults).toEqual(FAULTLESS);
      expect.soft(moves).toBeGreaterThan(0);
      expect.soft(await wonByLeaving(id, moves)).toBe(true);
      await sheet.check(id, look);
    });
  });
}

async function wonByLeaving(id: ActivityId, moves: number): Promise<boolean> {
  const kept = new Map<string, string>();
  const game = await openGame(id, { ...SCREEN, kept });
  const scene = game.scene as unknown as { won: boolean };
  for (let made = 0; made < moves; made++) {
    if (made <= moves / 2) expect.soft(scene.won, `won after ${made} moves`).toBe(false);
    if (made === Math.floor(moves / 2)) game.comeBack();
    game.run(PACE);
    perform(game, awaitMove(game));
  }
  game.run(LANDING_MS);
  game.close();
  expect.soft(game.errors).toEqual([]);
  if (game.hasSticker) return true;

  const again = await openGame(id, { ...SCREEN, kept });
  again.run(SHOW_MS);
  again.close();
  return again.hasSticker;
}
