// A tube whose radius changes along its way, as that of a trunk, a neck or a twig does.

import { type Curve, TubeGeometry, Vector3 } from 'three';

export function taperedTube(
  curve: Curve<Vector3>,
  radius: (t: number) => number,
  steps: number,
  sides: number,
): TubeGeometry {
  const tube = new TubeGeometry(curve, steps, 1, sides);
  const { position } = tube.attributes;
  const corner = new Vector3();
  for (let i = 0; i < position.count; i++) {
    const t = Math.floor(i / (sides + 1)) / steps;
    const middle = curve.getPointAt(t);
    corner.set(position.getX(i), position.getY(i), position.getZ(i));
    corner.sub(middle).multiplyScalar(radius(t)).add(middle);
    position.setXYZ(i, corner.x, corner.y, corner.z);
  }
  return tube;
}
