// The wildlife activities as data.

import type { ActivityId } from '../../../core/activityIds';
import { type TextMap, translations } from '../../../i18n';

export type Species = 'toucan' | 'parrot' | 'elephant' | 'monkey' | 'butterfly';
export type Motif = 'table' | 'pool' | 'bridge' | 'flower' | 'perches' | 'raft';
export type Biome = keyof typeof BIOME_NAMES;

export interface WildlifeConfig {
  id: ActivityId;
  name: TextMap;
  biome: Biome;
  /** Who waits at the station on the map, and what it waits at. */
  animal: Species;
  motif: Motif;
  icon: string;
  /** The second is the waiting animal's. */
  colors: readonly [number, number, number];
}

export const BIOME_COLORS = { jungle: [0xe4a546, 0xe27665, 0x4d9a87] } as const;
export const BIOME_PALETTES = { jungle: { plant: 0x327b50, water: 0x348e9e } } as const;
export const BIOME_NAMES = { jungle: translations('islands.packs.wildlife.config.17d0d60b9776') };

export const WILDLIFE_CONFIGS: readonly WildlifeConfig[] = [
  wildlifeConfig(
    'jungle',
    'picnic',
    translations('islands.packs.wildlife.config.681e899f532b'),
    'toucan',
    'table',
    'toucan',
  ),
  wildlifeConfig(
    'jungle',
    'spa',
    translations('islands.packs.wildlife.config.f3c68bf8f7a4'),
    'elephant',
    'pool',
    'elephant',
  ),
  wildlifeConfig(
    'jungle',
    'bridges',
    translations('islands.packs.wildlife.config.f637016d0288'),
    'monkey',
    'bridge',
    'bridge',
  ),
  wildlifeConfig(
    'jungle',
    'nursery',
    translations('islands.packs.wildlife.config.19738e6fe912'),
    'butterfly',
    'flower',
    'orchid',
  ),
  wildlifeConfig(
    'jungle',
    'choir',
    translations('islands.packs.wildlife.config.f726913fee26'),
    'parrot',
    'perches',
    'parrot',
  ),
  wildlifeConfig(
    'jungle',
    'ferry',
    translations('islands.packs.wildlife.config.dbf410a2d92d'),
    'monkey',
    'raft',
    'raft',
  ),
];

function wildlifeConfig(
  biome: Biome,
  place: string,
  name: TextMap,
  animal: Species,
  motif: Motif,
  iconSuffix: string,
): WildlifeConfig {
  const icon = `wildlife-${iconSuffix}`;
  return { id: `g-${biome}-${place}`, name, biome, animal, motif, icon, colors: BIOME_COLORS[biome] };
}
