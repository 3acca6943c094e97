// Shows a shot before it is fired: dots along its flight, and at its end a tick for a target or a cross for the water.
// Near or far, all of them have the same size on the screen.

import {
  type BufferGeometry,
  CircleGeometry,
  type Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  TorusGeometry,
  Vector3,
  type Vector3Like,
} from 'three';
import type { ActivityStage } from '../ActivityStage';
import { ballisticPoint } from '../pirateSailing';

const { PI } = Math;
const DOTS = 14;
const PIXELS = { end: 17, dot: 2.3 };
const LEAST_SCALE = 0.001;
/** The trail is drawn over the scenery. Each part adds its layer to this. */
const RENDER_ORDER = 1000;

const flat = (color: number) =>
  new MeshBasicMaterial({ color, transparent: true, depthTest: false, depthWrite: false, toneMapped: false });

export class AimTrail {
  readonly root: Group;
  private readonly endpoint: Group;
  private readonly lockedIcon: Group;
  private readonly freeIcon: Group;
  private readonly dots: Group[];

  constructor(private readonly stage: ActivityStage) {
    const [ink, cream, gold] = [0x204a51, 0xfff5cb, 0xffd25f].map(flat);
    this.root = stage.worldGroup();
    const group = (parent: Group) => {
      const made = stage.worldGroup();
      parent.add(made);
      return made;
    };
    this.endpoint = group(this.root);
    this.mesh(this.endpoint, new TorusGeometry(1, 0.12, 8, 40), ink, 2);
    this.mesh(this.endpoint, new TorusGeometry(1, 0.065, 8, 40), cream, 3);

    this.lockedIcon = group(this.endpoint);
    this.mesh(this.lockedIcon, new CircleGeometry(0.59, 32), ink, 4);
    const bar = (parent: Group, material: Material, layer: number, size: [number, number], turn: number) => {
      const made = this.mesh(parent, new PlaneGeometry(...size), material, layer);
      made.rotation.z = turn;
      return made;
    };
    bar(this.lockedIcon, gold, 5, [0.39, 0.14], -PI / 4).position.set(-0.17, -0.04, 0);
    bar(this.lockedIcon, gold, 5, [0.67, 0.14], PI / 4).position.set(0.16, 0.06, 0);

    this.freeIcon = group(this.endpoint);
    for (const turn of [0, PI / 2]) {
      bar(this.freeIcon, ink, 4, [0.62, 0.18], turn);
      bar(this.freeIcon, cream, 5, [0.51, 0.07], turn);
    }

    this.dots = Array.from({ length: DOTS }, () => {
      const dot = group(this.root);
      this.mesh(dot, new CircleGeometry(1, 16), ink, 0);
      this.mesh(dot, new CircleGeometry(0.58, 16), cream, 1);
      return dot;
    });
    this.hide();
  }

  show(from: Vector3Like, to: Vector3Like, arc: number, locked: boolean): void {
    this.root.visible = true;
    this.place(this.endpoint, to, PIXELS.end);
    this.lockedIcon.visible = locked;
    this.freeIcon.visible = !locked;
    this.dots.forEach((dot, index) => {
      this.place(dot, ballisticPoint(from, to, (index + 1) / (DOTS + 1), arc), PIXELS.dot);
    });
  }

  hide(): void {
    this.root.visible = false;
  }

  /** Puts an object at a point, facing the child. One unit of it then spans this many pixels. */
  place(object: Object3D, { x, y, z }: Vector3Like, pixels: number): void {
    const { camera, H } = this.stage;
    object.position.set(x, y, z);
    this.stage.faceCamera(object);
    const depth = -new Vector3(x, y, z).applyMatrix4(camera.matrixWorldInverse).z;
    const scale = (2 * depth * pixels) / (H * camera.projectionMatrix.elements[5]);
    object.scale.setScalar(Math.max(LEAST_SCALE, scale));
  }

  private mesh(parent: Group, geometry: BufferGeometry, material: Material, layer: number): Mesh {
    const made = new Mesh(geometry, material);
    made.renderOrder = RENDER_ORDER + layer;
    parent.add(made);
    return made;
  }
}
