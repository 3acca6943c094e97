// In every game that has wrong moves, such a move must be heard, and something must move.

import type { Matrix4 } from 'three';
import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { type Heard, openEars } from './ears';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import { touchablesOf } from './things';

/** In this many states of a game, this many moves are tried. */
const STATES = 10;
const TRIES = 12;
const ANSWER_MS = 600;
/** After this time, all that a try has set going is over. */
const REST_MS = 2500;
const HOUR_MS = 3_600_000;

/** In these games no such try is ever wrong. */
const FORGIVING: readonly ActivityId[] = [
  ...(['icecream', 'drawing', 'garden', 'pirate'] as const),
  ...(['g-orchard-streams', 'g-orchard-cider', 'g-lock', 'g-pottery', 'g-print', 'g-mosaic'] as const),
  ...(['g-musicbox', 'g-train', 'g-marble', 'g-cloud-kites', 'g-cloud-orchestra'] as const),
];

/** In these games a mistake is only seen at first. The turtles are heard when they stop before the gap. */
const QUIET: readonly ActivityId[] = ['g-underwater-coral', 'g-underwater-tides'];

/** Where each thing is drawn. */
function poses(game: OpenGame): Map<string, string> {
  const text = ({ elements }: Matrix4) => elements.map(part => part.toFixed(3)).join();
  return game.scene.stage.asDrawn(
    () =>
      new Map(
        touchablesOf(game).things.map(({ name, object }) => {
          object.updateWorldMatrix(true, false);
          return [name, text(object.matrixWorld)];
        }),
      ),
  );
}

/**
 * Moves that may be wrong: carrying a thing to a place that refuses it, and tapping anything but the next thing. Buttons
 * are left alone, since "again" and "undo" would lead back to the first state.
 */
function* tries(game: OpenGame): Generator<() => void> {
  const things = touchablesOf(game).things;
  const targets = new Map(game.scene.touchables!.seen().map(place => [place.name, place]));
  for (const thing of things) {
    const from = targets.get(thing.name);
    if (!from || !thing.loose?.()) continue;
    for (const place of things) {
      const to = targets.get(place.name);
      if (to && place !== thing && place.takes?.(thing.means) === 'wrong') yield () => game.drag([from, to]);
    }
  }
  const next = awaitMove(game).from;
  for (const { name, works, button } of things) {
    const at = targets.get(name);
    if (at && !button && name !== next && works?.()) yield () => game.tap(at);
  }
}

/** Whether a sound may answer the mistake. In some games every press sounds as "ui-tap", whatever comes of it. */
const isAnswer = ({ kind, what }: Heard) => kind !== 'speech' && what !== 'ui-tap';

/** Tries moves until one is a mistake, and returns how the game answers it. */
function answerToMistake(game: OpenGame): { heard: boolean; moves: boolean } | undefined {
  const heard = openEars();
  for (let state = 0; state < STATES; state++) {
    let left = TRIES;
    for (const attempt of tries(game)) {
      if (left-- === 0) break;
      const [{ wrong }, sounds] = [game.tally, heard.length];
      const still = poses(game);
      attempt();
      let moves = false;
      for (let ms = 0; ms < ANSWER_MS; ms += 100) {
        const before = poses(game);
        game.run(100);
        const after = poses(game);
        moves ||= [...after].some(([name, pose]) => before.get(name) !== pose && still.has(name));
      }
      if (game.tally.wrong > wrong) return { heard: heard.slice(sounds).some(isAnswer), moves };
      game.run(REST_MS);
    }
    perform(game, awaitMove(game));
    game.run(REST_MS);
  }
  return;
}

it.each([...SCENE_LOADERS.keys()].map((id, index) => [id, index] as const))(
  '%s: a mistake is heard and seen',
  async (id, index) => {
    openEars();
    const game = await openGame(id, { width: 1024, height: 768, since: index * HOUR_MS });
    try {
      const answer = answerToMistake(game);
      const wanted = FORGIVING.includes(id) ? undefined : { heard: !QUIET.includes(id), moves: true };
      expect(answer, 'games without a wrong move are FORGIVING').toEqual(wanted);
    } finally {
      game.close();
    }
  },
);
