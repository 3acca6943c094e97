// The phases of printing.

export const PRINT = { set: 0, ink: 1, press: 2, frame: 3 } as const;
