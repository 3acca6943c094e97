// The garden that the child has grown, kept on the device.

import { readArrangement, validateArrangement, writeArrangement } from '../../creations';
import { newOrchidState, type OrchidState, POTS } from './rules';

/** The saved garden, as it was after its last bloom had been picked. */
export function restoreOrchids(): OrchidState | null {
  const saved = readArrangement('nursery', POTS.length);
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

export const saveOrchids = ({ round, plants: order, done }: OrchidState) =>
  done && writeArrangement('nursery', validateArrangement({ version: 1, round, order }, POTS.length));
