import type { ActivityId } from '../../../src/core/activityIds';
import { SKY_GAMES } from '../../../src/islands/packs/sky';
import { GAME_PLACES } from '../../../src/islands/packs/sky/gamePlaces';
import type { SkyPlace } from '../../../src/islands/packs/sky/skyPlace';

const FOLDERS = import.meta.glob<SkyPlace>('../../../src/islands/packs/sky/games/*/place.ts', {
  eager: true,
  import: 'place',
});

/** Where each sky game is played. */
export const SKY_PLACES = new Map<ActivityId, SkyPlace>(
  SKY_GAMES.map(([id, , , scene]) => {
    const folder = Object.keys(FOLDERS).find(path => path.includes(`/${scene}/`));
    return [id, folder ? FOLDERS[folder] : GAME_PLACES[id]!];
  }),
);
