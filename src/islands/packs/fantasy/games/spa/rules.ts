// The rules of the scale spa: three patches of mud are brushed off, two splashes rinse the dragon, a towel dries it, and
// three scales find their places.

import { type DragonPhase, inAnyOrder, inPhases, place, wants } from '../../rules/phases';

export const SPA = { brush: 0, rinse: 1, dry: 2, mend: 3, mended: 4 } as const;

const brush = inAnyOrder('used', patch => ({ bring: 'brush', to: `mud-${patch}` }));

const scrub: DragonPhase = {
  ...brush,
  step(state, move) {
    const after = brush.step(state, move);
    // The scales come later, and are counted anew.
    return after && after.phase > SPA.brush ? { ...after, used: [] } : after;
  },
};

export const rules = inPhases(
  [
    scrub,
    wants({ bring: 'water', to: 'dragon' }, 2),
    wants({ bring: 'towel', to: 'dragon' }),
    place('scale'),
  ],
  SPA.mended,
);
