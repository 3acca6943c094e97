// The six dragon games, in the order of their stations.

import { translations } from '../../../i18n';

/** The kind, which is also the game's folder in games/; the name; and the icon's name after "fantasy-". */
export const DRAGON_GAMES = [
  ['egg', translations('islands.fantasy.game.egg'), 'egg'],
  ['bakery', translations('islands.fantasy.game.bakery'), 'bread'],
  ['wings', translations('islands.fantasy.game.wings'), 'wing'],
  ['spa', translations('islands.fantasy.game.spa'), 'brush'],
  ['forge', translations('islands.fantasy.game.forge'), 'anvil'],
  ['ferry', translations('islands.fantasy.game.ferry'), 'ferry'],
] as const;

export type DragonGameKind = (typeof DRAGON_GAMES)[number][0];
