// The words that a waiting child hears must belong to the next move, whatever has happened before: a mistake, a touch
// on something that does nothing now, or a turned tablet.

import { expect, it } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { ChildsHand } from './childsHand';
import { awaitMove, type Move, perform, shownMove } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import { touchablesOf } from './things';

const SIZE = { width: 1024, height: 768 };
const MOST_MOVES = 40;
const REST_MS = 1500;

const idOf = ({ from, to, gesture }: Move) => `${gesture} ${from} ${to}`;

/** Carries a thing to a wrong place, touches a thing that does nothing now, and turns the tablet. */
function* distractions(game: OpenGame): Generator<() => void> {
  const things = touchablesOf(game).things;
  const at = (name: string) => game.scene.touchables!.seen().find(place => place.name === name);
  const wrong = things.flatMap(thing => {
    const place = thing.loose?.() && things.find(place => place.takes?.(thing.means) === 'wrong');
    return place ? [[thing, place]] : [];
  })[0];
  if (wrong) yield () => game.drag(wrong.flatMap(({ name }) => at(name) ?? []));
  const idle = things.find(({ name, works, loose }) => !works?.() && !loose?.() && at(name));
  if (idle) yield () => game.tap(at(idle.name)!);
  yield () => game.turn(game.size.height, game.size.width);
}

it.each([...SCENE_LOADERS.keys()])('%s: a waiting child hears words for the next move', async id => {
  const game = await openGame(id, SIZE);
  const known = new Set<string>();
  try {
    for (let moves = 0; moves < MOST_MOVES && game.wins === 0; moves++) {
      const next = awaitMove(game);
      expect(next.says, idOf(next)).toBeTruthy();
      const kind = idOf(next).replace(/\d/g, '');
      for (const distract of known.has(kind) ? [] : distractions(game)) {
        distract();
        game.run(REST_MS);
        const now = awaitMove(game);
        if (idOf(now) === idOf(next)) expect(now.says, idOf(next)).toBe(next.says);
      }
      known.add(kind);
      perform(game, awaitMove(game));
      game.run(REST_MS);
    }
  } finally {
    game.close();
  }
});

it('a waiting child hears the words of the chosen thing, not those of its goal', async () => {
  const child = await ChildsHand.open('g-jungle-picnic');
  child.tap('fruit-0', 'divider');
  expect(shownMove(child.game)).toMatchObject({
    from: 'g-jungle-picnic-fruit-0',
    says: 'Cut the fruit with the knife',
  });
  child.game.close();
});

it('once the octopus has played, a waiting child hears that it is its turn', async () => {
  const child = await ChildsHand.open('g-underwater-orchestra');
  child.game.tap(child.at('listen'));
  expect(awaitMove(child.game)).toMatchObject({
    from: 'g-underwater-orchestra-instrument-0',
    says: 'Your turn.',
  });
  child.game.close();
});
