// The gorge that the bridges lead over: the four islets in it, and the place of everything that waits on its edge.

import type { SkyPlace, Spot } from '../../skyPlace';
import { type Screen, USUAL_VIEWS } from '../../views';
import { arrowPlace, gorge } from './gorge';

export const place: SkyPlace = {
  setting: 'city',
  gap: true,
  views: {
    ...USUAL_VIEWS,
    // The low camera over the bridges would not see the stars at their usual height.
    compact: {
      camera: { fov: 49, position: [0, 7.6, 9], target: [0, 0.8, -1], shadowSpan: 25, far: 160 },
      stars: [0, 3, -9],
      again: [5, 0.33, 3],
    },
  },
  furnish: gorge,
};

const GAP = { shortest: 1, step: 0.39, islet: 1.12 };
const SIZE = { bridge: 1.3, ring: 1.28 };

/** Places the four islets in a row, with gaps as long as the bridges that fit them. */
export function bridgeLayout(gaps: readonly number[]) {
  const lengths = gaps.map(kind => GAP.shortest + GAP.step * kind);
  const span = lengths.reduce((sum, length) => sum + length + GAP.islet, 0);
  const centres = [-span / 2];
  for (const length of lengths) centres.push(centres[centres.length - 1] + GAP.islet + length);
  const joins = lengths.map((_, i) => (centres[i] + centres[i + 1]) / 2);
  return { centres, lengths, joins };
}

/** How much a ring is stretched to lie around a gap of this length. */
export const stretched = (length: number): number => length / SIZE.ring;

export const isletSpot = (centre: number): Spot => ({ stands: [centre, 0.01, -2], size: 0.8 });
export const gapSpot = (join: number): Spot => ({ stands: [join, 0.65, -2], size: SIZE.bridge });
/** The place and the scale of the pin on a finished bridge, in the bridge's own space. */
export const PIN = [[0, 0.32, 0.385], 0.385] as const;
export const friendSpot = (centre: number): Spot => ({ stands: [centre, 0.85, -2], size: 0.7 });

/** The bridges wait in a row on the rug. */
export const bridgeSpot = (kind: number, { compact }: Screen): Spot => ({
  stands: [3 * (kind - 1), 0.21, compact ? 2.1 : 4.7],
  size: SIZE.bridge,
});

export const arrowSpot = (screen: Screen): Spot => ({ stands: arrowPlace(screen), size: 1.8 });
