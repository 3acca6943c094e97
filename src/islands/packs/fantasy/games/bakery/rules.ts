// The rules of the ember bakery: the dough is kneaded, stamped with the sign of the round, baked over a fire that wants
// air, and served.

import { inPhases, wants } from '../../rules/phases';

export const BAKERY = { knead: 0, stamp: 1, load: 2, heat: 3, serve: 4 } as const;

export const wantedStamp = (round: number): number => round % 3;

export const rules = inPhases([
  wants({ to: 'dough' }, 3),
  wants(({ round }) => ({ bring: `stamp-${wantedStamp(round)}`, to: 'dough' })),
  wants({ bring: 'dough', to: 'oven' }),
  wants({ to: 'bellows' }, 3),
  wants({ bring: 'dough', to: 'plate' }),
]);
