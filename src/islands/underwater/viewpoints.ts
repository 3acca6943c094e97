// From where each reef game is seen, and where its visitors may come.

import { Vector3 } from 'three';
import type { PerspectiveView } from '../../activities/ActivityStage';
import type { VisitorSpot } from '../../activities/visitors/controller';
import { steps } from '../../activities/visitors/steps';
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

/** Between, before and behind the things of the games: each view leaves other places free. */
const FLOOR = { x: steps(-6, 6, 0.75), z: steps(-8, 7, 0.75) };
const WATER = { x: steps(-10, 10, 2), y: steps(1.2, 5.4, 0.6), z: steps(-8, 2, 2) };
const FISH_SCALE = 1.3;

export function underwaterVisitorSpots(kind: ReefKind): VisitorSpot[] {
  const crabs = FLOOR.x.flatMap((x, column) =>
    FLOOR.z.map((z, row): VisitorSpot => {
      const along = (column + row) % 2 ? new Vector3(1, 0, 0) : new Vector3(0, 0, 1);
      return { kind: 'crab', at: new Vector3(x, 0, z), along, scale: CRAB_SCALE[kind] };
    }),
  );
  const fish = WATER.x.flatMap(x =>
    WATER.y.flatMap(y =>
      WATER.z.map((z): VisitorSpot => {
        const along = new Vector3(x < 0 ? 1 : -1, 0, 0);
        return { kind: 'puffer', at: new Vector3(x, y, z), along, scale: FISH_SCALE };
      }),
    ),
  );
  return [...crabs, ...fish];
}
