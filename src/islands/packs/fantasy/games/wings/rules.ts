// The rules of the wing school: the glider gets its wings and its tail, is launched, flies through three gates and lands.

import { along, inAnyOrder, inPhases, wants } from '../../rules/phases';

export const SCHOOL = { mount: 0, launch: 1, fly: 2, land: 3 } as const;

const TAIL = 2;

export const rules = inPhases([
  inAnyOrder('used', part =>
    part === TAIL
      ? { bring: 'tail', to: 'mount-tail' }
      : { bring: 'wing', number: part, to: 'mount-wing', at: part },
  ),
  wants({ to: 'glider' }),
  along('glider', 'gate'),
  wants({ bring: 'glider', to: 'landing' }),
]);
