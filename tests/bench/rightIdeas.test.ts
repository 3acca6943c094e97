// What is right later in a round is no mistake now, except where the order is what the game is about.

import { expect, it } from 'vitest';
import type { Hand } from '../../src/activities/hand/Hand';
import { shapesOf } from '../../src/activities/hand/ShownPoses';
import type { ActivityId } from '../../src/core/activityIds';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, type Move, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';

const REST_MS = 1500;
const HOUR_MS = 3_600_000;

/** What must wait for its turn, since it is a mistake before. */
const IN_ORDER: Partial<Record<ActivityId, readonly string[]>> = {
  // Litter is cleared away before a coral is planted.
  'g-underwater-coral': ['pot to bed'],
  // Mud is rinsed, scrubbed and dried.
  'g-jungle-spa': ['sponge to patch', 'towel to patch'],
  // An orchid needs shade and water before the butterfly comes, and is picked when it has grown.
  'g-jungle-nursery': ['bloom to basket', 'butterfly to bloom'],
  // The bee first brings its pollen to the other flower of that colour.
  'g-orchard-pollinate': ['bee to flower'],
  // A pattern, a song, and two ways through hoops and gates.
  'g-loom': ['tool to target'],
  'g-cotton-carousel': ['note to seat'],
  'g-cotton-vines': ['tip to hoop'],
  'g-dragon-wings': ['glider to gate'],
};

/** Plays the first round as the help shows it. `look` is called before each move. */
async function playRound(id: ActivityId, since: number, look: (game: OpenGame, move: Move) => void) {
  const game = await openGame(id, { width: 1024, height: 768, since });
  const round = () => (game.scene.getState() as { round?: number }).round;
  try {
    for (const first = round(); !game.hasSticker && round() === first; game.run(REST_MS)) {
      const move = awaitMove(game);
      look(game, move);
      perform(game, move);
    }
  } finally {
    game.close();
  }
}

/** A move that is right at some time in the round, and the shapes of the thing that makes it. */
interface Idea extends Move {
  shapes: string;
}

const handOf = ({ scene }: OpenGame) => scene.touchables as Hand<unknown>;

function ideaOf(game: OpenGame, move: Move): Idea {
  const thing = handOf(game).thing(move.from);
  return { ...move, shapes: thing ? shapesOf(thing.object) : '' };
}

/** Carries the thing to its place without letting it go there: whether that would be a mistake now. */
function isMistake(game: OpenGame, { from, to, end, shapes }: Idea): boolean {
  const hand = handOf(game);
  const thing = hand.thing(from);
  // Another thing may have this name now, such as a part of the boat in place of a pot of paint.
  if (!end || !thing?.loose?.() || shapesOf(thing.object) !== shapes) return false;
  // This one would be there before it is let go.
  if (thing.arrives) return hand.thing(to)?.takes?.(thing.means) === 'wrong';
  game.press(1, hand.seen([thing])[0]);
  game.move(1, end);
  const answer = hand.held?.name === from && hand.over?.takes?.(thing.means);
  game.cancel(1);
  return answer === 'wrong';
}

it.each([...SCENE_LOADERS.keys()].map((id, index) => [id, index] as const))(
  '%s: a right idea is no mistake',
  async (id, index) => {
    const ideas: Idea[] = [];
    await playRound(id, 2 * index * HOUR_MS, (game, move) => ideas.push(ideaOf(game, move)));
    const kindOf = (thing: string) => thing.replace(`${id}-`, '').replace(/-\d+$/, '');
    const mistakes = new Set<string>();
    await playRound(id, (2 * index + 1) * HOUR_MS, game => {
      ideas.shift();
      for (const idea of ideas)
        if (isMistake(game, idea)) mistakes.add(`${kindOf(idea.from)} to ${kindOf(idea.to)}`);
    });
    expect([...mistakes].sort()).toEqual(IN_ORDER[id] ?? []);
  },
);
