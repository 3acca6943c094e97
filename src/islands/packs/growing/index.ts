// Orchard Village and its six games.

import { translations } from '../../../i18n';
import type { ActivityEntry, PackIsland } from '../../types';
import { ORCHARD_GAME_NAMES } from './content';
import { ORCHARD_KINDS } from './kinds';
import { orchardMap } from './map';

const activities = ORCHARD_KINDS.map(
  (kind): ActivityEntry => ({
    id: `g-orchard-${kind}`,
    name: ORCHARD_GAME_NAMES[kind],
    icon: `growing-${kind}`,
    load: async () => (await import('./scenes')).orchardScene(kind),
  }),
);

export const islands: readonly PackIsland[] = [
  {
    id: 'isle-orchard',
    name: translations('islands.packs.growing.index.a87df71954d2'),
    activities,
    buildMap: orchardMap,
  },
];
