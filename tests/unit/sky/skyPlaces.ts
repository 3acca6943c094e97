import type { ActivityId } from '../../../src/core/activityIds';
import { SKY_GAMES } from '../../../src/islands/packs/sky';
import type { SkyPlace } from '../../../src/islands/packs/sky/skyPlace';

const FOLDERS = import.meta.glob<SkyPlace>('../../../src/islands/packs/sky/games/*/place.ts', {
  eager: true,
  import: 'place',
});

/** The place of each sky game, by the game's id. */
export const SKY_PLACES = new Map<ActivityId, SkyPlace>(
  SKY_GAMES.map(([id, , , scene]) => [id, FOLDERS[`../../../src/islands/packs/sky/games/${scene}/place.ts`]]),
);
