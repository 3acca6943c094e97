// The names of the makers' games. Each has a folder of that name in games/, and its texts in content.ts.

/** The games of each island, in the order of their stations. */
export const MAKER_ISLAND_KINDS = [
  ['boat', 'gears', 'lock', 'cargo', 'lighthouse', 'bridge'],
  ['loom', 'pottery', 'print', 'dye', 'mosaic', 'musicbox'],
  ['train', 'blocks', 'puzzle', 'robot', 'marble', 'kite'],
] as const;
export type MakerKind = (typeof MAKER_ISLAND_KINDS)[number][number];

export const MAKER_KINDS: readonly MakerKind[] = MAKER_ISLAND_KINDS.flat();
