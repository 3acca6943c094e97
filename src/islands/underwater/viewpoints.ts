// From where each reef game is seen, and where its visitors may come.

import { Vector3 } from 'three';
import type { PerspectiveView } from '../../activities/ActivityStage';
import type { VisitorSpot } from '../../activities/visitors/controller';
import type { Point } from '../../world/kit/drawn';

export type ReefKind = 'orchestra' | 'pearls' | 'tides' | 'coral';

const VIEWS: Readonly<Record<ReefKind, { wide: Point; tall: Point; target: Point }>> = {
  orchestra: { wide: [0, 4.8, 11.8], tall: [0, 6, 16], target: [0, 1, -1] },
  pearls: { wide: [0, 5.7, 10.5], tall: [0, 8.1, 18], target: [0, 1.5, 0] },
  tides: { wide: [0, 9, 16], tall: [0, 12.5, 24], target: [0, 0.1, -0.8] },
  coral: { wide: [0, 5.8, 12], tall: [0, 8.9, 19], target: [0, 0.8, -1.5] },
};
const CRAB_SCALE: Readonly<Record<ReefKind, number>> = { orchestra: 1, pearls: 1, tides: 1.15, coral: 0.9 };

export function underwaterCameraView(kind: ReefKind, W: number, H: number): PerspectiveView {
  const { wide, tall, target } = VIEWS[kind];
  return { position: W / H < 1 ? tall : wide, target, fov: 48, shadowSpan: 22 };
}

export function underwaterVisitorSpots(kind: ReefKind): VisitorSpot[] {
  const spots: VisitorSpot[] = [];
  const across = (way: boolean) => new Vector3(way ? 1 : -1, 0, 0);
  for (let column = -6; column <= 6; column++) {
    for (let row = 0; row <= 12; row++) {
      const [x, z] = [0.75 * column, -2 + 0.75 * row];
      const along = across(Math.round(x / 0.75 + z / 0.75) % 2 !== 0);
      spots.push({ kind: 'crab', at: new Vector3(x, 0, z), along, scale: CRAB_SCALE[kind] });
    }
  }
  for (const x of [-6.5, -5, -3.5, -2, 0, 2, 3.5, 5, 6.5]) {
    for (const y of [2, 2.8, 3.6, 4.4, 5.2]) {
      for (const z of [-2.5, -4, -5.5, -7]) {
        const along = across(x < 0 || (x === 0 && y > 4));
        spots.push({ kind: 'puffer', at: new Vector3(x, y, z), along, scale: kind === 'tides' ? 1.6 : 1.3 });
      }
    }
  }
  return spots;
}
