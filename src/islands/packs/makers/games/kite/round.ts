// The phases of making and flying a kite.

export const KITE = { frame: 0, paint: 1, tie: 2, launch: 3, steer: 4 } as const;
