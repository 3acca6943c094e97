// The island of the dragons and its six games.

import { translations } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { dragonMap } from './map';

export { dragonMap };

/** In station order: kind, name, the icon's second half, and the scene's class. */
export const DRAGON_GAMES = [
  ['egg', translations('islands.fantasy.game.egg'), 'egg', 'EggHearth'],
  ['bakery', translations('islands.fantasy.game.bakery'), 'bread', 'EmberBakery'],
  ['wings', translations('islands.fantasy.game.wings'), 'wing', 'WingSchool'],
  ['spa', translations('islands.fantasy.game.spa'), 'brush', 'ScaleSpa'],
  ['forge', translations('islands.fantasy.game.forge'), 'anvil', 'GemForge'],
  ['ferry', translations('islands.fantasy.game.ferry'), 'ferry', 'TreasureFerry'],
] as const;

const activities = DRAGON_GAMES.map(
  ([kind, name, icon, scene]): ActivityEntry => ({
    id: `g-dragon-${kind}`,
    name,
    icon: `fantasy-${icon}`,
    load: async () => (await import('./dragons'))[scene],
  }),
);

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-dragons',
    name: translations('islands.packs.fantasy.index.b641ac580498'),
    activities,
    buildMap: dragonMap,
  },
];
