// Each toucan and its bowl share a colour and a sign, so that children who cannot tell the colours see the shapes.

import { ExtrudeGeometry, type Group, type Object3D, Shape, Vector2 } from 'three';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { withoutShadows } from '../../../../../world/kit/shapes';
import { FRUIT_COLORS, type JungleKit } from '../../environment';

const { PI, cos, sin } = Math;
const CREAM = 0xfff6df;

export const guestColour = (guest: number) => FRUIT_COLORS[guest];

/** A round badge that faces +z, with a dot, a star or a diamond. */
export function sign(kit: JungleKit, parent: Object3D, guest: number, at: Point, radius: number): Group {
  const { c } = kit;
  const badge = c.group(parent, ...at);
  badge.scale.setScalar(radius);
  c.cylinder(badge, CREAM, 0, 0, 0, 1.12, 1.12, 0.2).rotation.x = PI / 2;
  c.cylinder(badge, guestColour(guest), 0, 0, 0.04, 1, 1, 0.2).rotation.x = PI / 2;
  if (guest === 0) ball(c, badge, CREAM, [0, 0, 0.12], 0.5, 0.5, 0.12);
  else c.mesh(badge, CREAM, guest === 1 ? star(5, 0.8, 0.36) : star(2, 0.75, 0.5), 0, 0, 0.1);
  return withoutShadows(kit.merge(badge));
}

function star(points: number, outer: number, inner: number): ExtrudeGeometry {
  const corners = Array.from({ length: 2 * points }, (_, corner) => {
    const angle = PI / 2 + (corner * PI) / points;
    const out = corner % 2 ? inner : outer;
    return new Vector2(out * cos(angle), out * sin(angle));
  });
  return new ExtrudeGeometry(new Shape(corners), { depth: 0.1, bevelEnabled: false });
}
