// The wildlife activities as data.

import type { ActivityId } from '../../../core/activityIds';
import { type TextMap, translations } from '../../../i18n';

export interface WildlifeConfig {
  id: ActivityId;
  name: TextMap;
  icon: string;
  /** Who waits at the station on the map, and what it waits at. */
  animal: Species;
  motif: Motif;
}

export type Species = 'toucan' | 'parrot' | 'elephant' | 'monkey' | 'butterfly';
export type Motif = 'table' | 'pool' | 'bridge' | 'flower' | 'perches' | 'raft';

export const JUNGLE_COLORS = { animal: 0xe27665, plant: 0x327b50, water: 0x348e9e } as const;

export const BIOME_NAMES = { jungle: translations('islands.packs.wildlife.config.17d0d60b9776') };

export const WILDLIFE_CONFIGS: readonly WildlifeConfig[] = [
  {
    id: 'g-jungle-picnic',
    name: translations('islands.packs.wildlife.config.681e899f532b'),
    icon: 'wildlife-toucan',
    animal: 'toucan',
    motif: 'table',
  },
  {
    id: 'g-jungle-spa',
    name: translations('islands.packs.wildlife.config.f3c68bf8f7a4'),
    icon: 'wildlife-elephant',
    animal: 'elephant',
    motif: 'pool',
  },
  {
    id: 'g-jungle-bridges',
    name: translations('islands.packs.wildlife.config.f637016d0288'),
    icon: 'wildlife-bridge',
    animal: 'monkey',
    motif: 'bridge',
  },
  {
    id: 'g-jungle-nursery',
    name: translations('islands.packs.wildlife.config.19738e6fe912'),
    icon: 'wildlife-orchid',
    animal: 'butterfly',
    motif: 'flower',
  },
  {
    id: 'g-jungle-choir',
    name: translations('islands.packs.wildlife.config.f726913fee26'),
    icon: 'wildlife-parrot',
    animal: 'parrot',
    motif: 'perches',
  },
  {
    id: 'g-jungle-ferry',
    name: translations('islands.packs.wildlife.config.dbf410a2d92d'),
    icon: 'wildlife-raft',
    animal: 'monkey',
    motif: 'raft',
  },
];
