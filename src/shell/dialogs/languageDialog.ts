// Stands in until the real one lands.
export const openLanguageDialog = (_?: unknown) => {};
