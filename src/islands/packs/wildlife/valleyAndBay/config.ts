// The activities of Dinosaur Valley and Polar Bay as data, together with the jungle's. No island shows them yet; until
// one does, nothing that a page loads may import this folder.

import { translations } from '../../../../i18n';
import * as jungle from '../config';

/**
 * Describes the activities of the three biomes as plain data and widens the jungle's types to
 * cover the new animals and motifs. The tables by biome start from the jungle's entries and add
 * two more, and the rows of VALLEY and BAY become full configs at the end. The kit reads the
 * palettes and the configs to choose what it builds.
 */
export type Species = jungle.Species | 'penguin' | 'dino' | 'seal' | 'bear';
export type NewMotif = ValleyMotif | BayMotif;
export type ValleyMotif = 'bones' | 'tracks' | 'egg' | 'volcano' | 'crane';
export type BayMotif = 'snowman' | 'ice' | 'lagoon' | 'chimes' | 'boat';
export type Motif = jungle.Motif | NewMotif;
/**
 * Follows from the keys of BIOME_NAMES, so a new biome begins with a name there; the other tables
 * by biome need the same key.
 */
export type Biome = keyof typeof BIOME_NAMES;
export type WildlifeConfig = jungle.WildlifeConfig<Biome, Species, Motif>;

/**
 * The kit gives the first colour to a new motif and the second to the animal.
 */
export const BIOME_COLORS = {
  ...jungle.BIOME_COLORS,
  dinosaurs: [0x78a45f, 0xb480b6, 0xe79d4d],
  polar: [0x70aecb, 0x9c8bbd, 0xe2b34d],
} as const;

export const BIOME_PALETTES = {
  ...jungle.BIOME_PALETTES,
  dinosaurs: { plant: 0x587e4d, water: 0x5f9e9a },
  polar: { plant: 0x9cc4d0, water: 0x438eae },
} as const;

export const BIOME_NAMES = {
  ...jungle.BIOME_NAMES,
  dinosaurs: translations('islands.packs.wildlife.config.db19aaf3ad2d'),
  polar: translations('islands.packs.wildlife.config.fa990663629d'),
};

/**
 * Six places per new biome, as many as VALLEY and BAY have rows.
 */
export const BIOME_STATION_SPOTS = {
  ...jungle.BIOME_STATION_SPOTS,
  dinosaurs: [
    [-3.2, -2.6],
    [0, -3.5],
    [3.2, -2.25],
    [-3.2, 1.3],
    [0, 2.6],
    [3.2, 1.35],
  ],
  polar: [
    [-3.1, -2.5],
    [0, -3.4],
    [3.15, -2],
    [-3.2, 1.5],
    [0, 2.7],
    [3.25, 1.5],
  ],
} as const;

/**
 * The third entry of a row is the animal and the fourth the motif. The order matters, because the
 * row is spread into the arguments of wildlifeConfig.
 */
const VALLEY: readonly jungle.Row<Species, Motif>[] = [
  ['picnic', translations('islands.packs.wildlife.config.45f0d381d5e2'), 'dino', 'table', 'leaves'],
  ['fossils', translations('islands.packs.wildlife.config.bde50f0a6dad'), 'dino', 'bones', 'fossil'],
  ['trail', translations('islands.packs.wildlife.config.bbf2dcdf03a0'), 'dino', 'tracks', 'tracks'],
  ['nursery', translations('islands.packs.wildlife.config.55de485f1e89'), 'dino', 'egg', 'nest'],
  ['music', translations('islands.packs.wildlife.config.b3172b2935c0'), 'dino', 'volcano', 'volcano'],
  ['rescue', translations('islands.packs.wildlife.config.0d868c681044'), 'dino', 'crane', 'crane'],
];

const BAY: readonly jungle.Row<Species, Motif>[] = [
  ['cafe', translations('islands.packs.wildlife.config.252b8e640c05'), 'penguin', 'table', 'fish-tray'],
  ['sculpture', translations('islands.packs.wildlife.config.c4da7ed7cd89'), 'bear', 'snowman', 'snowman'],
  ['crossing', translations('islands.packs.wildlife.config.f2e0224e5bfe'), 'penguin', 'ice', 'ice'],
  ['spa', translations('islands.packs.wildlife.config.4dcadd647011'), 'seal', 'lagoon', 'seal'],
  ['chimes', translations('islands.packs.wildlife.config.d0966146c3ad'), 'penguin', 'chimes', 'chimes'],
  ['ferry', translations('islands.packs.wildlife.config.f86ac3e69118'), 'penguin', 'boat', 'ferry'],
];

/**
 * The jungle's configs come first, then the valley's, then the bay's.
 */
export const WILDLIFE_CONFIGS: readonly WildlifeConfig[] = [
  ...jungle.WILDLIFE_CONFIGS,
  ...VALLEY.map(row => jungle.wildlifeConfig('dinosaurs', BIOME_COLORS.dinosaurs, ...row)),
  ...BAY.map(row => jungle.wildlifeConfig('polar', BIOME_COLORS.polar, ...row)),
];
