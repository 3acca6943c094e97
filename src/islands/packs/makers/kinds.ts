// The names of the makers' games. Each has a folder of that name in games/, and its texts in content.ts.

/** In the order of the islands and their stations; each island has six. */
export const MAKER_KINDS = [
  'boat',
  'gears',
  'lock',
  'cargo',
  'lighthouse',
  'bridge',
  'loom',
  'pottery',
  'print',
  'dye',
  'mosaic',
  'musicbox',
  'train',
  'blocks',
  'puzzle',
  'robot',
  'marble',
  'kite',
] as const;
export type MakerKind = (typeof MAKER_KINDS)[number];
