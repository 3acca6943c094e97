// Stands in until the real one lands.
export const openRewardDialog = (_?: unknown) => {};
