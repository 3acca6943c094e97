// What the models of the dragons' world are drawn with: the pack's colours, tubes along curves, and matching signs.

import { CylinderGeometry, type Mesh, type Object3D } from 'three';
import { type Point, tubeAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { roundedBoxGeometry } from '../../../../world/kit/roundedBox';

/** The same index on a thing and on its place tells a child that they belong together. */
export const FANTASY_COLORS = [0xde7d57, 0x71a7bb, 0xb38cc9, 0xe7b64c, 0x7fa776, 0xdc8ca1] as const;

/** The name of the glider's head, which looks at the child wherever the glider flies. */
export const GLIDER_HEAD = 'glider-head';

/** A round, a triangular and a square sign. */
export type Mark = 0 | 1 | 2;

export type FantasyBuild = (
  kit: MeshKit,
  group: Object3D,
  colour: number,
  variant: number,
  mark?: Mark,
) => void;

export function line(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  points: readonly Point[],
  radius = 0.055,
): Mesh {
  return tubeAlong(kit, parent, colour, points, radius);
}

const SIGN = { colour: 0xfff3d2, thick: 0.04 };

/** The sign lies flat or faces the child. Either way the triangle's tip points upwards on the screen. */
export function markSymbol(
  kit: MeshKit,
  parent: Object3D,
  mark: Mark,
  facing: 'up' | 'front',
  [x, y, z]: Point,
  size: number,
): void {
  const { colour, thick } = SIGN;
  const shapes = [
    () => new CylinderGeometry(size, size, thick, 20),
    () => new CylinderGeometry(1.25 * size, 1.25 * size, thick, 3).rotateY(Math.PI),
    () => roundedBoxGeometry(1.6 * size, thick, 1.6 * size, 0.01, 'coarse'),
  ];
  const sign = kit.mesh(parent, colour, shapes[mark](), x, y, z);
  sign.name = 'match-symbol';
  if (facing === 'front') sign.rotation.x = Math.PI / 2;
}
