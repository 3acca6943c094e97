import type { Object3D } from 'three';
import { tubeAlong } from '../../world/kit/drawn';
import type { ActivityStage, Point3 } from '../ActivityStage';
import { leafShape } from './flowers';

/** Height and steps of the places where caterpillars rest on it. */
export const leafSeat = (visitor: number): Point3 => [-0.2 + 0.13 * visitor, 0.35, -0.15 + 0.16 * visitor];

/** A broad leaf that lies on smaller ones, its tip to the right. */
export function bigLeaf(stage: ActivityStage, parent: Object3D): void {
  const lower = [
    [2.5, 1.15],
    [0.75, 1.1],
    [-0.9, 1],
    [3.9, 1.05],
  ];
  for (const [turn, length] of lower) {
    const leaf = leafShape(stage, parent, 0x5d9a4f, length, 0.34, 0.07);
    leaf.rotation.set(0, turn, -1.42, 'YXZ');
    leaf.position.y = -0.08;
  }
  const leaf = leafShape(stage, parent, 0x86c561, 2.1, 0.66, 0.13);
  leaf.rotation.set(-Math.PI / 2, 0, -Math.PI / 2 + 0.12);
  leaf.position.set(-1, 0.1, 0);
  const rib: Point3[] = [
    [-1, 0.2, 0.02],
    [-0.4, 0.31, 0.02],
    [0.3, 0.36, -0.03],
    [1, 0.42, -0.12],
  ];
  tubeAlong(stage, parent, 0xb6de8c, rib, 0.028, 10, 5);
}
