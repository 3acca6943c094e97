// Where the easel's paper lies on the screen, and which point of it lies under a finger.

import { type Object3D, Plane, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import type { ActivityStage } from '../ActivityStage';
import { PAPER_SIZE, type PaperPoint } from './rules';

const CORNERS: readonly PaperPoint[] = [
  { x: 0, y: 0 },
  { x: 1, y: 0 },
  { x: 1, y: 1 },
  { x: 0, y: 1 },
];
const FIFTHS = [0.1, 0.3, 0.5, 0.7, 0.9];
const PAPER_PLANE = new Plane(new Vector3(0, 0, 1));

export class PaperView {
  /** The paper's rectangle in scene pixels. */
  bounds = { x: 0, y: 0, width: 0, height: 0 };

  constructor(
    private readonly stage: ActivityStage,
    readonly mesh: Object3D,
  ) {
    this.updatePaperBounds();
  }

  pointOnPaper({ x, y }: ScreenPoint): PaperPoint | null {
    this.mesh.updateWorldMatrix(true, false);
    const ray = this.stage.screenRay(x, y).applyMatrix4(this.mesh.matrixWorld.clone().invert());
    const hit = ray.intersectPlane(PAPER_PLANE, new Vector3());
    if (!hit) return null;
    const point = { x: hit.x / PAPER_SIZE.width + 0.5, y: 0.5 - hit.y / PAPER_SIZE.height };
    return point.x >= 0 && point.x <= 1 && point.y >= 0 && point.y <= 1 ? point : null;
  }

  projectPaper({ x, y }: PaperPoint): ScreenPoint {
    const { W, H, camera } = this.stage;
    this.mesh.updateWorldMatrix(true, false);
    const point = new Vector3((x - 0.5) * PAPER_SIZE.width, (0.5 - y) * PAPER_SIZE.height, 0)
      .applyMatrix4(this.mesh.matrixWorld)
      .project(camera);
    return { x: ((point.x + 1) * W) / 2, y: ((1 - point.y) * H) / 2 };
  }

  updatePaperBounds(): void {
    const corners = CORNERS.map(corner => this.projectPaper(corner));
    const [xs, ys] = [corners.map(corner => corner.x), corners.map(corner => corner.y)];
    const [x, y] = [Math.min(...xs), Math.min(...ys)];
    this.bounds = { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
  }

  /** For outside inspection. */
  state() {
    const project = (uv: PaperPoint) => ({ ...this.projectPaper(uv), uv });
    return {
      corners: CORNERS.map(project),
      samples: FIFTHS.flatMap(y => FIFTHS.map(x => project({ x, y }))),
      bounds: this.bounds,
    };
  }
}
