// One play of a game from its start to the sticker, by nothing but the help, and all that is seen, heard and left
// behind meanwhile.

import type { ActivityId } from '../../src/core/activityIds';
import { hiddenByCaption } from './captions';
import { type Heard, openEars } from './ears';
import { flatPicture } from './flatPicture';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import type { Look } from './Sheet';

/** A phone held sideways: captions lie right where the signs and the far things are. */
export const SCREEN = { width: 844, height: 390 };
const MOST_MOVES = 60;
/** In ms, from one move to the next: what was let go has landed. */
export const PACE = 600;
/** In ms: what moves at the start and at the end comes to rest. */
const REST = 700;
/** In ms: sounds that begin within it begin at once. */
const AT_ONCE = 40;

export interface Watched extends Look {
  /** Until the sticker is won; 0 if it never was. */
  moves: number;
  faults: {
    /** Captions over what is next. */
    hidden: string[];
    /** Sounds that began twice at once. */
    doubled: string[];
    jingles: number;
    /** What listens once more after the tablet was turned and turned back. */
    added: string[];
    /** What is still there when the child is gone. */
    left: string[];
    errors: string[];
  };
}

export const FAULTLESS: Watched['faults'] = {
  hidden: [],
  doubled: [],
  jingles: 1,
  added: [],
  left: [],
  errors: [],
};

/** `since` is how long the page has been open, in ms. */
export async function watch(id: ActivityId, since: number): Promise<Watched> {
  const heard = openEars();
  const game = await openGame(id, { ...SCREEN, since });
  let needed = 0;
  const gestures: string[] = [];
  game.everyFrame = () => {
    if (game.hasSticker) needed ||= gestures.length;
  };
  try {
    game.run(REST);
    const pictures = [pictureOf(game)];
    const hidden: string[] = [];
    while (!game.hasSticker && gestures.length < MOST_MOVES) {
      const move = awaitMove(game);
      gestures.push(move.gesture);
      perform(game, move);
      game.run(PACE / 2);
      pictures.push(pictureOf(game));
      // A caption takes a moment to notice, and moves aside.
      const before = hiddenByCaption(game);
      game.run(PACE / 2);
      if (before.length > 0) hidden.push(...hiddenByCaption(game));
    }
    game.run(REST);
    const [start, halfWay, won] = [pictures[0], pictures[gestures.length >> 1], pictureOf(game)];
    const sounds = [...heard];
    const added = turnAround(game);
    const left = game.leave();
    return {
      played: gestures.join(' '),
      pictures: [start, halfWay, won],
      moves: needed,
      faults: {
        hidden,
        doubled: doubled(sounds),
        jingles: sounds.filter(({ what }) => what === 'reward-jingle').length,
        added,
        left,
        errors: game.errors,
      },
    };
  } finally {
    game.close();
  }
}

const pictureOf = ({ scene: { stage }, size }: OpenGame): string[] =>
  stage.asDrawn(() => flatPicture(stage.scene, stage.camera, size));

const doubled = (sounds: readonly Heard[]): string[] =>
  sounds
    .filter(({ kind, what, at }, index) =>
      sounds.slice(0, index).some(one => one.kind === kind && one.what === what && at - one.at < AT_ONCE),
    )
    .map(({ kind, what }) => `${kind} ${what}`);

function turnAround(game: OpenGame): string[] {
  const listening = () => Object.values(game.listening).flat();
  const before = listening();
  const { width, height } = game.size;
  for (const [across, down] of [
    [height, width],
    [width, height],
  ]) {
    game.turn(across, down);
    game.run(REST);
  }
  return listening().filter(one => {
    const known = before.indexOf(one);
    if (known >= 0) before.splice(known, 1);
    return known < 0;
  });
}
