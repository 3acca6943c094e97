// The three islands of the makers, six games each.

import { translations } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { clockworkMap } from './clockworkMap';
import { MAKER_GAME_NAMES, MAKER_KINDS, type MakerKind } from './content';
import { studioTownMap } from './studioTownMap';

const makerActivities = (kinds: readonly MakerKind[]) =>
  kinds.map(
    (kind): ActivityEntry => ({
      id: `g-${kind}`,
      name: MAKER_GAME_NAMES[kind],
      icon: `maker-${kind}`,
      load: async () => (await import('./scenes')).makerScene(kind),
    }),
  );

const HARBOUR = MAKER_KINDS.slice(0, 6);
const STUDIOS = MAKER_KINDS.slice(6, 12);
const TOYS = MAKER_KINDS.slice(12);

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-clockwork',
    name: translations('islands.packs.makers.index.37d778ce5c4e'),
    activities: makerActivities(HARBOUR),
    buildMap: context => clockworkMap(context, HARBOUR),
  },
  {
    id: 'isle-rainbow',
    name: translations('islands.packs.makers.index.cbfcc2ca7348'),
    activities: makerActivities(STUDIOS),
    buildMap: context => studioTownMap(context, STUDIOS, false),
  },
  {
    id: 'isle-toys',
    name: translations('islands.packs.makers.index.3b419b17fc1d'),
    activities: makerActivities(TOYS),
    buildMap: context => studioTownMap(context, TOYS, true),
  },
];
