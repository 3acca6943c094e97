// The family's table: each game has a folder of its name in games/, and its texts in content.ts.

/** In the order of the islands and their stations, six to an island. */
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
