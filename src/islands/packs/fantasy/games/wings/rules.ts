// The rules of the wing school: the glider gets its wings and its tail, is launched, flies through three gates and lands.

import { along, type DragonPhase, inAnyOrder, inPhases, nextPhase, wants } from '../../rules/phases';

export const SCHOOL = { mount: 0, launch: 1, fly: 2, land: 3 } as const;

/** The glider's parts, in the order of their numbers. */
export const PARTS = ['wing-0', 'wing-1', 'tail'] as const;

const tapped = wants({ to: 'glider' });
const flight = along('glider', 'gate');

/** A tap launches the glider. Who flies it right through the first gate has launched it, too. */
const launch: DragonPhase = {
  next: tapped.next,
  step: (state, move) => tapped.step(state, move) ?? flight.step(nextPhase(state), move),
};

export const rules = inPhases([
  inAnyOrder('used', part => ({ bring: PARTS[part], to: `mount-${PARTS[part]}` })),
  launch,
  flight,
  wants({ bring: 'glider', to: 'landing' }),
]);
