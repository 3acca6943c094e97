// The choir that the child has seated, kept on the device.

import { SavedArrangement } from '../../creations';
import { type ChoirState, isSettled, LAST_LESSON, newChoirState, PARROTS } from './rules';

const kept = new SavedArrangement('quillmere-jungle-choir-v1', PARROTS.length);

/** In free play. */
export function restoreChoir(): ChoirState | null {
  const saved = kept.load();
  return saved && { ...newChoirState(saved.round), lesson: LAST_LESSON, phase: 'free', perches: saved.order };
}

export const saveChoir = (choir: ChoirState) => isSettled(choir) && kept.save(choir.round, choir.perches);

export const forgetChoir = () => kept.forget();
