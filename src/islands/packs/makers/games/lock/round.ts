// What the lock asks for.

/** The gate behind the boat, the pump three times, the gate ahead, the boat. */
export const LOCK_ORDER = [0, 1, 1, 1, 2, 3] as const;
