// The rules of the egg hearth: three stones find their places, three vents warm the nest, the egg hatches, and the baby
// is fed.

import { inAnyOrder, inPhases, place, wants } from '../../rules/phases';

export const HEARTH = { build: 0, warm: 1, hatch: 2, feed: 3 } as const;

export const rules = inPhases([
  place('stone'),
  inAnyOrder('turned', vent => ({ to: `vent-${vent}` })),
  wants({ to: 'egg' }, 3),
  wants({ bring: 'food', to: 'baby' }),
]);
