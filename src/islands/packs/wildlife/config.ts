// The wildlife activities as data.

import type { ActivityId } from '../../../core/activityIds';
import { type TextMap, translations } from '../../../i18n';

export interface WildlifeConfig {
  id: ActivityId;
  name: TextMap;
  icon: string;
}

export const BIOME_NAMES = { jungle: translations('islands.packs.wildlife.config.17d0d60b9776') };

export const WILDLIFE_CONFIGS: readonly WildlifeConfig[] = [
  {
    id: 'g-jungle-picnic',
    name: translations('islands.packs.wildlife.config.681e899f532b'),
    icon: 'wildlife-toucan',
  },
  {
    id: 'g-jungle-spa',
    name: translations('islands.packs.wildlife.config.f3c68bf8f7a4'),
    icon: 'wildlife-elephant',
  },
  {
    id: 'g-jungle-bridges',
    name: translations('islands.packs.wildlife.config.f637016d0288'),
    icon: 'wildlife-bridge',
  },
  {
    id: 'g-jungle-nursery',
    name: translations('islands.packs.wildlife.config.19738e6fe912'),
    icon: 'wildlife-orchid',
  },
  {
    id: 'g-jungle-choir',
    name: translations('islands.packs.wildlife.config.f726913fee26'),
    icon: 'wildlife-parrot',
  },
  {
    id: 'g-jungle-ferry',
    name: translations('islands.packs.wildlife.config.dbf410a2d92d'),
    icon: 'wildlife-raft',
  },
];
