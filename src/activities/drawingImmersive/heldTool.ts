// The tool in the child's hand while it paints: it floats in front of the paper and keeps its tip under the finger.

import { Group, type Mesh, MeshBasicMaterial, type Object3D, Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { pointUnderFinger } from '../kits/underFinger';
import type { Paintbox } from './paintbox';
import { dotsFace, flowerFace, makeBrushModel, makeStar, PROP_COLORS } from './props';
import { DRAWING_TOOLS } from './rules';

type HeldModel = Paintbox['held'];

const HANDLE = 0xbf8a5e;
const TIP = { forward: 0.12, radii: [0.08, 0.08, 0.035], scales: [0.7, 1, 1.7] };
const DEPTH = { least: 0.5, most: 4 };
const FACE_SCALE = 0.72;

/** How far from the eye the tool floats, and the scale that gives it its size on the paper there. */
interface HeldGrip {
  depth: number;
  scale: number;
}

export class HeldTool {
  private readonly root: Group;
  private readonly models: ReadonlyMap<HeldModel, Object3D>;
  private readonly tip: Mesh;
  /** Unlit, so that the tip has the very colour of the line. */
  private readonly paint = new MeshBasicMaterial({ toneMapped: false });
  private grip: HeldGrip = { depth: DEPTH.most, scale: 1 };

  constructor(private readonly stage: ActivityStage) {
    this.root = stage.worldGroup();
    this.root.visible = false;
    this.models = new Map([...DRAWING_TOOLS, 'erase' as const].map(name => [name, this.makeModel(name)]));
    this.tip = stage.sphere(this.root, PROP_COLORS.eraser, 0, 0, TIP.forward, 1);
    this.tip.material = this.paint;
    withoutShadows(this.root);
  }

  /** Parts are placed as seen on the screen, because the tool always faces the camera. */
  private makeModel(name: HeldModel): Group {
    const { stage } = this;
    const model = new Group();
    this.root.add(model);
    if (name === 'brush') {
      const brush = makeBrushModel(stage, model, 1.1);
      brush.rotation.z = -0.65;
      brush.position.set(0.32, 0.43, 0.05);
    } else if (name === 'erase') {
      stage.box(model, PROP_COLORS.eraser, 0.16, 0.2, 0, 0.62, 0.36, 0.26, 0.09).rotation.z = 0.6;
    } else {
      stage.cylinder(model, HANDLE, 0.24, 0.32, -0.06, 0.08, 0.1, 0.62).rotation.z = -0.65;
      const face = new Group();
      face.scale.setScalar(FACE_SCALE);
      model.add(face);
      if (name === 'star') makeStar(stage, face, PROP_COLORS.star, 0.36);
      else if (name === 'flower') flowerFace(stage, face);
      else dotsFace(stage, face);
    }
    mergeStaticMeshes(stage, model);
    return model;
  }

  /** Between the eye and the paper, as large as it would look lying on the paper. */
  paperGrip(paper: Object3D): void {
    const { camera } = this.stage;
    const view = camera.getWorldDirection(new Vector3());
    const distance = paper.getWorldPosition(new Vector3()).sub(camera.position).dot(view);
    const depth = Math.min(DEPTH.most, Math.max(DEPTH.least, distance / 2));
    const scale = (depth / Math.max(DEPTH.least, distance)) * paper.getWorldScale(new Vector3()).x;
    this.grip = { depth, scale };
  }

  heldPose({ x, y }: ScreenPoint): void {
    const { root, tip, stage } = this;
    const { depth, scale } = this.grip;
    root.quaternion.copy(stage.camera.quaternion);
    root.scale.setScalar(scale);
    const toTip = tip.position.clone().multiplyScalar(scale).applyQuaternion(root.quaternion);
    root.position.copy(pointUnderFinger(stage, x, y, depth)).sub(toTip);
  }

  showCursor({ held, color, sizeIndex }: Paintbox, at: ScreenPoint): void {
    for (const [name, model] of this.models) model.visible = name === held;
    const [x, y, z] = TIP.radii;
    this.tip.scale.set(x, y, z).multiplyScalar(TIP.scales[sizeIndex]);
    this.paint.color.set(held === 'erase' ? PROP_COLORS.eraser : color);
    this.heldPose(at);
    this.root.visible = true;
  }

  hide(): void {
    this.root.visible = false;
  }

  /** For outside inspection. */
  state() {
    return { ...this.grip, tip: this.stage.project(this.tip), position: this.root.position.toArray() };
  }
}
