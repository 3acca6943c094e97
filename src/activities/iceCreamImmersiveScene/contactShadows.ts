// Soft shadows where things touch the counter; a thing that is lifted loses its own.

import {
  CanvasTexture,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  Vector3,
} from 'three';
import { ease } from '../../world/kit/easing';
import { COUNTER_TOP } from './layout';
import type { FixedContact } from './scenery';

const HEIGHT = COUNTER_TOP + 0.006;
const OPACITY = 0.34;
const FADE_HEIGHT = 0.12;
const SEAT_TOLERANCE = 0.05;

interface MovingContact {
  target: Object3D;
  mesh: Mesh;
  /** Where the target stood when it was tracked. */
  seat: Vector3;
  radius: number;
}

export class CounterContacts {
  readonly group = new Group();
  private readonly plane = new PlaneGeometry(2, 2).rotateX(-Math.PI / 2);
  private readonly texture = softSpot();
  private readonly material = new MeshBasicMaterial({
    color: 0x563d2d,
    alphaMap: this.texture,
    transparent: true,
    opacity: OPACITY,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -1,
    polygonOffsetUnits: -1,
  });
  private readonly fixed: FixedContact[] = [];
  private readonly moving: MovingContact[] = [];
  private instances: InstancedMesh | null = null;

  constructor() {
    this.group.name = 'icecream-counter-contacts';
  }

  add(x: number, z: number, rx: number, rz = rx): void {
    this.fixed.push({ x, z, rx, rz });
  }

  track(target: Object3D, radius: number): void {
    const mesh = new Mesh(this.plane, this.material.clone());
    mesh.name = `contact-${target.name}`;
    mesh.renderOrder = 1;
    this.group.add(mesh);
    this.moving.push({ target, mesh, seat: target.getWorldPosition(new Vector3()), radius });
  }

  seal(): void {
    this.instances = new InstancedMesh(this.plane, this.material, this.fixed.length);
    this.instances.name = 'fixed-counter-contacts';
    const flat = new Quaternion();
    this.fixed.forEach(({ x, z, rx, rz = rx }, index) => {
      const place = new Matrix4().compose(new Vector3(x, HEIGHT, z), flat, new Vector3(rx, 1, rz));
      this.instances?.setMatrixAt(index, place);
    });
    this.group.add(this.instances);
    this.update();
  }

  update(): void {
    const at = new Vector3();
    const scale = new Vector3();
    for (const { target, mesh, seat, radius } of this.moving) {
      target.getWorldPosition(at);
      target.getWorldScale(scale);
      const height = at.y - COUNTER_TOP;
      const fade = height < -0.002 ? 0 : 1 - ease(height / FADE_HEIGHT);
      const seated = Math.hypot(at.x - seat.x, at.z - seat.z) <= SEAT_TOLERANCE;
      mesh.visible = target.visible && fade > 0 && seated;
      (mesh.material as MeshBasicMaterial).opacity = OPACITY * fade;
      mesh.position.set(at.x, HEIGHT, at.z);
      mesh.scale.set(radius * scale.x, 1, radius * scale.z);
    }
  }

  dispose(): void {
    this.plane.dispose();
    this.texture.dispose();
    this.material.dispose();
    this.instances?.dispose();
    for (const { mesh } of this.moving) (mesh.material as MeshBasicMaterial).dispose();
  }
}

/** A round spot that is dark in its middle and gone at its edge; the material reads its green as opacity. */
function softSpot(): CanvasTexture {
  const size = 48;
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = size;
  const ink = canvas.getContext('2d');
  if (ink) {
    const image = ink.createImageData(size, size);
    for (let pixel = 0; pixel < size * size; pixel++) {
      const [x, y] = [pixel % size, Math.floor(pixel / size)].map(part => ((part + 0.5) / size) * 2 - 1);
      const distance = Math.hypot(x, y);
      const strength = 255 * Math.exp(-1.8 * distance ** 2) * (1 - ease((distance - 0.55) / 0.45));
      image.data.set([strength, strength, strength, 255], pixel * 4);
    }
    ink.putImageData(image, 0, 0);
  }
  return new CanvasTexture(canvas);
}
