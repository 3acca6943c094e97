// The names of the makers' games. Each has a folder of that name in games/, and its texts in content.ts.

/** The games of each island, in the order of their stations. */
export const MAKER_ISLANDS = [
  ['boat', 'gears', 'lock', 'cargo', 'lighthouse', 'bridge'],
  ['loom', 'pottery', 'print', 'dye', 'mosaic', 'musicbox'],
  ['train', 'blocks', 'puzzle', 'robot', 'marble', 'kite'],
] as const;
export type MakerKind = (typeof MAKER_ISLANDS)[number][number];

export const MAKER_KINDS: readonly MakerKind[] = MAKER_ISLANDS.flat();
