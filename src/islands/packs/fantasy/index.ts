// The island of the dragons and its six games.

import { translations } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { DRAGON_GAMES } from './dragonGames';
import { dragonMap } from './map';

const activities = DRAGON_GAMES.map(
  ([kind, name, icon]): ActivityEntry => ({
    id: `g-dragon-${kind}`,
    name,
    icon: `fantasy-${icon}`,
    load: async () => (await import('./scenes')).dragonScene(kind),
  }),
);

const FANTASY_ISLANDS: readonly PackIsland[] = [
  {
    id: 'isle-dragons',
    name: translations('islands.packs.fantasy.index.b641ac580498'),
    activities,
    buildMap: dragonMap,
  },
];

export { DRAGON_GAMES, dragonMap, FANTASY_ISLANDS as islands };
