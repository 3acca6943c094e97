// Rings that spread on the water and fade.

import { Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';

const SPREAD_SECONDS = 1.4;

interface Ring {
  mesh: Mesh<TorusGeometry, MeshBasicMaterial>;
  age: number;
  size: number;
}

export class RippleRings {
  private readonly rings: Ring[];
  private next = 0;

  constructor(parent: Object3D, count = 3) {
    const shape = new TorusGeometry(1, 0.035, 5, 28);
    this.rings = Array.from({ length: count }, () => {
      const paint = new MeshBasicMaterial({
        color: 0xeaf7f4,
        transparent: true,
        opacity: 0,
        depthWrite: false,
      });
      const mesh = new Mesh(shape, paint);
      mesh.rotation.x = Math.PI / 2;
      mesh.renderOrder = 2;
      mesh.visible = false;
      parent.add(mesh);
      return { mesh, age: 0, size: 1 };
    });
  }

  spawn(x: number, y: number, z: number, size = 1): void {
    const ring = this.rings[this.next];
    this.next = (this.next + 1) % this.rings.length;
    Object.assign(ring, { age: 0, size });
    ring.mesh.position.set(x, y + 0.012, z);
    ring.mesh.visible = true;
    this.spread(ring);
  }

  update(dt: number): void {
    for (const ring of this.rings) {
      if (!ring.mesh.visible) continue;
      ring.age += dt;
      this.spread(ring);
    }
  }

  clear(): void {
    for (const { mesh } of this.rings) mesh.visible = false;
  }

  private spread({ mesh, age, size }: Ring): void {
    const part = age / SPREAD_SECONDS;
    mesh.visible = part < 1;
    const radius = (0.12 + 0.5 * part) * size;
    mesh.scale.set(radius, radius, radius / 2);
    mesh.material.opacity = 0.55 * (1 - part);
  }
}
