// The rules of the wing school: the glider gets its wings and its tail, is launched, flies through three gates and lands.

import { along, inAnyOrder, inPhases, wants } from '../../rules/phases';

export const SCHOOL = { mount: 0, launch: 1, fly: 2, land: 3 } as const;

/** The glider's parts, in the order of their numbers. */
export const PARTS = ['wing-0', 'wing-1', 'tail'] as const;

export const rules = inPhases([
  inAnyOrder('used', part => ({ bring: PARTS[part], to: `mount-${PARTS[part]}` })),
  wants({ to: 'glider' }),
  along('glider', 'gate'),
  wants({ bring: 'glider', to: 'landing' }),
]);
