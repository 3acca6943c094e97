// The choir that the child has seated, kept on the device.

import { readArrangement, validateArrangement, writeArrangement } from '../../creations';
import { type ChoirState, isSettled, LAST_LESSON, newChoirState, PARROTS } from './rules';

/** The saved choir, ready for free play. */
export function restoreChoir(): ChoirState | null {
  const saved = readArrangement('choir', PARROTS.length);
  return saved && { ...newChoirState(saved.round), lesson: LAST_LESSON, phase: 'free', perches: saved.order };
}

export function saveChoir(choir: ChoirState): boolean {
  const { round, perches: order } = choir;
  if (!isSettled(choir)) return false;
  return writeArrangement('choir', validateArrangement({ version: 1, round, order }, PARROTS.length));
}
