// The jungle island and its six games.

import type { ActivityEntry, PackIsland } from '../../types';
import { BIOME_NAMES, type JungleId, WILDLIFE_CONFIGS } from './config';
import { biomeMap } from './map';

const JUNGLE_LOADERS: Readonly<Record<string, ActivityEntry['load']>> = {
  'g-jungle-picnic': async () => (await import('./jungle/ToucanPicnic')).ToucanPicnic,
  'g-jungle-spa': async () => (await import('./jungle/ElephantBath')).ElephantBath,
  'g-jungle-bridges': async () => (await import('./jungle/MonkeyBridges')).MonkeyBridges,
  'g-jungle-nursery': async () => (await import('./jungle/OrchidNursery')).OrchidNursery,
  'g-jungle-choir': async () => (await import('./jungle/ParrotChoir')).ParrotChoir,
  'g-jungle-ferry': async () => (await import('./jungle/RiverFerry')).RiverFerry,
} satisfies Record<JungleId, ActivityEntry['load']>;

const activities = WILDLIFE_CONFIGS.filter(({ biome }) => biome === 'jungle').map(
  ({ id, name, icon }): ActivityEntry => ({ id, name, icon, load: JUNGLE_LOADERS[id] }),
);

const WILDLIFE_ISLANDS: readonly PackIsland[] = [
  {
    id: 'isle-jungle',
    name: BIOME_NAMES.jungle,
    activities,
    buildMap: context => biomeMap(context, 'jungle'),
  },
];

export { WILDLIFE_ISLANDS as islands };
