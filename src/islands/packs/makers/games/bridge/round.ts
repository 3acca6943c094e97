// How high the piers are to be.

export const BRIDGE_HEIGHTS = [1, 2, 1] as const;
