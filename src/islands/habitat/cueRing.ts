// The golden ring in front of the thing on which the next step begins.

import {
  Box3,
  type Camera,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  TorusGeometry,
  Vector3,
} from 'three';

export function makeCueRing(): Mesh {
  const material = new MeshBasicMaterial({
    color: 0xffd56b,
    opacity: 0.95,
    transparent: true,
    depthTest: false,
  });
  const ring = new Mesh(new TorusGeometry(1, 0.09, 10, 48), material);
  ring.name = 'next-step-cue';
  ring.renderOrder = 100;
  ring.visible = false;
  return ring;
}

/** In layout pixels: the smallest diameter, and how much wider than the thing the ring is. */
const RING = { least: 56, margin: 16 };
/** After so many frames the thing is measured again, since it may have grown. */
const MEASURED_FOR = 20;
const PLAIN_FIELD_OF_VIEW = 48;

/** All points of the visible meshes, in the world. The box around a leaning lid would be much larger than the lid. */
function* visibleCorners(object: Object3D): Generator<Vector3> {
  object.updateWorldMatrix(true, false);
  if (object instanceof Mesh) {
    const corner = new Vector3();
    const { position } = object.geometry.attributes;
    for (let i = 0; i < position.count; i++)
      yield corner.fromBufferAttribute(position, i).applyMatrix4(object.matrixWorld);
  }
  for (const part of object.children) if (part.visible) yield* visibleCorners(part);
}

/** Places the ring around a thing, a little larger than the thing itself, and lets it pulse gently. */
export class CueSizer {
  private name = '';
  private radius = 0;
  /** The middle of the thing, in its own coordinates. */
  private readonly middle = new Vector3();
  private frames = 0;

  place(
    ring: Object3D,
    { name, object }: { name: string; object: Object3D },
    { camera, H }: { camera: Camera; H: number },
    age: number,
    reduced: boolean,
  ): void {
    this.frames++;
    if (name !== this.name || this.frames > MEASURED_FOR) {
      this.name = name;
      this.frames = 0;
      this.measure(object, camera);
    }
    ring.position.copy(this.middle).applyMatrix4(object.matrixWorld);
    ring.quaternion.copy(camera.quaternion);
    const distance = Math.max(0.01, ring.position.distanceTo(camera.getWorldPosition(new Vector3())));
    const view = camera instanceof PerspectiveCamera ? camera.fov : PLAIN_FIELD_OF_VIEW;
    const perPixel = (distance * Math.tan(MathUtils.degToRad(view / 2))) / H;
    const diameter = Math.max(RING.least, this.radius / perPixel + RING.margin);
    const pulse = reduced ? 1 : 1.05 + 0.05 * Math.sin(4 * age);
    ring.scale.setScalar(perPixel * diameter * pulse);
  }

  /** Measures the thing as the camera sees it. With its depth the ring would surround the neighbours, too. */
  private measure(object: Object3D, camera: Camera): void {
    const box = new Box3();
    for (const corner of visibleCorners(object)) box.expandByPoint(corner);
    this.radius = 0;
    this.middle.set(0, 0, 0);
    if (box.isEmpty()) return;
    const [middle, ahead] = [box.getCenter(new Vector3()), camera.getWorldDirection(new Vector3())];
    for (const corner of visibleCorners(object))
      this.radius = Math.max(this.radius, corner.sub(middle).projectOnPlane(ahead).length());
    object.worldToLocal(this.middle.copy(middle));
  }
}
