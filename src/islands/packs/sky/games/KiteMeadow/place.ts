// The meadow that the kites are flown from, and the place of everything on it and above it.

import type { Point } from '../../../../../world/kit/drawn';
import type { SkyPlace, Spot } from '../../skyPlace';
import type { LambPlace } from '../../stage/Lamb';
import type { Screen } from '../../views';
import { butterflies } from './butterflies';
import { kiteMeadow } from './meadow';
import type { KiteState } from './rules';

export const place: SkyPlace = {
  setting: 'meadow',
  views: {
    aim: 4,
    again: { wide: [3, 3.3], tall: [1.7, 3.3] },
    near: { fov: 42, aim: 3.1, stars: [-11.5, 8.1, -9] },
  },
  furnish: kiteMeadow,
  life: butterflies,
  fullFront: true,
};

/**
 * Where the rings float, one after another, as parts of the sky: from its left edge, and from its back. The kite waits
 * where the last ring was, so the next one must be well beside it, also when the first follows the fifth.
 */
const RINGS = [
  [0.7, 0.22],
  [0.3, 0.14],
  [0.74, 0.48],
  [0.42, 0.32],
  [0.14, 0.3],
] as const;
const TAKE_OFF = [0.3, 0.55] as const;
/**
 * The sky's width and height; how high the kite and its rings are, and how large. A wide screen shows the whole meadow:
 * there the kite flies low and large, with its middle in the ring.
 */
const SKY = {
  wide: { across: 19, up: 7.5, kite: [4.7, 1.95], ring: [4.7, 1.9] },
  tall: { across: 9, up: 10, kite: [6.6, 1.394], ring: [5.425, 1.445] },
} as const;

const aloft = ([x, z]: readonly [number, number], thing: 'kite' | 'ring', { wide }: Screen): Spot => {
  const { across, up, [thing]: look } = SKY[wide ? 'wide' : 'tall'];
  const [low, size] = look;
  return { at: [(x - 0.5) * across, low + up * (TAKE_OFF[1] - z), -4 - 3 * z], size };
};

export const ringSpot = ({ ring }: KiteState, screen: Screen): Spot =>
  aloft(RINGS[ring % RINGS.length], 'ring', screen);

/** The kite hangs over the spool, and rises with every turn of it. Once it flies, it waits where the last ring was. */
export function kiteSpot({ flying, lift, loops, ring }: KiteState, screen: Screen): Spot {
  const inTheAir = aloft(loops > 0 ? RINGS[(ring - 1) % RINGS.length] : TAKE_OFF, 'kite', screen);
  if (flying) return inTheAir;
  return { ...inTheAir, at: [-1.8, (screen.wide ? 3.7 : 2.6) + 0.25 * lift, 1.5 - 0.45 * lift] };
}

/** The two bows lie on the workbench, one behind the other. */
export const bowSpot = (behind: boolean, { wide }: Screen): Spot => ({
  stands: [wide ? -4.8 : -2.88, 0.7, behind ? 4.7 : 5.5],
  size: 1.15,
});

/** A tied bow's place along the tail and its scale, in the kite's own space. */
export const tiedBow = (n: number, { wide }: Screen): readonly [at: Point, size: number] => [
  [0.16 * Math.sin(0.8 * n), -0.95 - 0.3 * n, 0.06],
  wide ? 0.65 : 0.48,
];

export const SPOOL: Spot = { stands: [0, 0.7, 5.5], size: 1 };

export const gustSpot = ({ wide, compact }: Screen): Spot => ({
  stands: compact ? [1.61, 2.2, -5.53] : [wide ? 1.05 : 0.63, 4.9, -5.53],
  size: 1.02,
});

/** The lamb that watches the kite. */
export const lambPlace: LambPlace = { at: [2.5, 0.13, -0.4], size: 1.25, scarf: 0x6fb7c9 };
