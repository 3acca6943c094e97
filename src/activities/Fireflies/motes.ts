// Tiny lights that drift over the grove.

import { Color, InstancedMesh, Matrix4, MeshBasicMaterial, SphereGeometry } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { FIREFLY_COLORS } from './kinds';

const { sin } = Math;
const COUNT = 14;
const RADIUS = 0.035;

export class Motes {
  private readonly dots = new InstancedMesh(new SphereGeometry(RADIUS, 8, 6), new MeshBasicMaterial(), COUNT);

  constructor(stage: ActivityStage) {
    for (let n = 0; n < COUNT; n++) this.dots.setColorAt(n, new Color(FIREFLY_COLORS[n % 3]));
    this.dots.frustumCulled = false;
    stage.root.add(this.dots);
  }

  drift(time: number, calm: boolean): void {
    const place = new Matrix4();
    for (let n = 0; n < COUNT; n++) {
      const [x, y] = calm ? [0, 0] : [0.5 * sin(0.4 * time + n), 0.25 * sin(0.7 * time + n)];
      place.makeTranslation(((3.7 * n) % 16) - 8 + x, 1 + ((1.3 * n) % 5) + y, -5 - ((4.1 * n) % 27));
      this.dots.setMatrixAt(n, place);
    }
    this.dots.instanceMatrix.needsUpdate = true;
  }
}
