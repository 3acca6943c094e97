// Watches every game of a place: nothing may be wrong on the way to its sticker, and it must look as its sheet says.
// Each place has its file in `places/`.
//
// Then the game is played again by a child who leaves right after the last move, or whose page dies at that moment. That
// child must have the sticker, or get it when the game opens again. Before half-way the game must not be won.

import { describe, expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { PLACES } from '../places';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';
import { Sheet } from './Sheet';
import { FAULTLESS, PACE, SCREEN, watch } from './watch';

/** Each game opens an hour after the one before, since sounds remember when they last played. */
const HOUR_MS = 3_600_000;
/** How long a thing that was let go may fly to its place, or a cannonball to its boat. */
const LANDING_MS = 1000;
/** How long a game that opens again may show the finished work before it grants the sticker. */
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
  /** What is stored when nothing is left to do. */
  let keptSoFar: Map<string, string> | undefined;
  game.everyFrame = () => {
    if (scene.won) keptSoFar ??= new Map(kept);
  };
  for (let made = 0; made < moves; made++) {
    if (made <= moves / 2) expect.soft(scene.won, `won after ${made} moves`).toBe(false);
    if (made === Math.floor(moves / 2)) game.comeBack();
    game.run(PACE);
    perform(game, awaitMove(game));
  }
  game.run(LANDING_MS);
  keptSoFar ??= new Map(kept);
  game.close();
  expect.soft(game.errors).toEqual([]);
  expect.soft(await hasStickerLater(id, keptSoFar), 'won although the page has died').toBe(true);
  return game.hasSticker || hasStickerLater(id, kept);
}

/** Whether the child has the sticker at the next visit, or gets it by watching. */
async function hasStickerLater(id: ActivityId, kept: Map<string, string>): Promise<boolean> {
  const game = await openGame(id, { ...SCREEN, kept });
  if (!game.hasSticker) game.run(SHOW_MS);
  const { hasSticker } = game;
  game.close();
  return hasSticker;
}
