// The three islands of the makers, six games each.

import { translations } from '../../../i18n';
import type { IslandMapContext } from '../../../world/types';
import type { ActivityEntry, PackIsland } from '../../types';
import { MAKER_GAME_NAMES } from './content';
import { MAKER_ISLAND_KINDS, type MakerKind } from './kinds';
import { clockworkMap } from './map/clockworkMap';
import { studioTownMap } from './map/studioTownMap';

const makerActivities = (kinds: readonly MakerKind[]) =>
  kinds.map(
    (kind): ActivityEntry => ({
      id: `g-${kind}`,
      name: MAKER_GAME_NAMES[kind],
      icon: `maker-${kind}`,
      load: async () => (await import('./scenes')).makerScene(kind),
    }),
  );

function makerIslandMap(context: IslandMapContext, kinds: readonly MakerKind[], island: number): void {
  if (island === 0) clockworkMap(context, kinds);
  else studioTownMap(context, kinds, island === 2);
}

const makerIsland = (id: PackIsland['id'], name: PackIsland['name'], island: number): PackIsland => {
  const kinds = MAKER_ISLAND_KINDS[island];
  return {
    id,
    name,
    activities: makerActivities(kinds),
    buildMap: context => makerIslandMap(context, kinds, island),
  };
};

export const islands: readonly PackIsland[] = [
  makerIsland('isle-clockwork', translations('islands.packs.makers.index.37d778ce5c4e'), 0),
  makerIsland('isle-rainbow', translations('islands.packs.makers.index.cbfcc2ca7348'), 1),
  makerIsland('isle-toys', translations('islands.packs.makers.index.3b419b17fc1d'), 2),
];
