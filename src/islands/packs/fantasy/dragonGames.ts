// The six dragon games, in the order of their stations.

import { translations } from '../../../i18n';

/** Kind, name, the icon's second half, and the scene's class. */
export const DRAGON_GAMES = [
  ['egg', translations('islands.fantasy.game.egg'), 'egg', 'EggHearth'],
  ['bakery', translations('islands.fantasy.game.bakery'), 'bread', 'EmberBakery'],
  ['wings', translations('islands.fantasy.game.wings'), 'wing', 'WingSchool'],
  ['spa', translations('islands.fantasy.game.spa'), 'brush', 'ScaleSpa'],
  ['forge', translations('islands.fantasy.game.forge'), 'anvil', 'GemForge'],
  ['ferry', translations('islands.fantasy.game.ferry'), 'ferry', 'TreasureFerry'],
] as const;

export type DragonKind = (typeof DRAGON_GAMES)[number][0];
