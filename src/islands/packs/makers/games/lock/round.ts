// In which order the lock is worked.

/** The gate behind the boat, the pump three times, the gate ahead, and the boat. */
export const LOCK_ORDER = [0, 1, 1, 1, 2, 3] as const;
