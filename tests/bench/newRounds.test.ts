// A new round is laid out on the stage of the last one, since a slow tablet takes long to build another. So nothing of the
// last round may stay behind.

import { expect, it, onTestFinished } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { settings } from '../../src/core/settings';
import { openEars } from './ears';
import { flatPicture } from './flatPicture';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';

const ROUNDS = 2;
const PACE_MS = 900;
const SCREEN = { width: 844, height: 390 };
/** So many points of the picture may differ, since boats and fish swim on. */
const SWUM = 60;

/** Counts what a scene has built, and what it listens to. */
function countsOf({ scene, listening }: OpenGame) {
  const { stage, children } = scene;
  let objects = 0;
  stage.scene.traverse(() => objects++);
  const { updates } = stage as unknown as { updates: unknown[] };
  return { objects, updates: updates.length, flat: children.list.length, listening };
}

const pictureOf = ({ scene: { stage } }: OpenGame) =>
  stage.asDrawn(() => flatPicture(stage.scene, stage.camera, SCREEN)).flatMap(line => [...line]);

it.each<ActivityId>(['pirate', 'fireflies', 'bubbles', 'memory'])('%s', async id => {
  const heard = openEars();
  // Scenery that sways would look different each time.
  settings.reducedMotion = true;
  const game = await openGame(id, SCREEN);
  onTestFinished(() => {
    settings.reducedMotion = false;
    game.close();
  });
  game.run(PACE_MS);
  const { stage } = game.scene;
  const first = countsOf(game);
  for (let round = 1; round <= ROUNDS; round++) {
    while (game.tally.rounds < round) {
      perform(game, awaitMove(game));
      game.run(PACE_MS);
    }
    expect(game.wins).toBe(round);
    expect(game.scene.stage).toBe(stage);
    expect(countsOf(game)).toEqual(first);
    const jingles = heard.filter(({ what }) => what === 'reward-jingle');
    expect(jingles.at(-1)?.until).toBeLessThan(performance.now());
  }
  // A turned tablet builds everything anew. The round must look the same.
  const look = pictureOf(game);
  game.turn(SCREEN.width, SCREEN.height);
  const anew = pictureOf(game);
  expect(look.filter((ink, index) => ink !== anew[index]).length).toBeLessThan(SWUM);
  expect(game.errors).toEqual([]);
});
