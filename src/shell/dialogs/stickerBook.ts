// Stands in until the real one lands.
export const openStickerBook = (_?: unknown) => {};
