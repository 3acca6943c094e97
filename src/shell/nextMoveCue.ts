// Stands in until the real one lands.
export const nextMoveCue = { reset() {} };
