// The garden that the child has grown, kept on the device.

import { SavedArrangement } from '../../creations';
import { newOrchidState, type OrchidState, POTS } from './rules';

const garden = new SavedArrangement('quillmere-jungle-orchids-v1', POTS.length);

/** As it was when its last bloom had been picked. */
export function restoreOrchids(): OrchidState | null {
  const saved = garden.load();
  if (!saved) return null;
  const [all, whole] = [POTS.map(() => true), POTS.map(() => 1)];
  return {
    ...newOrchidState(saved.round),
    plants: saved.order,
    stock: POTS.map(() => false),
    shade: all,
    moisture: whole,
    pollinated: all,
    growth: whole,
    harvested: all,
    done: true,
  };
}

export const saveOrchids = ({ round, plants, done }: OrchidState) => done && garden.save(round, plants);

export const forgetOrchids = () => garden.forget();
