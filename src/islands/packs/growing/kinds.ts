// The list of the orchard games. Each has a folder of its name in games/, and its texts in content.ts.

/** In station order. */
export const ORCHARD_KINDS = ['harvest', 'streams', 'pollinate', 'cider', 'nursery', 'market'] as const;
export type OrchardKind = (typeof ORCHARD_KINDS)[number];
