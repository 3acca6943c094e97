// The mat that covers the bench of a studio under the work. Each game draws its own pattern.

import { type Object3D, RingGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { withoutShadows } from '../../../../world/kit/shapes';
import type { MakerKind } from '../kinds';
import { BENCH_Y } from '../layout';
import { decorOf } from './decor';

export function workMat(
  kit: MeshKit,
  table: Object3D,
  kind: MakerKind,
  halfWidth: number,
  depth: number,
): void {
  const look = decorOf(kind).mat;
  if (!look) return;
  const mat = kit.group(table, 0, BENCH_Y, 0);
  let layer = 0;
  const sheet = (colour: number, x: number, z: number, width: number, length: number, y: number) => {
    kit.box(mat, colour, x, y, z, width, 0.006, length, 0.002);
  };
  sheet(look.hem, 0, 0, 2 * halfWidth, depth, 0.003);
  sheet(look.cloth, 0, 0, 2 * halfWidth - 0.3, depth - 0.3, 0.006);
  const next = () => 0.0095 + 0.0003 * layer++;
  look.draw({
    halfWidth: halfWidth - 0.15,
    depth: depth - 0.3,
    bar: (colour, x, z, width, length) => sheet(colour, x, z, width, length, next() - 0.003),
    dot: (colour, x, z, radius) => kit.cylinder(mat, colour, x, next() - 0.003, z, radius, radius, 0.006),
    ring(colour, x, z, radius, width) {
      const drawn = new RingGeometry(radius - width, radius, 32);
      kit.mesh(mat, colour, drawn, x, next(), z).rotation.x = -Math.PI / 2;
    },
  });
  withoutShadows(mat);
}
