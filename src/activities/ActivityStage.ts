// The 3D layer of an activity. Its canvas lies under the 2D game's transparent one; it owns the renderer, the
// lights, one camera and every mesh built through it, and translates between layout pixels and the world.

import {
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DirectionalLight,
  Group,
  HemisphereLight,
  type Material,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
  OrthographicCamera,
  PerspectiveCamera,
  Plane,
  type Ray,
  Raycaster,
  Scene,
  SphereGeometry,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { getDeviceMotion } from '../core/motion';
import type { ScreenPoint } from '../core/screenPoint';
import { type AddPart, addGroup, addMesh, type Radii } from '../world/kit/addParts';
import type { Point } from '../world/kit/drawn';
import type { MeshKit } from '../world/kit/meshKit';
import { createRenderer } from '../world/kit/renderer';
import { roundedBoxGeometry } from '../world/kit/roundedBox';
import { sharedShape } from '../world/kit/sharedShape';
import { SLIMMEST } from './kits/nearView';
import { CameraLook } from './lookAround';

const MAX_PIXEL_RATIO = 2.5;
const EXPOSURE = 1.06;
const LONGEST_STEP_SECONDS = 0.05;
const SKY_LIGHT = { sky: 0xffffff, ground: 0x7cb6b0, intensity: 2.4 };
/** A colour for the light from below in which yellow stays yellow. The default is sea green. */
export const WARM_SHADE = 0xc7b394;
const SUN_LIGHT = { colour: 0xfff2d0, intensity: 2.5, shadowMap: 1024 };

export interface PerspectiveView {
  /** Degrees. */
  fov?: number;
  near?: number;
  far?: number;
  position: Point;
  target: Point;
  /** Half the width of what the sun casts shadows on. */
  shadowSpan?: number;
  /**
   * The narrowest screen that shows the whole game, by its width in parts of its height: `SLIMMEST`, unless told otherwise.
   * A narrower window, such as one beside another app, sees as much at the sides, and more above and below. 0 for a view
   * that is made to fit every window.
   */
  narrowest?: number;
}

/** A rectangle of the screen by its middle. */
export interface ControlRect extends ScreenPoint {
  width: number;
  height: number;
}

export interface ProjectedPoint extends ScreenPoint {
  visible: boolean;
}

/** Called every frame with the seconds since the stage was made and since the last frame. */
export type StageUpdate = (elapsed: number, step: number) => void;

/** What the stage reads of a 2D object that a 3D one is pinned to. */
export interface FollowTarget {
  x: number;
  y: number;
  rotation: number;
  visible: boolean;
  active: boolean;
  scene?: unknown;
  parentContainer?: FollowTarget | null;
  getWorldTransformMatrix?(): { tx: number; ty: number; scaleX: number; scaleY: number };
}

type Resource = BufferGeometry | Material;

interface StageFollower {
  object: Object3D;
  target: FollowTarget;
  depth: number;
  scale: number;
  angle: boolean;
}

export class ActivityStage {
  readonly scene = new Scene();
  /** Parent of everything that the activity builds. */
  readonly root = new Group();
  camera: OrthographicCamera | PerspectiveCamera;
  readonly cameraTarget = new Vector3();
  readonly sun = new DirectionalLight(SUN_LIGHT.colour, SUN_LIGHT.intensity);
  readonly skyLight = new HemisphereLight(SKY_LIGHT.sky, SKY_LIGHT.ground, SKY_LIGHT.intensity);
  readonly renderer = createRenderer(EXPOSURE);
  elapsed = 0;
  disposed = false;
  /** Multiplies the colours of everything that is built from now on, for dimly lit scenes. */
  brightness = 1;
  private readonly materials = new Map<number, MeshStandardMaterial>();
  private readonly geometry = new Set<BufferGeometry>();
  private updates: StageUpdate[] = [];
  private followers: StageFollower[] = [];
  private poses: (() => (() => void) | undefined)[] = [];
  private readonly cameraLook: CameraLook;
  private stopMotion?: () => void;
  private motionFrameTime?: number;
  private readonly raycaster = new Raycaster();

  /** W and H are the scene's size in layout pixels; motionEnabled is asked every frame. */
  constructor(
    readonly W: number,
    readonly H: number,
    parent: HTMLElement,
    background: number,
    private readonly motionEnabled: () => boolean = () => true,
  ) {
    this.camera = new OrthographicCamera(-W / 2, W / 2, H / 2, -H / 2, 0.1, 6000);
    this.camera.position.set(0, 800, 1200);
    this.camera.lookAt(this.cameraTarget);
    this.camera.updateMatrixWorld();
    this.cameraLook = new CameraLook(this.camera, this.cameraTarget);

    this.sharpen();
    this.renderer.setSize(W, H);
    const canvas = this.renderer.domElement;
    canvas.className = 'activity-diorama';
    canvas.setAttribute('aria-hidden', 'true');
    parent.prepend(canvas);

    this.scene.background = new Color(background);
    this.scene.add(this.root, this.skyLight, this.sun, this.sun.target);
    this.sun.position.set(-0.4 * W, 900, 800);
    this.sun.castShadow = true;
    this.sun.shadow.mapSize.setScalar(SUN_LIGHT.shadowMap);
    this.setShadowBox(Math.max(W, H), this.sun.shadow.camera.near, 3000, 0.5);
  }

  /** Draws as finely as the screen can show that the window is on now. */
  sharpen(): void {
    this.renderer.setPixelRatio(Math.min(window.devicePixelRatio || 1, MAX_PIXEL_RATIO));
  }

  setPerspective(view: PerspectiveView) {
    const { fov = 50, near = 0.1, far = 250, position, target, shadowSpan = 32, narrowest = SLIMMEST } = view;
    const aspect = this.W / this.H;
    const camera = new PerspectiveCamera(fov, aspect, near, far);
    if (aspect < narrowest) camera.setFocalLength((camera.getFocalLength() * aspect) / narrowest);
    this.camera = camera;
    this.setCameraPose(position, target);
    this.sun.position.set(-shadowSpan, 1.8 * shadowSpan, shadowSpan);
    this.sun.target.position.set(...target);
    this.setShadowBox(shadowSpan, 0.5, 6 * shadowSpan, 0.025);
    return camera;
  }

  setCameraPose(position: Point, target: Point): void {
    this.camera.position.set(...position);
    this.cameraTarget.set(...target);
    this.camera.lookAt(this.cameraTarget);
    this.camera.updateMatrixWorld(true);
    this.cameraLook.setPose(this.camera, this.cameraTarget);
  }

  worldGroup(x = 0, y = 0, z = 0): Group {
    return addGroup(this.root, x, y, z);
  }

  /** The ray from the camera through a point of the layout. */
  screenRay(x: number, y: number): Ray {
    this.camera.updateMatrixWorld();
    this.raycaster.setFromCamera(new Vector2((2 * x) / this.W - 1, 1 - (2 * y) / this.H), this.camera);
    return this.raycaster.ray.clone();
  }

  screenToPlane(x: number, y: number, plane: Plane): Vector3 | null {
    return this.screenRay(x, y).intersectPlane(plane, new Vector3());
  }

  /** The one material that all things of this colour share. */
  material(colour: number): MeshStandardMaterial {
    let material = this.materials.get(colour);
    if (!material) {
      material = new MeshStandardMaterial({ color: colour, roughness: 0.85, metalness: 0 });
      material.color.multiplyScalar(this.brightness);
      this.materials.set(colour, material);
    }
    return material;
  }

  mesh(parent: Object3D, colour: number, geometry: BufferGeometry, x = 0, y = 0, z = 0): Mesh {
    this.geometry.add(geometry);
    return addMesh(parent, geometry, this.material(colour), x, y, z);
  }

  readonly sphere: AddPart<Radii> = (parent, colour, x, y, z, rx, ry = rx, rz = rx) => {
    const mesh = this.mesh(parent, colour, sharedShape(SphereGeometry, 1, 24, 16), x, y, z);
    mesh.scale.set(rx, ry, rz);
    return mesh;
  };

  /**
   * Pass the corner radius in perspective scenes: the default is meant for pixels and would make pills of small boxes.
   */
  readonly box: MeshKit['box'] = (parent, colour, x, y, z, w, h, d, radius = 8) =>
    this.mesh(parent, colour, roundedBoxGeometry(w, h, d, radius), x, y, z);

  readonly cylinder: MeshKit['cylinder'] = (parent, colour, x, y, z, radiusTop, radiusBottom, height) =>
    this.mesh(parent, colour, new CylinderGeometry(radiusTop, radiusBottom, height, 24), x, y, z);

  readonly cone: MeshKit['cone'] = (parent, colour, x, y, z, radius, height) =>
    this.mesh(parent, colour, new ConeGeometry(radius, height, 24), x, y, z);

  readonly torus: AddPart<[radius: number, tube: number]> = (parent, colour, x, y, z, radius, tube) =>
    this.mesh(parent, colour, new TorusGeometry(radius, tube, 10, 40), x, y, z);

  /**
   * The world point under a point of the layout; a positive depth lies nearer to the camera than the target. No game
   * needs this, `move`, `group` or `follow`: they are for outside tools.
   */
  worldAt(x: number, y: number, depth = 0): Vector3 {
    this.camera.updateMatrixWorld();
    const right = new Vector3();
    const up = new Vector3();
    const back = new Vector3();
    this.camera.matrixWorld.extractBasis(right, up, back);
    if (this.camera instanceof OrthographicCamera) {
      return back
        .multiplyScalar(depth)
        .addScaledVector(right, x - this.W / 2)
        .addScaledVector(up, this.H / 2 - y);
    }
    back.normalize();
    const anchor = this.cameraTarget.clone().addScaledVector(back, depth);
    return this.screenToPlane(x, y, new Plane().setFromNormalAndCoplanarPoint(back, anchor)) ?? anchor;
  }

  move<T extends Object3D>(object: T, x: number, y: number, depth = 0): T {
    object.position.copy(this.worldAt(x, y, depth));
    return object;
  }

  group(x = this.W / 2, y = this.H / 2, depth = 0): Group {
    return this.move(this.worldGroup(), x, y, depth);
  }

  /** Where an object stands in the layout, and whether it can be seen there. */
  project(object: Object3D): ProjectedPoint {
    const point = object.getWorldPosition(new Vector3()).project(this.camera);
    let visible = Math.abs(point.x) <= 1 && Math.abs(point.y) <= 1 && Math.abs(point.z) <= 1;
    for (let node: Object3D | null = object; node && visible; node = node.parent) visible = node.visible;
    return { x: ((point.x + 1) * this.W) / 2, y: ((1 - point.y) * this.H) / 2, visible };
  }

  faceCamera<T extends Object3D>(object: T): T {
    object.quaternion.copy(this.camera.quaternion);
    return object;
  }

  animate(update: StageUpdate): void {
    this.updates.push(update);
  }

  /**
   * Poses things for the picture alone: `pose` runs just before a frame is drawn, and the function that it returns runs
   * right after.
   */
  beforeDrawing(pose: () => (() => void) | undefined): void {
    this.poses.push(pose);
  }

  /** Pins a 3D object to a 2D one; with `angle` it turns along. For outside tools. */
  follow<T extends Object3D>(
    object: T,
    target: FollowTarget,
    { depth = 0, scale = 1, angle = false }: Partial<Omit<StageFollower, 'object' | 'target'>> = {},
  ): T {
    this.followers.push({ object, target, depth, scale, angle });
    return object;
  }

  /** Removes an object for good, and disposes of the geometries and materials that only it used. */
  remove(object: Object3D): void {
    object.removeFromParent();
    const nodes = new Set<Object3D>();
    object.traverse(node => nodes.add(node));
    this.followers = this.followers.filter(follower => !nodes.has(follower.object));
    const gone = new Set<Resource>();
    eachResource(object, one => gone.add(one));
    eachResource(this.scene, one => gone.delete(one));
    for (const material of this.materials.values()) gone.delete(material);
    for (const one of gone) {
      one.dispose();
      this.geometry.delete(one as BufferGeometry);
    }
  }

  /**
   * Brings all that happens by itself up to the present moment. Each frame does so before it is drawn; `step` is the time
   * since the last one, in seconds.
   */
  update(step = 0): void {
    for (const update of this.updates) update(this.elapsed, step);
  }

  /** Draws a frame. Called once a frame, after the 2D scene's own update. */
  render(stepMs: number): void {
    if (this.disposed) return;
    const step = Math.min(LONGEST_STEP_SECONDS, stepMs / 1000);
    this.elapsed += step;
    this.lookAround();
    this.update(step);
    for (const follower of this.followers) this.place(follower);
    this.asDrawn(() => this.renderer.render(this.scene, this.camera));
  }

  /** Calls `look` while everything is posed as the child sees it; see `beforeDrawing`. */
  asDrawn<Seen>(look: () => Seen): Seen {
    const undo = this.poses.map(pose => pose());
    try {
      return look();
    } finally {
      for (const putBack of undo) putBack?.();
    }
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.stopMotion?.();
    const resources = new Set<Resource>([...this.geometry, ...this.materials.values()]);
    eachResource(this.scene, one => resources.add(one));
    for (const one of resources) one.dispose();
    this.geometry.clear();
    this.updates = [];
    this.poses = [];
    this.followers = [];
    this.renderer.dispose();
    this.renderer.forceContextLoss();
    this.renderer.domElement.remove();
  }

  private setShadowBox(span: number, near: number, far: number, normalBias: number): void {
    const { shadow } = this.sun;
    Object.assign(shadow.camera, { left: -span, right: span, top: span, bottom: -span, near, far });
    shadow.camera.updateProjectionMatrix();
    shadow.normalBias = normalBias;
  }

  private lookAround(): void {
    const enabled = this.motionEnabled();
    const { motion } = this.cameraLook;
    motion.setEnabled(enabled);
    if (enabled && !this.stopMotion) {
      this.stopMotion = getDeviceMotion().subscribe(sample => {
        motion.sample(sample);
        if (!sample) this.motionFrameTime = undefined;
      });
    } else if (!enabled && this.stopMotion) {
      this.stopMotion();
      this.stopMotion = undefined;
    }
    const now = performance.now();
    this.cameraLook.update((now - (this.motionFrameTime ?? now)) / 1000);
    this.motionFrameTime = now;
  }

  /** A hidden follower keeps its last place. */
  private place({ object, target, depth, scale, angle }: StageFollower): void {
    let rotation = 0;
    let visible = target.active && Boolean(target.scene);
    for (let node: FollowTarget | null | undefined = target; node; node = node.parentContainer) {
      visible &&= node.visible;
      rotation += node.rotation;
    }
    object.visible = visible;
    if (!visible) return;
    const world = target.getWorldTransformMatrix?.();
    this.move(object, world?.tx ?? target.x, world?.ty ?? target.y, depth);
    object.scale.set((world?.scaleX ?? 1) * scale, (world?.scaleY ?? 1) * scale, scale);
    if (angle) object.rotation.z = -rotation;
  }
}

/** Written for speed: each merged piece of scenery asks what the rest of the scene still uses. */
function eachResource(root: Object3D, use: (resource: Resource) => void): void {
  root.traverse(node => {
    const { geometry, material } = node as Partial<Mesh>;
    if (geometry) use(geometry);
    if (Array.isArray(material)) material.forEach(use);
    else if (material) use(material);
  });
}
