// Builds the spots where a rabbit or a snail can visit.

import { type Object3D, Vector3 } from 'three';
import type { AmbientSpot } from '../../../../activities/ambient/AmbientVisitor';
import { groundHeading } from '../../../../activities/ambient/motion';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import type { GroundPlace } from './plants';

/** Where the camera stands, on the ground. */
const VIEWER = new Vector3(0, 0, 13);
const BEHIND_BUSH = 0.62;
const SNAIL_HIDES = new Vector3(0, -0.3, 0.07);

export const point = (x: number, y: number, z: number) => new Vector3(x, y, z);

export const onBothSides = (spots: (side: number) => AmbientSpot[]) => [-1, 1].flatMap(spots);

/** The rabbit comes out from behind the bush, and sits facing the game and the child. */
export function rabbitSpot(bush: Vector3, [x, z]: GroundPlace): AmbientSpot {
  const at = point(x, 0, z);
  const away = bush.clone().sub(VIEWER).setY(0).normalize();
  return {
    at,
    from: bush.clone().addScaledVector(away, BEHIND_BUSH),
    heading: groundHeading(at, { x: 0, z: z + 4 }),
    side: x < 0 ? -1 : 1,
  };
}

/** A path for a snail to creep along. It appears at the path's start from `hide`, which is relative to it. */
export function snailSpot(at: Vector3, to: Vector3, hide = SNAIL_HIDES): AmbientSpot {
  return {
    at,
    to,
    from: at.clone().add(hide),
    heading: groundHeading(at, to),
    side: at.x < 0 ? -1 : 1,
  };
}

/**
 * A path on the ground in front of the game, for tall screens. It ends beside the sign of another round; the hen walks on
 * the other side. The snail rises out of the ground and sinks back.
 */
export const snailBefore = (z: number) => snailSpot(point(1.7, 0, z), point(1.2, 0, z), point(0, -0.75, 0));

/** The props of a name that stand on the place itself, without those that stand on other props. */
export const propsOf = (root: Object3D, name: string, place: string) =>
  objectsNamed(root, name).filter(prop => prop.parent?.name === place);

/** A path along a prop's front, which leads towards the picture's middle. */
export function inwardSpot(prop: Object3D, x: number, y: number, z: number, hide?: Vector3): AmbientSpot {
  const [outer, inner] = [-x, x]
    .map(end => prop.localToWorld(point(end, y, z)))
    .sort((a, b) => Math.abs(b.x) - Math.abs(a.x));
  return snailSpot(outer, inner, hide);
}
