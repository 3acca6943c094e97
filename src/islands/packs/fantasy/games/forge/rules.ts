// The rules of the gem forge: three gems find their settings, the crown is heated, hammered shut and cooled, and the
// dragon wears it.

import { inPhases, place, wants } from '../../rules/phases';

export const FORGE = { set: 0, heat: 1, hammer: 2, cool: 3, crown: 4 } as const;

export const rules = inPhases([
  place('gem'),
  wants({ to: 'bellows' }, 3),
  wants({ bring: 'hammer', to: 'crown' }, 2),
  wants({ bring: 'crown', to: 'water' }),
  wants({ bring: 'crown', to: 'dragon' }),
]);
