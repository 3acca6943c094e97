// The harbour of the treasure ferry: a canal between two quays.

import { steps } from '../../../../../activities/guests/steps';
import { SIDES } from '../../../../../world/kit/shapes';
import type { DragonPlace } from '../../dragonPlace';
import { BANK } from '../../scenery/land';
import { spots } from '../../scenery/spots';
import { type DragonView, FAR_VIEWS } from '../../views';
import { harbourValley, harbourWork } from './harbour';

/** The buttons stand on the dock. */
const TALL: DragonView = {
  ...FAR_VIEWS.tall,
  again: [2.5, 0.6, 5.3],
  there: { position: [0.85, 6.6, 5.6], target: [0.85, 3.8, -12], again: [1.35, 0.1, -6.2], button: 0.65 },
};

const WIDE_END: DragonView['there'] = {
  position: [0.6, 5, 1.3],
  target: [0.6, 1.4, -12.5],
  again: [1.8, 0.1, -6.3],
  button: 0.68,
};

export const place: DragonPlace = {
  views: {
    wide: {
      position: [0, 5.6, 12],
      target: [0, 0.7, -4],
      fov: 42,
      again: [4.1, BANK, 3.6],
      button: 0.58,
      there: WIDE_END,
    },
    large: {
      ...FAR_VIEWS.large,
      again: TALL.again,
      there: { ...WIDE_END, position: [0.6, 4.7, 0.2], again: [1.6, 0.1, -6.35] },
    },
    middle: {
      ...TALL,
      fov: 43,
      there: { position: [0.8, 6.6, 5.9], target: [0.8, 2.9, -12.5], again: [1.7, 0.1, -6.3], button: 0.65 },
    },
    narrow: TALL,
  },
  work: harbourWork,
  valley: harbourValley,
  castle: -7,
  colours: { soil: 0x91a57c },
  canal: true,
  visitors: ['crab', 'mole'],
  crabs: () =>
    SIDES.flatMap(side =>
      spots(
        'crab',
        steps(3.4, 6, 0.65).map(x => side * x),
        steps(-14, 8, 0.9),
        BANK,
        () => [0, 0, side],
      ),
    ),
};
