// How many blocks each tower needs.

export const CASTLE_HEIGHTS = [2, 3, 2] as const;
