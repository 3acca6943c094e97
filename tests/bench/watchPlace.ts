// Plays every game of a place once, by nothing but the help, and watches it: how it looks at the start, half-way and
// when it is won. Each place has its file in places/.

import { describe, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { PLACES } from '../places';
import { flatPicture } from './flatPicture';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import { Sheet } from './Sheet';

const SCREEN = { width: 844, height: 390 };
const MOST_MOVES = 60;
const PAUSE_MS = 300;
/** What moves at the start and at the end comes to rest. */
const REST_MS = 700;

function pictureOf({ scene, size }: OpenGame): string[] {
  const { stage } = scene;
  return stage.asDrawn(() => flatPicture(stage.scene, stage.camera, size));
}

export function watchPlace(place: string): void {
  const games = PLACES.get(place);
  if (!games) throw new Error(`No place is called ${place}`);
  const sheet = new Sheet(place, games);

  describe(place, () => {
    it.each(games)('%s', async id => {
      const game = await openGame(id as ActivityId, SCREEN);
      game.run(REST_MS);
      const pictures = [pictureOf(game)];
      const gestures: string[] = [];
      while (!game.won && gestures.length < MOST_MOVES) {
        const move = awaitMove(game);
        perform(game, move);
        gestures.push(move.gesture);
        game.run(PAUSE_MS);
        pictures.push(pictureOf(game));
      }
      game.run(REST_MS);
      const [start, halfWay, finished] = [pictures[0], pictures[gestures.length >> 1], pictureOf(game)];
      game.close();
      await sheet.check(id, { played: gestures.join(' '), pictures: [start, halfWay, finished] });
    });
  });
}
