// The toy yard around the train: a railway runs through it, and the playhouse is the station.

import { CatmullRomCurve3, type Object3D, Vector3 } from 'three';
import { type Point, tubeAlong } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { MAKER_COLORS } from '../../pieces';
import type { MakerDecor } from '../../setting/decor';
import { SLATE, YARD_CREAM, YARD_WOOD } from '../../setting/yardColours';

const { atan2, PI } = Math;

function railway(kit: MeshKit, parent: Object3D): void {
  const way = new CatmullRomCurve3(
    [
      [-14, -10],
      [-8, -10],
      [-3, -12],
      [4, -15],
      [11, -14],
      [17, -18],
    ].map(([x, z]) => new Vector3(x, 0, z)),
  );
  const points = way.getPoints(36);
  for (const side of SIDES) {
    const rail = points.map(({ x, z }): Point => [x, 0.08, z + 0.25 * side]);
    tubeAlong(kit, parent, 0x697979, rail, 0.035, 70, 4).castShadow = false;
  }
  for (let j = 0; j < 44; j++) {
    const { x, z } = way.getPoint(j / 43);
    const along = way.getTangent(j / 43);
    const sleeper = kit.box(parent, YARD_WOOD, x, 0, z, 0.17, 0.05, 0.85, 0.02);
    sleeper.rotation.y = atan2(-along.z, along.x);
    sleeper.castShadow = false;
  }
}

export const decor: MakerDecor = {
  extras(kit, parent) {
    railway(kit, parent);
    const clock = kit.cylinder(parent, YARD_CREAM, -5.9, 2.72, -10.84, 0.28, 0.28, 0.08);
    clock.rotation.x = PI / 2;
    kit.box(parent, SLATE, -5.9, 2.79, -10.78, 0.04, 0.18, 0.03, 0.01);
    kit.box(parent, SLATE, -5.84, 2.72, -10.78, 0.14, 0.04, 0.03, 0.01);
    for (let k = 0; k < 3; k++) {
      kit.box(parent, MAKER_COLORS[k], 4.2 + 0.6 * k, 0.2, -10.4, 0.5, 0.4, 0.5, 0.05);
      kit.box(parent, YARD_CREAM, 4.2 + 0.6 * k, 0.2, -10.4, 0.1, 0.42, 0.52, 0.02);
    }
  },
  playhousePaint: 0xe3c28f,
};
