// The jungle's activities as data. The data of two lands that no island shows yet is in valleyAndBay/.

import type { ActivityId } from '../../../core/activityIds';
import { type TextMap, translations } from '../../../i18n';

export type Species = 'toucan' | 'parrot' | 'elephant' | 'monkey' | 'butterfly';
export type Motif = 'table' | 'pool' | 'bridge' | 'flower' | 'perches' | 'raft';
export type Biome = keyof typeof BIOME_NAMES;
type BiomeColors = readonly [number, number, number];

/** An activity of the wildlife pack. Each biome has its own kinds of animals and motifs. */
export interface WildlifeConfig<B extends string = Biome, S = Species, M = Motif> {
  id: ActivityId;
  name: TextMap;
  biome: B;
  /** The animal that waits at the station on the map, and the scenery beside which it waits. */
  animal: S;
  motif: M;
  icon: string;
  /** The first is the colour of a boat's sail, the second that of the waiting animal. */
  colors: BiomeColors;
}

export type Row<S, M> = readonly [place: string, name: TextMap, animal: S, motif: M, iconSuffix: string];

export const BIOME_COLORS = { jungle: [0xe4a546, 0xe27665, 0x4d9a87] } as const;
export const BIOME_PALETTES = { jungle: { plant: 0x327b50, water: 0x348e9e } } as const;
export const BIOME_NAMES = { jungle: translations('islands.packs.wildlife.config.17d0d60b9776') };

/** A place on the map for each row. */
type Spots<Rows extends readonly unknown[]> = { readonly [N in keyof Rows]: readonly [x: number, z: number] };

/** Where each station stands on the map, in the order of the configurations. */
export const BIOME_STATION_SPOTS = {
  jungle: [
    [-3.25, -2.5],
    [0.1, -3.45],
    [3.25, -2],
    [-3.1, 1.4],
    [0.05, 2.6],
    [3.2, 1.55],
  ] satisfies Spots<typeof JUNGLE>,
} as const;

const JUNGLE = [
  ['picnic', translations('islands.packs.wildlife.config.681e899f532b'), 'toucan', 'table', 'toucan'],
  ['spa', translations('islands.packs.wildlife.config.f3c68bf8f7a4'), 'elephant', 'pool', 'elephant'],
  ['bridges', translations('islands.packs.wildlife.config.f637016d0288'), 'monkey', 'bridge', 'bridge'],
  ['nursery', translations('islands.packs.wildlife.config.19738e6fe912'), 'butterfly', 'flower', 'orchid'],
  ['choir', translations('islands.packs.wildlife.config.f726913fee26'), 'parrot', 'perches', 'parrot'],
  ['ferry', translations('islands.packs.wildlife.config.dbf410a2d92d'), 'monkey', 'raft', 'raft'],
] as const satisfies readonly Row<Species, Motif>[];

export type JungleId = `g-jungle-${(typeof JUNGLE)[number][0]}`;

export const WILDLIFE_CONFIGS: readonly WildlifeConfig[] = JUNGLE.map((row: Row<Species, Motif>) =>
  wildlifeConfig('jungle', BIOME_COLORS.jungle, ...row),
);

export function wildlifeConfig<B extends string, S, M>(
  biome: B,
  colors: BiomeColors,
  ...[place, name, animal, motif, iconSuffix]: Row<S, M>
): WildlifeConfig<B, S, M> {
  return { id: `g-${biome}-${place}`, name, biome, animal, motif, icon: `wildlife-${iconSuffix}`, colors };
}
