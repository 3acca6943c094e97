// The two floating islands and their twelve games.

import { translations as text } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { skyIslandMap } from './map';

/** In station order: id, name, how its model on the map moves, the scene's class and folder, and the icon. */
export const SKY_GAMES = [
  ['g-cloud-weather', text('islands.sky.game.g-cloud-weather'), 'cloud', 'WeatherKitchen', 'weather'],
  ['g-cloud-sculpt', text('islands.sky.game.g-cloud-sculpt'), 'cloud', 'CloudSculptures', 'sculpt'],
  ['g-cloud-balloon', text('islands.sky.game.g-cloud-balloon'), 'balloon', 'BalloonPost', 'balloon'],
  ['g-cloud-bridges', text('islands.sky.game.g-cloud-bridges'), 'bridge', 'RainbowBridges', 'bridge'],
  ['g-cloud-kites', text('islands.sky.game.g-cloud-kites'), 'kite', 'KiteMeadow', 'kite'],
  ['g-cloud-orchestra', text('islands.sky.game.g-cloud-orchestra'), 'pipe', 'WindOrchestra', 'orchestra'],
  ['g-cotton-spinner', text('islands.sky.game.g-cotton-spinner'), 'spinner', 'SugarSpinner', 'spinner'],
  ['g-cotton-vines', text('islands.sky.game.g-cotton-vines'), 'vine', 'CandyVines', 'vines'],
  ['g-cotton-build', text('islands.sky.game.g-cotton-build'), 'house', 'BiscuitBuilders', 'house'],
  ['g-cotton-groom', text('islands.sky.game.g-cotton-groom'), 'animal', 'FluffyFriends', 'friend'],
  ['g-cotton-carousel', text('islands.sky.game.g-cotton-carousel'), 'carousel', 'CarouselSongs', 'carousel'],
  ['g-cotton-train', text('islands.sky.game.g-cotton-train'), 'train', 'SweetExpress', 'train'],
] as const;

/** A game belongs to the island that its id begins with. */
const gamesOf = (land: 'g-cloud-' | 'g-cotton-') =>
  SKY_GAMES.flatMap(([id, name, hero, scene, icon]) =>
    id.startsWith(land) ? { id, name, hero, scene, icon: `sky-${icon}` } : [],
  );

const skyActivities = (games: ReturnType<typeof gamesOf>) =>
  games.map(
    ({ id, name, icon, scene }): ActivityEntry => ({
      id,
      name,
      icon,
      load: async () => (await import('./scenes')).skyScene(scene),
    }),
  );

const cloudCity = gamesOf('g-cloud-');
const cottonSky = gamesOf('g-cotton-');

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-cloud-city',
    name: text('islands.packs.sky.index.a32d6d55581e'),
    floating: true,
    activities: skyActivities(cloudCity),
    buildMap: context => skyIslandMap(context, cloudCity, false),
  },
  {
    id: 'isle-cotton-sky',
    name: text('islands.packs.sky.index.2324d55406c9'),
    floating: true,
    activities: skyActivities(cottonSky),
    buildMap: context => skyIslandMap(context, cottonSky, true),
  },
];
