// The two floating islands and their twelve games.

import { translations } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { skyIslandMap } from './map';

/** In station order: id, name, how its model on the map moves, and the scene's class. */
export const SKY_GAMES = [
  ['g-cloud-weather', translations('islands.sky.game.g-cloud-weather'), 'cloud', 'WeatherKitchen'],
  ['g-cloud-sculpt', translations('islands.sky.game.g-cloud-sculpt'), 'cloud', 'CloudSculptures'],
  ['g-cloud-balloon', translations('islands.sky.game.g-cloud-balloon'), 'balloon', 'BalloonPost'],
  ['g-cloud-bridges', translations('islands.sky.game.g-cloud-bridges'), 'bridge', 'RainbowBridges'],
  ['g-cloud-kites', translations('islands.sky.game.g-cloud-kites'), 'kite', 'KiteMeadow'],
  ['g-cloud-orchestra', translations('islands.sky.game.g-cloud-orchestra'), 'pipe', 'WindOrchestra'],
  ['g-cotton-spinner', translations('islands.sky.game.g-cotton-spinner'), 'spinner', 'SugarSpinner'],
  ['g-cotton-vines', translations('islands.sky.game.g-cotton-vines'), 'vine', 'CandyVines'],
  ['g-cotton-build', translations('islands.sky.game.g-cotton-build'), 'house', 'BiscuitBuilders'],
  ['g-cotton-groom', translations('islands.sky.game.g-cotton-groom'), 'animal', 'FluffyFriends'],
  ['g-cotton-carousel', translations('islands.sky.game.g-cotton-carousel'), 'carousel', 'CarouselSongs'],
  ['g-cotton-train', translations('islands.sky.game.g-cotton-train'), 'train', 'SweetExpress'],
] as const;

/** Row by row with the games. */
const SKY_ICONS = [
  'sky-weather',
  'sky-sculpt',
  'sky-balloon',
  'sky-bridge',
  'sky-kite',
  'sky-orchestra',
  'sky-spinner',
  'sky-vines',
  'sky-house',
  'sky-friend',
  'sky-carousel',
  'sky-train',
];

const skyActivities = (offset: number) =>
  SKY_GAMES.slice(offset, offset + 6).map(
    ([id, name, , scene], row): ActivityEntry => ({
      id,
      name,
      icon: SKY_ICONS[offset + row],
      load: async () => (await import('./scenes'))[scene],
    }),
  );

const stationGames = (offset: number) =>
  SKY_GAMES.slice(offset, offset + 6).map(([id, , hero]) => ({ id, hero }));

const cloudCity = skyActivities(0);
const cottonSky = skyActivities(6);

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-cloud-city',
    name: translations('islands.packs.sky.index.a32d6d55581e'),
    floating: true,
    activities: cloudCity,
    buildMap: context => skyIslandMap(context, stationGames(0), false),
  },
  {
    id: 'isle-cotton-sky',
    name: translations('islands.packs.sky.index.2324d55406c9'),
    floating: true,
    activities: cottonSky,
    buildMap: context => skyIslandMap(context, stationGames(6), true),
  },
];
