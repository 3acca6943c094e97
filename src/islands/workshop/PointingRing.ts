import { type Material, Mesh, type Object3D, TorusGeometry, Vector3 } from 'three';
import type { ActivityStage } from '../../activities/ActivityStage';
import { middleOf } from '../../world/kit/middleOf';

/** A ring around a thing, to point at it. It is drawn over everything else and always faces the child. */
export class PointingRing {
  private readonly ring: Mesh;

  constructor(
    private readonly stage: ActivityStage,
    tube: number,
    material: Material,
    order = 100,
  ) {
    this.ring = new Mesh(new TorusGeometry(1, tube, 8, 40), material);
    this.ring.renderOrder = order;
    this.ring.visible = false;
    stage.root.add(this.ring);
  }

  named(name: string): this {
    this.ring.name = name;
    return this;
  }

  /** Surrounds a thing; without one the ring is hidden. With `room`, its middle is the origin of the thing. */
  show(thing: Object3D | undefined, radius = 0, room = 0): void {
    const { ring, stage } = this;
    ring.visible = thing !== undefined;
    if (!thing) return;
    ring.position.copy(room > 0 ? thing.getWorldPosition(new Vector3()) : middleOf(thing));
    stage.faceCamera(ring).scale.setScalar(radius);
  }
}
