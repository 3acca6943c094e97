// How high the towers are to be.

export const CASTLE_HEIGHTS = [2, 3, 2] as const;
