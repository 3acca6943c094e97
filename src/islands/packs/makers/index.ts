// The three islands of the makers, six games each.

import { translations } from '../../../i18n';
import { standInMap } from '../../standInMap';
import type { ActivityEntry, PackIsland } from '../../types';
import { MAKER_GAME_NAMES, MAKER_KINDS, type MakerKind } from './content';

const makerActivities = (kinds: readonly MakerKind[]) =>
  kinds.map(
    (kind): ActivityEntry => ({
      id: `g-${kind}`,
      name: MAKER_GAME_NAMES[kind],
      icon: `maker-${kind}`,
      load: async () => (await import('./scenes')).makerScene(kind),
    }),
  );

const clockwork = makerActivities(MAKER_KINDS.slice(0, 6));
const rainbow = makerActivities(MAKER_KINDS.slice(6, 12));
const toys = makerActivities(MAKER_KINDS.slice(12));

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-clockwork',
    name: translations('islands.packs.makers.index.37d778ce5c4e'),
    activities: clockwork,
    buildMap: standInMap(clockwork, 0xa9cfb4),
  },
  {
    id: 'isle-rainbow',
    name: translations('islands.packs.makers.index.cbfcc2ca7348'),
    activities: rainbow,
    buildMap: standInMap(rainbow, 0xe9c6d3),
  },
  {
    id: 'isle-toys',
    name: translations('islands.packs.makers.index.3b419b17fc1d'),
    activities: toys,
    buildMap: standInMap(toys, 0xf0d694),
  },
];
