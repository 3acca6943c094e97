// How many turns of its crank each post needs.

export const BRIDGE_HEIGHTS = [1, 2, 1] as const;
