import { Object3D, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, ring, tubeAlong, turned } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';

const BLUE = 0x58a9cf;
const DEEP = 0x3d87b0;
const ROSE: Point = [-0.7, 0.62, 0];
/** The direction in which the water leaves the spout. */
const OUT = new Vector3(-0.8, 0.6, 0);

/** Its spout points to the left; the water falls from the mark "spout-tip". */
export function wateringCan(stage: ActivityStage, parent: Object3D): void {
  const can = addGroup(parent, 0, -0.06, 0);
  const body = turned(stage, can, BLUE, [
    [0, 0],
    [0.33, 0],
    [0.37, 0.03],
    [0.34, 0.3],
    [0.29, 0.54],
    [0.25, 0.55],
    [0.28, 0.3],
    [0, 0.28],
  ]);
  body.position.x = 0.02;
  turned(stage, can, 0x8fd0e2, [
    [0.26, 0.44],
    [0, 0.445],
  ]).position.x = 0.02;
  for (const [height, radius] of [
    [0.05, 0.365],
    [0.545, 0.275],
  ]) {
    ring(stage, can, DEEP, [0.02, height, 0], radius, 0.028);
  }
  const handle: Point[] = [
    [0.28, 0.48, 0],
    [0.43, 0.6, 0],
    [0.6, 0.46, 0],
    [0.54, 0.22, 0],
    [0.35, 0.13, 0],
  ];
  tubeAlong(stage, can, DEEP, handle, 0.042, 14);
  const spout: Point[] = [
    [-0.26, 0.14, 0],
    [-0.44, 0.26, 0],
    [-0.56, 0.46, 0],
    [-0.66, 0.59, 0],
  ];
  tubeAlong(stage, can, BLUE, spout.slice(0, 3), 0.07, 8);
  tubeAlong(stage, can, BLUE, spout.slice(1), 0.052, 8);

  const rose = addGroup(can, ...ROSE);
  rose.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), OUT);
  stage.cylinder(rose, DEEP, 0, 0, 0, 0.14, 0.05, 0.1);
  stage.cylinder(rose, 0xbfe2ec, 0, 0.055, 0, 0.12, 0.12, 0.02);
  for (let hole = 0; hole < 5; hole++) {
    const angle = (hole * Math.PI) / 2;
    const reach = hole < 4 ? 0.065 : 0;
    ball(stage, rose, DEEP, [reach * Math.cos(angle), 0.066, reach * Math.sin(angle)], 0.016, 0.008, 0.016);
  }

  const tip = new Object3D();
  tip.name = 'spout-tip';
  tip.position.set(...ROSE).addScaledVector(OUT, 0.1);
  can.add(tip);
}
