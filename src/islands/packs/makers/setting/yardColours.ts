// The toy yard's own colours.

export const YARD_WOOD = 0xb58b60;
export const YARD_CREAM = 0xf1dfb9;
export const SLATE = 0x647c80;
