// Where moles and crabs may come. The visitor picks a spot that is free, in sight and on bare ground, so there are
// many more than it needs.

import { Vector3 } from 'three';
import { steps } from '../../../../activities/guests/steps';
import type { VisitorKind, VisitorSpot } from '../../../../activities/visitors/VisitorController';
import type { Point } from '../../../../world/kit/drawn';

const SIZE: Partial<Record<VisitorKind, number>> = { mole: 1.3, crab: 1.1 };

/** The direction in which a visitor moves at this x. */
type Heading = (x: number) => Point;

export function spots(
  kind: VisitorKind,
  xs: readonly number[],
  zs: readonly number[],
  y = 0,
  heading: Heading = () => [1, 0, 0],
): VisitorSpot[] {
  return xs.flatMap(x =>
    zs.map(z => ({
      kind,
      at: new Vector3(x, y, z),
      along: new Vector3(...heading(x)),
      scale: SIZE[kind] ?? 1,
    })),
  );
}

export const moleSpots = () => spots('mole', steps(-7, 7, 0.9), steps(-8, 11, 0.9));
