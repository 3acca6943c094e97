// Finds the place of each dragon game in its folder.

import type { DragonGameKind } from './dragonGames';
import type { DragonPlace } from './dragonPlace';

const PLACES = import.meta.glob<DragonPlace>('./games/*/place.ts', { eager: true, import: 'place' });

export const placeOf = (kind: DragonGameKind): DragonPlace => PLACES[`./games/${kind}/place.ts`];
