// Plays a game from its start to the sticker by the help alone, and notes how it looks, what sounds, and what it leaves
// behind.

import type { ActivityId } from '../../src/core/activityIds';
import { hiddenByCaption } from './captions';
import { type Heard, openEars } from './ears';
import { flatPicture } from './flatPicture';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import type { Look } from './Sheet';

/** A phone on its side, where captions are most likely to cover something. */
export const SCREEN = { width: 844, height: 390 };
const MOST_MOVES = 60;
/** The time from one move to the next, in ms: long enough for a thing that was let go to land. */
export const PACE = 600;
/** How long things move at the start, after the last move and after a turn of the tablet, in ms. */
const REST = 700;
/** Sounds that begin within this many ms begin at the same time. */
const AT_ONCE = 40;

export interface Watched extends Look {
  /** How many moves it took to win the sticker; 0 if it wasn't won. */
  moves: number;
  faults: {
    /** Captions that cover what the child needs next. */
    hidden: string[];
    /** Sounds that began twice at the same time. */
    doubled: string[];
    /** The reward's jingle, and whatever began at the same time. */
    jingle: string[];
    /** Listeners that were added when the tablet was turned and turned back. */
    added: string[];
    /** Listeners and timers that are left after the game was closed. */
    left: string[];
    errors: string[];
  };
}

export const FAULTLESS: Watched['faults'] = {
  hidden: [],
  doubled: [],
  jingle: ['reward-jingle'],
  added: [],
  left: [],
  errors: [],
};

/** `since` is how long the page has been open when the game opens, in ms. */
export async function watch(id: ActivityId, since: number): Promise<Watched> {
  const heard = openEars();
  const game = await openGame(id, { ...SCREEN, since });
  let needed = 0;
  const played: string[] = [];
  let made = 0;
  game.everyFrame = () => {
    if (game.hasSticker) needed ||= made;
  };
  try {
    game.run(REST);
    const pictures = [pictureOf(game)];
    const hidden: string[] = [];
    while (!game.hasSticker && made < MOST_MOVES) {
      const move = awaitMove(game);
      made++;
      const before = heard.length;
      perform(game, move);
      game.run(PACE / 2);
      played.push([move.gesture, ...namesOf(heard.slice(before))].join('+'));
      pictures.push(pictureOf(game));
      // A caption may take a moment to move aside, so it counts only if it still hides something now.
      const covered = hiddenByCaption(game);
      game.run(PACE / 2);
      if (covered.length > 0) hidden.push(...hiddenByCaption(game));
    }
    game.run(REST);
    const [start, halfWay, won] = [pictures[0], pictures[made >> 1], pictureOf(game)];
    const sounds = [...heard];
    const added = turnAround(game);
    const left = game.leave();
    return {
      played: played.join(' '),
      pictures: [start, halfWay, won],
      moves: needed,
      faults: {
        hidden,
        doubled: doubled(sounds),
        jingle: withJingle(sounds),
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

/** The recordings, each once, in the order of their names. */
const namesOf = (sounds: readonly Heard[]): string[] =>
  [...new Set(sounds.filter(({ kind }) => kind === 'recording').map(({ what }) => what))].sort();

const withJingle = (sounds: readonly Heard[]): string[] => {
  const jingles = sounds.filter(({ what }) => what === 'reward-jingle');
  return jingles.flatMap(jingle =>
    sounds.filter(({ at }) => Math.abs(at - jingle.at) < AT_ONCE).map(({ what }) => what),
  );
};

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
